/*
 * Builds the form of an advertisement from the server's data and reads it back as the data to
 * save. Prices, custom fields, addresses and images exist only if the data call for them, so their
 * members may be null and each use must allow for that. The constructor fills the fields, and for
 * an edit then marks them as stored; read() lays the changes over the advertisement as it was
 * loaded. Uploads have to finish before read() and getImageIds() are called, which is up to the
 * page.
 */
import { toCustomFieldValues } from '@/client/utils/customFields/valueMaps';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { HierarchyHelper } from '@/client/utils/entities/HierarchyHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import { present } from '@/client/widgets/core/parts';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import { DatePeriodField } from '@/client/widgets/fields/dates/DatePeriodField';
import { MultiSelectionField } from '@/client/widgets/fields/selection/MultiSelectionField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { keepStored, readChanged } from '@/client/widgets/fields/storedFields';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import { RichTextField } from '@/client/widgets/richText/RichTextField';
import { FileUploadField } from '@/client/widgets/upload/FileUploadField';
import type { HasUpload } from '@/client/widgets/upload/HasUpload';
import { ImageTarget } from '@/rest/files/ContentHelper';
import type { AdDataForEdit, AdEdit } from '@/rest/model/marketplace/AdData';
import type { Address } from '@/rest/model/users/Address';
import type { CategoryItem } from '../choices';
import { categoryChoice } from '../choices';
import { AdPriceFields } from './AdPriceFields';

/** The fields of an advertisement, as far as the server's data offer them. */
export class AdForm extends FormPanel {
  /**
   * Open to the page, which takes the gallery's title from it.
   */
  readonly name = new TextField();
  private readonly categories: SingleSelectionField<CategoryItem> | MultiSelectionField<CategoryItem>;
  private readonly prices: AdPriceFields | null;
  private readonly publicationPeriod = new DatePeriodField();
  private readonly description = new RichTextField(message('MARKETPLACE.description'));
  /**
   * The advertisement as loaded, or an empty object. It is the base of read(), so values without a
   * field here, such as the version, are sent back as they came.
   */
  private readonly ad: AdEdit;
  private customFields: CustomFieldForm | null = null;
  private addresses: MultiSelectionField<Address> | null = null;
  private images: FileUploadField | null = null;

  constructor(
    private readonly inputs: PageInputs,
    private readonly data: AdDataForEdit,
    isEdit: boolean,
  ) {
    super();
    const ad = data.advertisement ?? {};
    // Without currencies there are no price fields at all, and read() then leaves the loaded
    // prices untouched.
    const prices = data.currencies?.length ? new AdPriceFields(inputs, ad, data.currencies) : null;
    this.ad = ad;
    this.prices = prices;
    this.categories = inputs.registerField(createCategoriesField(data), 'categories', true);
    inputs.registerField(this.name, 'name', true).setLabel(message('MARKETPLACE.name'));
    this.name.setText(ad.name ?? '');
    inputs
      .registerField(this.publicationPeriod, 'publicationPeriod', true)
      .setLabel(message('MARKETPLACE.publicationPeriod'));
    this.publicationPeriod.setValue(ad.publicationPeriod ?? null);
    inputs.registerField(this.description, 'description', true).setValue(ad.description ?? null);

    // The array sets the order on the page, with the price fields placed between the others.
    // Without prices their entries are undefined.
    this.addAll([
      this.name,
      this.categories,
      prices?.price,
      this.publicationPeriod,
      prices?.isPromoted,
      prices?.promotionalPrice,
      prices?.promotionalPeriod,
      this.description,
    ]);

    this.addCustomFields(isEdit);
    this.addAddresses();
    // Must follow addAddresses(), which creates a field that is marked here, too. Only a new
    // advertisement gets an upload field for images; those of an existing one are managed outside
    // the form.
    if (isEdit) this.keepStored();
    else this.addImages();
  }

  getUploads(): (HasUpload | null)[] {
    return [this.customFields, this.images];
  }

  /**
   * Undefined means that there is no image field, whereas an empty array means that there is one
   * without images. Files without an id are left out.
   */
  getImageIds(): string[] | undefined {
    return this.images ? present((this.images.getValue() ?? []).map(({ id }) => id)) : undefined;
  }

  /**
   * The loaded values come first, so that each later part replaces them. Categories and addresses
   * are added only if changed, but the custom fields are merged into the loaded custom values on
   * each call.
   */
  read(): AdEdit {
    const { ad, customFields, addresses, name, publicationPeriod, description } = this;
    return {
      ...ad,
      ...readChanged({ name, publicationPeriod, description }),
      ...(this.categories.isChanged() && { categories: this.readCategories() }),
      ...this.prices?.read(),
      ...(customFields && { customValues: customFields.mergeInto(ad.customValues) }),
      ...(addresses?.isChanged() && {
        addresses: present((addresses.getValue() ?? []).map(EntityHelper.getIdentifier)),
      }),
      // Saving doesn't submit the advertisement for authorization: the user does that on another page.
      ...(this.data.requiresAuthorization && { submitForAuthorization: false }),
    };
  }

  private keepStored(): void {
    keepStored(this.name, this.categories, this.publicationPeriod, this.description, this.addresses);
    this.prices?.keepStored();
  }

  private readCategories(): string[] | undefined {
    // A single field gives one item or null, a multiple one an array; wrapping and flattening
    // turns both into one list. Items that aren't selectable are dropped, so a chosen parent that
    // only groups others isn't sent.
    const chosen = present([this.categories.getValue()].flat()).filter(({ selectable }) => selectable);
    // If just one category is allowed, having none is sent as undefined; otherwise it is an empty
    // list.
    if (chosen.length === 0 && this.data.maxCategoriesPerAd === 1) return undefined;
    return present(chosen.map(({ entity }) => EntityHelper.getIdentifier(entity)));
  }

  private addCustomFields(isEdit: boolean): void {
    const { customFields, binaryValues } = this.data;
    if (!customFields?.length) return;
    // Without custom fields the member stays null, and read() then adds no custom values of its
    // own.
    this.customFields = this.inputs.registerForm(new CustomFieldForm(this));
    const values = toCustomFieldValues(customFields, this.ad.customValues, binaryValues);
    // The last argument tells the form whether the advertisement is new.
    this.customFields.showFields(customFields, values, !isEdit);
  }

  private addAddresses(): void {
    const options = this.data.addresses;
    if (!options?.length) return;
    this.addresses = new MultiSelectionField<Address>({
      label: message('MARKETPLACE.showAddressOnMap'),
      resolver: optionResolver(({ name = '' }) => name.trim()),
      comparator: EntityHelper.areEquals,
      options,
      isClearable: true,
    });
    // Takes the chosen addresses from the options themselves, so a stored key without a matching
    // option selects nothing.
    this.addresses.setValue(EntityHelper.filterByKeys(options, this.ad.addresses));
    this.add(this.inputs.registerField(this.addresses, 'addresses'));
  }

  private addImages(): void {
    const { maxImages = 0 } = this.data;
    // No limit from the server counts as zero, so the field appears only if at least one image is
    // allowed.
    if (maxImages <= 0) return;
    this.images = new FileUploadField({ imagesOnly: true, maxItems: maxImages });
    this.images.setLabel(message('MARKETPLACE.images'));
    this.images.setTarget(ImageTarget.ADVERTISEMENT);
    this.add(this.inputs.registerField(this.images, 'images'));
  }
}

/**
 * Only a limit of exactly 1 gives a field for a single choice; any other limit, or none, gives a
 * multiple one. The return type is therefore a union, which readCategories() evens out.
 */
function createCategoriesField({ categories, maxCategoriesPerAd, advertisement }: AdDataForEdit) {
  const choice = categoryChoice(categories);
  const chosen = HierarchyHelper.filterByKeys(choice.options, advertisement?.categories);
  if (maxCategoriesPerAd === 1) {
    const single = new SingleSelectionField({ ...choice, label: message('MARKETPLACE.category') });
    // With a limit of 1 and two stored categories, only the first one found is shown. If none is
    // found, the field is left without a value being set.
    if (chosen[0]) single.setValue(chosen[0]);
    return single;
  }
  const multiple = new MultiSelectionField({ ...choice, label: message('MARKETPLACE.categories') });
  if (chosen.length > 0) multiple.setValue(chosen);
  return multiple;
}

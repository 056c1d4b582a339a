/*
 * Lets the user enter what an advertisement interest looks for, and turns the fields back into the
 * data to send. The constructor fills the fields from the stored interest, and for an edit then
 * marks these values as stored, so that read() can tell them from the user's changes. read()
 * starts from the stored interest and lays only changed fields over it. The currency field drives
 * both price fields, so it has to be filled before them.
 */
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { HierarchyHelper } from '@/client/utils/entities/HierarchyHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { UserAutoCompleteField } from '@/client/widgets/fields/autocomplete/UserAutoCompleteField';
import { AmountField } from '@/client/widgets/fields/numbers/AmountField';
import { MultiTextSelectionField } from '@/client/widgets/fields/selection/MultiTextSelectionField';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { keepStored, readChanged } from '@/client/widgets/fields/storedFields';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import type { Currency } from '@/rest/model/banking/Currency';
import { AdKind } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { AdInterestData, AdInterestEdit } from '@/rest/model/marketplace/AdInterest';
import type { CategoryItem } from '../choices';
import { categoryChoice, createCurrencyField, createKindField, standingForAll } from '../choices';

const MAX_KEYWORDS = 5;

export class AdInterestForm extends FormPanel {
  private readonly name = new TextField();
  private readonly keywords = new MultiTextSelectionField(message('MARKETPLACE.keywords'));
  /**
   * Null unless the user may view both kinds, as there is nothing to choose otherwise. Hence each
   * use has to allow for a missing field, and read() then leaves the stored kind as it is.
   */
  private readonly kind = maySeeBothKinds() ? createKindField([AdKind.SIMPLE, AdKind.WEBSHOP]) : null;
  private readonly category: SingleSelectionField<CategoryItem>;
  private readonly user = new UserAutoCompleteField({ label: message('UI.user') });
  private readonly currency: SingleSelectionField<Currency>;
  private readonly minPrice = new AmountField();
  private readonly maxPrice = new AmountField();
  private readonly interest: AdInterestEdit;

  constructor(
    inputs: PageInputs,
    { adInterest: interest = {}, categories, currencies = [] }: AdInterestData,
    isEdit: boolean,
  ) {
    super();
    this.interest = interest;
    this.name.setLabel(message('USERS.name'));
    this.name.setText(interest.name ?? '');
    this.keywords.setMaxItems(MAX_KEYWORDS);
    // The field gets its own copy of the keywords, so the stored interest, from which read()
    // starts, doesn't share an array with it.
    this.keywords.setValue([...(interest.keywords ?? [])]);
    this.kind?.setValue(interest.kind ?? null);
    const choice = categoryChoice(categories);
    this.category = standingForAll(
      new SingleSelectionField({ ...choice, label: message('MARKETPLACE.category'), isClearable: true }),
    );
    // The stored category is looked up among the very options the field was given, so the value is
    // one of its own items.
    this.category.setValue(HierarchyHelper.findItem(choice.options, interest.category));
    this.currency = createCurrencyField(currencies, false);
    // A new interest looks up no key and so starts with the first currency. An edit does the same
    // if its stored currency isn't in the list; with an empty list the value is null.
    this.currency.setValue(
      EntityHelper.findByKey(currencies, isEdit ? interest.currency : null) ?? currencies[0] ?? null,
    );
    // Needs the currency set above, and must come before keepStored(), which otherwise would mark
    // the price fields as stored while they are still empty.
    this.presetPrices();
    if (isEdit) this.keepStored();
    this.presetUser();

    // With a single currency there is nothing to choose, so its field stays off the form. It still
    // holds that currency for the price fields and for read().
    this.addAll([
      inputs.registerField(this.name, 'name', true),
      inputs.registerField(this.keywords, 'keywords'),
      inputs.registerField(this.kind, 'adType'),
      inputs.registerField(this.category, 'category'),
      inputs.registerField(this.user, 'user'),
      currencies.length > 1 && inputs.registerField(this.currency, 'currency'),
      inputs.registerFieldForProperties(this.minPrice, false, 'priceRange', 'min'),
      inputs.registerFieldForProperties(this.maxPrice, false, 'priceRange', 'max'),
    ]);
  }

  read(): AdInterestEdit {
    const { name, keywords, kind, category, user, currency, minPrice, maxPrice } = this;
    // A price only makes sense together with its currency, so changing a price sends the currency, too.
    const hasNewPrice = [currency, minPrice, maxPrice].some((field) => field.isChanged());
    // Later entries win: first the nulls, then the stored interest, then the changes. With a
    // stored minimum of 10 and a cleared field, minPrice becomes undefined and replaces the 10,
    // whereas an unchanged field adds nothing and the 10 stays.
    return {
      // Null means any category and any user.
      category: null,
      user: null,
      ...this.interest,
      ...readChanged({ name, keywords }),
      ...(kind?.isChanged() && { kind: kind.getValue() ?? undefined }),
      ...(category.isChanged() && { category: EntityHelper.getIdentifier(category.getValue()?.entity) }),
      ...(user.isChanged() && { user: EntityHelper.getUserKey(user.getValue()) }),
      ...(hasNewPrice && { currency: EntityHelper.getIdentifier(currency.getValue()) }),
      ...(minPrice.isChanged() && { minPrice: minPrice.getValue() ?? undefined }),
      ...(maxPrice.isChanged() && { maxPrice: maxPrice.getValue() ?? undefined }),
    };
  }

  private keepStored(): void {
    const { name, keywords, kind, category, user, currency, minPrice, maxPrice } = this;
    keepStored(name, keywords, kind, category, user, currency, minPrice, maxPrice);
  }

  /** Loading the stored user into the field may be slow or fail, and must not count as a change. */
  private presetUser(): void {
    const { user } = this.interest;
    if (!user) return;
    // Marked twice: now, so that the field counts as unchanged while the user is being loaded or
    // if that fails, and again in the callback, once the loaded user is in the field. Until then
    // read() keeps the stored user.
    this.user.keepStored();
    void this.user.selectUserByIdentifierAndRun(user, false, () => this.user.keepStored());
  }

  private presetPrices(): void {
    // The two names serve at once as the field of this class, the end of the label's key and the
    // property of the interest, so renaming one of them means renaming all three.
    for (const member of ['minPrice', 'maxPrice'] as const) {
      const field = this[member];
      const followCurrency = () => field.setCurrency(this.currency.getValue());
      // Called once by hand for the currency already chosen, since the handler only covers later
      // changes.
      followCurrency();
      this.currency.addChangeHandler(followCurrency);
      field.setLabel(message(`MARKETPLACE.${member}`));
      field.setMustBePositive(false);
      // Without a currency an amount has no meaning, so a stored price is then not shown.
      if (this.currency.getValue()) field.setValue(JsonHelper.getBigDecimal(this.interest, member));
    }
  }
}

/**
 * Both view permissions are needed; if the login data or any level of the permissions is missing,
 * the answer is false.
 */
function maySeeBothKinds(): boolean {
  const { userSimple, userWebshop } = Configuration.getAuth()?.permissions?.marketplace ?? {};
  return Boolean(userSimple?.view && userWebshop?.view);
}

/*
 * Loads an advertisement, or the presets for a new one, shows it in a form and saves it. Loading
 * comes first, because it also sets the owner and the images that the layout then shows. Images
 * take two ways: for an existing advertisement the gallery manages them apart from the form, while
 * a new one sends the ids of its uploads when it is created. After "save and insert new", the
 * saved id is handed over to the next instance of the page, which bases its form on it.
 */
import { HandOver } from '@/client/model/HandOver';
import { Icon } from '@/client/model/Icon';
import { createCancelButton } from '@/client/ui/frames/createCancelButton';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { Page } from '@/client/ui/Page';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { formatMoment } from '@/client/utils/format/serverDates';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { ProfileLink } from '@/client/widgets/fields/text/ProfileLink';
import { column } from '@/client/widgets/forms/column';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { ImageManagementGalleryPopup } from '@/client/widgets/gallery/ImageManagementGalleryPopup';
import { createPicture } from '@/client/widgets/images/createPicture';
import { MarketplaceApi } from '@/rest/api/marketplace/MarketplaceApi';
import { ImageSize, ImageTarget } from '@/rest/files/ContentHelper';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import { AdKind, AdStatusEnum } from '@/rest/model/enums';
import type { AdDataForEdit, AdEdit } from '@/rest/model/marketplace/AdData';
import type { User } from '@/rest/model/users/User';
import { createAdStatus } from '../createAdStatus';
import { AdForm } from './AdForm';

/** The id of the advertisement that was just saved: the next new one starts with its values. */
const basedOnAd = new HandOver<string>();

/** Creates an advertisement or, with the parameter "id", changes an existing one. */
export class AdDetailsPage extends Page {
  private readonly id = this.parameters.getText('id');
  /**
   * The advertisement whose values a new one starts with. It also decides where the page leads
   * after saving.
   */
  private basedOnId: string | null = null;
  /** For whom a broker creates another advertisement after having saved theirs; null for the user. */
  private owner: User | null = null;
  /** The gallery updates this array whenever the images on the server change. */
  private images: StoredFile[] = [];
  /**
   * Undefined if there were no images; then the first one to be added counts as a new first image,
   * too.
   */
  private firstImageAtLoad: string | undefined;
  /** Stays true when the former first image comes back: each new first image raises the advertisement's version. */
  private hadNewFirstImage = false;

  protected override readonly title = () =>
    message(this.id ? 'MARKETPLACE.adDetails' : 'MARKETPLACE.createNewAd');

  protected override async createWidget(): Promise<Content> {
    const data = await this.loadData();
    const form = new AdForm(this.inputs, data, this.id !== '');
    // Runs the save only after the form's uploads, since the ids of new images and files are read
    // from the fields at that point.
    const save = (insertsNew: boolean) =>
      UploadHandler.runAfterUploads(() => this.save(form, insertsNew), form.getUploads());
    // Draft or pending together with no need for authorization means that the status and the
    // current setting no longer fit each other, so the user is warned.
    if (
      !data.requiresAuthorization &&
      (data.status === AdStatusEnum.DRAFT || data.status === AdStatusEnum.PENDING)
    ) {
      this.notificationHandler.deferToNextPage().showWarning(message('MARKETPLACE.requireAuthChanged'));
    }
    // A new advertisement has no id yet to which the gallery could attach images, so it gets no
    // main picture here; its form has an upload field instead.
    return column(
      this.id !== '' && (data.maxImages ?? 0) > 0 && this.createMainPicture(data, form),
      new DetailsBox().addRows(
        [message('MARKETPLACE.publisher'), this.owner && new ProfileLink(this.owner)],
        [message('MARKETPLACE.adStatus'), createAdStatus(data.status)],
        [message('MARKETPLACE.creationDate'), formatMoment(data.creationDate)],
      ),
      form,
      new ActionPanel(
        { key: 'MARKETPLACE.save', onTap: () => save(false) },
        CompatibilityHelper.canCreateAd(data) && {
          key: 'MARKETPLACE.saveAndInsertNew',
          isSecondary: true,
          onTap: () => save(true),
        },
        createCancelButton(),
      ),
    );
  }

  private async loadData(): Promise<AdDataForEdit> {
    const ad = this.id;
    this.basedOnId = basedOnAd.take(this);
    if (!ad) {
      // The owner must be known before the query is built: for a broker who has just saved an
      // advertisement of another user, the next one is created for that same user.
      this.owner = this.basedOnId === null ? null : await this.findOtherOwner(this.basedOnId);
      const query = { user: this.owner?.id ?? 'self', basedOnId: this.basedOnId };
      return this.load(MarketplaceApi.getAdDataForNew, query);
    }
    const data = await this.load(MarketplaceApi.getAdDataForEdit, { ad });
    // The page keeps its own array, because the gallery changes it in place. The images are loaded
    // after the data, which the helper needs as well.
    this.images = [...(await this.load(() => CompatibilityHelper.loadAdImages(ad, data), {}))];
    this.firstImageAtLoad = this.images[0]?.id;
    return data;
  }

  /**
   * Ordinary users create only for themselves, so they are spared the request. Null also stands
   * for the broker's own advertisement, and the queries then use "self".
   */
  private async findOtherOwner(ad: string): Promise<User | null> {
    if (!LoggedUser.isAdministratorOrBroker()) return null;
    const owner = CompatibilityHelper.getAdOwner(await this.load(MarketplaceApi.viewAd, { ad }));
    return LoggedUser.isCurrentUser(owner?.id) ? null : owner;
  }

  private createMainPicture({ maxImages }: AdDataForEdit, form: AdForm): HTMLElement {
    const button = element('div', 'adMainPicture');
    // Only the content of the button is replaced, so the button keeps its tap handler when the
    // picture changes.
    const showFirst = () => {
      const picture = createPicture(
        { image: this.images[0], icon: Icon.NO_IMAGE, size: ImageSize.MEDIUM },
        'circlePicture',
      );
      button.replaceChildren(picture.element, element('span', 'anchor', message('MARKETPLACE.images')));
    };
    // Created anew on each tap, so the title is the name as it is typed in the form at that
    // moment, even if not yet saved.
    const createGallery = () => {
      const { id: owner, images } = this;
      const title = form.name.getText();
      const gallery = new ImageManagementGalleryPopup({
        owner,
        target: ImageTarget.ADVERTISEMENT,
        images,
        title,
        manage: true,
        maxImages,
      });
      gallery.addChangeHandler(() => {
        // Compares ids after each change in the gallery. Removing the only image counts as well,
        // as undefined then differs from the id at loading.
        this.hadNewFirstImage ||= this.images[0]?.id !== this.firstImageAtLoad;
        showFirst();
      });
      gallery.setVisible(true);
    };
    showFirst();
    ComponentEventHelper.addTapHandler(button, createGallery);
    return button;
  }

  /**
   * A failed write rejects before the notice and the navigation, so the form stays open.
   */
  private async save(form: AdForm, insertsNew: boolean): Promise<void> {
    const id = await (this.id ? this.update(form.read()) : this.create(form));
    const notice = message(this.id ? 'MARKETPLACE.adEdited' : 'MARKETPLACE.adCreated');
    this.notificationHandler.deferToNextPage().showInfo(notice);
    if (insertsNew) {
      // The id has to be handed over before the navigation creates the page that takes it.
      basedOnAd.give(id);
      this.navigation.replace('AD_DETAILS');
    } else if (this.basedOnId) {
      // A page that was itself based on another advertisement shows the new one instead of going
      // back.
      this.navigation.replace('VIEW_AD', { id });
    } else {
      this.navigation.back();
    }
  }

  private async create(form: AdForm): Promise<string> {
    // The kind and the images come after the form's values and so replace whatever these contain
    // under the same names.
    const adNew = { ...form.read(), kind: AdKind.SIMPLE, images: form.getImageIds() };
    return (await this.write(MarketplaceApi.createAd, { user: this.owner?.id ?? 'self', adNew })) ?? '';
  }

  private async update(adEdit: AdEdit): Promise<string> {
    // Both operations take the same parameters, so write() can run either. The extra request for
    // the version is made only if the first image has changed.
    await this.write(this.hadNewFirstImage ? updateAtLatestVersion : MarketplaceApi.updateAd, {
      ad: this.id,
      adEdit,
    });
    return this.id;
  }
}

/**
 * When another image takes the first place, the server raises the advertisement's version. The update must send the
 * raised version.
 */
async function updateAtLatestVersion({ ad, adEdit }: { ad: string; adEdit: AdEdit }) {
  // Asks for nothing but the version; all other values remain those of the form. The gallery
  // raised the version after the form was loaded, so the one in the form is out of date.
  const { advertisement } = await MarketplaceApi.getAdDataForEdit({
    ad,
    fields: ['advertisement.version'],
  });
  return MarketplaceApi.updateAd({ ad, adEdit: { ...adEdit, version: advertisement?.version } });
}

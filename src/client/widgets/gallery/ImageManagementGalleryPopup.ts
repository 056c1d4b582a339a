import { Icon } from '@/client/model/Icon';
import { noteFailure } from '@/client/utils/failureNotes';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import type { Registration } from '@/client/widgets/core/WidgetEvent';
import { ChangeEvent } from '@/client/widgets/fields/Field';
import { Upload } from '@/client/widgets/upload/Upload';
import { offersCamera } from '@/client/widgets/upload/UploadTrigger';
import { ImagesApi } from '@/rest/api/common/ImagesApi';
import { ContentHelper, ImageTarget } from '@/rest/files/ContentHelper';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import { UserImageKind } from '@/rest/model/enums';
import { restHooks } from '@/rest/restHooks';
import { createBlock } from '../core/parts';
import { ImageGalleryPopup } from './ImageGalleryPopup';

export interface ImageManagementOptions {
  /** The identifier of the user or the advertisement. */
  readonly owner: string;
  readonly target: typeof ImageTarget.PROFILE | typeof ImageTarget.ADVERTISEMENT;
  /** Changed in place when the user adds, removes or moves a picture. */
  readonly images: StoredFile[];
  readonly title: string | null;
  /** Whether the user can change the pictures, and not only view them. */
  readonly manage: boolean;
  readonly maxImages?: number | null;
  /** Whether the last picture can't be removed. */
  readonly keepOne?: boolean;
}

/** The pictures of a profile or an advertisement, where their owner adds, removes and orders them. */
export class ImageManagementGalleryPopup extends ImageGalleryPopup {
  private readonly upload = new Upload({ autoUpload: true, showLoading: true });
  private readonly star = this.createAction(Icon.STAR, 'UI.mainImage', () => this.run(() => this.makeMain()));
  private readonly add = this.createAction(Icon.UPLOAD, 'UI.addImage', () => this.upload.openFileChooser());
  private readonly camera = this.createAction(Icon.CAMERA, 'UI.takePicture', () => this.upload.takePicture());
  private trash = this.createTrash();
  private isBusy = false;

  constructor(private readonly options: ImageManagementOptions) {
    super(options.images, options.title);
    const { manage, owner, target } = options;
    if (!manage) return;
    this.hidesControls = false;
    this.upload.setImagesOnly(true);
    this.upload.setFileParameterName('image');
    this.upload.setUploadPath(ContentHelper.getImagesPath(encodeURIComponent(owner), target));
    if (target === ImageTarget.PROFILE) this.upload.addParameter('kind', UserImageKind.PROFILE);
    this.upload.addFinishHandler(() => this.run(() => this.takeUploaded()));
    setDependentStyle(this.title, 'withActions', true);
    const actions = createBlock('imageGalleryActions', this.star, this.add, this.camera, this.trash);
    this.description.append(this.upload.element, actions);
  }

  /** The handler runs whenever the list of pictures has changed. */
  addChangeHandler(handler: () => void): Registration {
    return ChangeEvent.addHandler(this, handler);
  }

  protected override showCurrent(): void {
    super.showCurrent();
    const { maxImages, keepOne } = this.options;
    const count = this.images.length;
    const isMain = this.carousel.getIndex() === 0;
    this.star.hidden = count === 0;
    this.star.setAttribute('aria-pressed', String(isMain));
    setDependentStyle(this.star, 'highlight', isMain);
    this.trash.hidden = count <= (keepOne ? 1 : 0);
    this.add.hidden = count >= (maxImages ?? Infinity);
    this.camera.hidden = this.add.hidden || !offersCamera();
  }

  /** Ignores taps while a change is running: a second tap on the trash would remove the next picture, too. */
  private createAction(icon: Icon, label: PlainKey, command: () => void): HTMLElement {
    const button = glyphButton('imageGalleryAction', icon, message(label));
    ComponentEventHelper.addTapHandler(button, () => {
      if (!this.isBusy && !this.upload.hasPendingUploads()) command();
    });
    return button;
  }

  private createTrash(): HTMLElement {
    return this.createAction(Icon.TRASH, 'UI.remove', () => this.run(() => this.remove()));
  }

  /** Makes a new button for the next picture: what has only just appeared ignores the second tap of a double tap. */
  private renewTrash(): void {
    const { trash } = this;
    const hasFocus = trash === document.activeElement;
    this.trash = this.createTrash();
    trash.replaceWith(this.trash);
    if (hasFocus) this.trash.focus();
  }

  /** Changes the picture that the user has swiped to, even if it still glides in. Further swipes must wait. */
  private async run(change: () => Promise<void>): Promise<void> {
    const asker = Actor.current;
    this.isBusy = true;
    this.carousel.element.inert = true;
    restHooks.showLoading(null, this);
    try {
      await this.carousel.untilRest();
      await change();
    } catch (error) {
      if (asker.isHere()) shell().handleError(noteFailure(error, { isLate: true }));
    }
    restHooks.hideLoading(this);
    this.carousel.element.inert = false;
    this.isBusy = false;
  }

  private async takeUploaded(): Promise<void> {
    const uploaded = this.upload.getItems();
    this.upload.reset();
    for (const sent of uploaded) {
      // The picture is stored even if reading it back fails. Show it, or the user would upload it again.
      const image = await ImagesApi.viewImage({ id: sent.id ?? '' }).catch(() => sent);
      ContentHelper.setFileUrl(true, image);
      this.appendImage(image);
      this.announceChange(this.images.length - 1);
      if (this.images.length === 1) await this.saveOrder(this.images);
    }
  }

  private async remove(): Promise<void> {
    const index = this.carousel.getIndex();
    await ImagesApi.deleteImage({ id: this.images[index]?.id ?? '' });
    this.images.splice(index, 1);
    this.carousel.removeSlide(index);
    this.renewTrash();
    this.announceChange(Math.max(0, index - 1));
    if (index <= 1 && this.images.length > 0) await this.saveOrder(this.images);
  }

  private async makeMain(): Promise<void> {
    const index = this.carousel.getIndex();
    if (index === 0) return;
    const ordered = [...this.images];
    ordered.unshift(...ordered.splice(index, 1));
    await this.saveOrder(ordered);
    this.images.splice(0, ordered.length, ...ordered);
    this.carousel.moveToFront(index);
    this.announceChange(0);
  }

  private async saveOrder(images: readonly StoredFile[]): Promise<void> {
    const { owner, target } = this.options;
    const ids = images.map(({ id = '' }) => id);
    if (target === ImageTarget.PROFILE) await ImagesApi.reorderProfileImages({ user: owner, ids });
    else await ImagesApi.reorderAdImages({ ad: owner, ids });
  }

  private announceChange(currentIndex: number): void {
    this.carousel.slideTo(currentIndex);
    shell().navigation.markKeptPagesForUpdate();
    ChangeEvent.fire(this);
  }
}

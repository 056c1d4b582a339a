/*
 * Shows a list of pictures as slides of a carousel, with a name, a close button and bullets over
 * them. The carousel reports the current slide, and its index looks up the name in the list, so
 * slides and list must keep the same order. Touches and keys bring the controls back and restart
 * the timer that hides them.
 */
import { Icon } from '@/client/model/Icon';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { ThumbnailHolder } from '@/client/widgets/images/ThumbnailHolder';
import { Popup } from '@/client/widgets/popups/Popup';
import { ContentHelper } from '@/rest/files/ContentHelper';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import { Carousel } from './Carousel';

/** How long the controls stay after the last touch, in ms. */
const CONTROLS_TIME = 4000;

/** Full-screen pictures that the user can swipe through. */
export class ImageGalleryPopup extends Popup {
  /**
   * Read each time the controls are shown, so a subclass can still set it to false after the super
   * call.
   */
  protected hidesControls = true;
  protected readonly carousel = new Carousel(() => this.showCurrent());
  protected readonly description = element('div', 'imageGalleryDescription');
  protected readonly title = element('div', 'title');
  private readonly imageName = element('div', 'imageName');
  private readonly closeButton = glyphButton('closeButton', Icon.CIRCLE_CROSS, message('UI.close'));
  private hideTimer = 0;

  /** @param images changed in place when a picture is added, removed or moved */
  constructor(
    protected readonly images: StoredFile[],
    title: string | null,
  ) {
    super(title || message('USERS.images'));
    this.addStyleName('imageGalleryPopup');
    // Without a title this element stays empty, while the popup itself gets a general text as its
    // title.
    this.title.textContent = title;
    this.description.append(this.title, this.imageName);
    this.addContent(this.closeButton, this.carousel, this.description);
    for (const image of images) this.appendSlide(image);
    ComponentEventHelper.addTapHandler(this.closeButton, () => this.setVisible(false));
    for (const type of ['pointerdown', 'keydown']) {
      this.element.addEventListener(type, () => this.showControls());
    }
  }

  setInitialImage({ id }: StoredFile): void {
    const index = this.images.findIndex((image) => image.id === id);
    // An unknown id gives -1, which becomes 0: the first picture is shown.
    this.carousel.slideTo(Math.max(0, index));
  }

  appendImage(image: StoredFile): void {
    this.images.push(image);
    this.appendSlide(image);
  }

  override onShow(): void {
    // Scrolls to the index that was set before the popup was shown. It also fills in the name if
    // no initial image was set, because slideTo reports even an unchanged index.
    this.carousel.slideTo(this.carousel.getIndex());
    this.showControls();
  }

  protected showCurrent(): void {
    this.imageName.textContent = this.images[this.carousel.getIndex()]?.name ?? '';
  }

  private appendSlide(image: StoredFile): void {
    const picture = new ThumbnailHolder(true);
    picture.loadImage(ContentHelper.getImageUrl(image));
    this.carousel.appendSlide(picture, image.name || message('USERS.image'));
  }

  private showControls(): void {
    // Without this, touches at 0 and 3 seconds would hide the controls at 4 seconds instead of 7.
    clearTimeout(this.hideTimer);
    this.setControlsHidden(false);
    if (!this.hidesControls) return;
    this.hideTimer = window.setTimeout(() => this.setControlsHidden(true), CONTROLS_TIME);
  }

  private setControlsHidden(isHidden: boolean): void {
    this.description.classList.toggle('imageGalleryDescriptionHidden', isHidden);
    this.carousel.pagination.classList.toggle('carouselPaginationHidden', isHidden);
    this.closeButton.classList.toggle('closeButtonHidden', isHidden);
  }
}

/*
 * Shows the picture with the name and, where there is something to see or manage, lets a tap on
 * the picture open a gallery. The images are requested at the first opening, and the same array is
 * used for every later one. When the gallery reports a change, the first image becomes the picture
 * shown here. For the logged-in user it is also written to the stored current user.
 */
import { Icon } from '@/client/model/Icon';
import { LoggedUser } from '@/client/ui/LoggedUser';
import type { Page } from '@/client/ui/Page';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { createBlock } from '@/client/widgets/core/parts';
import { ImageManagementGalleryPopup } from '@/client/widgets/gallery/ImageManagementGalleryPopup';
import { ThumbnailHolder } from '@/client/widgets/images/ThumbnailHolder';
import { ImagesApi } from '@/rest/api/common/ImagesApi';
import { ContentHelper, ImageSize, ImageTarget } from '@/rest/files/ContentHelper';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import { AvailabilityEnum, UserImageKind } from '@/rest/model/enums';
import type { UserProfile } from '@/rest/model/users/UserProfile';

/** The user's picture and name. A tap on the picture opens the user's gallery. */
export class ProfileHeader extends AbstractWidget {
  private readonly picture = new ThumbnailHolder();
  /** Loaded when the gallery is opened for the first time. Afterwards the gallery keeps the list up to date. */
  private images: StoredFile[] | null = null;

  constructor(
    private readonly page: Page,
    private readonly user: UserProfile,
    private readonly userId: string,
  ) {
    super();
    const mayManage = user.permissions?.profile?.manageImages;
    this.picture.addStyleName('circlePicture', 'userColor');
    const frame = createBlock(
      'profilePicture',
      this.picture,
      mayManage && glyph(Icon.CAMERA, 'profileCamera'),
    );
    // Without a picture and without the right to manage images the gallery would have nothing to
    // offer, so the frame gets neither a label nor a tap handler.
    if (mayManage || user.image) {
      frame.setAttribute('aria-label', message('USERS.images'));
      ComponentEventHelper.addTapHandler(frame, () => this.openGallery());
    }
    const name = element('div', 'profileTitle detailsTitle', user.display ?? '');
    this.initWidget(createBlock('circlePictureBox detailsHead', frame, name));
    this.showPicture(user.image);
  }

  private showPicture(image: StoredFile | undefined): void {
    // Without a picture the initial of the display name is shown, and the user icon if there is no
    // initial either. The second argument is true only for the icon.
    const initial = formatter().formatInitialOfText(this.user.display);
    if (image) this.picture.loadImage(ContentHelper.getImageUrl(image, ImageSize.MEDIUM));
    else this.picture.setIcon(initial || Icon.USER, !initial);
  }

  private async openGallery(): Promise<void> {
    const images = this.images ?? (await this.loadImages());
    const {
      manageImages = false,
      maxImages = 0,
      profileImageAvailability,
    } = this.user.permissions?.profile ?? {};
    const gallery = new ImageManagementGalleryPopup({
      owner: this.userId,
      target: ImageTarget.PROFILE,
      images,
      title: this.user.display ?? null,
      manage: manageImages,
      maxImages,
      keepOne: profileImageAvailability === AvailabilityEnum.REQUIRED,
    });
    // `images` is the very array given to the gallery, which changes it in place. A copy passed
    // above would leave the old main picture at index 0.
    gallery.addChangeHandler(() => this.onMainImageChange(images[0]));
    gallery.setVisible(true);
  }

  private async loadImages(): Promise<StoredFile[]> {
    const { image } = this.user;
    // If the request fails, `images` stays null and the next tap tries again.
    const listed = await this.page.load(ImagesApi.listUserImages, {
      user: this.userId,
      kind: UserImageKind.PROFILE,
    });
    // An empty answer is replaced by the picture known from the profile, if there is one. An empty
    // list is kept too, because only null leads to another request.
    this.images = listed.length === 0 && image ? [image] : listed;
    return this.images;
  }

  /**
   * `image` is undefined once the last picture is gone. The header then falls back to the initial,
   * and the stored user's image is cleared as well.
   */
  private onMainImageChange(image: StoredFile | undefined): void {
    this.showPicture(image);
    // Managers can also change the pictures of other users here, which must not replace their own.
    if (LoggedUser.isCurrentUser(this.userId)) Object.assign(Configuration.getCurrentUser() ?? {}, { image });
  }
}

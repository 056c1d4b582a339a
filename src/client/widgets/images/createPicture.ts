import { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { ContentHelper, ImageSize } from '@/rest/files/ContentHelper';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { User } from '@/rest/model/users/User';
import { ThumbnailHolder } from './ThumbnailHolder';

/** Represents a user or a thing by an image. Without an image the text is shown, and without a text the icon. */
export interface Picture {
  readonly image?: StoredFile | null | undefined;
  /** An initial or a number. */
  readonly text?: string | null | undefined;
  readonly icon?: Icon;
  /** The size in which the image is requested; small by default. */
  readonly size?: ImageSize;
}

/** A user's picture or initial, or the icon if there is no user. */
export function pictureOf(user: User | null | undefined, icon: Icon = Icon.USER): Picture {
  return { image: user?.image, text: formatter().formatInitial(user), icon };
}

export function createPicture(
  { image, text, icon, size = ImageSize.SMALL }: Picture,
  ...styleNames: readonly string[]
): ThumbnailHolder {
  const holder = new ThumbnailHolder();
  holder.addStyleName(...styleNames);
  if (image) holder.loadImage(ContentHelper.getImageUrl(image, size));
  else if (text) holder.setIcon(text, false);
  else holder.setIcon(icon ?? '', true);
  return holder;
}

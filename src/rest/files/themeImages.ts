import { host } from '@/host/HostLibrary';
import type { MobileData } from '@/rest/model/common/MobileData';
import { restSettings } from '@/rest/restHooks';
import { getRootAddress } from '@/rest/rootAddress';

type ThemeImage = 'LOGIN_BACKGROUND' | 'MY_LOCATION' | 'MAP_MARKER_DEFAULT' | 'MAP_MARKER_ALTERNATE';

const encode = (value: unknown) => encodeURIComponent(String(value));

/** The address of a picture of the server's theme, or null if the server has no theme of its own. */
export function getThemeImageUrl(
  name: ThemeImage,
  data: MobileData | null = restSettings.getData(),
  size?: number | null,
): string | null {
  if (!data?.theme) return null;
  const { id, version = null } = data.theme;
  const edges = size ? `&width=${size}&height=${size}` : '';
  return `${getRootAddress()}/content/themes/${encode(id)}/image?name=${name}&type=MOBILE${edges}&v=${encode(version)}&tesmarVersion=${encode(data.tesmarVersion ?? null)}`;
}

/** The address of a background picture that is large enough for the screen, whichever way the phone is turned. */
export function getLoginBackgroundUrl(): string | null {
  return getThemeImageUrl('LOGIN_BACKGROUND', restSettings.getData(), host.getMaxScreenSize());
}

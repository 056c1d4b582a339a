import type { StoredFile } from '@/rest/model/common/StoredFile';
import { restHooks } from '@/rest/restHooks';
import { getRootAddress } from '@/rest/rootAddress';
import { isBlank } from '@/utils/MobileUtils';
import { downloadFile } from './downloadFile';
import { getDownloadFileName, toFileName } from './fileNames';
import { getLoginBackgroundUrl, getThemeImageUrl } from './themeImages';

export const IMAGE_TYPES: readonly string[] = [
  'image/png',
  'image/x-png',
  'image/jpeg',
  'image/pjpeg',
  'image/gif',
];

/** The sizes in which the server is asked for pictures: width and height, in pixels. */
export const ImageSize = { SMALL: 300, MEDIUM: 700, LARGE: 1200 } as const;
export type ImageSize = (typeof ImageSize)[keyof typeof ImageSize];

/** What an uploaded picture is for, in the words of the server. */
export const ImageTarget = {
  PROFILE: 'profile',
  ADVERTISEMENT: 'advertisement',
  REGISTRATION: 'userRegistration',
  CONTACT_INFO: 'contactInfo',
} as const;
export type ImageTarget = (typeof ImageTarget)[keyof typeof ImageTarget];

const encode = (value: unknown) => encodeURIComponent(String(value));

/** The address of a path below "/api/" on the server. */
function getApiUrl(path: string): string {
  return `${getRootAddress()}/api/${path}`;
}

function getFileContentUrl(id: string): string {
  return getApiUrl(`files/${encode(id)}/content`);
}

function getImageContentUrl(id: string): string {
  return getApiUrl(`images/content/${encode(id)}`);
}

function getImageUrl({ url = '' }: Pick<StoredFile, 'url'>, size?: ImageSize | null): string {
  return size ? `${url}?width=${size}&height=${size}` : url;
}

function getCaptchaUrl(id: string, group?: string | null): string {
  return getApiUrl(`captcha/${encode(id)}${group ? `?group=${encode(group)}` : ''}`);
}

/** Where pictures of a user or an advertisement are uploaded to; empty for other targets. */
function getImagesPath(entity: string, target: ImageTarget): string {
  if (target === ImageTarget.PROFILE) return `${entity}/images`;
  return target === ImageTarget.ADVERTISEMENT ? `marketplace/${entity}/images` : '';
}

function isImage({ contentType = '' }: StoredFile): boolean {
  return IMAGE_TYPES.includes(contentType);
}

function setFileUrl(isImageOfServer: boolean, file: StoredFile): void {
  if (!isBlank(file.url)) return;
  const { id = '' } = file;
  file.url = isImageOfServer ? getImageContentUrl(id) : getFileContentUrl(id);
}

/**
 * Shows a picture among the other pictures of its list; any other file is downloaded.
 * @param areImages whether the server stores the files as images, even those that the gallery can't show
 */
function openFile(
  files: readonly StoredFile[],
  chosen: StoredFile,
  areImages: boolean,
  description: string | null = null,
): void {
  if (!isImage(chosen)) {
    const getUrl = areImages ? getImageContentUrl : getFileContentUrl;
    downloadFile(chosen, getUrl(chosen.id ?? ''));
    return;
  }
  const images = files.filter(isImage);
  for (const image of images) setFileUrl(areImages, image);
  restHooks.openGallery(images, chosen, description);
}

function isHttp(text: string | null | undefined): boolean {
  return /http:\/\//i.test(text ?? '');
}

function isHttps(text: string | null | undefined): boolean {
  return /https:\/\//i.test(text ?? '');
}

/** Builds the addresses and names of files and pictures on the server, and opens them. */
export const ContentHelper = {
  getApiUrl,
  getFileContentUrl,
  getImageContentUrl,
  getImageUrl,
  getCaptchaUrl,
  getThemeImageUrl,
  getLoginBackgroundUrl,
  getImagesPath,
  isImage,
  setFileUrl,
  toFileName,
  getDownloadFileName,
  openFile,
  isHttp,
  isHttps,
};

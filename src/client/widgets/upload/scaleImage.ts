import { copyExif } from './exif';

const JPEG = 'image/jpeg';

/** What a canvas can write. GIF isn't among it. */
const WRITTEN_AS: Readonly<Record<string, string>> = {
  'image/png': 'image/png',
  'image/x-png': 'image/png',
  'image/jpeg': JPEG,
  'image/pjpeg': JPEG,
};

/**
 * Fits a picture into the limits, upright and in its own proportions. One that fits already, or that can't be scaled,
 * comes back as it is.
 * @param jpegQuality from 1 to 100
 */
export async function scaleImage(
  file: Blob,
  maxWidth: number,
  maxHeight: number,
  jpegQuality: number,
): Promise<Blob> {
  const type = WRITTEN_AS[file.type];
  if (!type) return file;
  try {
    const canvas = await drawWithin(file, maxWidth, maxHeight);
    const scaled =
      canvas && (await new Promise<Blob | null>((done) => canvas.toBlob(done, type, jpegQuality / 100)));
    if (!scaled) return file;
    return type === JPEG ? await copyExif(file, scaled).catch(() => scaled) : scaled;
  } catch {
    return file;
  }
}

async function drawWithin(
  file: Blob,
  maxWidth: number,
  maxHeight: number,
): Promise<HTMLCanvasElement | null> {
  const picture = await decode(file);
  try {
    const factor = Math.min(maxWidth / picture.width, maxHeight / picture.height);
    if (factor >= 1) return null;
    const canvas = document.createElement('canvas');
    canvas.width = Math.max(1, Math.round(picture.width * factor));
    canvas.height = Math.max(1, Math.round(picture.height * factor));
    const context = canvas.getContext('2d');
    if (!context) return null;
    context.imageSmoothingQuality = 'high';
    context.drawImage(picture, 0, 0, canvas.width, canvas.height);
    return canvas;
  } finally {
    if ('close' in picture) picture.close();
  }
}

/** A bitmap is decoded beside the page's thread; older web views know only image elements. */
async function decode(file: Blob): Promise<ImageBitmap | HTMLImageElement> {
  if (typeof createImageBitmap === 'function') return createImageBitmap(file);
  const image = new Image();
  image.src = URL.createObjectURL(file);
  await image.decode().finally(() => URL.revokeObjectURL(image.src));
  return image;
}

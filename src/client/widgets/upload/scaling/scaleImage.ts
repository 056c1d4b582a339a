import { drawWithin, type ScalingOrder } from './drawWithin';
import { copyExif } from './exif';
import type { ScalingAnswer } from './scalingWorker';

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
  const order = { file, maxWidth, maxHeight, type, quality: jpegQuality / 100 };
  try {
    const scaled = await scaleInWorker(order).catch(() => scaleInPage(order));
    if (!scaled) return file;
    return type === JPEG ? await copyExif(file, scaled).catch(() => scaled) : scaled;
  } catch {
    return file;
  }
}

/** Drawing a phone's photo takes long enough to make the page stutter. Fails in older web views. */
async function scaleInWorker(order: ScalingOrder): Promise<Blob | null> {
  const worker = new Worker(new URL('./scalingWorker.ts', import.meta.url));
  const answer = await new Promise<ScalingAnswer>((resolve) => {
    worker.onmessage = ({ data }) => resolve(data);
    worker.onerror = (event) => {
      event.preventDefault();
      resolve('failed');
    };
    worker.postMessage(order);
  }).finally(() => worker.terminate());
  if (answer === 'failed') throw new Error("The worker couldn't scale the picture");
  return answer;
}

async function scaleInPage(order: ScalingOrder): Promise<Blob | null> {
  const canvas = document.createElement('canvas');
  if (!drawWithin(canvas, await decode(order.file), order)) return null;
  return new Promise((resolve) => canvas.toBlob(resolve, order.type, order.quality));
}

/** A bitmap is decoded beside the page's thread; older web views know only image elements. */
async function decode(file: Blob): Promise<ImageBitmap | HTMLImageElement> {
  if (typeof createImageBitmap === 'function') return createImageBitmap(file);
  const image = new Image();
  image.src = URL.createObjectURL(file);
  await image.decode().finally(() => URL.revokeObjectURL(image.src));
  return image;
}

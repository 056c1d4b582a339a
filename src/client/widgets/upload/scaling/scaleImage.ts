import { drawWithin, type ScalingOrder } from './drawWithin';
import { copyExif } from './exif';
import type { ScalingAnswer } from './scalingWorker';

const JPEG = 'image/jpeg';

/** The types that a canvas can write. GIF isn't one of them. */
const WRITTEN_AS: Readonly<Record<string, string>> = {
  'image/png': 'image/png',
  'image/x-png': 'image/png',
  'image/jpeg': JPEG,
  'image/pjpeg': JPEG,
};

export const isScalable = (type: string) => type in WRITTEN_AS;

/**
 * Scales a picture down to the limits, upright and in its own proportions. A picture that fits already or can't be
 * scaled is returned unchanged.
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

/**
 * Uses a worker, as drawing a large photo would block the page for a moment. Rejects in older web views, whose workers
 * can't draw.
 */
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

/** An `ImageBitmap` is decoded outside the main thread. Older web views support only image elements. */
async function decode(file: Blob): Promise<ImageBitmap | HTMLImageElement> {
  if (typeof createImageBitmap === 'function') return createImageBitmap(file);
  const image = new Image();
  image.src = URL.createObjectURL(file);
  await image.decode().finally(() => URL.revokeObjectURL(image.src));
  return image;
}

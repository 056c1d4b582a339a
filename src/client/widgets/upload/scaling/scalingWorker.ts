import { drawWithin, type ScalingOrder } from './drawWithin';

/** The scaled picture, null if it fits the limits already, or "failed" if the worker couldn't scale it. */
export type ScalingAnswer = Blob | null | 'failed';

async function scale(order: ScalingOrder): Promise<ScalingAnswer> {
  const canvas = new OffscreenCanvas(1, 1);
  const isDrawn = drawWithin(canvas, await createImageBitmap(order.file), order);
  return isDrawn ? canvas.convertToBlob({ type: order.type, quality: order.quality }) : null;
}

addEventListener('message', async ({ data }: MessageEvent<ScalingOrder>) => {
  postMessage(await scale(data).catch((): ScalingAnswer => 'failed'));
});

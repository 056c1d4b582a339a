export interface ScalingOrder {
  readonly file: Blob;
  readonly maxWidth: number;
  readonly maxHeight: number;
  readonly type: string;
  /** The JPEG quality, from 0 to 1. */
  readonly quality: number;
}

interface Canvas {
  width: number;
  height: number;
  getContext(kind: '2d'): (CanvasDrawImage & CanvasImageSmoothing) | null;
}

/** Draws the picture scaled down to the limits, and resizes the canvas to it. False if the picture fits already. */
export function drawWithin(
  canvas: Canvas,
  picture: ImageBitmap | HTMLImageElement,
  { maxWidth, maxHeight }: ScalingOrder,
): boolean {
  try {
    const factor = Math.min(maxWidth / picture.width, maxHeight / picture.height);
    if (factor >= 1) return false;
    canvas.width = Math.max(1, Math.round(picture.width * factor));
    canvas.height = Math.max(1, Math.round(picture.height * factor));
    const context = canvas.getContext('2d');
    if (!context) return false;
    context.imageSmoothingQuality = 'high';
    context.drawImage(picture, 0, 0, canvas.width, canvas.height);
    return true;
  } finally {
    if ('close' in picture) picture.close();
  }
}

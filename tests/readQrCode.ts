import jsQR from 'jsqr';
import type { Locator } from 'playwright-core';
import { vi } from 'vitest';

/** Reads the QR code that the element shows on the screen, as a camera does; null when it shows none. */
export async function readQrCode(shown: Locator): Promise<string | null> {
  const screenshot = await shown.screenshot({ scale: 'css' });
  const { width, height, pixels } = await shown.page().evaluate(async (png) => {
    const bytes = Uint8Array.from(atob(png), (character) => character.charCodeAt(0));
    const picture = await createImageBitmap(new Blob([bytes]));
    const canvas = new OffscreenCanvas(picture.width, picture.height).getContext('2d');
    canvas?.drawImage(picture, 0, 0);
    const pixels = canvas?.getImageData(0, 0, picture.width, picture.height).data;
    return { width: picture.width, height: picture.height, pixels };
  }, screenshot.toString('base64'));
  return (pixels && jsQR(pixels, width, height)?.data) ?? null;
}

/** Waits until the element shows a QR code other than `former`, and returns its text. */
export function untilQrCode(shown: Locator, former?: string): Promise<string> {
  const read = async () => {
    const text = await readQrCode(shown);
    if (text === null || text === former) throw new Error('No new code is shown');
    return text;
  };
  return vi.waitFor(read, 15_000);
}

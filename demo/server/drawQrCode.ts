import { renderSVG } from 'uqr';

/** A QR code of the text, as a picture that a route can answer. */
export function drawQrCode(text: string): { readonly contentType: string; readonly content: string } {
  const drawing = renderSVG(text, { ecc: 'M', border: 4, pixelSize: 8 });
  // Without a size of its own a picture has none in an image element.
  const content = drawing.replace('<svg ', '<svg width="400" height="400" shape-rendering="crispEdges" ');
  return { contentType: 'image/svg+xml', content };
}

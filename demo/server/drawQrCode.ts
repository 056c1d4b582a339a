import { renderSVG } from 'uqr';

/** Draws a QR code of the text, as a picture that a route can send. */
export function drawQrCode(text: string): { readonly contentType: string; readonly content: string } {
  const drawing = renderSVG(text, { ecc: 'M', border: 4, pixelSize: 8 });
  // An SVG without width and height has no natural size in an image element.
  const content = drawing.replace('<svg ', '<svg width="400" height="400" shape-rendering="crispEdges" ');
  return { contentType: 'image/svg+xml', content };
}

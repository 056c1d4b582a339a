/*
 * Draws one of two SVG pictures into a div: a card and a phone, or a phone with a face among
 * letters and signs. The shapes are kept as tables, which `drawGroup` and `drawSign` turn into SVG
 * elements and `draw` gathers under one view box. Each table's coordinates fit only the view box
 * that `setEnabled` passes along with it.
 */
import { svgElement } from '@/client/utils/svgElement';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';

/**
 * The attributes go to the SVG element as they are, so their names have to suit the tag: x, y,
 * width, height and rx for a rect, but cx, cy and r for a circle.
 */
type Shape = readonly [
  tag: 'rect' | 'circle',
  styleName: string,
  attributes: Readonly<Record<string, number>>,
];

const CARD: readonly Shape[] = [
  ['rect', 'nfcEnabled-card', { x: 150, y: 247, width: 136, height: 178, rx: 14 }],
  ['rect', 'nfcEnabled-card', { x: 166, y: 268, width: 8, height: 38, rx: 4 }],
  ['rect', 'nfcEnabled-card', { x: 182, y: 268, width: 8, height: 38, rx: 4 }],
  ['circle', 'nfcEnabled-card', { cx: 218, cy: 376, r: 24 }],
];

/**
 * SVG paints in document order, so the body has to come before the parts that lie on it. They
 * share its middle: 430 + 187 / 2 = 523.5, the cx of the last circle.
 */
const PHONE: readonly Shape[] = [
  ['rect', 'nfcEnabled-phone', { x: 430, y: 180, width: 187, height: 311, rx: 24 }],
  ['rect', 'nfcEnabled-screen', { x: 444, y: 222, width: 159, height: 216, rx: 4 }],
  ['rect', 'nfcEnabled-speaker', { x: 499, y: 198, width: 49, height: 7, rx: 3.5 }],
  ['circle', 'nfcEnabled-home', { cx: 523.5, cy: 464, r: 13 }],
];

const PUZZLED_PHONE: readonly Shape[] = [
  ['rect', 'nfcDisabled-phone', { x: 42, y: 66, width: 55, height: 104, rx: 8 }],
  ['rect', 'nfcDisabled-screen', { x: 46, y: 79, width: 47, height: 74, rx: 2 }],
  ['rect', 'nfcDisabled-screen', { x: 62, y: 71.5, width: 15, height: 2.4, rx: 1.2 }],
  ['circle', 'nfcDisabled-screen', { cx: 69.5, cy: 161.5, r: 4 }],
  ['circle', 'nfcDisabled-eyes', { cx: 62.8, cy: 115.1, r: 2.3 }],
  ['circle', 'nfcDisabled-eyes', { cx: 76.1, cy: 115.1, r: 2.3 }],
  ['rect', 'nfcDisabled-mouth', { x: 60.4, y: 126.7, width: 17.9, height: 2, rx: 1 }],
];

/** The letters and signs around the phone with the puzzled face, which is shown when cards can't be read. */
const SIGNS: readonly (readonly [sign: string, shade: 1 | 2, x: number, y: number, angle: number])[] = [
  ['N', 1, 20, 84, -18],
  ['F', 1, 70, 48, 0],
  ['C', 1, 119, 84, 18],
  ['?', 1, 33, 42, -20],
  ['?', 2, 108, 44, 20],
  ['!', 2, 19, 130, -24],
  ['!', 2, 121, 130, 24],
];

/** Shows a card moving towards a phone, or a puzzled phone if it can't read cards. Empty until `setEnabled`. */
export class NfcCardImage extends AbstractWidget {
  constructor() {
    super();
    this.initWidget(element('div'));
  }

  setEnabled(enabled: boolean): void {
    // Replaces the former picture, so repeated calls don't pile up drawings.
    this.element.replaceChildren(
      enabled
        ? draw('0 110 750 450', drawGroup('card', CARD), drawGroup('phone', PHONE))
        : draw('0 0 140 187', drawGroup('puzzledPhone', PUZZLED_PHONE), ...SIGNS.map(drawSign)),
    );
  }
}

function draw(viewBox: string, ...parts: readonly SVGElement[]): SVGElement {
  const drawing = svgElement('svg', { viewBox, focusable: 'false', 'aria-hidden': 'true' });
  drawing.append(...parts);
  return drawing;
}

/**
 * The sign is moved first and then turned, so it tilts about its own anchor point: "N" gets
 * `translate(20 84) rotate(-18)`. The other way round, it would swing about the corner of the
 * drawing.
 */
function drawSign([sign, shade, x, y, angle]: (typeof SIGNS)[number]): SVGElement {
  const text = svgElement('text', {
    class: `nfcDisabled-text-${shade}`,
    transform: `translate(${x} ${y}) rotate(${angle})`,
    'font-size': 30,
    'text-anchor': 'middle',
  });
  text.textContent = sign;
  return text;
}

function drawGroup(id: string, shapes: readonly Shape[]): SVGElement {
  const group = svgElement('g', { id });
  group.append(
    ...shapes.map(([tag, styleName, attributes]) => svgElement(tag, { class: styleName, ...attributes })),
  );
  return group;
}

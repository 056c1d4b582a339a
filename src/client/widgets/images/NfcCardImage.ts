/*
 * Draws a decorative SVG from two tables of shapes. Each table becomes a group with its own id, so
 * that a group can be styled or moved as a whole, and the drawing is hidden from screen readers.
 */
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { svgElement } from '@/client/widgets/core/svgElement';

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
 * Later shapes are painted over earlier ones, so the body has to come first. The parts are centred
 * on x = 523.5: 430 + 187 / 2 for the body, 499 + 49 / 2 for the speaker.
 */
const PHONE: readonly Shape[] = [
  ['rect', 'nfcEnabled-phone', { x: 430, y: 180, width: 187, height: 311, rx: 24 }],
  ['rect', 'nfcEnabled-screen', { x: 444, y: 222, width: 159, height: 216, rx: 4 }],
  ['rect', 'nfcEnabled-speaker', { x: 499, y: 198, width: 49, height: 7, rx: 3.5 }],
  ['circle', 'nfcEnabled-home', { cx: 523.5, cy: 464, r: 13 }],
];

/** A card that moves towards a phone. */
export class NfcCardImage extends AbstractWidget {
  constructor() {
    super();
    // The visible area runs from y = 110 to 560; a shape beyond it would be cut off.
    const drawing = svgElement('svg', {
      viewBox: '0 110 750 450',
      focusable: 'false',
      'aria-hidden': 'true',
    });
    drawing.append(drawGroup('card', CARD), drawGroup('phone', PHONE));
    const panel = element('div');
    panel.append(drawing);
    this.initWidget(panel);
  }
}

function drawGroup(id: string, shapes: readonly Shape[]): SVGElement {
  const group = svgElement('g', { id });
  group.append(
    ...shapes.map(([tag, styleName, attributes]) => svgElement(tag, { class: styleName, ...attributes })),
  );
  return group;
}

/*
 * Draws a star as one or two layers in a span. The layers share one outline and differ only in the
 * class name that carries their shape.
 */
import { svgElement } from '@/client/utils/svgElement';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';

export type StarShape = 'FULL' | 'HALF' | 'EMPTY';

const OUTLINE = 'M12 17.27L18.18 21l-1.64-7.03L22 9.24l-7.19-.61L12 2 9.19 8.63 2 9.24l5.46 4.73L5.82 21z';

/** One star of a rating. The theme draws half a star over an empty one. */
export class StarImage extends AbstractWidget {
  constructor(shape: StarShape) {
    super();
    const panel = element('span', 'star');
    // A half star has two layers, `HALF` and then `EMPTY`. The order matters: the test of
    // `StarsRating` tells the shape from the first child.
    if (shape === 'HALF') panel.append(layer('HALF'));
    panel.append(layer(shape === 'FULL' ? 'FULL' : 'EMPTY'));
    this.initWidget(panel);
  }
}

function layer(shape: StarShape): HTMLElement {
  const drawing = svgElement('svg', {
    class: 'starIcon',
    focusable: 'false',
    viewBox: '0 0 24 24',
    'aria-hidden': 'true',
  });
  drawing.append(svgElement('path', { d: OUTLINE }));
  return element('span', `star-${shape}`, drawing);
}

/*
 * Draws a status as a glyph in a circle, with an optional title. Whoever wants the title must set
 * the resolver before the status, because `setStatus` asks for the text at once and setting a
 * resolver later redraws nothing.
 */
import type { CircleStatus } from '@/client/model/CircleStatus';
import { Icon } from '@/client/model/Icon';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import type { OptionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { createBlock } from '../core/parts';

/**
 * The `Record` type demands an icon for each status, so a new status won't compile until it has
 * one here.
 */
const ICONS: Readonly<Record<CircleStatus, Icon>> = {
  accepted: Icon.TICK,
  waiting: Icon.CLOCK,
  canceled: Icon.CIRCLE_CROSS,
};

/** Shows in a coloured circle whether something was accepted, with a title when one is given for the status. */
export class CircleBox extends AbstractWidget {
  private readonly circle = element('div');
  private readonly title = element('div', 'circleBoxTitle');
  private getLabel: ((status: CircleStatus) => string | null) | null = null;

  constructor() {
    super();
    this.title.hidden = true;
    this.initWidget(createBlock('', this.circle, this.title));
  }

  setStatusLabelResolver(resolver: Pick<OptionResolver<CircleStatus>, 'getText'>): void {
    this.getLabel = (status) => resolver.getText(status);
  }

  setStatus(status: CircleStatus): void {
    // Replaces the class of the former status: after `waiting`, then `accepted`, only
    // `acceptedCircle` is left.
    this.circle.className = `${status}Circle`;
    this.circle.replaceChildren(glyph(ICONS[status]));
    if (!this.getLabel) return;
    this.title.textContent = this.getLabel(status);
    this.title.hidden = false;
  }
}

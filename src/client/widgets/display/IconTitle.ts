/*
 * Builds a row from an icon, a label and an optional description, all fixed at construction.
 * Buttons can be added to the finished row later.
 */
import type { Icon } from '@/client/model/Icon';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { isBlank } from '@/utils/MobileUtils';
import { createBlock } from '../core/parts';

export interface IconTitleOptions {
  readonly icon: Icon;
  readonly label: string;
  readonly description?: string | null;
}

/** A text beside a picture, with an optional smaller text below it. */
export class IconTitle extends AbstractWidget {
  constructor({ icon, label, description }: IconTitleOptions) {
    super();
    // A missing or blank description makes `detail` false, so no description element is created
    // and `createBlock` gets `false` in its place.
    const detail = !isBlank(description) && element('span', 'description', description ?? '');
    this.initWidget(createBlock('', glyph(icon, 'icon'), element('span', 'label', label), detail));
  }

  /** @param label what a screen reader says for the picture */
  addAction(icon: Icon, label: string, action: () => void): void {
    const button = glyphButton('iconAction', icon, label);
    ComponentEventHelper.addTapHandler(button, action);
    // Each call puts one more button at the end and none is removed again, so the `action` style
    // is only ever switched on.
    this.element.append(button);
    this.setDependentStyle('action', true);
  }
}

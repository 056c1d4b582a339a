/*
 * Builds the common frame of a profile section, which is a heading with an icon, a title and an
 * optional shortcut button above a `DetailsBox`. Callers fill `box` after construction, so they
 * either say beforehand that it will stay empty or call `hideIfEmpty` when they are done.
 */
import type { Icon } from '@/client/model/Icon';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { createBlock, type Optional } from '@/client/widgets/core/parts';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';

export interface Shortcut {
  readonly icon: Icon;
  /** The text for screen readers. */
  readonly label: PlainKey;
  readonly onTap: () => void;
}

export interface ProfileSectionOptions {
  readonly title: string;
  readonly icon: Icon;
  /** Shown beside the title. */
  readonly shortcut?: Optional<Shortcut>;
  readonly isStacked?: boolean;
  /** Whether there is nothing below the title. */
  readonly isEmpty?: boolean;
}

/** A part of the profile: its title, and the box with its rows. */
export class ProfileSection extends AbstractWidget {
  readonly box: DetailsBox;

  constructor({ title, icon, shortcut, isStacked, isEmpty }: ProfileSectionOptions) {
    super();
    this.box = new DetailsBox({ isStacked });
    // `isEmpty` only changes the style of the heading. The section stays visible, so that a
    // shortcut for adding the first entry can be reached.
    const heading = createBlock(
      isEmpty ? 'iconBox iconBox-noBorder profileHeading' : 'iconBox profileHeading',
      glyph(icon),
      element('h2', 'sectionTitle', title),
      shortcut && createShortcut(shortcut),
    );
    this.initWidget(createBlock('profileSection', heading, this.box));
  }

  /**
   * Call this after the last row was added. The size is read once, and rows added later don't
   * bring a hidden section back.
   */
  hideIfEmpty(): void {
    this.setVisible(this.box.getInfoBoxSize() > 0);
  }
}

export function createShortcut({ icon, label, onTap }: Shortcut): HTMLElement {
  const button = glyphButton('iconAction', icon, message(label));
  ComponentEventHelper.addTapHandler(button, onTap);
  return button;
}

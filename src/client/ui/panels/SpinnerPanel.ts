/*
 * Pairs a spinner with a text in a block whose `status` role makes it a live region, so that
 * screen readers can announce a text that is set later.
 */
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { Spinner } from '@/client/widgets/display/progress/Spinner';

/** A spinner with a text that says what is loading. */
export class SpinnerPanel extends AbstractWidget {
  private readonly text = element('span', 'textClip');

  constructor(text: string) {
    super();
    const spinner = new Spinner();
    spinner.addStyleName('refreshSpinner');
    this.text.id = 'refreshText';
    const panel = createBlock('', spinner, this.text);
    panel.id = 'refreshContainer';
    panel.setAttribute('role', 'status');
    this.initWidget(panel);
    this.setText(text);
  }

  setText(text: string): void {
    // Set as plain text: markup in it would be shown, not parsed.
    this.text.textContent = text;
  }
}

/*
 * Builds the pretend phone's interface in a shadow root beside the page's body: a handle, and
 * modal dialogs that each go through ask. That method adds a sheet, waits until it closes, removes
 * it and resolves with a button's label. The other dialog methods supply contents and labels, and
 * those that need a decision compare the label, so a label is both wording and return value.
 */
import { findNearbyCodes } from '../nearbyCodes';
import type { PrintedLine } from '../readPaper';
import { button, make } from './make';
import { STYLES } from './styles';

/**
 * The dialogs of the pretend phone's operating system, shown over the application. A shadow root keeps their styles
 * apart from the application's.
 */
export class PhoneScreen {
  private readonly holder = make('aside');
  private readonly root = this.holder.attachShadow({ mode: 'open' });
  private readonly handle = button('', () => this.onHandle(), 'handle');
  /**
   * The handle looks this field up at each tap, so a function assigned later still takes effect.
   */
  onHandle = () => {};

  constructor() {
    this.holder.id = 'pretendPhone';
    this.holder.ariaLabel = 'Pretend phone';
    this.handle.ariaLabel = 'Open the pretend phone';
    this.handle.title = 'Cards, NFC and the printer of the pretend phone';
    this.root.append(make('style', '', STYLES), this.handle);
    // Keeps typing in the dialogs from bubbling up to key listeners on the document or window.
    this.holder.addEventListener('keydown', (event) => event.stopPropagation());
    document.documentElement.append(this.holder);
  }

  /** Highlights the button that opens the pretend phone's cards, while the application waits for an NFC card. */
  showListening(isListening: boolean): void {
    this.handle.classList.toggle('listening', isListening);
  }

  /**
   * Shows a dialog, and returns the label of the tapped button. The first button is the main one; the last one closes
   * the dialog, as Escape does.
   */
  ask(title: string, contents: readonly (Node | string)[], ...labels: readonly string[]): Promise<string> {
    const sheet = make('dialog');
    sheet.ariaLabel = title;
    const form = make('form');
    form.method = 'dialog';
    const buttons = labels.map((label, index) => {
      const answer = make('button', index === 0 && labels.length > 1 ? 'main' : '', label);
      // The form's method is "dialog", so a tap closes the sheet and makes this value its
      // returnValue. Enter in a text field does the same with the first of these buttons.
      answer.value = label;
      return answer;
    });
    form.append(
      make('small', '', 'Pretend phone'),
      make('h2', '', title),
      make('div', 'contents', ...contents),
      make('footer', '', ...buttons),
    );
    sheet.append(form);
    this.root.append(sheet);
    sheet.showModal();
    return new Promise((answer) =>
      sheet.addEventListener('close', () => {
        sheet.remove();
        // Escape and closeSheets leave returnValue empty, which then counts as the last label.
        // That is why confirm treats Escape as a refusal.
        answer(sheet.returnValue || (labels.at(-1) ?? ''));
      }),
    );
  }

  closeSheets(): void {
    for (const sheet of this.root.querySelectorAll('dialog')) sheet.close();
  }

  async confirm(title: string, text: string): Promise<boolean> {
    return (await this.ask(title, [make('p', '', text)], 'Accept', 'Refuse')) === 'Accept';
  }

  /** Returns an empty text when the user cancels. */
  async askForCode(): Promise<string> {
    const input = make('input');
    input.ariaLabel = 'Text of the code';
    input.placeholder = 'A user name, a link, a voucher code…';
    const offers = make('div', 'list');
    findNearbyCodes((text) => {
      // The heading comes with the first offer, so without offers the list stays empty.
      if (!offers.hasChildNodes()) offers.append(make('h3', '', 'Shown in another tab'));
      offers.append(
        button(text, () => {
          input.value = text;
          // Closes with the label that is compared below, as if the user had typed the text and
          // tapped "Scan".
          input.closest('dialog')?.close('Scan');
        }),
      );
    });
    const hint = make('p', '', 'Type what the code says, or show it on a pretend phone in another tab.');
    const answer = await this.ask('Scan a code', [hint, input, offers], 'Scan', 'Cancel');
    return answer === 'Scan' ? input.value : '';
  }

  showShared(texts: readonly string[]): Promise<string> {
    return this.ask('Share', [make('div', 'shared', ...texts.map((text) => make('p', '', text)))], 'Done');
  }

  showPaper(lines: readonly PrintedLine[]): void {
    this.ask('Printed', [make('div', 'paper', ...lines.map(drawLine))], 'Tear off');
  }
}

function drawLine({ align, runs }: PrintedLine): HTMLElement {
  const line = make('div');
  line.style.textAlign = align;
  for (const { text, isBold, isUnderlined, width, height } of runs) {
    const run = make('span', '', text);
    // The font size sets the width, and scaleY corrects the height. Width 2 and height 1 give 2em
    // scaled by 0.5, with a line height of 0.65, which is 1.3em of the parent, as for plain text.
    Object.assign(run.style, {
      fontWeight: isBold ? '700' : '400',
      textDecoration: isUnderlined ? 'underline' : 'none',
      fontSize: `${width}em`,
      lineHeight: String((1.3 * height) / width),
      transform: `scaleY(${height / width})`,
    });
    line.append(run);
  }
  return line;
}

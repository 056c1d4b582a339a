import { Icon } from '@/client/model/Icon';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { cleanHtml } from '@/client/utils/text/cleaner';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';
import { InputField } from '@/client/widgets/fields/InputField';
import { host } from '@/host/HostLibrary';
import { setContent } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';

type Tool = readonly [icon: Icon, label: PlainKey, command: string, argument?: string];

const TOOLS: readonly Tool[] = [
  [Icon.RT_BOLD, 'UI.richText.bold', 'bold'],
  [Icon.RT_ITALIC, 'UI.richText.italic', 'italic'],
  [Icon.RT_UNDERLINE, 'UI.richText.underline', 'underline'],
  [Icon.RT_TEXT_LEFT, 'UI.richText.alignLeft', 'justifyleft'],
  [Icon.RT_TEXT_CENTER, 'UI.richText.alignCenter', 'justifycenter'],
  [Icon.RT_TEXT_RIGHT, 'UI.richText.alignRight', 'justifyright'],
  [Icon.RT_BLOCKQUOTE, 'UI.richText.quote', 'formatblock', 'blockquote'],
  [Icon.RT_INDENT_LEFT, 'UI.richText.indent', 'indent'],
  [Icon.RT_INDENT_RIGHT, 'UI.richText.outdent', 'outdent'],
  [Icon.RT_LIST_UL, 'UI.richText.bulletList', 'insertunorderedlist'],
  [Icon.RT_LIST_OL, 'UI.richText.numberedList', 'insertorderedlist'],
];

/** An editor for formatted text, whose value is markup. All markup that is set, pasted or dropped is cleaned. */
export class RichTextField extends InputField<string, HTMLElement> {
  private readonly toolbar = element('div', 'toolbar');

  constructor(label: string | null = null) {
    super(element('div', 'editor'));
    // `setDependentStyle` forms the style names of states from the first class, so "richText" has to be the first.
    this.element.className = `richText ${this.element.className}`;
    this.toolbar.append(...TOOLS.map((tool) => this.createButton(tool)));
    // iOS needs no toolbar: it opens a formatting menu of its own when the user selects text.
    this.toolbar.hidden = host.isIos();
    this.input.before(this.toolbar);
    this.prepareEditor();
    this.setLabel(label);
  }

  /** When the user deletes all text, browsers leave a line break in the editor, which would be stored as a text. */
  override getValue(): string {
    const { input } = this;
    const isEmpty = isBlank(input.textContent) && !input.querySelector('hr, img, li, table');
    return isEmpty ? '' : input.innerHTML;
  }

  override setValue(markup: string | null): void {
    setContent(this.input, cleanHtml(markup));
  }

  override setLabel(text: string | null): void {
    super.setLabel(text);
    this.input.setAttribute('aria-label', text ?? '');
  }

  setReadOnly(isReadOnly: boolean): void {
    setDependentStyle(this.input, 'readOnly', isReadOnly);
    this.toolbar.hidden = isReadOnly;
    this.input.setAttribute('contenteditable', String(!isReadOnly));
    this.input.setAttribute('aria-readonly', String(isReadOnly));
    ScriptBridge.refreshScroll(false);
  }

  override setError(isWrong: boolean): void {
    super.setError(isWrong);
    this.setDependentStyle('error', isWrong);
  }

  private prepareEditor(): void {
    const editor = this.input;
    editor.setAttribute('contenteditable', 'true');
    editor.setAttribute('role', 'textbox');
    // The browser's page translation would rewrite what members save. Some translators know only the class.
    editor.translate = false;
    editor.classList.add('notranslate');
    editor.setAttribute('aria-multiline', 'true');
    editor.addEventListener('paste', (event) => this.insert(event, event.clipboardData));
    editor.addEventListener('beforeinput', (event) => {
      if (event.inputType === 'insertFromDrop') this.insert(event, event.dataTransfer);
    });
    editor.addEventListener('click', (event) => {
      // A tap on a link places the cursor, and must not open the link.
      if (editor.isContentEditable) event.stopPropagation();
    });
  }

  private insert(event: Event, data: DataTransfer | null): void {
    if (!data || !this.input.isContentEditable) return;
    event.preventDefault();
    const markup = data.getData('text/html');
    if (markup) document.execCommand('insertHTML', false, cleanHtml(markup).markup);
    else document.execCommand('insertText', false, data.getData('text/plain'));
  }

  private createButton([icon, label, command, argument]: Tool): HTMLElement {
    const button = glyphButton('toolbarButton', icon, message(label));
    ComponentEventHelper.addPressedStyle(button, 'toolbarButton-active');
    // Keep the focus in the editor, so that it keeps its selection and the keyboard stays open.
    button.addEventListener('mousedown', (event) => event.preventDefault());
    ComponentEventHelper.addTapHandler(button, () => {
      this.input.focus();
      document.execCommand(command, false, argument);
    });
    return button;
  }
}

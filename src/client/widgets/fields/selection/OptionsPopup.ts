import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { element } from '@/client/widgets/core/element';
import type { Registration } from '@/client/widgets/core/WidgetEvent';
import { ChangeEvent } from '@/client/widgets/fields/Field';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { Popup } from '@/client/widgets/popups/Popup';

/** Base of the popups with options: rows that scroll between a search box and the buttons. */
export abstract class OptionsPopup extends Popup {
  protected readonly searchBox = new TextField();
  protected readonly optionsContainer = element('div', 'optionsItemsContainer');
  protected readonly optionsPanel = element('div', 'optionsItems');
  protected readonly noResult = element('div', 'optionsNoResult', message('UI.noSearchResults'));
  protected readonly actionsPanel = element('div', 'optionsActions');
  protected readonly closeButton = new ActionButton({ key: 'UI.close', isSecondary: true });

  constructor() {
    super();
    this.contentBox.classList.add('contentBox-options');
    this.searchBox.disableAutoCorrection();
    this.optionsContainer.append(this.optionsPanel, this.noResult);
    this.closeButton.setClickHandler(() => this.createCloseHandler()());
    this.actionsPanel.append(this.closeButton.element);
  }

  /** The handler runs when the user confirms the selection. */
  addChangeHandler(handler: () => void): Registration {
    return ChangeEvent.addHandler(this, handler);
  }

  protected createCloseHandler(): () => void {
    return () => this.setVisible(false);
  }

  /** Closes this popup before the change handlers run, because they may open another popup. */
  protected confirm(): void {
    this.setVisible(false);
    ChangeEvent.fire(this);
  }
}

import { Icon } from '@/client/model/Icon';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { TextField } from './TextField';

/** The box above a list in which keywords are typed. Its magnifier and the keyboard's search key both search. */
export class KeywordBox extends TextField {
  constructor(placeholder: string, onSearch: (keywords: string) => void) {
    super();
    const search = () => {
      ScriptBridge.hideKeyboard();
      // Keyboards add a blank after a suggestion.
      onSearch(this.getText().trim());
    };
    this.setPlaceholder(placeholder);
    this.disableAutoCorrection();
    this.setAction(Icon.MAGNIFIER, message('UI.search'), search);
    this.addSearchHandler(search);
  }
}

import { isBlank, trimToEmpty } from '@/utils/MobileUtils';
import { TextField } from './TextField';

/** A web address. A typed host name becomes one. */
export class UrlField extends TextField {
  constructor(placeholder: string | null = null) {
    super();
    this.setInputType('url');
    this.setAutoComplete('off');
    this.setPlaceholder(placeholder);
  }

  override getText(): string {
    const text = super.getText();
    return isBlank(text) || text.includes('://') ? text : `http://${trimToEmpty(text)}`;
  }
}

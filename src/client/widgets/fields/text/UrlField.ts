import { withScheme } from '@/utils/webAddress';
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
    return withScheme(super.getText());
  }
}

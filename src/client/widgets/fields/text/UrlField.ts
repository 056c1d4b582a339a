import { withScheme } from '@/utils/webAddress';
import { TextField } from './TextField';

/** A web address. If the user types only a host name, the scheme is added. */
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

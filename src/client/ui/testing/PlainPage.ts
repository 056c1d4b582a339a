import { element } from '@/client/widgets/core/element';
import { Page } from '../Page';

/** For module tests: an empty page, with its anchor for a title. */
export class PlainPage extends Page {
  title = () => this.anchor;
  createWidget = () => element('div');
}

import { Icon } from '@/client/model/Icon';
import { glyph } from '@/client/widgets/core/glyph';
import { ListRow, type ListRowOptions } from './ListRow';

/** The row of a message or a notification. Its envelope is open if the message was read. */
export class MailRow extends ListRow {
  constructor(isRead: boolean | undefined, options: ListRowOptions) {
    super(options);
    this.addStyleName('rowContent-highlight', 'mailRow');
    this.element.lastElementChild?.before(glyph(Icon.ENVELOPE, 'rowIcon'));
    if (isRead) MailRow.showAsRead(this.element);
  }

  static showAsRead(row: Element): void {
    row.classList.add('rowContent-normal');
    row.querySelector('.rowIcon')?.replaceWith(glyph(Icon.ENVELOPE_OPEN, 'rowIcon rowIcon-highlight'));
  }
}

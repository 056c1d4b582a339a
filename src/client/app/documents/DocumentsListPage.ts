/*
 * Shows the user's documents and opens the one that is tapped. The list is loaded before the page
 * gets its content, and a tap leads to another page, a download or a notice, depending on the
 * document.
 */
import { Page } from '@/client/ui/Page';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { column } from '@/client/widgets/forms/column';
import { ContentHelper } from '@/rest/files/ContentHelper';
import { downloadFile } from '@/rest/files/downloadFile';
import { DocumentKind } from '@/rest/model/enums';
import type { UserDocument } from '@/rest/model/operations/UserDocument';
import { encodeKey } from '@/utils/encodeKey';
import { DocumentList } from './DocumentList';

export class DocumentsListPage extends Page {
  protected override readonly title = 'DOCUMENTS.heading';

  protected override async createWidget(): Promise<Content> {
    const list = new DocumentList();
    // Set before loading, so that rows have their handler from the start.
    list.setRowClickHandler((document) => this.openDocument(document));
    await list.load();
    return column(list);
  }

  private openDocument({ id = '', kind, file }: UserDocument): void {
    // The kind is tested first, so a dynamic document opens its own page even if it carries a
    // file. For the others a missing file isn't an error, and the user is told about it.
    if (kind === DocumentKind.DYNAMIC) {
      this.navigation.open('DYNAMIC_DOCUMENT', { id });
    } else if (file) {
      downloadFile(file, ContentHelper.getApiUrl(`documents/${encodeKey(id)}/file`));
    } else {
      this.notificationHandler.showInfo(message('DOCUMENTS.noFileAttachedYet'));
    }
  }
}

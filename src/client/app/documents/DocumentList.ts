/*
 * Fetches the documents of the logged-in user and shows each as a row with an icon, its name and
 * its description. The list neither loads by itself nor reacts to taps: its owner sets the click
 * handler and calls `load`.
 */
import { Icon } from '@/client/model/Icon';
import { ListRow } from '@/client/widgets/lists/ListRow';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import { DocumentsApi } from '@/rest/api/customization/DocumentsApi';
import { DocumentKind } from '@/rest/model/enums';
import type { UserDocument } from '@/rest/model/operations/UserDocument';
import { Html } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';

class DocumentRow extends ListRow {
  /**
   * Every kind other than `DYNAMIC` gets the download icon. A blank description becomes false, so
   * no empty text is handed to the row.
   */
  constructor({ kind, name, description = '' }: UserDocument) {
    super({
      picture: { icon: kind === DocumentKind.DYNAMIC ? Icon.PAGE : Icon.DOWNLOAD },
      pictureStyle: 'rowIcon',
      title: name,
      // Passed as `Html`, because a row cuts plain texts short, and no other page shows the whole description.
      description: !isBlank(description) && Html.escape(description),
    });
  }
}

/** The logged-in user's documents. */
export class DocumentList extends SimpleList<UserDocument> {
  constructor() {
    super();
    this.setDependentStyle('noSpace', true);
    this.setPressedStyle();
    this.setRowResolver((document) => new DocumentRow(document));
  }

  protected override fetchData(): Promise<readonly UserDocument[]> {
    return DocumentsApi.listUserDocuments({ user: 'self' });
  }
}

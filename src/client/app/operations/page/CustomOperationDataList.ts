/*
 * Lists result rows that are delivered from outside, as the list itself sends no request. When
 * more rows are due, `fetchPage` calls the given callback, `getNextPage` tells which page is
 * wanted, and `receiveResult` takes the rows together with their columns. The number of columns
 * decides the layout of a row.
 */
import { formatResultCell } from '@/client/utils/format/formatResultCell';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { createBlock } from '@/client/widgets/core/parts';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { DataList } from '@/client/widgets/lists/DataList';
import type { ResultPage } from '@/rest/ask';
import type { ResultColumn } from '@/rest/model/operations/ResultColumn';
import type { ResultRow } from '@/rest/model/operations/RunOperationResult';
import { neverSettles } from '@/utils/neverSettles';
import type { RunResult } from '../operationRequests';

/**
 * The rows of an operation's result. For more rows, `RunCustomOperationPage` runs the operation again and passes the
 * result to `receiveResult`.
 */
export class CustomOperationDataList extends DataList<ResultRow> {
  constructor(private readonly runForNextPage: () => void) {
    super();
    this.setVisible(false);
  }

  /**
   * With `currentPage` 0, this asks for page 1 in the same page size.
   */
  getNextPage(): { page: number; pageSize: number | null } {
    return { page: this.currentPage + 1, pageSize: this.pageSize };
  }

  receiveResult({ columns = [], rows = [], ...paging }: RunResult): void {
    // Set before the page is received, so that its rows are built with the columns of the same
    // result. Without columns there is nothing to show in a row, so the list gets no rows.
    this.setRowResolver((row) => new CustomOperationRow(row, columns));
    this.receivePage({ ...paging, rows: columns.length > 0 ? rows : [] });
  }

  /**
   * The returned promise stays open, since the rows arrive through `receiveResult` instead.
   */
  protected override fetchPage(): Promise<ResultPage<ResultRow>> {
    // Deferred, because a run that can't be sent fails right away, before the list has begun to wait for the response.
    queueMicrotask(this.runForNextPage);
    return neverSettles();
  }
}

const LEFT = 'rowInfoLeft rowInfoLeft-fixed';
const RIGHT = 'rowInfoRight rowInfoRight-fixed';
const LEFT_CELL = ['infoBoxLabelNormalLeft'];
const RIGHT_CELL = ['infoBoxLabelNormalRight', 'rowOperationValue'];

/** Shows one or two values side by side, and more values below each other, each beside its header. */
class CustomOperationRow extends AbstractWidget {
  private readonly isTable: boolean;

  constructor(
    private readonly row: ResultRow,
    private readonly columns: readonly ResultColumn[],
  ) {
    super();
    // Must be set before `createLeft` and `createRight` run, because both read it. Two columns
    // still sit side by side; a third makes a table.
    this.isTable = columns.length > 2;
    const parts = createBlock(
      'rowInfoContainer',
      this.createLeft(),
      columns.length > 1 && this.createRight(),
    );
    if (this.isTable) {
      parts.classList.add('rowInfoContainer-table');
      // Three columns give `repeat(3, auto)`, one grid row for each header and its value.
      parts.style.gridTemplateRows = `repeat(${columns.length}, auto)`;
    }
    this.initWidget(createBlock('rowContent customOperationRow', parts));
  }

  /**
   * Holds the value of a single column, the first of two values, or the headers if there are more
   * columns.
   */
  private createLeft(): HTMLElement {
    const [first = {}, second] = this.columns;
    if (!second) return createBlock('', this.createValue(first, LEFT_CELL));
    if (!this.isTable) return this.createSide(LEFT, first, LEFT_CELL);
    return createBlock(
      `${LEFT} emphasis`,
      ...this.columns.map(({ header }) => createResultCell(header, null, LEFT_CELL)),
    );
  }

  /**
   * In a table the values start with the first column again, because the left side holds only
   * headers.
   */
  private createRight(): HTMLElement {
    if (!this.isTable) return this.createSide(RIGHT, this.columns[1] ?? {}, RIGHT_CELL);
    return createBlock(RIGHT, ...this.columns.map((column) => this.createValue(column, RIGHT_CELL)));
  }

  private createSide(styleName: string, column: ResultColumn, cellStyles: readonly string[]): HTMLElement {
    const side = createBlock(styleName, this.createValue(column, cellStyles));
    // Without a width, the empty text sets no inline width and leaves the size to the style sheet.
    side.style.width = column.width ?? '';
    return side;
  }

  private createValue(column: ResultColumn, styleNames: readonly string[]): ContentHTML {
    return createResultCell(this.row[column.property ?? ''], column, styleNames);
  }
}

/**
 * Headers pass null as the column, so they are formatted without a column's settings.
 */
function createResultCell(
  value: unknown,
  column: ResultColumn | null,
  styleNames: readonly string[],
): ContentHTML {
  const cell = new ContentHTML(formatResultCell(value, column));
  cell.addStyleName(...styleNames);
  return cell;
}

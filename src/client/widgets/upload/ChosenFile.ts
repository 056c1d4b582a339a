import type { WrappedFile } from '@/client/model/files/WrappedFile';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { LabelItemValue } from '@/client/widgets/forms/LabelItemValue';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import { formatSize } from './formatSize';

const PENDING = 'pendingUpload';

/** A file that the user has selected, with the chip that shows the progress of its upload. */
export class ChosenFile {
  readonly chip: LabelItemValue<WrappedFile>;
  /** The file as the server has stored it; null until it is uploaded. */
  stored: StoredFile | null = null;

  constructor(readonly file: WrappedFile) {
    this.chip = new LabelItemValue(file, { getText: describe });
    this.markAsPending();
  }

  /** Whether the file waits for its upload, or is being sent. */
  isPending(): boolean {
    return this.chip.element.hasAttribute(PENDING);
  }

  hasFailed(): boolean {
    return !this.stored && !this.isPending();
  }

  markAsPending(): void {
    this.chip.element.setAttribute(PENDING, 'true');
    this.chip.setDependentStyle('error', false);
  }

  /** @param share the uploaded part, from 0 to 1 */
  showProgress(share: number): void {
    this.chip.setText(`${formatter().formatPercentage(share)} - ${this.file.name}`);
    this.chip.element.style.setProperty('--progress', `${share * 100}%`);
  }

  markAsUploaded(id: string): StoredFile {
    this.end();
    this.stored = { id, name: this.file.name, contentType: this.file.type };
    return this.stored;
  }

  markAsFailed(): void {
    this.end();
    this.chip.setDependentStyle('error', true);
  }

  private end(): void {
    this.chip.element.removeAttribute(PENDING);
    this.chip.setText(describe(this.file));
  }
}

function describe({ name, size }: WrappedFile): string {
  return size ? `${name} (${formatSize(size)})` : name;
}

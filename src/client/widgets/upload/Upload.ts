import type { WrappedFile } from '@/client/model/files/WrappedFile';
import { noteFailure } from '@/client/utils/failureNotes';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { FinishEvent, type Registration } from '@/client/widgets/core/WidgetEvent';
import { ChangeEvent } from '@/client/widgets/fields/Field';
import { createRequiredMark } from '@/client/widgets/fields/Required';
import { EntityLinkField } from '@/client/widgets/fields/text/EntityLinkField';
import { LabelItemValue } from '@/client/widgets/forms/LabelItemValue';
import { ContentHelper } from '@/rest/files/ContentHelper';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import { restHooks } from '@/rest/restHooks';
import { isBlank } from '@/utils/MobileUtils';
import { ChosenFile } from './ChosenFile';
import { formatSize } from './formatSize';
import type { HasUpload } from './HasUpload';
import { TEMPORARY_FILES, TEMPORARY_IMAGES, UploadTarget } from './UploadTarget';
import { UploadTrigger } from './UploadTrigger';

export interface UploadOptions {
  /** Uploads the files as soon as they are selected. Otherwise the page has to send them. */
  readonly autoUpload?: boolean;
  readonly showLoading?: boolean;
}

/** Lets the user select files or take pictures, uploads them one after the other, and lists the stored files. */
export class Upload extends AbstractWidget implements HasUpload {
  private readonly autoUpload: boolean;
  private readonly showLoading: boolean;
  private readonly target = new UploadTarget();
  private imagesOnly = false;
  private maxItems: number | null = null;
  private maxFileSize: number | null = null;
  private galleryTitle: string | null = null;
  private chosen: ChosenFile[] = [];
  private stored: StoredFile[] = [];
  private isSending = false;

  private readonly requiredMark = createRequiredMark();
  private readonly label = element('div', 'fieldLabel');
  private readonly body = element('div', 'uploadBody');
  private readonly chosenChips = element('div');
  private readonly storedChips = element('div');
  private readonly trigger = new UploadTrigger((file, index) => this.add(file, index));
  private readonly readOnlyList = new EntityLinkField<StoredFile>(null, {
    onTap: (item) => this.open(this.stored, item),
  });

  constructor({ autoUpload = false, showLoading = false }: UploadOptions = {}) {
    super();
    this.autoUpload = autoUpload;
    this.showLoading = showLoading;

    this.readOnlyList.addStyleName('labelTopSpace');
    this.body.append(this.chosenChips, this.storedChips, this.trigger.element);
    const root = createBlock('inputWrapper upload', this.requiredMark, this.label, this.body);
    root.setAttribute('role', 'group');
    this.trigger.takeDropsOn(root);
    this.initWidget(root);
    this.setLabel(null);
    this.setRequired(false);
    this.setMaxFileSize(Configuration.getData()?.maxUploadSize ?? null);
  }

  /** For forms that send only the ids of files: each file is uploaded to the server's temporary storage at once. */
  static temporary(imagesOnly: boolean): Upload {
    const upload = new Upload({ autoUpload: true });
    upload.setImagesOnly(imagesOnly);
    upload.setUploadPath(imagesOnly ? TEMPORARY_IMAGES : TEMPORARY_FILES);
    upload.setFileParameterName(imagesOnly ? 'image' : 'file');
    return upload;
  }

  setLabel(text: string | null): void {
    this.label.textContent = text;
    this.label.hidden = isBlank(text);
    this.element.classList.toggle('hasTitle', !isBlank(text));
    this.element.setAttribute('aria-label', text ?? '');
  }

  setRequired(required: boolean): void {
    this.requiredMark.hidden = !required;
  }

  setImagesOnly(imagesOnly: boolean): void {
    this.imagesOnly = imagesOnly;
    this.setAccept(imagesOnly ? 'image/*' : '');
    this.setAddText(message(imagesOnly ? 'UI.addImage' : 'UI.addFile'));
    this.trigger.showCamera(imagesOnly);
  }

  setMaxItems(count: number | null): void {
    this.maxItems = count;
    this.updateTrigger();
  }

  setMaxFileSize(bytes: number | null): void {
    this.maxFileSize = bytes;
    this.trigger.showMaxFileSize(bytes);
  }

  setAccept(pattern: string): void {
    this.trigger.setAccept(pattern);
  }

  setAddText(text: string): void {
    this.trigger.setAddText(text);
  }

  /** @param path relative to "/api/" */
  setUploadPath(path: string): void {
    this.target.path = path;
  }

  setFileParameterName(name: string): void {
    this.target.fileParameterName = name;
  }

  setGalleryTitle(title: string | null): void {
    this.galleryTitle = title;
  }

  /** Adds a form field to the request of every file. A blank value is ignored. */
  addParameter(key: string, value: string | null | undefined): void {
    if (value && !isBlank(value)) this.target.parameters.set(key, value);
  }

  removeParameters(...keys: readonly string[]): void {
    for (const key of keys) this.target.parameters.delete(key);
  }

  /** Sets the files that are already stored. The list is changed in place when the user removes one. */
  setItems(items: StoredFile[] | null): void {
    this.stored = items ?? [];
    this.storedChips.replaceChildren(...this.stored.map((item) => this.createStoredChip(item)));
    this.readOnlyList.setEntities(this.stored);
    this.updateTrigger();
  }

  /** The uploaded files in the order in which they were selected, then the stored ones. */
  getItems(): StoredFile[] {
    return [...this.chosen.flatMap(({ stored }) => stored ?? []), ...this.stored];
  }

  /** All files that the user has selected and not removed. */
  getPendingFiles(): WrappedFile[] {
    return this.chosen.map(({ file }) => file);
  }

  hasPendingUploads(): boolean {
    return this.chosen.some(({ stored }) => !stored);
  }

  async retryUploads(): Promise<void> {
    const failed = this.chosen.filter((chosen) => chosen.hasFailed());
    for (const chosen of failed) chosen.markAsPending();
    if (failed.length > 0 && !this.isSending) await this.sendAll();
  }

  openFileChooser(): void {
    this.trigger.openFileChooser();
  }

  takePicture(): void {
    this.trigger.takePicture();
  }

  /** The handler runs whenever a file was uploaded or removed. */
  addChangeHandler(handler: () => void): Registration {
    return ChangeEvent.addHandler(this, handler);
  }

  /** The handler runs once no more files are waiting, even if some uploads have failed. */
  addFinishHandler(handler: () => void): Registration {
    return FinishEvent.addHandler(this, handler);
  }

  setReadOnly(): void {
    this.readOnlyList.setEntities(this.stored);
    this.body.replaceChildren(this.readOnlyList.element);
  }

  /** Clears the list of selected files, but doesn't delete the uploaded ones on the server. */
  reset(): void {
    this.chosen = [];
    this.chosenChips.replaceChildren();
    this.body.replaceChildren(this.chosenChips, this.storedChips, this.trigger.element);
    this.updateTrigger();
  }

  private add(file: WrappedFile, index = 0): void {
    // The notice may say that another of the dropped files was refused.
    if (index === 0) shell().notices.hideNotice();
    // A large photo is scaled down before it is sent.
    if (this.isTooLarge(file) && !(this.autoUpload && this.target.canScale(file))) {
      this.refuseSize();
      return;
    }
    const chosen = new ChosenFile(file);
    chosen.chip.setRemoveHandler(() => this.removeChosen(chosen));
    this.chosen.push(chosen);
    this.chosenChips.append(chosen.chip.element);
    this.updateTrigger();
    if (this.autoUpload && !this.isSending) this.sendAll();
  }

  /** Also sends files that are selected while the upload is running. After a logout, the others aren't sent. */
  private async sendAll(): Promise<void> {
    const asker = Actor.current;
    const findNext = () => (asker.isHere() ? this.chosen.find((chosen) => chosen.isPending()) : null);
    this.isSending = true;
    if (this.showLoading) restHooks.showLoading(null, this);
    for (let next = findNext(); next; next = findNext()) {
      ScriptBridge.refreshScroll(false);
      await this.send(next, asker);
    }
    this.isSending = false;
    if (this.showLoading) restHooks.hideLoading(this);
    if (asker.isHere()) FinishEvent.fire(this);
  }

  private async send(chosen: ChosenFile, asker: Actor): Promise<void> {
    const isDropped = () => !this.chosen.includes(chosen) || !asker.isHere();
    try {
      await this.target.prepare(chosen.file);
      if (isDropped()) return;
      if (this.isTooLarge(chosen.file)) {
        this.removeChosen(chosen);
        this.refuseSize();
        return;
      }
      const id = await this.target.send(chosen.file, (share) => chosen.showProgress(share));
      if (isDropped()) this.target.discard(id);
      else this.showUploaded(chosen, id);
    } catch (error) {
      chosen.markAsFailed();
      if (!isDropped()) shell().handleError(noteFailure(error, { isLate: true }));
    }
  }

  private isTooLarge({ size }: WrappedFile): boolean {
    return this.maxFileSize !== null && size >= this.maxFileSize;
  }

  private refuseSize(): void {
    shell().notices.showError(message('GENERAL.error.maxFileSize', formatSize(this.maxFileSize ?? 0)));
  }

  private showUploaded(chosen: ChosenFile, id: string): void {
    const item = chosen.markAsUploaded(id);
    chosen.chip.setClickHandler(() => this.open(this.getItems(), item));
    ChangeEvent.fire(this);
  }

  private createStoredChip(item: StoredFile): HTMLElement {
    const chip = new LabelItemValue(item, { getText: ({ name = '' }) => name });
    chip.setClickHandler(() => this.open(this.stored, item));
    chip.setRemoveHandler(() => {
      if (this.stored.includes(item)) this.stored.splice(this.stored.indexOf(item), 1);
      this.removeChip(chip);
    });
    return chip.element;
  }

  private removeChosen(chosen: ChosenFile): void {
    if (chosen.stored?.id) this.target.discard(chosen.stored.id);
    this.chosen = this.chosen.filter((other) => other !== chosen);
    this.removeChip(chosen.chip);
  }

  private removeChip(chip: AbstractWidget): void {
    chip.element.remove();
    this.updateTrigger();
    ChangeEvent.fire(this);
  }

  private updateTrigger(): void {
    this.trigger.setFull(this.maxItems !== null && this.chosen.length + this.stored.length >= this.maxItems);
  }

  private open(items: readonly StoredFile[], item: StoredFile): void {
    ContentHelper.openFile(items, item, this.imagesOnly, this.galleryTitle);
  }
}

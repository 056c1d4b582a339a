import { WrappedFile } from '@/client/model/files/WrappedFile';
import { Icon } from '@/client/model/Icon';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { host } from '@/host/HostLibrary';
import { isBlank } from '@/utils/MobileUtils';
import { createBlock } from '../core/parts';
import { formatSize } from './formatSize';

/** What Android's camera plugin reports if the user has denied access to the camera. */
const CAMERA_REFUSED = '20';

/** Whether to show a camera button. On iOS none is needed, because the file chooser offers the camera. */
export function offersCamera(): boolean {
  return Configuration.isCameraSupported() && !host.isIos();
}

/** The buttons for adding a file: from the phone's file chooser or its camera. */
export class UploadTrigger extends AbstractWidget {
  private readonly input = element('input');
  private readonly addText = element('span', '', message('UI.addFile'));
  private readonly cameraLink = createLink(Icon.CAMERA, element('span', '', message('UI.takePicture')), () =>
    this.takePicture(),
  );
  private readonly maxSizeNote = element('div', 'labelSmall');
  private readonly links = element('div', 'uploadLinks');
  private readonly maxItemsNote = element('div', 'maxItems', message('UI.maxItemsReached'));

  /** @param onChosen `index` is the file's place among those that were dropped together */
  constructor(private readonly onChosen: (file: WrappedFile, index?: number) => void) {
    super();
    this.input.type = 'file';
    this.input.hidden = true;
    this.input.addEventListener('change', () => this.takeFromInput());
    this.cameraLink.hidden = true;
    const addLink = createLink(Icon.UPLOAD, this.addText, () => this.openFileChooser());
    this.links.append(addLink, this.cameraLink, this.maxSizeNote);
    this.initWidget(createBlock('trigger', this.links, this.maxItemsNote, this.input));
    this.setFull(false);
  }

  setAccept(pattern: string): void {
    this.input.accept = pattern;
  }

  setAddText(text: string): void {
    this.addText.textContent = text;
  }

  showCamera(isShown: boolean): void {
    this.cameraLink.hidden = !isShown || !offersCamera();
  }

  showMaxFileSize(bytes: number | null): void {
    this.maxSizeNote.hidden = bytes === null;
    if (bytes !== null) this.maxSizeNote.textContent = message('UI.maxFileSize', formatSize(bytes));
  }

  /** When no more files can be added, shows a note instead of the buttons. */
  setFull(isFull: boolean): void {
    this.links.hidden = isFull;
    this.maxItemsNote.hidden = !isFull;
  }

  openFileChooser(): void {
    if (!this.links.hidden) this.input.click();
  }

  /** Takes the files that are dropped on this area. */
  takeDropsOn(area: HTMLElement): void {
    const drop = (event: DragEvent) => {
      const isFull = () => this.links.hidden || !this.element.isConnected;
      if (!event.dataTransfer?.types.includes('Files') || isFull()) return;
      event.preventDefault();
      [...event.dataTransfer.files].forEach((file, index) => {
        if (!isFull()) this.onChosen(new WrappedFile(file), index);
      });
    };
    // While the file is above the area, `files` is still empty.
    area.addEventListener('dragover', drop);
    area.addEventListener('drop', drop);
  }

  takePicture(): void {
    // -1 keeps the picture at its full size.
    const { maxImageWidth = -1, maxImageHeight = -1 } = Configuration.getData() ?? {};
    DeviceHelper.takePicture(maxImageWidth, maxImageHeight, {
      onSuccess: (picture) => this.onChosen(new WrappedFile(picture, true)),
      onFailure(reason) {
        if (isBlank(reason)) return;
        const key = reason === CAMERA_REFUSED ? 'cameraPermissionForPictures' : 'takePicture';
        shell().notices.showError(message(`GENERAL.error.${key}`));
      },
    });
  }

  private takeFromInput(): void {
    const file = this.input.files?.[0];
    // While the input holds a file, selecting the same file again fires no change event.
    this.input.value = '';
    if (file) this.onChosen(new WrappedFile(file));
  }
}

function createLink(icon: Icon, text: HTMLElement, command: () => void): HTMLButtonElement {
  const link = element('button', 'anchor', glyph(icon), text);
  ComponentEventHelper.addTapHandler(link, command);
  return link;
}

import { FIELDS } from '@/utils/fieldSelector';

/**
 * Keeps browsers from opening what is dropped beside an upload in place of the application. Only text can be dropped into
 * boxes.
 */
export function refuseDrops(): void {
  const refuse = (event: DragEvent) => {
    const { dataTransfer, defaultPrevented, target } = event;
    const isInBox = target instanceof Element && target.closest(FIELDS) !== null;
    if (defaultPrevented || (isInBox && !dataTransfer?.types.includes('Files'))) return;
    event.preventDefault();
    if (dataTransfer) dataTransfer.dropEffect = 'none';
  };
  document.addEventListener('dragover', refuse);
  document.addEventListener('drop', refuse);
}

import { Icon } from '@/client/model/Icon';
import { enableBluetooth, isBluetoothEnabled } from '@/client/utils/device/bluetooth';
import { noteFailure } from '@/client/utils/failureNotes';
import type { CommandBuilder } from '@/client/utils/print/CommandBuilder';
import { sendToPrinter } from '@/client/utils/print/sendToPrinter';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import type { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { type BluetoothDevice, host } from '@/host/HostLibrary';
import { PrintingPopup } from './PrintingPopup';

/** Called for each print, to write the receipt into a new builder. If it returns null, nothing is printed. */
export type ReceiptSupplier = (builder: CommandBuilder) => CommandBuilder | null;

export interface PrintButtonOptions {
  readonly icon?: string;
  readonly text?: string;
  readonly isSecondary?: boolean;
  /** Creates the button even if printing is disabled or no printer is defined. */
  readonly force?: boolean;
}

/** How long the printing popup is shown in a browser, which can't send data to a printer, in ms. */
const BROWSER_PRINT_TIME = 2000;

/** True from a tap until the popup is shown. A second tap is ignored meanwhile, or it would print a second receipt. */
let isPreparing = false;

/** Prints receipts. The code that lays them out is loaded only when the first one is printed. */
export const PrintHelper = {
  isPrinterDefined(): boolean {
    return (
      Configuration.isBluetoothPrinterEnabled() &&
      Boolean(Configuration.getUserPrintSettings().currentPrinter)
    );
  },

  /** Null when no printer is defined, unless `force` is set. */
  createPrintButton(
    supplier: ReceiptSupplier,
    { force, ...look }: PrintButtonOptions = {},
  ): ActionButton | null {
    if (!force && !PrintHelper.isPrinterDefined()) return null;
    const onTap = () => PrintHelper.print(supplier);
    return new ActionButton({ icon: Icon.PRINTER, text: message('UI.print'), id: 'print', ...look, onTap });
  },

  addPrintButton(
    panel: ActionPanel,
    supplier: ReceiptSupplier,
    options: PrintButtonOptions = {},
  ): ActionButton | null {
    const button = PrintHelper.createPrintButton(supplier, options);
    panel.add(button);
    return button;
  },

  /** Prints a receipt. Errors are shown to the user, not thrown. */
  async print(supplier: ReceiptSupplier): Promise<void> {
    if (isPreparing) return;
    isPreparing = true;
    try {
      const { CommandBuilder } = await import('@/client/utils/print/CommandBuilder');
      const bytes = supplier(new CommandBuilder())?.getBytes();
      if (bytes) startPrint(bytes);
    } catch (error) {
      shell().handleError(error);
    } finally {
      isPreparing = false;
    }
  },

  /** Asks the user to turn Bluetooth on if it is off, and shows an error if it stays off. Always false in a browser. */
  async ensureBluetoothEnabled(): Promise<boolean> {
    if (!host.isMobile) return false;
    const isOn = await turnBluetoothOn();
    if (!isOn) showBluetoothDisabled();
    return isOn;
  },
};

async function turnBluetoothOn(): Promise<boolean> {
  return (await isBluetoothEnabled()) || enableBluetooth();
}

function showBluetoothDisabled(): void {
  shell().notices.showError(messageHtml('CONFIGURATION.error.bluetoothDisabled'));
}

function startPrint(bytes: Uint8Array<ArrayBuffer>): void {
  const printer = Configuration.getUserPrintSettings().currentPrinter;
  if (!host.isMobile) {
    if (!printer) host.downloadPrinterData(bytes);
    const popup = PrintingPopup.show();
    setTimeout(() => popup.hideIfShown(), BROWSER_PRINT_TIME);
  } else if (!printer) {
    shell().notices.showError(messageHtml('GENERAL.error.printNoPrinterDefined'));
  } else {
    void printByBluetooth(bytes, printer);
  }
}

/**
 * Shows the popup before it asks the phone anything: if the phone never responds, the user can cancel and print again.
 * A print that has begun can't be cancelled: then cancelling only closes the popup and hides later errors.
 */
async function printByBluetooth(bytes: Uint8Array, printer: BluetoothDevice): Promise<void> {
  let isCancelled = false;
  const popup = PrintingPopup.show(() => {
    isCancelled = true;
  });
  const isOn = await turnBluetoothOn();
  if (isCancelled) return;
  if (!isOn) {
    popup.hideIfShown();
    showBluetoothDisabled();
    return;
  }
  await sendToPrinter(bytes, printer, () => isCancelled)
    .finally(() => popup.hideIfShown())
    .catch((error: unknown) => isCancelled || shell().handleError(noteFailure(error, { isLate: true })));
}

import { getDeviceIdentifier } from '@/client/utils/device/bluetooth';
import { message } from '@/client/utils/text/TranslationHelper';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import type { BluetoothDevice } from '@/host/HostLibrary';
import { PrintersOptionList } from './PrintersOptionList';

/** The chosen printer. Available printers are searched each time the field is opened. */
export class PrinterField extends SingleSelectionField<BluetoothDevice> {
  constructor(
    printer: BluetoothDevice | null,
    private readonly printers = new PrintersOptionList(),
  ) {
    super({
      label: message('CONFIGURATION.print.definedPrinter'),
      optionList: printers,
      resolver: optionResolver((device) => device.name ?? ''),
      comparator: (one, other) => getDeviceIdentifier(one) === getDeviceIdentifier(other),
      // A field with only one option couldn't be opened if it weren't clearable.
      isClearable: true,
      options: printer ? [printer] : [],
    });
    printers.setClearSelectionVisible(false);
    this.setNoSelectionText(message('CONFIGURATION.print.noPrinterDefined'));
    this.setValue(printer);
  }

  protected override hasOptions(): boolean {
    return true;
  }

  protected override openOptions(): void {
    this.printers.open(this.getValue());
  }
}

/*
 * Offers Bluetooth devices to choose a printer from. `open` empties and shows the list and, once
 * Bluetooth is enabled, fills it in two steps: first with the paired devices, then with those that
 * the discovery reports one at a time. Both steps end in `addDevice`, which also selects the
 * previous printer when it turns up. The waits share one turn, which is renewed when the list
 * opens or closes.
 */
import {
  clearBluetoothDiscovery,
  discoverBluetoothDevices,
  getDeviceIdentifier,
  listBluetoothDevices,
} from '@/client/utils/device/bluetooth';
import { noteFailure } from '@/client/utils/failureNotes';
import { shell } from '@/client/utils/shell';
import { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import { SelectionOptionList } from '@/client/widgets/fields/selection/SelectionOptionList';
import { PrintHelper } from '@/client/widgets/print/PrintHelper';
import type { BluetoothDevice } from '@/host/HostLibrary';
import { isBlank } from '@/utils/MobileUtils';

/** The devices that are paired with the phone, and those that a search finds while the list is open. */
export class PrintersOptionList extends SelectionOptionList<BluetoothDevice> {
  /**
   * One element for both texts, "searching" and "not found". It leaves the panel as soon as the
   * first device gets a row.
   */
  private readonly status = element('div', 'optionsNoResult optionsNoResult-spaced');
  private readonly turn = new Turn();
  private previousPrinter: BluetoothDevice | null = null;

  constructor() {
    super();
    this.useRadioButtons();
    this.status.setAttribute('role', 'status');
  }

  /** @param previousPrinter is selected once the search finds it */
  async open(previousPrinter: BluetoothDevice | null): Promise<void> {
    shell().notices.hideNotice();
    this.previousPrinter = previousPrinter;
    this.setOptions([]);
    this.renderOptions();
    this.status.textContent = message('CONFIGURATION.print.searchingPrinters');
    this.optionsPanel.append(this.status);
    this.confirmButton.setVisible(false);
    this.confirmButton.setEnabled(false);
    this.setVisible(true);

    if (await this.turn.renew().wait(PrintHelper.ensureBluetoothEnabled())) await this.findDevices();
    // Also set when devices were found. The element is no longer in the panel then, so the text is
    // seen only above an empty list.
    this.status.textContent = message('CONFIGURATION.print.printersNotFound');
  }

  /**
   * Closing the list also ends the search, which would otherwise go on for a list that nobody
   * sees.
   */
  override setVisible(visible: boolean): void {
    if (!visible) {
      this.turn.renew();
      clearBluetoothDiscovery();
    }
    super.setVisible(visible);
  }

  override keepsNotificationOnTop(): boolean {
    return true;
  }

  protected override onOptionSelected(): void {
    this.confirmButton.setEnabled(true);
    clearBluetoothDiscovery();
  }

  /** If the search fails, as without the permission for it, the user can still choose a paired device. */
  private async findDevices(): Promise<void> {
    // The paired devices must be in the list before the discovery starts, since `onDeviceFound`
    // recognizes duplicates by the options already there.
    await this.getBondedBluetoothDevices();
    await this.turn
      .wait(discoverBluetoothDevices((device) => this.onDeviceFound(device)))
      .catch((error: unknown) => shell().handleError(noteFailure(error, { isLate: true })))
      .finally(clearBluetoothDiscovery);
  }

  private async getBondedBluetoothDevices(): Promise<void> {
    // If the paired devices can't be listed, they count as none, and the discovery still takes
    // place.
    const paired = await this.turn.wait(listBluetoothDevices().catch(() => []));
    for (const device of paired) this.addDevice(device);
  }

  private onDeviceFound(device: BluetoothDevice | null): void {
    if (!device || isBlank(device.name) || isBlank(getDeviceIdentifier(device))) return;
    // If P is paired and the discovery reports P, Q and Q again, only the first Q gets a new row.
    if (!this.options.some((seen) => this.areEqual(seen, device))) this.addDevice(device);
  }

  /**
   * Options and rows grow together, one of each per device, so that they keep the same order.
   */
  private addDevice(device: BluetoothDevice): void {
    const row = this.createRow(device);
    this.options = [...this.options, device];
    this.rows.push(row);
    this.status.remove();
    this.addRowGroup([row], null);
    this.confirmButton.setVisible(true);
    if (!this.areEqual(device, this.previousPrinter)) return;
    row.setSelected(true);
    // The user needn't tap the previous printer again to confirm it.
    this.confirmButton.setEnabled(true);
  }
}

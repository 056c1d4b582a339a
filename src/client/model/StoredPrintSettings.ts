import type { BluetoothDevice } from '@/host/HostLibrary';

/** What a user has saved about printing. Older versions stored the switches as texts: read them with `isTrue`. */
export interface StoredPrintSettings {
  readonly currentPrinter?: BluetoothDevice;
  readonly autoPrintOnPayment?: boolean | string;
  readonly autoPrintOnReceive?: boolean | string;
  readonly customFooter?: boolean | string;
  readonly footer?: string | null;
}

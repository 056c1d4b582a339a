import type { ListenerCallback, NfcEvent, TagListenerCallback } from '../HostLibrary';
import { isAndroid } from '../platform';
import { state } from '../state';
import { NOT_SUPPORTED } from './answerWith';

interface NfcPlugin {
  /** Adds the listener to the document, for the event that the plugin raises for each tag. */
  addNdefFormatableListener(
    listener: (event: NfcEvent) => void,
    done: () => void,
    failed: (reason: string) => void,
  ): void;
  bytesToHexString(bytes: readonly number[]): string;
}

const shell = globalThis as unknown as { readonly nfc?: NfcPlugin };
const TAG_EVENT = 'ndef-formatable';

let tagAction: ((event: NfcEvent) => void) | undefined;

export function isInvocationSupported(): boolean {
  return isAndroid();
}

/** Calls the listener for the next tag only. */
export function registerTagDiscoveredListener(
  listener: (event: NfcEvent) => void,
  callback: TagListenerCallback,
): void {
  removeTagDiscovered();
  tagAction = listener;
  addTagDiscovered(callback);
}

export function addTagDiscovered(callback: TagListenerCallback): void {
  if (!shell.nfc) return;
  state.cardStart = false;
  shell.nfc.addNdefFormatableListener(
    onTagDiscovered,
    () => callback.ready?.(),
    (reason) => {
      removeTagDiscovered();
      callback.error(reason);
    },
  );
}

export function removeTagDiscovered(): void {
  document.removeEventListener(TAG_EVENT, tagListener);
  // Release the listener: it refers to a page with the data of its user.
  tagAction = undefined;
}

/** Passes the tag to the registered listener, which gets no further tag. */
export function onTagDiscovered(event: NfcEvent): void {
  const action = tagAction;
  removeTagDiscovered();
  action?.(event);
}

const tagListener = onTagDiscovered as unknown as EventListener;

export function addTagDiscoveredListener(callback: ListenerCallback): void {
  const nfc = shell.nfc;
  if (!isAndroid()) callback.error(NOT_SUPPORTED);
  else if (nfc) {
    registerTagDiscoveredListener((event) => callback.success(nfc.bytesToHexString(event.tag.id)), callback);
  }
}

/** Notes in `cardStart` whether the application was started by holding a card to the phone. */
export function addStartByCardListener(): void {
  if (!isAndroid()) return;
  registerTagDiscoveredListener(
    () => {
      state.cardStart = true;
    },
    { error() {} },
  );
}

import { handleScannedURL } from '@/host/links/deepLinks';
import { readPaymentCode } from '@/utils/scannedCode';
import type { DeviceCallback } from '../HostLibrary';
import { state } from '../state';

interface ScannerPlugin {
  scan(
    done: (result: { readonly text?: string | null } | null) => void,
    failed: (reason: unknown) => void,
    options: object,
  ): void;
}

const shell = globalThis as unknown as {
  readonly cordova?: { readonly plugins?: { readonly barcodeScanner?: ScannerPlugin } };
};

const UNSUPPORTED_CAMERA = '701';
const TIMEOUT = 60_000;
const PAY = 'tesmar://pay?';

/** Passes an empty text when the user cancels or the time runs out. */
export function scan(preferFrontCamera: boolean, callback: DeviceCallback): void {
  const scanner = state.isMobile ? shell.cordova?.plugins?.barcodeScanner : undefined;
  if (!scanner) callback.error(UNSUPPORTED_CAMERA);
  else {
    scanner.scan(
      (result) => callback.success(result?.text ?? ''),
      (reason) => callback.error(reason),
      { preferFrontCamera, showFlipCameraButton: true, timeout: TIMEOUT },
    );
  }
}

/** Called by scripts in server content. */
export function scanQRAndOpenURL(
  preferFrontCamera: boolean,
  prefix?: string | null,
  toLink: (text: string) => string | null = (text) => (prefix ?? '') + text,
): void {
  scan(preferFrontCamera, {
    success(text) {
      const link = text && toLink(text);
      if (link) handleScannedURL(link);
    },
    error() {},
  });
}

/** Called by scripts in server content. */
export function scanQRAndPay(): void {
  scanQRAndOpenURL(false, null, toPaymentLink);
}

function toPaymentLink(text: string): string | null {
  let decoded: string;
  try {
    decoded = decodeURI(text);
  } catch {
    return null;
  }
  const code = readPaymentCode(decoded);
  if (code.kind === 'ticket') return `${PAY}ticket=${code.number}`;
  if (code.kind === 'invoice') return decoded;
  // Escape the text that names the receiver: it must not add an amount or anything else to the link.
  return `${PAY}tokenValue=${text.replace(/[&#+=?\s]/g, encodeURIComponent)}`;
}

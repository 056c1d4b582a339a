import { ErrorCode } from '@/rest/model/errors/ErrorCode';
import { PlatformException } from '@/rest/model/errors/exceptions';

/** Reads a barcode or a QR code with the camera. If it finds none, the callback never runs. */
type CodeScanner = (onText: (text: string) => void) => void;

let installed: CodeScanner = () => {
  throw new PlatformException(ErrorCode.UNSUPPORTED_CAMERA);
};

export function installCodeScanner(scanner: CodeScanner): void {
  installed = scanner;
}

export function scanCode(onText: (text: string) => void): void {
  installed(onText);
}

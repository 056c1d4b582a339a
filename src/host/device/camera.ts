import type { DeviceCallback, Picture } from '../HostLibrary';
import { state } from '../state';
import { answerWith, NOT_SUPPORTED } from './answerWith';
import { getContent, readWith, removeFile, resolveAddress } from './files';

interface CameraPlugin {
  getPicture(
    success: (address: string) => void,
    error: (reason: string) => void,
    options: Record<string, unknown>,
  ): void;
}

const shell = globalThis as unknown as { readonly navigator: { readonly camera?: CameraPlugin } };

/** The numbers are the plugin's constants. */
const OPTIONS = {
  quality: 50,
  destinationType: 1, // the address of a file
  sourceType: 1, // the camera
  encodingType: 0, // JPEG
  mediaType: 0, // a picture
  allowEdit: false,
  cameraDirection: 1, // the front camera
  saveToPhotoAlbum: false,
  correctOrientation: true,
};

export function takePicture(maxWidth: number, maxHeight: number, callback: DeviceCallback<Picture>): void {
  if (state.isMobile) doTakePicture(maxWidth, maxHeight, callback);
  else callback.error(NOT_SUPPORTED);
}

export function doTakePicture(maxWidth: number, maxHeight: number, callback: DeviceCallback<Picture>): void {
  answerWith(photograph(maxWidth, maxHeight), callback);
}

/** Reads the picture at an address that the camera returned. */
export function getFile(address: string, callback: DeviceCallback<Picture>): void {
  answerWith(readPicture(address), callback);
}

/** Removes the file of a picture that the camera returned. */
export function removePicture(address: string): void {
  // Android's camera has written the unscaled photo into the same folder.
  for (const file of [address, address.replace(/[^/]*$/, '.Pic.jpg')]) {
    resolveAddress(file)
      .then(removeFile)
      .catch(() => {});
  }
}

async function photograph(maxWidth: number, maxHeight: number): Promise<Picture> {
  const camera = shell.navigator.camera;
  if (!camera) throw NOT_SUPPORTED;
  const address = await new Promise<string>((done, failed) => {
    // If the user closes the camera without taking a photo, pass an empty reason, so that no error is shown.
    const refuse = (reason: string) => failed(/^no image selected$/i.test(reason) ? '' : reason);
    camera.getPicture(done, refuse, {
      ...OPTIONS,
      targetWidth: String(maxWidth),
      targetHeight: String(maxHeight),
    });
  });
  return readPicture(address);
}

async function readPicture(address: string): Promise<Picture> {
  try {
    const file = await getContent(await resolveAddress(address));
    const reader = await readWith((reader) => reader.readAsArrayBuffer(file));
    const picture = new Blob([reader.result as ArrayBuffer], { type: 'image/jpeg' });
    return Object.assign(picture, {
      url: address,
      name: file.name,
      lastModifiedDate: new Date(file.lastModified || Date.now()),
    });
  } catch {
    throw 'Error reading file';
  }
}

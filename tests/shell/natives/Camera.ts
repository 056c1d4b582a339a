import type { Platform } from '../../../demo/phone/PretendFileSystem';
import { PHOTO } from '../../../demo/phone/photo';
import type { File } from './File';

const PERMISSION_DENIED = 20;

/** cordova-plugin-camera */
export class Camera {
  isAllowed = true;

  constructor(
    private readonly platform: Platform,
    private readonly file: File,
  ) {}

  takePicture(): string {
    if (!this.isAllowed) throw this.platform === 'android' ? PERMISSION_DENIED : 'has no access to camera';
    const photo = Buffer.from(PHOTO, 'base64');
    if (this.platform === 'ios') return this.file.putTemporary('cdv_photo_1766780000.jpg', photo);
    // Android's camera writes a first file, which the plugin scales into a second one. The first one stays.
    this.file.putTemporary('org.apache.cordova.camera/.Pic.jpg', photo);
    return this.file.putTemporary('org.apache.cordova.camera/1766780000000.jpg', photo);
  }
}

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
    return this.file.putTemporary('1766780000000.jpg', Buffer.from(PHOTO, 'base64'));
  }
}

/*
 * Answers a device query with five fields copied from the given phone model, presented as a
 * physical phone.
 */
import type { Model } from '../../../demo/phone/models';

/** Pretends the native side of cordova-plugin-device. */
export class Device {
  constructor(private readonly model: Model) {}

  getDeviceInfo(): object {
    const { manufacturer, model, platform, uuid, version } = this.model;
    return { manufacturer, model, platform, uuid, version, isVirtual: false };
  }
}

import { state } from './state';

const userAgent = () => navigator.userAgent;

export function isAndroid(): boolean {
  return /android/i.test(userAgent());
}

export function isIos(): boolean {
  // iPads report the system of a desktop computer. Unlike such a computer, they support touch.
  return (
    /ipad|iphone|ipod/i.test(userAgent()) || (/Mac/.test(navigator.platform) && 'ontouchend' in document)
  );
}

/** The version as a number ("4.4.2" gives 4.4), or -1 on another system. */
export function getAndroidVersion(): number {
  const start = userAgent().indexOf('Android');
  return start < 0 ? -1 : Number.parseFloat(userAgent().slice(start + 'Android '.length));
}

export function getFullAndroidVersion(): string | false {
  return /android ([\d.]+)/i.exec(userAgent())?.[1] ?? false;
}

export function isNextGenerationIos(): boolean {
  return isIos() && getDevicePixelRatio() > 1;
}

export function isSamsung(): boolean {
  return state.device?.manufacturer?.toLowerCase() === 'samsung';
}

/** Whether a tap is to be handled on `touchend`. If not, `click` is the event to use. */
export function isSupportTouchEvent(): boolean {
  return !isAndroid();
}

/** For the installation's own scripts: today's web views all have such fields. */
export function isSupportNumberField(): boolean {
  return true;
}

export function getDevicePixelRatio(): number {
  return window.devicePixelRatio || 1;
}

export function isHdpi(): boolean {
  return getDevicePixelRatio() === 1.5;
}

export function isXhdpi(): boolean {
  return getDevicePixelRatio() > 1.5;
}

export function getOrientation(): number {
  return window.orientation || 0;
}

export function isLandscape(): boolean {
  return Math.abs(getOrientation()) === 90;
}

/** Whether width and height must be swapped: iOS reports those of the upright phone, however it is turned. */
function turned(): boolean {
  return isIos() && isLandscape();
}

export function getScreenWidth(): number {
  return turned() ? screen.availHeight : screen.availWidth;
}

export function getScreenHeight(): number {
  return turned() ? screen.availWidth : screen.availHeight;
}

/** The longer side of the screen, in physical pixels. */
export function getMaxScreenSize(): number {
  return Math.round(Math.max(getScreenWidth(), getScreenHeight()) * getDevicePixelRatio());
}

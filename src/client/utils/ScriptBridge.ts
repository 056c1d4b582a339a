import { host } from '@/host/HostLibrary';
import { Decimal } from '@/utils/Decimal';
import { isBlank } from '@/utils/MobileUtils';

/**
 * The functions of the host library that pages and widgets use. Those for the phone's services are in `DeviceHelper`.
 */
export const ScriptBridge = {
  /** Opens the address outside the application. */
  openUrl: (address: string): void => host.openURL(address),

  /** Set by the layout. Runs after each reset, by which a page begins to show another of its views. */
  onReset: () => {},

  /** Call this when the content has changed its size. A reset also scrolls to the top. */
  refreshScroll(reset: boolean): void {
    host.refresh(reset);
    // The caller may still give a field of the new view the focus.
    if (reset) setTimeout(() => ScriptBridge.onReset());
  },

  scrollTo: (position: number): void => host.scroll(position),

  setScrollEnabled(enabled: boolean): void {
    if (enabled) host.scrollEl?.enable();
    else host.scrollEl?.disable();
  },

  enableBounce: (enable: boolean): void => host.enableBounce(enable),

  /** After this, pulling up at the end of the content loads nothing. */
  clearPullUpAction(): void {
    host.pullUpAction = () => {};
  },

  hideKeyboard: (): void => host.hideKeyBoard(),

  getMaxScreenSize: (): number => host.getMaxScreenSize(),

  getMainContentHeight: (): number => host.getMainContentHeight(),

  /** Loads the images of the markup before it is shown. */
  preloadContent: (markup: string): void => host.preloadContent(markup),

  writeCss: (content: string, id: string, overwrite: boolean): void => host.writeCss(content, id, overwrite),

  compileLess: (...sources: Parameters<typeof host.compileLess>): Promise<void> =>
    host.compileLess(...sources),

  setCurrentScaleFactor: (factor?: number): void => host.setCurrentScaleFactor(factor),

  /** Rounds a scale factor to hundredths. Null, an invalid number or one below the minimum gives the default. */
  toScaleFactor(value: number | null): number {
    const rounded = value !== null && Number.isFinite(value) ? Decimal.of(value).setScale(2).toNumber() : 0;
    return rounded < host.MIN_SCALE_FACTOR ? host.DEFAULT_SCALE_FACTOR : rounded;
  },

  /** A blank text leaves the input's placeholder as it is. */
  setPlaceholder(text: string | null, input: HTMLElement): void {
    if (!isBlank(text)) input.setAttribute('placeholder', text ?? '');
  },
};

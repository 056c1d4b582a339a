import { host } from '@/host/HostLibrary';
import { Decimal } from '@/utils/Decimal';
import { isBlank } from '@/utils/MobileUtils';

/** Until a page stands and its lists are filled, in ms. */
const SCROLL_DELAY = 350;

/** What pages and widgets ask of the host library about the screen. The phone's services are in `DeviceHelper`. */
export const ScriptBridge = {
  /** Opens the address outside the application. */
  openUrl: (address: string): void => host.openURL(address),

  /** The content has changed its size; a reset also returns to the top. */
  refreshScroll: (reset: boolean): void => host.refresh(reset),

  /** @param isWanted is asked once the page had its time to stand */
  scrollTo(position: number, isWanted: () => boolean = () => true): void {
    setTimeout(() => isWanted() && host.scroll(position), SCROLL_DELAY);
  },

  setScrollEnabled(enabled: boolean): void {
    if (enabled) host.scrollEl?.enable();
    else host.scrollEl?.disable();
  },

  enableBounce: (enable: boolean): void => host.enableBounce(enable),

  /** A pull at the end of the content loads nothing any more. */
  clearPullUpAction(): void {
    host.pullUpAction = () => {};
  },

  hideKeyboard: (): void => host.hideKeyBoard(),

  getMaxScreenSize: (): number => host.getMaxScreenSize(),

  getMainContentHeight: (): number => host.getMainContentHeight(),

  /** Fetches the pictures of the markup ahead. */
  preloadContent: (markup: string): void => host.preloadContent(markup),

  writeCss: (content: string, id: string, overwrite: boolean): void => host.writeCss(content, id, overwrite),

  compileLess: (...sources: Parameters<typeof host.compileLess>): Promise<void> =>
    host.compileLess(...sources),

  setCurrentScaleFactor: (factor?: number): void => host.setCurrentScaleFactor(factor),

  /** Rounded to hundredths. Anything that isn't a factor of at least the minimum is the default. */
  toScaleFactor(value: number | null): number {
    const rounded = value !== null && Number.isFinite(value) ? Decimal.of(value).setScale(2).toNumber() : 0;
    return rounded < host.MIN_SCALE_FACTOR ? host.DEFAULT_SCALE_FACTOR : rounded;
  },

  /** A blank text changes nothing. */
  setPlaceholder(text: string | null, input: HTMLElement): void {
    if (!isBlank(text)) input.setAttribute('placeholder', text ?? '');
  },
};

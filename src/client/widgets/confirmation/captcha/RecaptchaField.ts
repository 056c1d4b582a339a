/*
 * Gets a captcha token from a page in an iframe. The widget's own element stays empty: making it
 * visible opens a popup around the frame, and hiding it closes that popup. While the frame is
 * shown, `watch` waits for a message with a token, a timeout or a failed load; `receive` and
 * `fail` then close the popup before they call their handler. Set both handlers before showing the
 * field, because a result without a handler is dropped.
 */
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { shell } from '@/client/utils/shell';
import { toObject, toText } from '@/client/utils/store/values';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { listen } from '@/client/widgets/core/WidgetEvent';
import { whileShown } from '@/client/widgets/core/whileShown';
import { Popup } from '@/client/widgets/popups/Popup';
import { host } from '@/host/HostLibrary';
import { JSONUtils } from '@/rest/model/json/JsonHelper';
import { getRootAddress } from '@/rest/rootAddress';

class RecaptchaPopup extends Popup {
  /**
   * Neither a tap outside nor the back button closes the popup, so that it ends through the field,
   * with a token or a failure.
   */
  override closesOnOutsideClick = false;
  override closesOnBack = false;
  override hasNoBackground = true;

  constructor(frame: HTMLElement) {
    super(frame.title);
    const panel = createBlock('recaptcha', frame);
    this.addContent(panel);
  }
}

/** Shows a page with an external captcha, which covers the screen until it returns a token. */
export class RecaptchaField extends AbstractWidget {
  private frame: HTMLIFrameElement | null = null;
  private tokenHandler: ((token: string) => void) | null = null;
  private failureHandler: (() => void) | null = null;

  constructor() {
    super();
    this.initWidget(element('div'));
    super.setVisible(false);
    // The popup isn't inside this element, so it has to be closed explicitly when the field goes
    // away.
    whileShown(this.element, () => () => this.setVisible(false));
  }

  setTokenHandler(handler: (token: string) => void): void {
    this.tokenHandler = handler;
  }

  /** The handler runs if the captcha page doesn't load. It must show the form again that was hidden for the captcha. */
  setFailureHandler(handler: () => void): void {
    this.failureHandler = handler;
  }

  /**
   * Showing the field again while its popup is open replaces the page with a fresh one. The frame
   * is removed only after the check, since a removed frame no longer counts as connected.
   */
  override setVisible(visible: boolean): void {
    super.setVisible(visible);
    // Hide the popup only if it is still this field's: another one may have replaced it.
    if (this.frame?.isConnected) shell().popups.hide();
    this.frame?.remove();
    this.frame = visible ? this.open() : null;
  }

  private open(): HTMLIFrameElement {
    const address = `${getRootAddress()}/mobile-recaptcha`;
    const frame = element('iframe');
    frame.title = 'Captcha';
    frame.src = address;
    new RecaptchaPopup(frame).setVisible(true);
    // The origin of a message has no path, so the address is reduced to its origin for the
    // comparison.
    whileShown(frame, () => this.watch(frame, new URL(address).origin));
    return frame;
  }

  private watch(frame: HTMLIFrameElement, origin: string): () => void {
    const timeout = host.getApiRequestTimeout();
    // A timeout of 0 or less means waiting without a limit.
    const timer = timeout > 0 ? window.setTimeout(() => this.fail(), timeout) : 0;
    frame.addEventListener('load', () => {
      clearTimeout(timer);
      // The browser's own error page fires a load event, too.
      if (!DeviceHelper.hasConnection()) this.fail();
    });
    // Other windows and frames can post messages here, too, so both the origin and the sending
    // window must match. The null check matters because a detached frame's `contentWindow` is null
    // and would equal a missing source.
    const stopListening = listen(window, 'message', (event) => {
      if (!(event instanceof MessageEvent) || event.origin !== origin) return;
      if (event.source !== null && event.source === frame.contentWindow) this.receive(event.data);
    });
    return () => {
      clearTimeout(timer);
      stopListening();
    };
  }

  /**
   * A message without a token leaves the popup open.
   */
  private receive(text: unknown): void {
    const token = readToken(text);
    if (token === null) return;
    this.setVisible(false);
    this.tokenHandler?.(token);
  }

  private fail(): void {
    this.setVisible(false);
    this.failureHandler?.();
    shell().notices.showError(message('GENERAL.error.connection'));
  }
}

/**
 * The text '{"recaptchaToken":"abc"}' gives 'abc'. Message data can be of any type, so it is
 * turned into text before it is parsed.
 */
function readToken(text: unknown): string | null {
  return toText(toObject(JSONUtils.parse(String(text), null))?.recaptchaToken);
}

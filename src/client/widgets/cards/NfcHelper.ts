import {
  finishCardAuthentication,
  startCardAuthentication,
  type TokenData,
} from '@/client/utils/device/cardSteps';
import { failedCardReads } from '@/client/utils/device/failedCardReads';
import { shell } from '@/client/utils/shell';
import { Configuration, Property } from '@/client/utils/store/Configuration';
import { Visit } from '@/client/utils/Visit';
import { host } from '@/host/HostLibrary';
import { NfcApi, type NfcExternalAuthentication } from '@/rest/api/access/NfcApi';
import { ContextAction } from '@/rest/model/errors/ContextAction';
import { ErrorCode } from '@/rest/model/errors/ErrorCode';
import { PlatformException } from '@/rest/model/errors/exceptions';
import { PlatformResponseCallback } from '@/rest/PlatformResponseCallback';
import { isBlank } from '@/utils/MobileUtils';
import { HoldCardPopup } from './HoldCardPopup';

export interface ReadingOptions {
  /** Whether the phone has to wait for a card. If not, the card is at the phone already. */
  readonly waitForTag?: boolean;
  /** After a failure, waits for the next card. */
  readonly retry?: boolean;
  /** Shows no error when the reader is off or missing. */
  readonly quiet?: boolean;
  readonly popup?: boolean;
}

interface Reading extends ReadingOptions {
  readonly context: ContextAction;
  /** What is sent to the server besides the data of the card. */
  readonly purpose?: Pick<NfcExternalAuthentication, 'key' | 'group' | 'asMember'>;
  readonly end: (token: TokenData | null) => void;
}

/** How long the server accepts the token of a card, in ms. */
const READ_EXPIRY = 180_000;
const FACTORY_KEY = '0'.repeat(32);
const NO_READER = ['NO_NFC', 'NFC_DISABLED', String(ErrorCode.INVOCATION_NOT_SUPPORTED)];

let current: NfcHelper | null = null;
/** When the token of the last card expires. Kept after the reading, as the payment is confirmed on a later page. */
let expiresAt: number | null = null;

/**
 * Authenticates a card at the server. A reading shows its own errors, and resolves once: to the card's token, or to
 * null when it failed for good or was cancelled. It belongs to the page that started it: once that page is left, the
 * phone stops reading and the promise never settles.
 */
export class NfcHelper {
  /** How long the user has to take a card away before the phone listens for the next one, in ms. */
  static readonly RETRY_DELAY = 2000;

  private cancelled = false;
  private reading: Reading | null = null;
  private popup: HoldCardPopup | null = null;
  private retryTimer = 0;

  static getInstance(): NfcHelper {
    if (!current || current.cancelled) current = new NfcHelper();
    return current;
  }

  /** Whether the last reading was cancelled. If so, also hides its notice and its popup. */
  static isCancelled(): boolean {
    if (!current?.cancelled) return false;
    shell().notices.hideNotice();
    current.hidePopup();
    return true;
  }

  /** Whether the token of the last card has expired, so that the user has to hold the card again. */
  static isExpired(): boolean {
    return expiresAt !== null && Date.now() >= expiresAt;
  }

  /** Forgets when the token of the last card expires. Call this when the token is no longer needed. */
  static stop(): void {
    expiresAt = null;
  }

  /** The key with which the phone erases a card that the server doesn't know. */
  static getFormatKey(): string {
    return Configuration.getProperty(Property.CARD_FORMAT_KEY) ?? FACTORY_KEY;
  }

  /** Whether a failure of the tag listener means that the reader is off or missing. */
  static isReaderOff(reason: unknown): boolean {
    return NO_READER.includes(String(reason));
  }

  startExternalAuthentication(options: ReadingOptions): Promise<TokenData | null> {
    return this.start({ ...options, context: ContextAction.PAYMENT });
  }

  /** Reads the new card that a user gets with their registration. */
  readForPersonalization(group: string | null, asMember: boolean): Promise<TokenData | null> {
    return this.start({
      waitForTag: true,
      popup: true,
      context: ContextAction.PERSONALIZE_CARD,
      purpose: { key: 'operational', group, asMember },
    });
  }

  /** Stops listening for a card. The promise of the reading resolves to null. */
  cancel(): void {
    this.cancelled = true;
    host.removeTagDiscovered();
    this.end(null);
  }

  private start(options: Omit<Reading, 'end'>): Promise<TokenData | null> {
    this.end(null);
    NfcHelper.stop();
    failedCardReads.count = 0;
    const visit = Visit.current;
    const visitor = { drop: () => current?.cancel() };
    visit.add(visitor);
    return new Promise((resolve) => {
      const end = (token: TokenData | null) => {
        visit.remove(visitor);
        visit.inTurn(() => resolve(token));
      };
      const reading = this.adopt({ ...options, end });
      if (reading.waitForTag) this.waitForCard(reading);
      else this.read(reading);
    });
  }

  private adopt(reading: Reading): Reading {
    this.cancelled = false;
    this.reading = reading;
    return reading;
  }

  private waitForCard(reading: Reading): void {
    host.addTagDiscoveredListener({
      success: () => {
        if (this.reading === reading) this.read(reading);
      },
      error: (reason) => {
        if (this.reading !== reading) return;
        this.end(null);
        if (reading.quiet) return;
        shell().handleError(PlatformResponseCallback.createException(String(reason), reading.context));
      },
    });
  }

  private waitAgain(reading: Reading): void {
    this.retryTimer = window.setTimeout(() => this.waitForCard(reading), NfcHelper.RETRY_DELAY);
  }

  private async read(reading: Reading): Promise<void> {
    if (reading.popup) this.showPopup();
    try {
      const token = await this.authenticate(reading);
      if (!token || this.reading !== reading) return;
      if (reading.context === ContextAction.PAYMENT) expiresAt = Date.now() + READ_EXPIRY;
      // Without `retry`, the page sends its form or payment as soon as it gets the card. Whoever has closed the popup by
      // Back doesn't expect that, and has to hold the card again.
      const sends = reading.popup && reading.waitForTag && !reading.retry;
      if (sends && !this.popup?.element.isConnected) this.waitAgain(reading);
      else this.end(token);
    } catch (error) {
      if (this.reading !== reading) return;
      this.hidePopup();
      if (reading.retry) this.waitAgain(reading);
      else this.end(null);
      shell().handleError(error);
    }
  }

  /** Null when the reading was cancelled between two steps. */
  private async authenticate(reading: Reading): Promise<TokenData | null> {
    const { context, purpose } = reading;
    const {
      challenge = '',
      tokenTypeId,
      tokenValue = '',
    } = await startCardAuthentication('operational', context);
    if (this.reading !== reading) return null;
    if (!tokenTypeId || isBlank(tokenTypeId)) {
      throw new PlatformException(ErrorCode.APPLICATION_NOT_FOUND, context);
    }
    const parameter = { ...purpose, tagChallenge: challenge, token: tokenValue, type: tokenTypeId };
    const session = await NfcApi.nfcExternalAuth({ nfcExternalAuthenticateParameter: parameter });
    if (this.reading !== reading) return null;
    return { challenge: await finishCardAuthentication(session, context), tokenTypeId, tokenValue };
  }

  private end(token: TokenData | null): void {
    const { reading } = this;
    this.reading = null;
    clearTimeout(this.retryTimer);
    this.hidePopup();
    reading?.end(token);
  }

  /** With `retry`, the cancel button only gives up the current card, and the phone waits for the next one. */
  private onCancelTapped(): void {
    const { reading } = this;
    if (!reading?.waitForTag || !reading.retry) {
      this.cancel();
      return;
    }
    this.reading = null;
    this.cancel();
    const next = NfcHelper.getInstance();
    next.waitAgain(next.adopt({ ...reading }));
  }

  private showPopup(): void {
    this.popup ??= new HoldCardPopup();
    // While a card starts a till, there is no page behind the popup yet: Back would leave a white screen.
    this.popup.closesOnBack = shell().navigation.getCurrentAnchor() !== null;
    this.popup.setCancelCommand(() => this.onCancelTapped());
    this.popup.setVisible(true);
  }

  private hidePopup(): void {
    this.popup?.hideIfShown();
  }
}

import type { PageContent } from '@/client/ui/PageConfiguration';
import { askDevice } from '@/client/utils/device/askDevice';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { getBody, isTokenInUse } from '@/client/utils/errorQueries';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { NfcApi, type NfcToken } from '@/rest/api/access/NfcApi';
import { ContextAction } from '@/rest/model/errors/ContextAction';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { isTrue } from '@/utils/MobileUtils';
import { AbstractNfcStartPage } from '../AbstractNfcStartPage';

/** Gives an empty card its type and its keys. */
export class NfcInitializePage extends AbstractNfcStartPage {
  protected override readonly title = 'CONFIGURATION.initializeCardHeading';
  protected override readonly context = ContextAction.INITIALIZE_CARD;

  protected override createWidget(): PageContent {
    return this.createTokenParameters()?.type ? super.createWidget() : this.leadBack();
  }

  protected override async onTagRead(tagId: string): Promise<void> {
    const isUsed = await this.wait(
      askDevice(DeviceHelper.isCardPersonalized, ContextAction.PERSONALIZE_CARD),
    );
    if (isTrue(isUsed)) return this.refuseCard(message('CONFIGURATION.error.cardAlreadyInitialized'));
    const token = { type: null, ...this.createTokenParameters(), token: tagId };
    try {
      await this.write(initializeCard, token, { checkAt: null });
    } catch (error) {
      if (this.handleInitializeError(error)) return;
      if (!isTokenInUse(error)) throw error;
      const owner = getBody(error, ResponseHttpStatus.INTERNAL_SERVER_ERROR)?.token?.user;
      const name = formatter().formatDisplayName(owner);
      return this.refuseCard(message('GENERAL.error.tokenAlreadyInUseEmptyCard', name));
    }
    this.onInitialized();
  }

  /** Null when the page was opened without the data to write, such as the card's user. */
  protected createTokenParameters(): Omit<NfcToken, 'token'> | null {
    return { type: this.parameters.getString('tokenTypeId') };
  }

  /** Returns whether the error has been handled. */
  protected handleInitializeError(_error: unknown): boolean {
    return false;
  }

  protected onInitialized(): void {
    this.notificationHandler.deferToNextPage().showInfo(message('CONFIGURATION.cardInitialized'));
    this.navigation.back({ anchors: ['USER_PROFILE', 'CARD_MANAGEMENT'] });
  }
}

/**
 * If the keys can't be written to the card, its token is cancelled on the server. Otherwise the server would refuse a
 * second attempt, because it takes the card for one in use.
 */
async function initializeCard(token: NfcToken) {
  const keys = await NfcApi.initializeNfc({ nfcInitializeParameter: token });
  try {
    await askDevice(
      (callback) =>
        DeviceHelper.initializeCard(
          keys.tagKey,
          keys.applicationKey,
          keys.operationalKey,
          token.type ?? '',
          callback,
        ),
      ContextAction.INITIALIZE_CARD,
    );
  } catch (error) {
    NfcApi.cancelNfc({ nfcTokenParameter: token }).catch(() => {});
    throw error;
  }
}

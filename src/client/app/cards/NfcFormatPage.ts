import { askDevice } from '@/client/utils/device/askDevice';
import {
  type CardData,
  finishCardAuthentication,
  startCardAuthentication,
} from '@/client/utils/device/cardSteps';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { isPermissionDeniedError } from '@/client/utils/errorQueries';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { NfcHelper } from '@/client/widgets/cards/NfcHelper';
import { NfcApi, type NfcSession, type NfcToken } from '@/rest/api/access/NfcApi';
import { NfcTagKeyEnum } from '@/rest/model/enums';
import { ContextAction } from '@/rest/model/errors/ContextAction';
import { isNfcError } from '@/rest/model/errors/ErrorCode';
import { PlatformException } from '@/rest/model/errors/exceptions';
import { AbstractNfcStartPage } from './AbstractNfcStartPage';

const context = ContextAction.FORMAT_CARD;

/** Erases a card, and cancels it on the server. */
export class NfcFormatPage extends AbstractNfcStartPage {
  protected override readonly context = context;
  protected override readonly hintKey = 'CONFIGURATION.formatHint';

  override getTitle(): string {
    return message('CONFIGURATION.formatCardHeading');
  }

  protected override async onTagRead(): Promise<void> {
    this.backWithInfo(message(await this.format()));
  }

  /** Returns the key of the text that describes the outcome. */
  private async format(): Promise<PlainKey> {
    let card: CardData;
    try {
      card = await this.wait(startCardAuthentication('master', context));
    } catch (error) {
      // If the card couldn't be read, the server may still know it: it must not be erased as an unknown card.
      if (!(error instanceof PlatformException) || isNfcError(error.code)) throw error;
      return this.erase(eraseUnknownCard);
    }
    if (!card.tokenTypeId?.trim()) return 'CONFIGURATION.emptyCardForFormat';

    const token = { type: card.tokenTypeId, token: card.tokenValue ?? '' };
    const nfcExternalAuthenticateParameter = {
      ...token,
      key: NfcTagKeyEnum.PICC_MASTER,
      tagChallenge: card.challenge ?? '',
    };
    let session: NfcSession;
    try {
      session = await this.load(NfcApi.nfcExternalAuth, { nfcExternalAuthenticateParameter }, { context });
    } catch (error) {
      if (isPermissionDeniedError(error)) throw error;
      return this.erase(() => eraseUnknownCard().catch(() => Promise.reject(error)));
    }
    return this.erase(() => eraseKnownCard(token, session));
  }

  /** Erases the card through `write`, because nobody may leave the page before the outcome is known. */
  private erase(steps: () => Promise<PlainKey>): Promise<PlainKey> {
    return this.write(steps, {}, { context });
  }
}

async function eraseKnownCard(nfcTokenParameter: NfcToken, session: NfcSession): Promise<PlainKey> {
  await finishCardAuthentication(session, context);
  const outcome = await NfcApi.cancelNfc({ nfcTokenParameter }).then<PlainKey, PlainKey>(
    () => 'CONFIGURATION.cardFormatted',
    () => 'CONFIGURATION.cardFormattedWithErrors',
  );
  await formatCard(null);
  return outcome;
}

async function eraseUnknownCard(): Promise<PlainKey> {
  await formatCard(NfcHelper.getFormatKey());
  return 'CONFIGURATION.cardFormattedWithErrors';
}

/** The key is null for a card that is authenticated already. */
function formatCard(key: string | null): Promise<string> {
  return askDevice((callback) => DeviceHelper.formatCard(key, callback), context);
}

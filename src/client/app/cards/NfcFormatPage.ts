import { askDevice } from '@/client/utils/device/askDevice';
import {
  type CardData,
  finishCardAuthentication,
  startCardAuthentication,
} from '@/client/utils/device/cardSteps';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { isPermissionDeniedError, isStatus } from '@/client/utils/errorQueries';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { NfcHelper } from '@/client/widgets/cards/NfcHelper';
import { NfcApi, type NfcSession, type NfcToken } from '@/rest/api/access/NfcApi';
import { NfcTagKeyEnum } from '@/rest/model/enums';
import { ContextAction } from '@/rest/model/errors/ContextAction';
import { isNfcError } from '@/rest/model/errors/ErrorCode';
import { PlatformException } from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { AbstractNfcStartPage } from './AbstractNfcStartPage';

const context = ContextAction.FORMAT_CARD;

/**
 * The tokens of cards that were to be erased, by the ids of their chips, until the server has cancelled them. An erased
 * card no longer tells its token, but the user may hold it to the phone again if something has failed.
 */
const uncanceled = new Map<string, NfcToken>();

/** Erases a card, and cancels it on the server. */
export class NfcFormatPage extends AbstractNfcStartPage {
  protected override readonly title = 'CONFIGURATION.formatCardHeading';
  protected override readonly context = context;
  protected override readonly hintKey = 'CONFIGURATION.formatHint';

  protected override async onTagRead(tagId: string): Promise<void> {
    this.backWithInfo(message(await this.format(tagId)));
  }

  /** Returns the key of the text that describes the outcome. */
  private async format(tagId: string): Promise<PlainKey> {
    let card: CardData;
    try {
      card = await this.wait(startCardAuthentication('master', context));
    } catch (error) {
      // If the card couldn't be read, the server may still know it: it must not be erased as an unknown card.
      if (!(error instanceof PlatformException) || isNfcError(error.code)) throw error;
      return this.erase(eraseUnknownCard);
    }
    if (!card.tokenTypeId?.trim()) {
      return uncanceled.has(tagId) ? this.erase(() => cancel(tagId)) : 'CONFIGURATION.emptyCardForFormat';
    }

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
    return this.erase(async () => {
      await finishCardAuthentication(session, context);
      uncanceled.set(tagId, token);
      await formatCard(null);
      return cancel(tagId);
    });
  }

  /** Erases the card through `write`, because nobody may leave the page before the outcome is known. */
  private erase(steps: () => Promise<PlainKey>): Promise<PlainKey> {
    return this.write(steps, {}, { context });
  }
}

/** Only for a card that is erased: the server no longer helps to erase a cancelled one. */
async function cancel(tagId: string): Promise<PlainKey> {
  const nfcTokenParameter = uncanceled.get(tagId);
  try {
    if (nfcTokenParameter) await NfcApi.cancelNfc({ nfcTokenParameter });
  } catch (error) {
    // The server doesn't know the token if it has cancelled it before, but its response was lost.
    if (!isStatus(error, ResponseHttpStatus.NOT_FOUND)) return 'CONFIGURATION.cardFormattedWithErrors';
  }
  uncanceled.delete(tagId);
  return 'CONFIGURATION.cardFormatted';
}

async function eraseUnknownCard(): Promise<PlainKey> {
  await formatCard(NfcHelper.getFormatKey());
  return 'CONFIGURATION.cardFormattedWithErrors';
}

/** The key is null for a card that is authenticated already. */
function formatCard(key: string | null): Promise<string> {
  return askDevice((callback) => DeviceHelper.formatCard(key, callback), context);
}

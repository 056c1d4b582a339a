/*
 * Asks the device for the data on the card, looks the token up on the server and shows the result.
 * A card without a token type is reported as empty, without a request to the server. A token with
 * a user leads to that user; the other outcomes end in a message.
 */
import { askDevice } from '@/client/utils/device/askDevice';
import type { CardData } from '@/client/utils/device/cardSteps';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import { NfcApi } from '@/rest/api/access/NfcApi';
import { TokenStatusEnum } from '@/rest/model/enums';
import { ContextAction } from '@/rest/model/errors/ContextAction';
import { JSONUtils } from '@/rest/model/json/JsonHelper';
import { AbstractNfcStartPage } from './AbstractNfcStartPage';

/** Shows to whom a card belongs. */
export class NfcReadPage extends AbstractNfcStartPage {
  protected override readonly title = 'CONFIGURATION.readCardHeading';
  protected override readonly context = ContextAction.READ_CARD;
  protected override readonly hintKey = 'CONFIGURATION.readCardHint';

  protected override async onTagRead(): Promise<void> {
    const answer = await this.wait(askDevice(DeviceHelper.getPersonalizedData, this.context));
    // A null result becomes an object without fields, and so ends as an empty card on the next
    // line.
    const { tokenTypeId, tokenValue = '' } = JSONUtils.parse<CardData | null>(answer, null) ?? {};
    if (!tokenTypeId?.trim()) return this.backWithInfo(message('CONFIGURATION.emptyCard'));

    const token = await this.load(
      NfcApi.getNfcToken,
      { tokenType: tokenTypeId, value: tokenValue },
      { context: this.context },
    );
    // The order matters: an unassigned token is reported by its type before its user is looked at,
    // so the last branch is left for tokens with another status but no user.
    if (!token) this.refuseCard(message('CONFIGURATION.error.cardInitializedNotFound'));
    else if (token.status === TokenStatusEnum.UNASSIGNED) {
      this.backWithInfo(message('CONFIGURATION.cardInitializedFor', token.type?.name));
    } else if (token.user) this.showOwner(token.user);
    else this.backWithInfo(message('CONFIGURATION.error.cardPersonalizedUserNotFound'));
  }
}

/*
 * Assigns a card to a user who was chosen on an earlier page. Each tag read follows a fixed order:
 * the card gives its type, token and challenge, the server answers the challenge, the card
 * completes the exchange, and the result travels with the final request. Before that request the
 * server says whether a confirmation password is needed. If so, a form takes the place of the
 * prompt and its submit handler finishes the assignment; otherwise the assignment follows at once.
 */
import { LoggedUser } from '@/client/ui/LoggedUser';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { finishCardAuthentication, startCardAuthentication } from '@/client/utils/device/cardSteps';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { isPermissionDeniedError } from '@/client/utils/errorQueries';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { AuthenticationForm } from '@/client/widgets/confirmation/AuthenticationForm';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { NfcApi, type NfcToken } from '@/rest/api/access/NfcApi';
import type { NfcDataForPersonalize } from '@/rest/model/access/Cards';
import { NfcTagKeyEnum } from '@/rest/model/enums';
import { ContextAction } from '@/rest/model/errors/ContextAction';
import type { User } from '@/rest/model/users/User';
import { AbstractNfcStartPage } from '../AbstractNfcStartPage';
import { userForNfcPersonalize } from '../chosenUsers';
import { holderDeviceHandler } from './holderDeviceHandler';

/** A card that has answered the server's challenge. */
type ProvenCard = NfcToken & { readonly tesmarChallenge: string };

/** Assigns an initialised card to a user. */
export class NfcPersonalizePage extends AbstractNfcStartPage {
  protected override readonly title = 'CONFIGURATION.personalizeCardHeading';
  protected override readonly context = ContextAction.PERSONALIZE_CARD;
  private user: User = {};

  protected override createWidget(): PageContent {
    // Without a chosen user the empty object has no id, so the page leads back instead of waiting
    // for a card that would have no holder.
    this.user = userForNfcPersonalize.take(this) ?? {};
    return this.user.id ? super.createWidget() : this.leadBack();
  }

  /** Forgets the chosen user, so that nobody comes back to this page and assigns a second card by accident. */
  protected override onLeave(): void {
    userForNfcPersonalize.clear();
  }

  protected override createTopContent(): Content {
    return this.createUserHead(message('CONFIGURATION.personalizeCardFor'), this.user);
  }

  protected override async onTagRead(): Promise<void> {
    const { context } = this;
    const {
      challenge = '',
      tokenTypeId,
      tokenValue = '',
    } = await this.wait(startCardAuthentication('operational', context));
    // A type of spaces only counts as missing too, and the card is refused before the server is
    // asked anything.
    if (!tokenTypeId?.trim()) return this.refuseCard(message('CONFIGURATION.error.initializeCardRequired'));

    const token = { type: tokenTypeId, token: tokenValue, user: this.user.id ?? '' };
    const session = await this.load(NfcApi.nfcExternalAuth, {
      nfcExternalAuthenticateParameter: { ...token, key: NfcTagKeyEnum.OPERATIONAL, tagChallenge: challenge },
    });
    // The card can only finish with the session that the server has just returned, so these two
    // steps can't be swapped. The outcome is kept beside type, token and user, which makes the
    // object a `ProvenCard`.
    const card = { ...token, tesmarChallenge: await this.wait(finishCardAuthentication(session, context)) };
    let data: NfcDataForPersonalize;
    try {
      data = await this.load(NfcApi.getNfcDataForPersonalize, { tokenType: tokenTypeId, user: token.user });
    } catch (error) {
      // Only a denied permission ends in leaving the page. Other errors pass on to whoever awaits
      // the tag read.
      if (!isPermissionDeniedError(error)) throw error;
      return this.leaveForLackOfRights();
    }
    if (data.confirmationPasswordInput) this.askForCredential(card, data);
    else await this.personalize(card, null);
  }

  private askForCredential(card: ProvenCard, data: NfcDataForPersonalize): void {
    // The same type and user identify the assignment for the one-time password and for the
    // confirmation on a device, so both refer to one holder.
    const holder = { type: EntityHelper.getIdentifier(data.tokenType) ?? '', user: card.user ?? '' };
    const form = new AuthenticationForm(data.confirmationPasswordInput ?? null, {
      title: message('UI.enterConfirmationPassword'),
      missingText: message('CONFIGURATION.error.invalidCredentials'),
      isOtherUser: !LoggedUser.isCurrentUser(holder.user),
      deviceHandler: holderDeviceHandler(holder),
      sendOtpHandler: async (medium) => {
        const request = { medium, nfcPersonalizeDataParameter: holder };
        await this.write(NfcApi.getOtpForPersonalizeNfc, request);
        // The form gets the name of the card's future holder, who needn't be the logged-in user.
        return formatter().formatDisplayName(this.user);
      },
      onSubmit: (password) => this.confirm(card, password),
    });
    this.replacePrompt(form);
    form.setVisible(true);
  }

  private async confirm(card: ProvenCard, password: string | null): Promise<void> {
    try {
      await this.personalize(card, password);
    } catch (error) {
      // Read the card again before the next attempt, because its response to the challenge may have expired.
      this.listenAgain();
      // Thrown again so that the form, whose submit handler this is, still learns that the attempt
      // failed.
      throw error;
    }
  }

  private async personalize(card: ProvenCard, confirmationPassword: string | null): Promise<void> {
    const request = { nfcPersonalizeParameter: card, confirmationPassword };
    await this.write(NfcApi.personalizeNfc, request, { checkAt: null });
    // Reached only after the write has succeeded, since a failed one throws before it.
    this.showOwner(this.user);
  }
}

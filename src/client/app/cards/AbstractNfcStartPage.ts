import { describeUser } from '@/client/app/payments/form/formHead';
import { MobilePageAnchorTranslationHandler } from '@/client/app/settings/MobilePageAnchorTranslationHandler';
import { CircleStatus } from '@/client/model/CircleStatus';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { AbstractNfcPage } from '@/client/ui/frames/AbstractNfcPage';
import { createCancelButton } from '@/client/ui/frames/createCancelButton';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { canViewProfile } from '@/client/utils/compatibility/users';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { NfcHelper } from '@/client/widgets/cards/NfcHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { CircleBox } from '@/client/widgets/display/CircleBox';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';
import { column } from '@/client/widgets/forms/column';
import { host } from '@/host/HostLibrary';
import type { ContextAction } from '@/rest/model/errors/ContextAction';
import type { User } from '@/rest/model/users/User';
import { PlatformResponseCallback } from '@/rest/PlatformResponseCallback';
import type { Html } from '@/utils/Html';
import { pause } from '@/utils/pause';
import { CardPrompt } from './CardPrompt';

/** How long to wait until listening again after the NFC reader has failed, in ms. */
const READER_DELAY = 1000;

const RETURN_PAGES: readonly MobilePageAnchor[] = ['USER_PROFILE', 'CARD_MANAGEMENT', 'HOME'];

/** Waits for a card and passes it to the subclass. After an error, which is shown, the page waits for the next card. */
export abstract class AbstractNfcStartPage extends AbstractNfcPage {
  /** Selects the error messages that fit what the page does with the card. */
  protected readonly context: ContextAction | null = null;
  protected readonly hintKey: PlainKey = 'CONFIGURATION.holdNfcCardToDevice';
  /** Covers both waiting for a card and the pause before the next card: starting one of them ends the other. */
  private readonly listening = this.createTurn();
  private readonly body = column();
  private topContent: Content | null = null;
  private prompt: CardPrompt | null = null;

  protected abstract onTagRead(tagId: string): Promise<void>;

  /** What is shown above the picture of the card. */
  protected createTopContent(): Content | null {
    return null;
  }

  protected override createWidget(): PageContent {
    this.topContent = this.createTopContent();
    this.prompt = new CardPrompt(messageHtml(this.hintKey));

    this.show(this.topContent, this.prompt, new ActionPanel(createCancelButton()).addFormStyle('smallSpace'));
    return this.body;
  }

  override onShown(): void {
    this.listen();
  }

  /** Pauses first, so that the user can take the last card away. */
  protected async listenAgain(delay: number = NfcHelper.RETRY_DELAY): Promise<void> {
    await this.listening.renew().wait(pause(delay));
    await this.listen();
  }

  /** Shows why the card can't be used, and waits for another one. */
  protected refuseCard(reason: string): void {
    this.notificationHandler.showError(reason);
    this.listenAgain();
  }

  protected leaveForLackOfRights(): void {
    const reason = message('CONFIGURATION.error.canNotPersonalizeForSelectedUser');
    this.notificationHandler.deferToNextPage().showError(reason);
    this.navigation.back();
  }

  protected createUserHead(heading: string | Html, user: User, mark?: CircleBox): DetailsHead {
    const head = new DetailsHead({ mark, heading, party: describeUser(user) });
    head.addStyleName('form-mediumFullSpace', 'form-bordered');
    return head;
  }

  /** Shows the content instead of the prompt to hold a card, or instead of what replaced that prompt before. */
  protected replacePrompt(content: Content): void {
    this.show(this.topContent, content);
    ScriptBridge.refreshScroll(true);
  }

  /** Stops listening for cards, and shows to whom the current card belongs. */
  protected showOwner(user: User): void {
    this.listening.renew();
    host.removeTagDiscovered();
    this.notificationHandler.hideNotice();
    this.setTopBarTitle(message('CONFIGURATION.cardInformation'));
    const mark = new CircleBox();
    mark.setStatus(CircleStatus.ACCEPTED);
    const heading = message('CONFIGURATION.cardPersonalizedFor');
    this.show(this.createUserHead(heading, user, mark), this.createResultActions(user));
    ScriptBridge.refreshScroll(true);
  }

  private async listen(): Promise<void> {
    const tagId = await this.waitForTag();
    if (tagId === null) return;
    this.notificationHandler.hideNotice();
    try {
      await this.onTagRead(tagId);
    } catch (error) {
      this.listenAgain();
      throw error;
    }
  }

  /** Null when the reader has failed; the page then listens again by itself. */
  private async waitForTag(): Promise<string | null> {
    const tag = new Promise<string>((success, error) =>
      host.addTagDiscoveredListener({ ready: () => this.prompt?.setEnabled(true), success, error }),
    );
    try {
      return await this.listening.renew().wait(tag);
    } catch (reason) {
      if (NfcHelper.isReaderOff(reason)) this.prompt?.setEnabled(false);
      else shell().handleError(PlatformResponseCallback.createException(String(reason), this.context));
      this.listenAgain(READER_DELAY);
      return null;
    }
  }

  private createResultActions(user: User): ActionPanel {
    const { navigation } = this;
    const { translate } = MobilePageAnchorTranslationHandler;
    const origin = navigation.findInHistory(RETURN_PAGES) ?? 'HOME';
    const offersProfile =
      origin !== 'USER_PROFILE' && MobilePermissions.hasPermission('viewUserProfile') && canViewProfile(user);
    return new ActionPanel(
      {
        text: translate('BACK_TO', origin) ?? '',
        onTap: () => navigation.back({ anchors: [origin] }),
      },
      offersProfile && {
        text: translate('GO_TO', 'USER_PROFILE') ?? '',
        isSecondary: true,
        onTap: () => navigation.replace('USER_PROFILE', { id: user.id }),
      },
    );
  }

  private show(...contents: readonly (Content | null)[]): void {
    this.body.replaceChildren(...column(...contents).children);
  }
}

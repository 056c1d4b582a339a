/*
 * Shows a single advertisement and runs what the user may do with it. createWidget loads the
 * advertisement, and its permission flags decide which menu entries and buttons are built. The
 * handlers write to the server with the id that was stored on loading. After that, a change of
 * status or a removed question reloads the page, removing the advertisement leaves it, and
 * favorites, the cart and new questions are handled in place.
 */
import { Icon } from '@/client/model/Icon';
import { HomePageAction } from '@/client/ui/HomePageAction';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { reloadWithNotice } from '@/client/ui/notices/reloadWithNotice';
import { Page } from '@/client/ui/Page';
import { shell } from '@/client/utils/shell';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { createBlock, type Optional } from '@/client/widgets/core/parts';
import { column } from '@/client/widgets/forms/column';
import { ImageGalleryPopup } from '@/client/widgets/gallery/ImageGalleryPopup';
import { ThumbnailHolder } from '@/client/widgets/images/ThumbnailHolder';
import { MenuList } from '@/client/widgets/lists/MenuList';
import { TextAreaPopup } from '@/client/widgets/popups/TextAreaPopup';
import { AdQuestionsApi } from '@/rest/api/marketplace/AdQuestionsApi';
import { MarketplaceApi } from '@/rest/api/marketplace/MarketplaceApi';
import { ShoppingCartsApi } from '@/rest/api/marketplace/ShoppingCartsApi';
import type { Call } from '@/rest/ask';
import { ContentHelper } from '@/rest/files/ContentHelper';
import { AdKind, OperationScopeEnum } from '@/rest/model/enums';
import type { AdQuestion, Advertisement } from '@/rest/model/marketplace/Advertisement';
import { isBlank } from '@/utils/MobileUtils';
import { OperationsHelper } from '../../operations/OperationsHelper';
import { FavoriteHeart } from '../FavoriteHeart';
import { AdQuestionsPanel } from './AdQuestionsPanel';
import { createAdDetails } from './createAdDetails';

/** The owner's actions that need no confirmation: the permission, icon, label, request and notice of each. */
// biome-ignore format: a table
const STATUS_CHANGES = [
  ['canHide', Icon.PASSWORD_EYE_SLASH, 'MARKETPLACE.hide', MarketplaceApi.hideAd, 'MARKETPLACE.adHidden'],
  ['canUnhide', Icon.PASSWORD_EYE, 'MARKETPLACE.unhide', MarketplaceApi.unhideAd, 'MARKETPLACE.adUnhidden'],
  ['canRequestAuthorization', Icon.CIRCLE_TICK, 'MARKETPLACE.submitForAuthorization', MarketplaceApi.submitAdForAuthorization, 'MARKETPLACE.pendingForAuth'],
  ['canSetAsDraft', Icon.PENCIL, 'MARKETPLACE.setAsDraft', MarketplaceApi.setAdAsDraft, 'MARKETPLACE.backToDraft'],
] as const;

/** One advertisement: its pictures, details, actions and questions. */
export class ViewAdvertisementPage extends Page {
  protected override readonly title = 'MARKETPLACE.viewAdHeading';
  protected override readonly floatsNotices = true;
  /**
   * Set by createWidget before it builds the buttons, so their handlers can rely on it.
   */
  private id = '';

  protected override async createWidget(): Promise<Content> {
    const key = this.parameters.getRequiredString('id');
    const ad = await this.load(MarketplaceApi.viewAd, { ad: key });
    // The id in the response wins; the page parameter only fills in if the response has none.
    this.id = ad.id ?? key;
    // Created before the actions, because the button for asking needs the panel to add the new
    // question to.
    const questions = new AdQuestionsPanel(ad, (question) => this.removeQuestion(question));
    // A right that is missing gives a falsy value instead of an entry. Within the map, key is the
    // label of the entry and hides the outer key, which is the id from the page parameters.
    const changes = new MenuList([
      ...OperationsHelper.createOperationButtons(ad.operations, this.id, OperationScopeEnum.ADVERTISEMENT),
      ...STATUS_CHANGES.map(
        ([right, icon, key, call, notice]) =>
          ad[right] && { icon, key, onTap: () => this.changeStatus(call, notice) },
      ),
    ]).setDependentStyle('mediumSpace');
    const actions = this.createActions(ad, questions);
    const purchase = ad.canBuy ? this.createPurchase() : null;
    // One visible neighbour is enough for 'noSpace': a menu with entries, an action or the
    // purchase button. If there is none of them, the questions come last and get 'mediumSpace'.
    questions.setDependentStyle(changes.isVisible() || actions || purchase ? 'noSpace' : 'mediumSpace');
    return column(
      createHeaderPicture(ad),
      createBlock(
        'marketHeader',
        element('h2', '', ad.name ?? ''),
        FavoriteHeart.isOfferedFor(ad) && this.createHeart(ad),
      ),
      createAdDetails(ad),
      changes,
      questions,
      actions,
      purchase,
    );
  }

  /**
   * Asking and removing step back to secondary if the advertisement can be bought, since
   * createPurchase then supplies the main button. Editing is offered for simple advertisements
   * only. The result may be absent, which createWidget uses to choose the spacing.
   */
  private createActions(ad: Advertisement, questions: AdQuestionsPanel): Optional<ActionPanel> {
    const edit = () => this.navigation.open('AD_DETAILS', { id: this.id });
    return ActionPanel.ranked(
      ad.canAsk && {
        key: 'MARKETPLACE.askQuestion',
        isSecondary: ad.canBuy,
        onTap: () => this.askQuestion(questions),
      },
      ad.canEdit && ad.kind === AdKind.SIMPLE && { key: 'MARKETPLACE.edit', onTap: edit },
      ad.canRemove && { key: 'MARKETPLACE.remove', isSecondary: ad.canBuy, onTap: () => this.remove() },
    )?.addFormStyle('mediumSpace');
  }

  /** The main button is at hand, however long the description is. */
  private createPurchase(): ActionPanel {
    const panel = new ActionPanel({ key: 'MARKETPLACE.addToCart', onTap: () => this.addToCart() });
    panel.addStyleName('adPurchase');
    return panel;
  }

  /**
   * Anything but true, such as a missing flag, counts as not being a favorite.
   */
  private createHeart(ad: Advertisement): FavoriteHeart {
    const save = (isFavorite: boolean) => this.toggleFavorite(isFavorite);
    return new FavoriteHeart(ad, ad.favorite === true, save, shell().handleError);
  }

  /**
   * The notice waits for the request: if the write rejects, nothing is announced and the rejection
   * reaches the caller.
   */
  private async toggleFavorite(isFavorite: boolean): Promise<void> {
    await this.write(FavoriteHeart.getOperation(isFavorite), { ad: this.id });
    this.notificationHandler.showInfo(
      message(isFavorite ? 'MARKETPLACE.addedToFavorites' : 'MARKETPLACE.removedFromFavorites'),
    );
  }

  private async addToCart(): Promise<void> {
    const checkAt = { title: HomePageAction.getLabel('SHOPPING_CART'), anchor: 'SHOPPING_CART' } as const;
    const options = { checkAt, showsInLists: false };
    const count = (await this.write(ShoppingCartsApi.addItemToShoppingCart, { ad: this.id }, options)) ?? 0;
    // This has to be compared before the stored count is replaced below. With 2 before and 2 in
    // the response, the product was already in the cart; with 3 in the response, it is new there.
    // If the new count were stored first, the two would be equal each time.
    const wasThere = count === NotificationHelper.shoppingCartCount;
    this.notificationHandler.showInfo(
      messageHtml(wasThere ? 'MARKETPLACE.addedProductAlreadyInCart' : 'MARKETPLACE.addedProduct'),
    );
    NotificationHelper.setShoppingCartCount(count);
  }

  /**
   * Opens a popup for the text. On submission the question is written first and then loaded by its
   * new id, so that the panel shows it as the server has it.
   */
  private askQuestion(questions: AdQuestionsPanel): void {
    const send = async (body: string) => {
      if (isBlank(body)) return;
      // If this rejects, nothing is added to the panel, unlike a failure of the load that follows.
      const id = await this.write(AdQuestionsApi.createAdQuestion, { ad: this.id, body });
      // Whatever becomes of this request, the question was asked, and must not seem lost.
      const typed = { id: id ?? '', question: body, user: LoggedUser.getUser() ?? undefined };
      // When the load fails, the typed question takes its place. It has no date, but it does carry
      // the current user, by whom createEntry recognizes the user's own question.
      questions.addNew(await this.load(AdQuestionsApi.getAdQuestion, { id: typed.id }).catch(() => typed));
    };
    new TextAreaPopup({
      title: message('MARKETPLACE.askQuestion'),
      placeholder: message('MARKETPLACE.question'),
      submitLabel: message('MARKETPLACE.submitQuestion'),
      onSubmit: send,
    }).setVisible(true);
  }

  /**
   * The page is reloaded because the panel can add entries but has no method to take one out.
   */
  private removeQuestion({ id = '' }: AdQuestion): void {
    this.notificationHandler.confirm(message('MARKETPLACE.removeQuestionConfirm'), async () => {
      await this.write(AdQuestionsApi.deleteAdQuestion, { id });
      reloadWithNotice(message('MARKETPLACE.questionRemoved'));
    });
  }

  /**
   * Serves all rows of STATUS_CHANGES. The reload fetches the advertisement again, so that the
   * menu is rebuilt from the rights it has after the change.
   */
  private async changeStatus(call: Call<{ ad: string }, unknown>, notice: PlainKey): Promise<void> {
    await this.write(call, { ad: this.id });
    reloadWithNotice(message(notice));
  }

  /**
   * Goes back instead of reloading, because the advertisement that this page would load is gone.
   */
  private remove(): void {
    this.notificationHandler.confirm(message('MARKETPLACE.removeConfirm'), async () => {
      await this.write(MarketplaceApi.deleteAd, { ad: this.id });
      this.backWithInfo(message('MARKETPLACE.adRemoved'));
    });
  }
}

/**
 * The main image leads the gallery: with two additional images it holds three, and the badge reads
 * "1 / 3". A single image gets no badge but still opens on a tap. Without a main image there is no
 * header, even if there are additional ones.
 */
function createHeaderPicture({ image, additionalImages = [], name = '' }: Advertisement): HTMLElement | null {
  if (!image) return null;
  const images = [image, ...additionalImages];
  const picture = new ThumbnailHolder();
  picture.addStyleName('fullPicture');
  picture.loadImage(ContentHelper.getImageUrl(image));
  const header = createBlock(
    'customHeaderContainer adPicture',
    picture,
    images.length > 1 && element('span', 'adPictureCount', `1 / ${images.length}`),
  );
  // The content is a picture and at most a count, neither of which tells a screen reader what the
  // tap opens.
  header.setAttribute('aria-label', message('MARKETPLACE.images'));
  ComponentEventHelper.addTapHandler(header, () => new ImageGalleryPopup(images, name).setVisible(true));
  return header;
}

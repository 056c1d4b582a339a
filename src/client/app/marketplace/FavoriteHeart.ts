/*
 * Shows a heart button that switches an advertisement between favourite and not. A tap calls the
 * given save function with the opposite state and redraws the heart without waiting for the
 * answer. If the promise is rejected, the heart turns back and the error goes to onRefusal. The
 * static methods help the caller decide whether to offer the heart and which request to send.
 */
import { Icon } from '@/client/model/Icon';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { glyph } from '@/client/widgets/core/glyph';
import { MarketplaceApi } from '@/rest/api/marketplace/MarketplaceApi';
import type { Call } from '@/rest/ask';
import { MobileAppOperationEnum } from '@/rest/model/enums';
import type { BasicAd } from '@/rest/model/marketplace/Advertisement';

/** Marks an advertisement as a favourite. The heart changes at once, and changes back when the request fails. */
export class FavoriteHeart extends AbstractWidget {
  /**
   * True while a request is under way; taps are ignored until it ends, so two changes can't
   * overtake each other.
   */
  private isSaving = false;

  /** @param save sends the change to the server */
  constructor(
    ad: BasicAd,
    private isFavorite: boolean,
    private readonly save: (isFavorite: boolean) => Promise<unknown>,
    private readonly onRefusal: (error: unknown) => void,
  ) {
    super();
    const heart = glyphButton(
      'rowIcon rowIcon-bottom rowIcon-highlight',
      Icon.HEART,
      message('MARKETPLACE.favorite'),
    );
    heart.title = ad.name ?? '';
    this.initWidget(heart);
    this.show(isFavorite);
    ComponentEventHelper.addTapHandler(this.element, () => this.toggle(), true);
  }

  /** Users can't mark their own advertisements as favourites. */
  static isOfferedFor(ad: BasicAd): boolean {
    // An advertisement whose owner is unknown gets no heart either.
    const owner = CompatibilityHelper.getAdOwner(ad);
    return (
      MobilePermissions.hasPermission(MobileAppOperationEnum.AD_FAVORITES) &&
      owner !== null &&
      owner.id !== Configuration.getCurrentUser()?.id
    );
  }

  static getOperation(isFavorite: boolean): Call<{ ad: string }, unknown> {
    return isFavorite ? MarketplaceApi.markAsFavorite : MarketplaceApi.unmarkAsFavorite;
  }

  private async toggle(): Promise<void> {
    if (this.isSaving) return;
    // Called before the flag and the heart change: it needs the old state, and if it throws at
    // once, both are still untouched.
    const answer = this.save(!this.isFavorite);
    this.isSaving = true;
    this.show(!this.isFavorite);
    try {
      await answer;
    } catch (error) {
      // By now show has stored the new state, so negating it gives back the old one: true became
      // false at the tap, and becomes true again.
      this.show(!this.isFavorite);
      this.onRefusal(error);
    } finally {
      this.isSaving = false;
    }
  }

  /**
   * Keeps the field, the glyph and the pressed state for screen readers in step, so the state
   * should change through here.
   */
  private show(isFavorite: boolean): void {
    this.isFavorite = isFavorite;
    this.element.replaceChildren(glyph(isFavorite ? Icon.HEART_FILL : Icon.HEART));
    this.element.setAttribute('aria-pressed', String(isFavorite));
  }
}

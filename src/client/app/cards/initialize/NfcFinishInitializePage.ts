import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { isPermissionDeniedError } from '@/client/utils/errorQueries';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import type { NfcToken } from '@/rest/api/access/NfcApi';
import type { User } from '@/rest/model/users/User';
import { userForNfcFinishInitialize } from '../chosenUsers';
import { NfcInitializePage } from './NfcInitializePage';
import { typeToInitialize } from './typeToInitialize';

/** Initialises a card and assigns it to a user in one step. */
export class NfcFinishInitializePage extends NfcInitializePage {
  private user: User | null = null;

  override init(): void {
    this.user = userForNfcFinishInitialize.take(this);
  }

  /** Forgets the chosen user, so that nobody comes back to this page and writes a second card by accident. */
  protected override onLeave(): void {
    userForNfcFinishInitialize.clear();
  }

  protected override createTopContent(): Content | null {
    return this.user && this.createUserHead(message('CONFIGURATION.initializePersonalizeCardFor'), this.user);
  }

  protected override createTokenParameters(): Omit<NfcToken, 'token'> | null {
    return this.user && { type: EntityHelper.getIdentifier(typeToInitialize.peek()), user: this.user.id };
  }

  protected override handleInitializeError(error: unknown): boolean {
    const isDenied = isPermissionDeniedError(error);
    if (isDenied) this.leaveForLackOfRights();
    return isDenied;
  }

  protected override onInitialized(): void {
    if (this.user) this.showOwner(this.user);
  }
}

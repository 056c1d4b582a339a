import { Session } from '@/client/model/Session';
import type { Auth } from '@/rest/model/access/Auth';
import type { UserData } from '@/rest/model/common/MobileData';
import type { RoleEnum } from '@/rest/model/enums';
import { getGuestAuth } from './localItems';
import { getPosData, getUserData } from './mobileData';
import { isPosMode } from './posEntry';

/**
 * Who uses the application: a guest, a member who has logged in, or a till, which is a point of sale in anybody's hands.
 * Phones are shared: a request keeps its actor, because somebody else may be there when the response comes.
 */
export class Actor {
  private constructor(
    readonly kind: 'guest' | 'member' | 'till',
    private readonly session: Auth | null,
    /** Null for a guest. */
    readonly data: UserData | null,
  ) {}

  static get current(): Actor {
    if (isPosMode()) return new Actor('till', getPosData()?.auth ?? null, getPosData());
    return Session.data ? new Actor('member', Session.data, getUserData()) : new Actor('guest', null, null);
  }

  get auth(): Auth | null {
    return this.kind === 'guest' ? getGuestAuth() : this.session;
  }

  /** The id of the member or of the till's owner; null for a guest. */
  get userId(): string | null {
    return this.session?.user?.id ?? null;
  }

  /** The member's role. Null for a till, whoever owns it. */
  get role(): RoleEnum | null {
    return (this.kind === 'member' && this.session?.role) || null;
  }

  /** False after a logout, until the same member logs in again. */
  isHere(): boolean {
    const { kind, userId } = Actor.current;
    return userId === this.userId && (kind === 'till') === (this.kind === 'till');
  }
}

import { Html } from '@/utils/Html';
import { Actor } from './store/Actor';

/** What a request is about. Notices about its outcome begin with it if they stand on another page. */
export class Subject {
  private readonly asker = Actor.current;

  /**
   * @param text such as "Ben Okafor", or "€ 5.00 from Ben Okafor"
   * @param publicText what is left of it once the user has logged out, because then anybody may read the notice
   */
  constructor(
    private readonly text: string,
    private readonly publicText = '',
  ) {}

  /** False once somebody else has logged in: the notice isn't for them. */
  isForUser(): boolean {
    return !this.asker.isReplaced();
  }

  /** False if the request was about the user's own things, which the notice itself names. */
  isNamed(): boolean {
    return this.text !== '';
  }

  introduce(notice: string | Html): string | Html {
    const name = this.asker.isHere() ? this.text : this.publicText;
    if (!name) return notice;
    return notice instanceof Html ? Html.format`${name}: ${notice}` : `${name}: ${notice}`;
  }
}

import type { Call } from '@/rest/ask';
import type { ContextAction } from '@/rest/model/errors/ContextAction';
import { type LoadMode, restHooks } from '@/rest/restHooks';
import { noteFailure } from './failureNotes';
import { settleFollowedLink } from './followedLink';
import { Visit, type Visitor } from './Visit';

export interface RequestOptions {
  /**
   * True shows the loading bar in the top bar and blocks taps; a mode shows the loading panel in place of the page.
   */
  readonly progress?: boolean | LoadMode;
  /** What the user was doing: some error messages depend on it. */
  readonly context?: ContextAction | null;
}

/**
 * The one way to wait for the server. Once the user leaves the page, or the turn is renewed, the promises of pending
 * requests never settle, so a late response changes nothing. An error that no caller catches ends in the general error
 * handling.
 */
export class Turn {
  readonly waiting = new Set<Visitor>();

  /**
   * @param getVisit the visit that the requests belong to; by default the one that is current when a request is sent
   */
  constructor(readonly getVisit: () => Visit = () => Visit.current) {}

  get isRunning(): boolean {
    return this.waiting.size > 0;
  }

  load<Parameters, Result>(
    call: Call<Parameters, Result>,
    parameters: NoInfer<Parameters>,
    { progress, context }: RequestOptions = {},
  ): Promise<Result> {
    // As `async`, this also rejects with an error that the call throws at once.
    const send = async () => call(parameters);
    const answer = send().catch((error: unknown) => {
      throw noteFailure(error, { context });
    });
    answer.then(() => settleFollowedLink(), settleFollowedLink);
    return this.wait(answer, progress);
  }

  /** Like `load`, for anything else that takes time: the phone, a timer, a module that loads. */
  wait<T>(answer: Promise<T>, progress: RequestOptions['progress'] = false): Promise<T> {
    const visit = this.getVisit();
    const question: Visitor = {
      drop: () => {
        visit.remove(question);
        if (this.waiting.delete(question) && progress) restHooks.hideLoading(question);
      },
    };
    this.waiting.add(question);
    if (progress) restHooks.showLoading(progress === true ? null : progress, question);
    visit.add(question);

    const settle = (outcome: () => void) =>
      visit.inTurn(() => {
        if (!this.waiting.has(question)) return;
        question.drop();
        outcome();
      });
    return new Promise((resolve, reject) => {
      answer.then(
        (value) => settle(() => resolve(value)),
        (error: unknown) => settle(() => reject(error)),
      );
    });
  }

  /** Drops all pending requests: with `turn.renew().load(…)` only the newest one counts. */
  renew(): this {
    for (const question of [...this.waiting]) question.drop();
    return this;
  }
}

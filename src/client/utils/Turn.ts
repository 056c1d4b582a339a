import type { RestResponse } from '@/rest/ApiCallback';
import { ask, type Call } from '@/rest/ask';
import type { ContextAction } from '@/rest/model/errors/ContextAction';
import { type LoadMode, restHooks } from '@/rest/restHooks';
import { noteFailure } from './failureNotes';
import { Visit, type Visitor } from './Visit';

export interface RequestOptions {
  /** True runs the top bar's loading bar and stops taps; a mode puts the loading panel in place of the page. */
  readonly progress?: boolean | LoadMode;
  /** What was being done, where that picks the message of a failure. */
  readonly context?: ContextAction | null;
  /** Comes before the outcome, with the headers of the answer. */
  readonly onResponse?: (response: RestResponse) => void;
}

/**
 * The one way to wait for the server. An answer arrives only while its question stands: once the page is left or the
 * turn is renewed, its promise never settles, and so changes nothing. A failure is thrown; unless somebody catches it, it
 * ends in the general handling.
 */
export class Turn {
  private readonly waiting = new Set<Visitor>();

  /** @param getVisit to which page the questions belong; without it, to the one that has the turn when they are asked */
  constructor(private readonly getVisit: () => Visit = () => Visit.current) {}

  get isRunning(): boolean {
    return this.waiting.size > 0;
  }

  load<Parameters, Result>(
    call: Call<Parameters, Result>,
    parameters: NoInfer<Parameters>,
    { progress, context, onResponse }: RequestOptions = {},
  ): Promise<Result> {
    const answer = ask(call, parameters, onResponse).catch((error: unknown) => {
      throw noteFailure(error, { context });
    });
    return this.wait(answer, progress);
  }

  /** For what else takes time: the phone, a timer, a module that loads. */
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

  /** Drops all that is still on its way: with `turn.renew().load(…)` only the newest question counts. */
  renew(): this {
    for (const question of [...this.waiting]) question.drop();
    return this;
  }
}

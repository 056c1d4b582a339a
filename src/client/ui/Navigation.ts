import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { type GivenParameters, Parameters } from '@/client/model/Parameters';
import type { Place } from '@/client/utils/failureNotes';
import { type BackTarget, type Navigator, shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { PageNotFoundInHistoryException } from '@/rest/model/errors/exceptions';
import { HistoryEntry } from './HistoryEntry';
import type { MainLayout } from './MainLayout';
import type { Page } from './Page';
import type { Accept, ComingPage } from './PageSwitch';
import { createPageForAnchor } from './pageFactory';

/** Opening one of these pages clears the history. */
const BOTTOM_PAGES: readonly MobilePageAnchor[] = [
  'LOAD_GENERAL_DATA',
  'HOME',
  'LOGIN',
  'WELCOME',
  'GUEST_CONFIGURATION',
];

/** During a session, the login page would look like a logout: the start-up page is opened instead. */
function createPage(entry: HistoryEntry, parameters?: Parameters): ComingPage {
  const isForGuests = entry.anchor === 'LOGIN' || entry.anchor === 'WELCOME';
  return isForGuests && Actor.current.kind !== 'guest'
    ? createPageForAnchor(new HistoryEntry('LOAD_GENERAL_DATA'))
    : createPageForAnchor(entry, parameters);
}

/** The entry of a page that has become the current one. */
function enter(page: Page): HistoryEntry {
  const { entry, parameters } = page;
  return Object.assign(entry, { page, parameters, isOutdated: false });
}

/** Opens pages by their anchors, and keeps the history. */
export class Navigation implements Navigator {
  backAction: () => void;
  /** The last entry is the current page. */
  private history: HistoryEntry[] = [];

  constructor(private readonly layout: MainLayout) {
    this.backAction = () => this.back();
  }

  get switching(): boolean {
    return this.layout.pageSwitch.isRunning();
  }

  setBackAction(action: (() => void) | null): void {
    this.backAction = action ?? (() => this.back());
  }

  runBackAction(): void {
    if (this.switching || shell().popups.closeByBack()) return;
    if (!this.layout.sending.isUnderWay) this.backAction();
  }

  open(anchor: MobilePageAnchor, parameters?: GivenParameters | null): void {
    this.openWithParameters(anchor, Parameters.of(parameters));
  }

  openWithParameters(anchor: MobilePageAnchor, parameters: Parameters | null): void {
    this.show(
      () => createPage(new HistoryEntry(anchor, parameters ?? undefined)),
      (page) => this.push(page),
    );
  }

  replace(anchor: MobilePageAnchor, parameters?: GivenParameters | null, forgetsFormer = false): void {
    this.show(
      () => createPage(new HistoryEntry(anchor, Parameters.of(parameters))),
      (page) => {
        this.history.pop();
        if (forgetsFormer) this.forgetFormer(anchor);
        this.push(page);
      },
    );
  }

  reloadGeneralData(): void {
    this.open('LOAD_GENERAL_DATA', { toHome: true });
  }

  back({ strict = false, parameters = null, anchors = [] }: BackTarget = {}): void {
    const { length } = this.history;
    if (length === 1) this.leaveOnlyPage();
    if (length === 1 || (length === 0 && anchors.length === 0)) return;
    const index =
      anchors.length === 0 ? length - 2 : this.findIndex((entry) => anchors.includes(entry.anchor));
    if (index >= 0) {
      this.returnTo(index, parameters && Parameters.of(parameters), true);
    } else if (strict) {
      throw new PageNotFoundInHistoryException(
        `Any of the given pages were found in the history: ${anchors.join(',')}`,
      );
    } else if (Actor.current.kind !== 'guest') {
      this.backOrOpen('HOME');
    } else if (Configuration.hasRootUrl()) {
      this.backOrOpen('LOGIN');
    }
  }

  backOrOpen(anchor: MobilePageAnchor, parameters?: GivenParameters | null): void {
    try {
      this.back({ strict: true, anchors: [anchor] });
    } catch (error) {
      if (!(error instanceof PageNotFoundInHistoryException)) throw error;
      this.open(anchor, parameters);
    }
  }

  /**
   * Goes back to the page that runs the custom operation with this id.
   * @param done is called with whether a page is opened, or opened anew
   */
  backToEntry(
    anchor: MobilePageAnchor,
    id: string | null,
    done: (navigates: boolean) => void,
    reRun: boolean,
  ): void {
    // What a page runs by itself, before it is shown, doesn't lead back to it: it would run for ever.
    const isOpening = (entry: HistoryEntry) => this.layout.pageSwitch.isOpening(entry);
    const current = this.getEntry(0);
    if ((current?.parameters.getString('id') ?? '') === id) {
      const opens = reRun && current !== undefined && !isOpening(current);
      done(opens);
      if (!opens) return;
      current.isRevisited = true;
      // As another page: the change still waits for what the page on screen loads.
      this.show(() => createPage(current), enter);
      return;
    }
    const index = this.findIndex(
      (entry) =>
        id !== null &&
        entry.anchor === anchor &&
        entry.parameters.getString('id') === id &&
        !isOpening(entry),
    );
    done(index >= 0);
    if (index >= 0) this.returnTo(index, reRun ? runAgain() : null, false);
  }

  /** Goes back to the page from which the user opened the latest series of pages with this anchor. */
  backToRoot(anchor: MobilePageAnchor, done: (navigates: boolean) => void, reRun: boolean): void {
    const start = this.findIndex(
      (entry, index) => index > 0 && entry.anchor === anchor && this.history[index - 1]?.anchor !== anchor,
    );
    const root = this.history[start - 1];
    done(root !== undefined);
    if (!root) return;
    if (reRun && root.anchor === 'HOME') this.reloadGeneralData();
    else this.returnTo(start - 1, reRun ? runAgain() : null, true);
  }

  getCurrentPage(): Page | null {
    return this.layout.mainPanel.currentPage;
  }

  getCurrentAnchor(): MobilePageAnchor | null {
    return this.getEntry(0)?.anchor ?? null;
  }

  getPreviousAnchor(): MobilePageAnchor | null {
    return this.getEntry(1)?.anchor ?? null;
  }

  getPreviousPlace(): Place | null {
    const entry = this.getEntry(1);
    return entry?.title && !entry.wasSent ? entry : null;
  }

  findInHistory(anchors: readonly MobilePageAnchor[]): MobilePageAnchor | null {
    return this.history[this.findIndex((entry) => anchors.includes(entry.anchor))]?.anchor ?? null;
  }

  releaseKeptPages({ entry }: Pick<Page, 'entry'>): void {
    const before = this.history.slice(0, Math.max(0, this.history.indexOf(entry)));
    for (const { page } of before.reverse()) {
      if (!page?.isKeptInHistory()) return;
      page.setKeptInHistory(false);
    }
  }

  forgetForms(page: Pick<Page, 'entry'>, forms: readonly MobilePageAnchor[]): void {
    const isForm = (entry: HistoryEntry | undefined) => entry !== undefined && forms.includes(entry.anchor);
    const end = this.history.indexOf(page.entry);
    let first = end;
    // The first page of the history stays, so that Back leads somewhere.
    while (first > 1 && isForm(this.history[first - 1])) first--;
    this.history.splice(first, end - first);
    this.releaseKeptPages(page);
  }

  markKeptPagesForUpdate(): void {
    for (const entry of this.history) entry.isOutdated = true;
  }

  /** Counts back from the current page, which is 0. */
  private getEntry(steps: number): HistoryEntry | undefined {
    return this.history[this.history.length - 1 - steps];
  }

  /** The index of the latest entry that matches, or -1. */
  private findIndex(matches: (entry: HistoryEntry, index: number) => boolean): number {
    return this.history.map(matches).lastIndexOf(true);
  }

  /**
   * Goes back when the history holds only the current page. If that page is a confirmation, which a link has opened,
   * the start-up page replaces it. Any other page stays open.
   */
  private leaveOnlyPage(): void {
    if (this.getCurrentAnchor() === 'CONFIRM_OPERATION') {
      this.replace('LOAD_GENERAL_DATA');
    }
  }

  /** If the page can't be opened, the error is shown and the user stays on the current page. */
  private show(create: () => ComingPage, accept: Accept): void {
    // The sender waits, so this isn't its own call, but one of a timer or a script.
    if (this.layout.sending.isRunning) return;
    try {
      this.layout.showPage(create(), accept);
    } catch (error) {
      shell().handleError(error);
    }
  }

  private push(page: Page): void {
    if (BOTTOM_PAGES.includes(page.anchor)) this.history = [];
    const top = this.getEntry(0);
    if (top?.page && !top.page.isKeptInHistory()) top.page = null;
    this.history.push(enter(page));
  }

  /** Removes the latest page with this anchor, and the pages that led there. The first page stays. */
  private forgetFormer(anchor: MobilePageAnchor): void {
    const former = this.findIndex((entry) => entry.anchor === anchor);
    if (former > 0) this.history.splice(1, former);
  }

  private returnTo(index: number, parameters: Parameters | null, anew: boolean): void {
    const entry = this.history[index];
    if (!entry) return;
    const isBelow = index === this.history.length - 2;
    const kept = !anew || (isBelow && entry.page?.isKeptInHistory()) ? entry.page : null;
    // Change a copy: if the page fails to load, the history entry must keep its former parameters.
    const own = kept || !parameters ? entry.parameters : entry.parameters.copy();
    if (parameters) own.putAll(parameters);
    entry.isRevisited = true;
    this.show(
      () => kept ?? createPage(entry, own),
      (page) => {
        // If the target is the current page itself, the entry before it is removed.
        this.history.length -= Math.max(1, this.history.length - 1 - index);
        this.history[Math.max(0, this.history.length - 1)] = enter(page);
      },
    );
  }
}

function runAgain(): Parameters {
  return Parameters.of({ reRun: true });
}

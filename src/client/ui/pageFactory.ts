import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { Parameters } from '@/client/model/Parameters';
import {
  ConnectionException,
  PageNotAvailableException,
  StuckScriptException,
} from '@/rest/model/errors/exceptions';
import type { HistoryEntry } from './HistoryEntry';
import type { Page } from './Page';
import type { ComingPage } from './PageSwitch';

type PageClass = new (entry: HistoryEntry, parameters?: Parameters) => Page;

/** The module of a page exports its class and nothing else. */
type PageModule = Readonly<Record<string, PageClass>>;

/** Returns the class of a page that the main script contains, or imports the module of any other page. */
type PageSource = () => PageClass | Promise<PageModule>;

const sources = new Map<MobilePageAnchor, PageSource>();

export type Pages = Readonly<Record<MobilePageAnchor, PageSource>>;

export function registerPages(pages: Pages): void {
  for (const [anchor, source] of Object.entries(pages)) registerPage(source, anchor as MobilePageAnchor);
}

export function registerPage(source: PageSource, ...anchors: MobilePageAnchor[]): void {
  for (const anchor of anchors) sources.set(anchor, source);
}

/** Loads the code of a page that will soon be opened. An error is ignored here, and shown when the page is opened. */
export function preloadPage(anchor: MobilePageAnchor): void {
  Promise.resolve(sources.get(anchor)?.()).catch(() => {});
}

/** Creates the page of an entry. If its code isn't loaded yet, returns a promise of the function that creates it. */
export function createPageForAnchor(entry: HistoryEntry, parameters?: Parameters): ComingPage {
  const { anchor } = entry;
  const source = sources.get(anchor);
  if (!source) throw new PageNotAvailableException(`Can not resolve page from anchor: ${anchor}`);
  const create = (type: PageClass) => {
    const page = new type(entry, parameters);
    page.init();
    return page;
  };
  const found = source();
  if (!(found instanceof Promise)) return create(found);
  return found.then(
    (module) => {
      const [type] = Object.values(module);
      if (!type) throw new Error(`The module of ${anchor} exports no page`);
      return () => create(type);
    },
    (error) => {
      if (error instanceof StuckScriptException) throw error;
      throw new ConnectionException(`The page ${anchor} can't be loaded`);
    },
  );
}

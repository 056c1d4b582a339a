import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { message } from '@/client/utils/text/TranslationHelper';
import { type Optional, present } from '@/client/widgets/core/parts';
import { column, pageHint } from '@/client/widgets/forms/column';
import { type MenuEntry, MenuList } from '@/client/widgets/lists/MenuList';

type Entries = readonly Optional<MenuEntry>[];

/** A page that only lets the user choose where to go on. */
export abstract class MenuPage extends Page {
  protected override readonly floatsNotices = true;
  /** If true, a menu with only one entry isn't shown: the page of that entry opens at once. */
  protected readonly skipsSingleEntry: boolean = false;

  protected abstract getEntries(): Entries | Promise<Entries>;

  /** The text above the entries; null for none. */
  protected getHint(): string | null {
    return message('UI.pleaseSelectOption');
  }

  protected override createWidget(): PageContent | Promise<PageContent> {
    const entries = this.getEntries();
    return entries instanceof Promise
      ? entries.then((loaded) => this.createMenu(loaded))
      : this.createMenu(entries);
  }

  private createMenu(offered: Entries): PageContent {
    const entries = present(offered);
    const [first, second] = entries;
    if (this.skipsSingleEntry && first && !second) return { leadOn: first.onTap };
    const hint = this.getHint();
    return column(hint !== null && pageHint(hint), new MenuList(entries).setDependentStyle('noSpace'));
  }
}

/*
 * Lets the user pick a voucher type and leads on to the form for buying or sending it. The page
 * switches between a list of categories and a list of types, which are both created at once and
 * then shown in turn. A category or keywords first fill the list of types and then bring it into
 * view. If there is exactly one type, the choice is skipped.
 */
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { onlyOpens } from '@/client/widgets/core/opens';
import { KeywordBox } from '@/client/widgets/fields/text/KeywordBox';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { VoucherCategory, VoucherType } from '@/rest/model/vouchers/Voucher';
import { VoucherCategoriesBreadcrumb } from './VoucherCategoriesBreadcrumb';
import { VoucherCategoriesList } from './VoucherCategoriesList';
import { VoucherTypeList } from './VoucherTypeList';

/** The first page for buying or sending vouchers: the user finds the voucher type by category or by keywords. */
export class VoucherTypeSelectPage extends Page {
  protected override readonly bounces = true;
  private readonly isSending = this.parameters.getChoice('send');
  private readonly breadcrumb = new VoucherCategoriesBreadcrumb(() => this.showCategories());
  private readonly categories = new VoucherCategoriesList();
  /**
   * An empty list until the data are loaded, so that `onBack` can read its categories at any time.
   * It then finds none and leaves the page.
   */
  private types = new VoucherTypeList({});

  protected override readonly title = () =>
    message(this.isSending ? 'VOUCHERS.sendHeading' : 'VOUCHERS.buyHeading');

  protected override async createWidget(): Promise<PageContent> {
    const getData = this.isSending ? VouchersApi.getVoucherDataForSend : VouchersApi.getVoucherDataForBuy;
    const types = new VoucherTypeList(await this.load(getData, { user: 'self' }));
    const [first, second] = types.allTypes;
    // With a single type there is nothing to choose. With no types at all, `first` is undefined
    // and the page goes on with an empty list.
    if (first && !second) return { leadOn: () => this.goToBuyVoucher(first) };
    // Must come before `arrange`, which shows and hides the list in this field. Otherwise it would
    // switch the empty list, which isn't part of the page's content.
    this.types = types;
    types.setRowClickHandler(onlyOpens((type) => this.goToBuyVoucher(type)));
    types.setItems(types.allTypes);
    this.categories.setRowClickHandler(
      onlyOpens((category) => {
        // The items are replaced before the list becomes visible, so the previous selection
        // doesn't show up.
        types.showCategory(category);
        this.showTypes(category);
      }),
    );
    this.categories.setItems(types.categories);
    const keywords = new KeywordBox(message('VOUCHERS.searchByKeywords'), (text) => {
      types.showMatches(text);
      this.showTypes(null);
    });
    // Starts with the categories if there are any, otherwise with all types, which were set as
    // items above.
    this.arrange(types.categories.length > 0, null);
    return column(new FormPanel(keywords), this.breadcrumb, types, this.categories);
  }

  protected override readonly onBack = () => {
    // From the types of a category or the matches of keywords, going back leads to the categories
    // first. A second step back leaves the page, as does the first if there are no categories.
    if (this.types.categories.length > 0 && !this.categories.isVisible()) this.showCategories();
    else this.navigation.back();
  };

  private goToBuyVoucher({ id }: VoucherType): void {
    this.navigation.open(this.isSending ? 'SEND_VOUCHER' : 'BUY_VOUCHER', { typeId: id });
  }

  private showCategories(): void {
    this.arrange(true, null);
    ScriptBridge.refreshScroll(true);
  }

  /**
   * The category is null for matches of keywords, which may belong to several categories.
   */
  private showTypes(category: VoucherCategory | null): void {
    this.arrange(false, category);
    ScriptBridge.refreshScroll(true);
  }

  /**
   * Keeps exactly one of the two lists visible. The breadcrumb is filled anew on each call, so no
   * category remains in it after a return to the categories or a search by keywords.
   */
  private arrange(showsCategories: boolean, category: VoucherCategory | null): void {
    this.categories.setVisible(showsCategories);
    this.types.setVisible(!showsCategories);
    this.breadcrumb.fill(category ? [category] : []);
  }
}

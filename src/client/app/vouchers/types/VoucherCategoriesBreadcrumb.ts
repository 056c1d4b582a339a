import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import type { VoucherCategory } from '@/rest/model/vouchers/Voucher';

/** Names the chosen category, and leads back to all of them. */
export class VoucherCategoriesBreadcrumb extends AbstractWidget {
  private readonly name = element('span');

  constructor(onMain: () => void) {
    super();
    const main = element('span', 'anchor', message('VOUCHERS.mainCategory'));
    ComponentEventHelper.addTapHandler(main, onMain);
    this.initWidget(createBlock('voucherBreadcrumb', main, element('span', '', '>'), this.name));
  }

  show(category: VoucherCategory | null): void {
    this.name.textContent = formatter().formatName(category);
    this.setVisible(category !== null);
  }
}

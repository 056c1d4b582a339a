import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import type { VoucherMenuEntry } from '@/client/utils/compatibility/vouchers';
import { Configuration } from '@/client/utils/store/Configuration';
import { present } from '@/client/widgets/core/parts';

/**
 * The entries of the vouchers menu. If there is only one, the home menu shows it directly. Redeeming isn't among them,
 * because it always has its own entry in the home menu.
 */
export function getVoucherActions(): VoucherMenuEntry[] {
  const may = MobilePermissions.hasPermission;
  const isUser = !Configuration.isPosMode();
  return present<VoucherMenuEntry>([
    ...(isUser && may('boughtVouchers') ? CompatibilityHelper.createVoucherListActions() : []),
    isUser &&
      may('buyVoucher') && {
        action: 'BUY_VOUCHERS',
        description: 'VOUCHERS.buyVouchers.description',
        opens: { anchor: 'VOUCHER_TYPE_SELECT' },
      },
    isUser &&
      may('sendVoucher') && {
        action: 'SEND_VOUCHER',
        description: 'VOUCHERS.sendVoucher.description',
        opens: { anchor: 'VOUCHER_TYPE_SELECT', parameters: { send: true } },
      },
    may('topupVoucher') && {
      action: 'TOPUP_VOUCHER',
      description: 'VOUCHERS.topupVoucher.description',
      opens: { anchor: 'TOPUP_VOUCHER' },
    },
    may('viewRedeemed') && CompatibilityHelper.createRedeemsAction(),
  ]);
}

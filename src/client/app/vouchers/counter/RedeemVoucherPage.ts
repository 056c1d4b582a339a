/*
 * Starts redeeming: loads the initial data for the user `self` and, once given a token, opens the
 * confirmation page with that token as its parameter, without checking it here.
 */
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { InitialVoucherData } from '@/rest/model/vouchers/voucherData';
import { BaseInitialVoucherPage } from './BaseInitialVoucherPage';

export class RedeemVoucherPage extends BaseInitialVoucherPage {
  protected override readonly title = 'VOUCHERS.redeemVoucherHeading';

  protected override loadData(): Promise<InitialVoucherData> {
    return this.load(VouchersApi.getVoucherInitialDataForRedeem, { user: 'self' });
  }

  protected override proceed(token: string): void {
    this.navigation.open('CONFIRM_REDEEM_VOUCHER', { token });
  }
}

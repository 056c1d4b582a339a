import { EasyInvoicesApi } from '@/rest/api/banking/EasyInvoicesApi';
import { PaymentsApi } from '@/rest/api/banking/PaymentsApi';
import { TicketsApi } from '@/rest/api/compatibility/TicketsApi';
import type { Call, RequestOf } from '@/rest/ask';
import { isOlderThan } from '@/rest/isOlderThan';
import type { EasyInvoiceData, PaymentData } from '@/rest/model/banking/PaymentData';

// An easy invoice is a payment that somebody requests by sending a link. Servers before 4.12 treat it as any other
// payment.

type EasyInvoice = RequestOf<typeof EasyInvoicesApi.dataForPerformEasyInvoice>;
type PaymentDataRequest = RequestOf<typeof PaymentsApi.dataForPerformPayment> & {
  invoice?: EasyInvoice | null;
};

export async function loadEasyInvoiceData({ to, ...invoice }: EasyInvoice): Promise<EasyInvoiceData> {
  return isOlderThan(12, 0)
    ? TicketsApi.getDataForEasyInvoice({ ...invoice, user: to })
    : EasyInvoicesApi.dataForPerformEasyInvoice({ ...invoice, to });
}

/** Loads the data for a payment of the given type. Servers from 4.12 on have a separate request for easy invoices. */
export async function loadPaymentData({ invoice, ...payment }: PaymentDataRequest): Promise<PaymentData> {
  return invoice && !isOlderThan(12, 0)
    ? EasyInvoicesApi.dataForPerformEasyInvoice({ ...invoice, type: payment.type })
    : PaymentsApi.dataForPerformPayment(payment);
}

export const sendPayment = orEasyInvoice(PaymentsApi.performPayment, EasyInvoicesApi.performEasyInvoice);
export const sendPaymentPreview = orEasyInvoice(
  PaymentsApi.previewPayment,
  EasyInvoicesApi.previewEasyInvoice,
);

/* @__NO_SIDE_EFFECTS__ */
function orEasyInvoice<Request, Result>(payment: Call<Request, Result>, easyInvoice: Call<Request, Result>) {
  return (request: Request & { readonly isEasyInvoice: boolean }): Promise<Result> =>
    request.isEasyInvoice && !isOlderThan(12, 0) ? easyInvoice(request) : payment(request);
}

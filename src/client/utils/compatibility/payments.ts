import { EasyInvoicesApi } from '@/rest/api/banking/EasyInvoicesApi';
import { PaymentsApi } from '@/rest/api/banking/PaymentsApi';
import { TicketsApi } from '@/rest/api/compatibility/TicketsApi';
import type { RequestOf } from '@/rest/ask';
import { isOlderThan } from '@/rest/isOlderThan';
import type { EasyInvoiceData, PaymentData } from '@/rest/model/banking/PaymentData';
import type { PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import type { Transaction } from '@/rest/model/banking/Transaction';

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

export async function sendPayment(
  request: RequestOf<typeof PaymentsApi.performPayment> & { isEasyInvoice: boolean },
): Promise<Transaction> {
  return request.isEasyInvoice && !isOlderThan(12, 0)
    ? EasyInvoicesApi.performEasyInvoice(request)
    : PaymentsApi.performPayment(request);
}

export async function sendPaymentPreview(
  request: RequestOf<typeof PaymentsApi.previewPayment> & { isEasyInvoice: boolean },
): Promise<PaymentPreview> {
  return request.isEasyInvoice && !isOlderThan(12, 0)
    ? EasyInvoicesApi.previewEasyInvoice(request)
    : PaymentsApi.previewPayment(request);
}

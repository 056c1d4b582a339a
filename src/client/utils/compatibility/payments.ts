import { EasyInvoicesApi } from '@/rest/api/banking/EasyInvoicesApi';
import { PaymentsApi } from '@/rest/api/banking/PaymentsApi';
import { TicketsApi } from '@/rest/api/compatibility/TicketsApi';
import { asCall, ask, type RequestOf } from '@/rest/ask';
import { isOlderThan } from '@/rest/isOlderThan';

// An easy invoice is a payment that somebody requests by sending a link. Servers before 4.12 treat it as any other
// payment.

type EasyInvoice = RequestOf<typeof EasyInvoicesApi.dataForPerformEasyInvoice>;

export const loadEasyInvoiceData = asCall(({ to, ...invoice }: EasyInvoice) =>
  isOlderThan(12, 0)
    ? ask(TicketsApi.getDataForEasyInvoice, { ...invoice, user: to })
    : ask(EasyInvoicesApi.dataForPerformEasyInvoice, { ...invoice, to }),
);

/** Loads the data for a payment of the given type. Servers from 4.12 on have a separate request for easy invoices. */
export const loadPaymentData = asCall(
  ({
    invoice,
    ...payment
  }: RequestOf<typeof PaymentsApi.dataForPerformPayment> & { invoice?: EasyInvoice | null }) =>
    invoice && !isOlderThan(12, 0)
      ? ask(EasyInvoicesApi.dataForPerformEasyInvoice, { ...invoice, type: payment.type })
      : ask(PaymentsApi.dataForPerformPayment, payment),
);

export const sendPayment = asCall(
  (request: RequestOf<typeof PaymentsApi.performPayment> & { isEasyInvoice: boolean }) =>
    request.isEasyInvoice && !isOlderThan(12, 0)
      ? ask(EasyInvoicesApi.performEasyInvoice, request)
      : ask(PaymentsApi.performPayment, request),
);

export const sendPaymentPreview = asCall(
  (request: RequestOf<typeof PaymentsApi.previewPayment> & { isEasyInvoice: boolean }) =>
    request.isEasyInvoice && !isOlderThan(12, 0)
      ? ask(EasyInvoicesApi.previewEasyInvoice, request)
      : ask(PaymentsApi.previewPayment, request),
);

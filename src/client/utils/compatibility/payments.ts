import { TicketsApi } from '@/rest/api/compatibility/TicketsApi';
import { EasyInvoicesApi } from '@/rest/api/EasyInvoicesApi';
import { PaymentsApi } from '@/rest/api/PaymentsApi';
import { isOlderThan } from '@/rest/isOlderThan';

// An easy invoice is a payment that somebody asks for by an address. Servers before 4.12 take it as any other payment.

type EasyInvoice = Omit<Parameters<typeof EasyInvoicesApi.dataForPerformEasyInvoice>[0], 'to'>;
type DataCallback = Parameters<typeof PaymentsApi.dataForPerformPayment>[1];

export function loadEasyInvoiceData(recipient: string, invoice: EasyInvoice, callback: DataCallback): void {
  if (isOlderThan(12, 0)) TicketsApi.getDataForEasyInvoice({ ...invoice, user: recipient }, callback);
  else EasyInvoicesApi.dataForPerformEasyInvoice({ ...invoice, to: recipient }, callback);
}

/** The data for a payment of the type that `payment` names. */
export function loadPaymentData(
  invoice: (EasyInvoice & { readonly to: string }) | null,
  payment: Parameters<typeof PaymentsApi.dataForPerformPayment>[0],
  callback: DataCallback,
): void {
  if (invoice && !isOlderThan(12, 0)) {
    EasyInvoicesApi.dataForPerformEasyInvoice({ ...invoice, type: payment.type }, callback);
  } else PaymentsApi.dataForPerformPayment(payment, callback);
}

export function sendPayment(
  isEasyInvoice: boolean,
  ...request: Parameters<typeof PaymentsApi.performPayment>
): void {
  if (isEasyInvoice && !isOlderThan(12, 0)) EasyInvoicesApi.performEasyInvoice(...request);
  else PaymentsApi.performPayment(...request);
}

export function sendPaymentPreview(
  isEasyInvoice: boolean,
  ...request: Parameters<typeof PaymentsApi.previewPayment>
): void {
  if (isEasyInvoice && !isOlderThan(12, 0)) EasyInvoicesApi.previewEasyInvoice(...request);
  else PaymentsApi.previewPayment(...request);
}

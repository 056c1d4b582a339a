import { object, required, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { DeviceConfirmation } from '@/rest/model/access/DeviceConfirmation';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import type { PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import type { Transaction } from '@/rest/model/banking/Transaction';
import { SendMediumEnum } from '@/rest/model/enums';
import type { PerformPayment } from './PaymentsApi';

export const PosApi = operations('PosApi', {
  getPosDataForPos: {
    send: 'GET /pos/data-for-pos',
    query: { from: text, type: text },
    result: object<PaymentData>,
  },
  previewReceivePayment: {
    send: 'POST /pos/preview',
    body: { performPayment: object<PerformPayment> },
    result: object<PaymentPreview>,
  },
  receivePayment: {
    send: 'POST /pos',
    body: { performPayment: object<PerformPayment> },
    confirmed: true,
    result: object<Transaction>,
  },
  receivePaymentCreateDeviceConfirmation: {
    send: 'POST /pos/device-confirmations',
    body: { performPayment: object<PerformPayment> },
    result: text,
  },
  receivePaymentDeleteDeviceConfirmation: {
    send: 'DELETE /pos/device-confirmations/{id}',
    query: { payer: required(text), currency: text, type: text },
  },
  receivePaymentOtp: {
    send: 'POST /pos/otp',
    query: { medium: required(SendMediumEnum) },
    body: { performPayment: object<PerformPayment> },
  },
  receivePaymentViewDeviceConfirmation: {
    send: 'GET /pos/device-confirmations/{id}',
    query: { payer: required(text), currency: text, type: text },
    result: object<DeviceConfirmation>,
  },
});

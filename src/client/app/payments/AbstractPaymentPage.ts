import { selectedParty } from '@/client/model/payments/selectedParty';
import { parseParameters } from '@/client/ui/links/parseParameters';
import { Page } from '@/client/ui/Page';
import { message } from '@/client/utils/text/TranslationHelper';
import type { EasyInvoicesApi } from '@/rest/api/banking/EasyInvoicesApi';
import type { RequestOf } from '@/rest/ask';
import { InvalidAmountException, PaymentException } from '@/rest/model/errors/exceptions';
import { Decimal } from '@/utils/Decimal';
import { isBlank } from '@/utils/MobileUtils';

export type EasyInvoiceRequest = RequestOf<typeof EasyInvoicesApi.dataForPerformEasyInvoice>;

const PARTY_PARAMETERS = ['id', 'username', 'tokenValue', 'tokenTypeId', 'url'];

/** In the link of an easy invoice, all parameters except these are values of custom fields. */
const INVOICE_PARAMETERS = ['to', 'amount', 'description', 'type', 'currency', 'customValues'];

/** Base of the pages with a form for making or receiving a payment. */
export abstract class AbstractPaymentPage extends Page {
  /** The parameters from the link of the easy invoice that is being paid. */
  protected urlParameters: ReadonlyMap<string, string> | null = null;

  static parseUrlParameters(url: string): ReadonlyMap<string, string> {
    const parameters = parseParameters(url);
    if (isBlank(parameters.get('to'))) throw new PaymentException(message('PAYMENTS.error.invalidData'));
    return parameters;
  }

  /** If the parameters name the other party of the payment, drops the party that the user chose earlier. */
  override init(): void {
    const { parameters } = this;
    const id = parameters.getString('id');
    if (id && !/^[+-]?\d+$/.test(id)) throw new PaymentException(message('PAYMENTS.error.invalidTo'));
    if (parameters.getChoice('systemAccount') || PARTY_PARAMETERS.some((key) => parameters.getString(key))) {
      selectedParty.withdraw();
    }
  }

  /** The custom fields of the easy invoice, each as "name:value". */
  protected getEasyInvoiceCustomFields(): string[] | null {
    const listed = this.urlParameters?.get('customValues') ?? '';
    const others = [...(this.urlParameters ?? [])].filter(([name]) => !INVOICE_PARAMETERS.includes(name));
    const fields = [
      ...(isBlank(listed) ? [] : listed.split(',')),
      ...others.map(([name, value]) => `${name}:${value}`),
    ];
    return fields.length > 0 ? fields : null;
  }

  /** Stores the parameters of the link, and creates the request for the invoice's data from them. */
  protected readEasyInvoice(url: string): EasyInvoiceRequest {
    const parameters = AbstractPaymentPage.parseUrlParameters(url);
    this.urlParameters = parameters;
    return {
      to: parameters.get('to') ?? '',
      amount: readAmount(parameters.get('amount')),
      currency: parameters.get('currency'),
      customFields: this.getEasyInvoiceCustomFields(),
      type: parameters.get('type'),
    };
  }
}

function readAmount(text = ''): Decimal | null {
  if (isBlank(text)) return null;
  // Exponents aren't allowed, because "1e999999999" would be written out digit by digit.
  if (!/^[+-]?(\d+(\.\d*)?|\.\d+)$/.test(text.trim())) throw new InvalidAmountException();
  return Decimal.parse(text.trim());
}

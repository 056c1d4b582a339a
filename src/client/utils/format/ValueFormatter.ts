import { Configuration } from '@/client/utils/store/Configuration';
import { DateTime } from '@/rest/model/json/DateTime';
import { Decimal } from '@/utils/Decimal';
import { pad } from '@/utils/MobileUtils';
import { CustomNumberFormat } from './CustomNumberFormat';

const INTEGER_LIMIT = 2 ** 31;

/**
 * Formats values that need no translated text. It can't use `TranslationHelper`, which itself uses this class to format
 * the arguments of texts.
 */
export class ValueFormatter {
  private numberFormat?: CustomNumberFormat;

  formatNumber(value: Decimal | null | undefined, decimals: number): string {
    if (!value) return '';
    // Create it only once: if the server's number format changes while a page is open, its numbers still look alike.
    this.numberFormat ??= new CustomNumberFormat(Configuration.getDecimalSeparator());
    return this.numberFormat.format(value, decimals);
  }

  formatInteger(value: number | null | undefined): string {
    return value == null ? '' : this.formatNumber(Decimal.of(value), 0);
  }

  /** Formats the date as the server sent it, without a conversion to the phone's time zone. */
  formatDate(value: DateTime | null | undefined): string {
    if (!value) return '';
    const fields: Readonly<Record<string, string>> = {
      yyyy: pad(value.year, 4),
      MM: pad(value.month + 1),
      dd: pad(value.day),
    };
    return Configuration.getDateFormat().replace(/yyyy|MM|dd/g, (field) => fields[field] ?? '');
  }

  formatTime(value: DateTime | null | undefined): string {
    if (!value) return '';
    const fields: Readonly<Record<string, string>> = {
      HH: pad(value.hour),
      hh: pad(value.hour % 12 || 12),
      mm: pad(value.minute),
      a: value.hour < 12 ? 'AM' : 'PM',
    };
    return Configuration.getTimeFormat().replace(/HH|hh|mm|a/g, (field) => fields[field] ?? '');
  }

  formatDateTime(value: DateTime | null | undefined): string {
    return value ? `${this.formatDate(value)} ${this.formatTime(value)}` : '';
  }

  /** Formats any value by its type; an object of the server by its name. */
  formatValue(value: unknown): string {
    if (value == null) return '';
    if (value instanceof DateTime) return this.formatDateTime(value);
    if (value instanceof Decimal) return this.formatNumber(value, 2);
    if (typeof value === 'number' && Number.isInteger(value) && Math.abs(value) < INTEGER_LIMIT) {
      return this.formatInteger(value);
    }
    if (Array.isArray(value)) return `[${value.join(', ')}]`;
    if (Object.getPrototypeOf(value) !== Object.prototype) return String(value);
    const { name, value: inner } = value as { name?: unknown; value?: unknown };
    return String(name ?? inner ?? JSON.stringify(value));
  }

  formatValues(values: readonly unknown[] | null | undefined): string {
    return (values ?? []).map((value) => this.formatValue(value)).join(', ');
  }
}

import { DateHelper } from '@/client/utils/format/DateHelper';
import { RangeField } from '@/client/widgets/fields/RangeField';
import { InvalidPeriodException } from '@/rest/model/errors/exceptions';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { DatePeriod } from '@/rest/model/json/ranges';
import { DateField } from './DateField';

/** From the start of one day to the end of another. */
export class DatePeriodField extends RangeField<DatePeriod, DateField> {
  /** Whether `getValue` throws for a period that ends before it begins. */
  checksPeriod = false;

  constructor() {
    super(() => new DateField());
    this.addStyleName('datePeriodField');
  }

  override getValue(): DatePeriod | null {
    const begin = this.from.getValue();
    const end = DateHelper.setEndOfDay(this.to.getValue());
    if (this.checksPeriod && begin && end && begin.compareTo(end) > 0) throw new InvalidPeriodException();
    return begin || end ? DateHelper.createDatePeriod(begin, end) : null;
  }

  override setValue(period: DatePeriod | null): void {
    this.from.setValue(JsonHelper.getDateTime(period, 'begin'));
    this.to.setValue(JsonHelper.getDateTime(period, 'end'));
  }
}

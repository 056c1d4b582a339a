/*
 * Holds the notification settings while they are edited. The setters build new objects for the
 * parts that they change and hand them to `change`, which puts a new object into `value`.
 */
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { NumberRange } from '@/rest/model/json/ranges';
import type {
  NotificationSettings,
  NotificationTypeMediums,
} from '@/rest/model/messaging/NotificationSettings';
import type { Decimal } from '@/utils/Decimal';

/** The settings as they will be saved. What no field changes stays as the server sent it. */
export class SettingsDraft {
  constructor(public value: NotificationSettings = {}) {}

  change(members: NotificationSettings): void {
    // The merge is shallow: a given member replaces the former one entirely. Callers must
    // therefore copy whatever else the member contains.
    this.value = { ...this.value, ...members };
  }

  setChannels(setting: NotificationTypeMediums): void {
    // Drops the former setting of this type, so the new one replaces it instead of standing beside
    // it.
    const others = this.value.notifications?.filter(({ type }) => type !== setting.type) ?? [];
    this.change({ notifications: [...others, setting] });
  }

  getLimit(account: string, end: keyof NumberRange): Decimal | null {
    return JsonHelper.getBigDecimal(this.value.userAccounts?.[account]?.paymentAmount ?? {}, end);
  }

  setLimit(account: string, end: keyof NumberRange, amount: Decimal | null): void {
    const { userAccounts } = this.value;
    const entry = userAccounts?.[account];
    // Keeps the other end of the range. A null amount becomes undefined, which JSON omits: from
    // min "5" and max "9", clearing max leaves only min "5" in the request.
    const paymentAmount = { ...entry?.paymentAmount, [end]: amount?.toPlainString() };
    this.change({ userAccounts: { ...userAccounts, [account]: { ...entry, paymentAmount } } });
  }
}

import type {
  VoucherCreationTypeEnum,
  VoucherRelationEnum,
  VoucherStatusEnum,
  VoucherTransactionKind,
} from '@/rest/model/enums';
import type { DateTime } from '@/rest/model/json/DateTime';
import type { User } from '@/rest/model/users/User';
import type { Decimal } from '@/utils/Decimal';
import type { VoucherType } from './Voucher';

// The parameters of searches. The server sends the initial ones; the filters change the objects, which are then sent
// back.

type List<Element> = readonly (Element | null)[] | null;

export interface VoucherQuery {
  statuses?: List<VoucherStatusEnum>;
  /** For servers before 4.15. */
  relation?: VoucherRelationEnum | null;
  types?: List<string>;
  token?: string | null;
  creationType?: VoucherCreationTypeEnum | null;
  amountRange?: List<Decimal | string>;
  creationPeriod?: List<DateTime | string>;
  expirationPeriod?: List<DateTime | string>;
}

export interface VouchersDataForSearch {
  readonly query?: VoucherQuery;
  readonly types?: readonly VoucherType[];
  readonly mask?: string;
}

export interface VoucherTransactionQuery {
  types?: List<string>;
  datePeriod?: List<DateTime | string>;
  kinds?: readonly VoucherTransactionKind[];
  /** Replaces `kinds` on servers before 4.16. */
  kind?: VoucherTransactionKind;
}

export interface VoucherTransactionsDataForSearch {
  readonly query?: VoucherTransactionQuery;
  readonly types?: readonly VoucherType[];
  readonly operators?: readonly User[];
}

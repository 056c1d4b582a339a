import type { Entity } from '@/rest/model/common/Entity';
import type { MenuItem } from '@/rest/model/common/MenuItem';
import type { RecordLayoutEnum } from '@/rest/model/enums';

export interface RecordType extends MenuItem {
  readonly pluralName?: string;
  readonly layout?: RecordLayoutEnum;
  readonly useViewPage?: boolean;
}

/** A record of one of the types that the administration defines. */
export interface CustomRecord extends Entity {
  readonly type?: Entity;
}

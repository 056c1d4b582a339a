/*
 * Builds the record layouts of a bank as plain data: repair requests, solar readings and emergency
 * contacts for members, and board decisions, handover notes and office hours for the system. Each
 * definition joins a type with its fields and with lists of field names that refer back to them.
 * Ids come from the bank, so a second call makes new objects with ids of their own. Keep the
 * result of one call where identity matters.
 */
import { Icon } from '@/client/model/Icon';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { RecordType } from '@/rest/model/operations/CustomRecord';
import type { Bank } from '../../bank/Bank';
import { defineField } from '../../bank/customFields';

/**
 * The three name lists hold plain strings, so the compiler doesn't notice a name that matches no
 * field. They must repeat the second argument of `defineField` exactly: after renaming `state`,
 * `fieldsInList` and `managedFields` of the repair request need the new name too.
 */
export interface TypeDefinition {
  readonly type: RecordType & { readonly id: string; readonly internalName: string };
  readonly fields: CustomField[];
  /**
   * Left out for the records of members, so undefined has to be read as false.
   */
  readonly isOfSystem?: boolean;
  /** Whether members must confirm with their credential when they add, change or remove a record. */
  readonly isConfirmed?: boolean;
  /**
   * The two definitions with a single layout leave this out.
   */
  readonly fieldsInList?: readonly string[];
  readonly fieldsInSearch?: readonly string[];
  /** The fields that a record's owner can't fill in, but their manager can. */
  readonly managedFields?: readonly string[];
}

/** The record types that the bank's administration defined: each layout once for members and once for the system. */
export function defineRecordTypes(bank: Bank): TypeDefinition[] {
  const required = { required: true };
  // A section is one object that goes both into `sections` of the type and into the fields that
  // belong to it. Creating it once gives both places the same id, which a second `nextId()` call
  // would break.
  const item = { id: bank.nextId(), name: 'What is broken' };
  const workshop = { id: bank.nextId(), name: 'Workshop', informationText: 'Filled in by the repair café' };
  const kinds = { bicycle: 'Bicycle', clothes: 'Clothes', electric: 'Electric', furniture: 'Furniture' };
  const states = { waiting: 'Waiting for parts', repaired: 'Repaired', hopeless: 'Beyond repair' };
  // The plural falls back to the singular, so `named('officeHours', 'Office hours')` has 'Office
  // hours' for both.
  const named = (internalName: string, name: string, pluralName = name) => ({
    ...bank.named(internalName, name),
    pluralName,
  });
  // Members and the system each get one list, one tiled and one single layout. Keep that spread
  // when replacing a definition, or a layout is no longer covered for one of them.
  return [
    {
      type: {
        ...named('repair', 'Repair request', 'Repair requests'),
        layout: 'list',
        icon: Icon.WRENCH,
        userMenu: 'community',
        sections: [item, workshop],
      },
      fields: [
        defineField(bank, 'item', 'Item', 'string', { ...required, section: item }),
        defineField(bank, 'kind', 'Kind', 'singleSelection', { choices: kinds, section: item }),
        defineField(bank, 'fault', 'What happens', 'text', { section: item }),
        defineField(bank, 'photo', 'Photo', 'image', { maxFiles: 1, section: item }),
        defineField(bank, 'state', 'State', 'singleSelection', { choices: states, section: workshop }),
      ],
      fieldsInList: ['item', 'kind', 'state'],
      fieldsInSearch: ['kind'],
      managedFields: ['state'],
    },
    {
      type: {
        ...named('reading', 'Solar reading', 'Solar readings'),
        layout: 'tiled',
        useViewPage: true,
        userMenu: 'community',
        informationText: 'The town pays for each <b>kWh</b> that your roof feeds in.',
      },
      fields: [
        defineField(bank, 'kwh', 'Meter (kWh)', 'integer', required),
        defineField(bank, 'remark', 'Remark'),
      ],
      fieldsInList: ['kwh', 'remark'],
      isConfirmed: true,
    },
    {
      type: {
        ...named('emergencyContact', 'Emergency contact'),
        layout: 'single',
        icon: Icon.HEART,
        userMenu: 'personal',
      },
      fields: [defineField(bank, 'person', 'Name', 'string', required), defineField(bank, 'phone', 'Phone')],
    },
    {
      type: { ...named('decision', 'Board decision', 'Board decisions'), layout: 'list', useViewPage: true },
      fields: [
        defineField(bank, 'subject', 'Subject', 'string', required),
        defineField(bank, 'wording', 'Wording', 'richText'),
        defineField(bank, 'unanimous', 'Unanimous', 'boolean'),
      ],
      fieldsInList: ['subject'],
      fieldsInSearch: ['unanimous'],
      isOfSystem: true,
    },
    {
      type: { ...named('handover', 'Handover note', 'Handover notes'), layout: 'tiled' },
      fields: [defineField(bank, 'note', 'Note', 'text', required)],
      fieldsInList: ['note'],
      isOfSystem: true,
    },
    {
      type: {
        ...named('officeHours', 'Office hours'),
        layout: 'single',
        useViewPage: true,
        icon: Icon.CLOCK,
      },
      fields: [defineField(bank, 'hours', 'Open', 'text', required)],
      isOfSystem: true,
    },
  ];
}

/*
 * Keeps the custom records of members and of the system in memory, and fills them with sample data
 * at the start. Each record holds its type definition and its owner as objects, so lookups compare
 * by identity. The list is kept in the order of adding, the latest in front, and is not sorted by
 * date. Reading one record by id includes the check of the asker's rights; listing by owner and
 * type does not, so callers of that check for themselves.
 */
import type { Bank } from '../../bank/Bank';
import type { Values } from '../../bank/customFields';
import { daysAgo } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { mayActFor } from '../../bank/rights';
import { getByKey } from '../../bank/search';
import { found, permit } from '../../http/refusals';
import { Dice } from '../../town/Dice';
import { defineRecordTypes, type TypeDefinition } from './recordTypes';

interface Change {
  readonly date: Date;
  readonly by: Member;
}

export interface KeptRecord {
  readonly id: string;
  readonly definition: TypeDefinition;
  /** Null for a record of the system, which belongs to no member. */
  readonly owner: Member | null;
  readonly created: Change;
  /**
   * Absent until the first edit; the creation data stay as they are.
   */
  changed?: Change;
  /**
   * Starts at 0 and goes up by one with each update through the routes, which compare it to detect
   * an edit based on old data.
   */
  version: number;
  values: Values;
}

const REPAIRS = [
  ['City bike', 'bicycle', 'The chain slips in third gear.'],
  ['Toaster', 'electric', 'It browns only one side.'],
  ['Winter coat', 'clothes', 'The zip is stuck.'],
  ['Kitchen chair', 'furniture', 'One leg wobbles.'],
  ['Desk lamp', 'electric', 'It flickers.'],
  ["Child's trailer", 'bicycle', 'A flat tyre.'],
  ['Radio', 'electric', 'It hums between stations.'],
] as const;

const DECISIONS = [
  'Fee for large payments',
  'A second market day',
  'Opening the tool library',
  'Solar bonus',
];

export class Records {
  readonly types: TypeDefinition[];
  /** All records, the newest first. */
  all: KeptRecord[] = [];

  constructor(private readonly bank: Bank) {
    // The types have to exist before the sample data, because each sample record looks its type up
    // by name.
    this.types = defineRecordTypes(bank);
    this.addFirstData();
  }

  type(key: string): TypeDefinition {
    return found(
      this.types.find(({ type }) => type.id === key || type.internalName === key),
      'RecordType',
    );
  }

  of(owner: Member | null, definition: TypeDefinition): KeptRecord[] {
    // A null owner selects the records of the system. The definition must be one of the objects in
    // types, as an equal copy would match nothing.
    return this.all.filter((record) => record.owner === owner && record.definition === definition);
  }

  /** Returns a record. Refused unless the asker may act for the record's owner. */
  get(id: string, asker: Member): KeptRecord {
    const record = getByKey(this.all, id, 'Record');
    permit(mayActFor(asker, record.owner));
    return record;
  }

  add(definition: TypeDefinition, owner: Member | null, values: Values, created: Change): KeptRecord {
    const record = { id: this.bank.nextId(), definition, owner, values, created, version: 0 };
    // Goes in front whatever its date, so older records have to be added first. The loops below
    // count ages and months down for this.
    this.all.unshift(record);
    return record;
  }

  private addFirstData(): void {
    const { members } = this.bank;
    const admin = members.get('admin');
    const dice = new Dice('records');
    const add = (type: string, owner: Member | null, days: number, values: Values) =>
      this.add(this.type(type), owner, values, {
        date: daysAgo(days, dice.between(8, 19), dice.between(0, 59)),
        by: owner ?? admin,
      });
    for (const [name, count] of [
      ['demo', 45],
      ['ben', 3],
    ] as const) {
      const owner = members.get(name);
      for (let age = count - 1; age >= 0; age--) {
        // The remainder runs from 0 to 6, so the fallback is never used at run time. Age 44 gives
        // 44 % 7 = 2, the winter coat.
        const [item, kind, fault] = REPAIRS[age % REPAIRS.length] ?? REPAIRS[0];
        const state = age < 3 ? 'waiting' : dice.pick(['repaired', 'repaired', 'hopeless']);
        // The oldest of 45 repairs is 2 + 44 * 16 = 706 days old, the newest 2 days. That newest
        // one gets no state at all, and ages 1 and 2 are waiting.
        add('repair', owner, 2 + age * 16, { item, kind, fault, ...(age > 0 && { state }) });
      }
      for (const month of [4, 3, 2, 1]) {
        // The meter rises with time: 5200 - 4 * 310 = 3960 four months ago, 4890 last month.
        const reading = add('reading', owner, month * 30, { kwh: String(5200 - month * 310) });
        // Only the reading of 60 days ago goes on to a correction, dated five days later. It is
        // set directly, so the version remains 0.
        if (month !== 2) continue;
        reading.values = { ...reading.values, remark: 'Two digits were swapped.' };
        reading.changed = { date: daysAgo(55, 9, 20), by: admin };
      }
    }
    for (const [index, subject] of DECISIONS.entries()) {
      const wording = `<p>The board agrees on: <b>${subject.toLowerCase()}</b>.</p>`;
      add('decision', null, 120 - index * 30, { subject, wording, unanimous: String(index % 2 === 0) });
    }
    add('handover', null, 1, { note: 'The key of the market hall is with the bakery.' });
    add('officeHours', null, 200, { hours: 'Monday to Friday, 9 to 17\nSaturday, 9 to 12' });
  }
}

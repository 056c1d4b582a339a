/*
 * Keeps a stock of tools in memory and offers four operations to search, borrow, list and return
 * them. They share one array, in which the loan of a tool is the sole thing that changes, so a
 * loan made by one operation shows at once in the others. A row of a result passes its code on to
 * the operation that a tap opens, which finds the tool again by it.
 */
import { Icon } from '@/client/model/Icon';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { ResultColumn } from '@/rest/model/operations/ResultColumn';
import type { Bank } from '../../bank/Bank';
import { defineField } from '../../bank/customFields';
import { inDays, iso } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { hasKeywords } from '../../bank/search';
import { currencyView } from '../../bank/views';
import { found, permit } from '../../http/refusals';
import { invalid } from '../../http/Validation';
import { type Definition, isMember, notice, table } from './Definition';

interface Tool {
  readonly code: string;
  readonly name: string;
  readonly deposit: string;
  /**
   * Absent while the tool is in stock; there is no separate flag.
   */
  loan?: { readonly member: Member; readonly until: Date };
}

/**
 * The position decides the deposit, so a new order changes the prices. A new length also changes
 * which code belongs to which tool.
 */
const NAMES = [
  'Drill',
  'Ladder',
  'Jigsaw',
  'Hedge trimmer',
  'Tile cutter',
  'Sewing machine',
  'Hand cart',
  'Sander',
  'Fruit press',
];

const TOOL_COLUMNS: readonly ResultColumn[] = [
  { header: 'Tool', property: 'name' },
  { header: 'Deposit', property: 'deposit', type: 'currencyAmount' },
  { header: 'In stock', property: 'isFree', type: 'boolean' },
];

const LOAN_COLUMNS: readonly ResultColumn[] = [
  { header: 'Tool', property: 'name', width: '45%' },
  { header: 'Until', property: 'until', type: 'date', width: '55%' },
];

/**
 * Custom operations that open each other: a tap on a tool in the search opens "Borrow a tool", and a tap on a tool in
 * "My loans" opens "Return a tool".
 */
export function defineToolLibrary(bank: Bank): Definition[] {
  // The names repeat in rounds of nine, which makes 15 of each. Index 10 gives kind 1 and round 2:
  // code T11, "Ladder no. 2", deposit 10 + 1 * 5 = 15.
  const tools = Array.from({ length: 135 }, (_, index): Tool => {
    const kind = index % NAMES.length;
    return {
      code: `T${index + 1}`,
      name: `${NAMES[kind]} no. ${Math.floor(index / NAMES.length) + 1}`,
      deposit: String(10 + kind * 5),
    };
  });
  // Codes must match exactly. A missing or unknown one is refused, so callers always get a tool.
  const find = (code: string | undefined) =>
    found(
      tools.find((tool) => tool.code === code),
      'Tool',
    );
  // The name must equal the entry in rowParameters and the key in the rows, or a tap would not
  // fill in the field.
  const code = defineField(bank, 'code', 'Code', 'string', { required: true });

  const borrow: CustomOperation = {
    id: '89',
    internalName: 'borrowTool',
    label: 'Borrow a tool',
    scope: 'internal',
    resultType: 'notification',
    formParameters: [code, defineField(bank, 'days', 'For how many days', 'integer', { required: true })],
    customSubmitLabel: 'Borrow',
  };
  const giveBack: CustomOperation = {
    id: '91',
    internalName: 'returnTool',
    label: 'Return a tool',
    scope: 'internal',
    resultType: 'notification',
    formParameters: [code],
    confirmationText: 'Is the tool back on its shelf?',
  };
  // The order of these constants matters: this one refers to giveBack, and search refers to both
  // this one and borrow.
  const loans: CustomOperation = {
    id: '90',
    internalName: 'myLoans',
    label: 'My loans',
    scope: 'internal',
    resultType: 'resultPage',
    searchAutomatically: true,
    resultInformationText: 'Tap a tool to return it.',
    allowExport: true,
    rowAction: 'operation',
    rowParameters: ['code'],
    rowOperation: giveBack,
  };
  const search: CustomOperation = {
    id: '88',
    internalName: 'toolLibrary',
    label: 'Tool library',
    icon: Icon.WRENCH,
    scope: 'user',
    userMenu: 'community',
    resultType: 'resultPage',
    informationText: 'Members borrow tools for up to <b>14 days</b>.',
    formParameters: [defineField(bank, 'words', 'What do you need?')],
    searchAutomatically: false,
    actions: [{ action: loans }],
    allowExport: true,
    rowAction: 'operation',
    rowParameters: ['code'],
    rowOperation: borrow,
  };

  return [
    {
      operation: search,
      isFor: isMember,
      run(run, { member }) {
        // Tools carry a bare amount, which is shown in the currency of the member's main account.
        const currency = currencyView(bank.ledger.account(member, 'main').currency);
        // Lent tools stay in the result, but with their action disabled.
        const rows = tools
          .filter(({ name }) => hasKeywords(run.values.words, name))
          .map(({ code, name, deposit, loan }) => ({
            code,
            name,
            deposit: { amount: deposit, currency },
            isFree: !loan,
            $actionDisabled: Boolean(loan),
          }));
        return table(run, TOOL_COLUMNS, rows, { actions: search.actions });
      },
    },
    {
      operation: borrow,
      isFor: isMember,
      run({ values }, { member }) {
        const [tool, days] = [find(values.code), Number(values.days)];
        // Checked again here, since somebody else may have borrowed the tool after the search. The
        // null ties the error to no field, unlike 'days' below.
        if (tool.loan) throw invalid(null, `${tool.name} is lent out.`);
        if (days < 1 || days > 14) throw invalid('days', 'Tools are lent for 1 to 14 days.');
        // Changes the shared tool, so it must follow both checks. Nothing is awaited in between,
        // so two members cannot borrow the same tool.
        tool.loan = { member, until: inDays(days, 18) };
        return { ...notice(`${tool.name} waits for you.`), backTo: { id: search.id }, reRun: true };
      },
    },
    {
      operation: loans,
      isFor: isMember,
      run(run, { member }) {
        // An empty array drops the tool and an object keeps it. This filters and maps in one step,
        // where the compiler knows that the loan exists.
        const rows = tools.flatMap(({ code, name, loan }) =>
          loan?.member === member ? { code, name, until: iso(loan.until) } : [],
        );
        return table(run, LOAN_COLUMNS, rows);
      },
    },
    {
      operation: giveBack,
      isFor: isMember,
      run({ values }, { member }) {
        const tool = find(values.code);
        // Without a loan, undefined is compared with the member, so returning a free tool is
        // refused just like returning somebody else's.
        permit(tool.loan?.member === member);
        delete tool.loan;
        return { ...notice(`${tool.name} is back. Thank you.`), backToRoot: true };
      },
    },
  ];
}

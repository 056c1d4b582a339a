/*
 * Compares the commands that `CommandBuilder` produces with expected receipts, in two ways.
 * `bytesOf` shows every command and control byte, while `linesOf` runs the bytes through
 * `readPaper` and keeps only the text of each printed line. The printer options come from the
 * shipped settings script and are put back before each test, as one test replaces them. The last
 * test checks `wrapLine` alone.
 */
import { readFileSync } from 'node:fs';
import { beforeEach, expect, test, vi } from 'vitest';
import { DateHelper } from '@/client/utils/format/DateHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { host, type PrintSettings } from '@/host/HostLibrary';
import type { Transaction } from '@/rest/model/banking/Transaction';
import { EncodingNotSupportedPrintException } from '@/rest/model/errors/exceptions';
import { DateTime } from '@/rest/model/json/DateTime';
import { restSettings } from '@/rest/restHooks';
import { readPaper } from '../../../../demo/phone/readPaper';
import { prepareFields } from '../../../../tests/fixtures/fieldTests';
import { CommandBuilder } from './CommandBuilder';
import { getCharactersPerLine } from './printerOptions';
import { wrapLine } from './wrapLine';

prepareFields();

const shipped: { printSettings?: PrintSettings } = {};
// The script's `window` is the object `shipped` here, so what it assigns to `window` lands there
// and not in a global.
new Function('window', readFileSync('www/js/print-settings.js', 'utf8'))(shipped);

beforeEach(() => {
  Object.assign(host, shipped, { debug() {} });
  Configuration.setUserPrintSettings({});
  vi.spyOn(Configuration, 'getTimeFormat').mockReturnValue('HH:mm');
  restSettings.getServerVersion = () => '4.16';
  // Months count from 0, so 9 is October and the receipt shows 28/10/2025.
  vi.spyOn(DateHelper, 'getCurrentDateTime').mockReturnValue(new DateTime(2025, 9, 28, 9, 16, 0));
});

/**
 * ESC @ resets the printer, ESC t 16 selects a character table and FS . leaves the mode for
 * Chinese characters.
 */
const START = '\x1b@\x1bt\x10\x1c.';
/**
 * The line character is byte C4 of table 0, so a rule switches to that table and back again.
 */
const RULE = `\x1bt\0\x1c.${'\xc4'.repeat(32)}\n\x1bt\x10\x1c.`;
const PLAIN = '\x1ba\0\x1b!\0\x1d!\0';

const bytesOf = (builder: CommandBuilder) => String.fromCharCode(...builder.getBytes());
const linesOf = (builder: CommandBuilder) =>
  readPaper([...builder.getBytes()]).map(({ runs }) => runs.map(({ text }) => text).join(''));
const speak = (locale: string) => Configuration.setMobileData({ locale }, 'guestData');

test('a payment receipt, byte for byte', () => {
  // The description holds control characters: of ESC p 0 only the letter p may reach the paper,
  // and the carriage return is dropped. In the amount row, 8 + 18 + 6 characters fill the 32 of a
  // line.
  const payment: Transaction = {
    amount: '10.43',
    currency: { decimalDigits: 2, suffix: '£' },
    description: 'Tea\r\n\x1bp\0for two',
  };
  expect(bytesOf(new CommandBuilder().addPaymentReceipt(payment))).toBe(
    [
      START,
      `\n28/10/2025${' '.repeat(17)}09:16\n\n`,
      `\x1ba\x01\x1b!\x08\x1d!\x01Transaction receipt\n${PLAIN}\n`,
      `\x1ba\0\x1b!\x08Amount: \x1b!\0\x1b!\0${' '.repeat(18)}10.43\xa3\n\n`,
      '\x1ba\0\x1b!\x08Description: \x1b!\0\n\x1b!\0Tea\npfor two\n\n\n',
      `${RULE}\x1ba\x01\x1b!\x08Thank you for using our services\nHave a nice day!\n${PLAIN}${RULE}\n\n\n`,
    ].join(''),
  );
});

test('a ticket with lists and long texts, and an empty footer', () => {
  Configuration.setUserPrintSettings({ customFooter: 'TRUE', footer: '' });
  const ticket: Transaction = {
    kind: 'ticket',
    ticketStatus: 'processed',
    transaction: { authorizationStatus: 'pending' },
    from: { kind: 'system', number: '7', type: { name: 'Fund' } },
    customValues: [
      {
        field: { type: 'multiSelection', name: 'Fruit' },
        enumeratedValues: [{ value: 'Fig' }, { value: 'Pear' }],
      },
      { field: { type: 'richText', name: 'Note' }, stringValue: '<b>Ripe</b>' },
    ],
  };
  // `slice(1)` cuts off the date line. The label and text of the authorization status would need
  // 22 + 29 characters, more than 32, so the text gets its own line. The empty custom footer
  // leaves a single rule.
  expect(linesOf(new CommandBuilder().addPaymentReceipt(ticket)).filter(Boolean).slice(1)).toEqual([
    'QR payment receipt',
    'From:                   Fund - 7',
    'Authorization status: ',
    'Payment pending authorization',
    'Fruit:                       Fig',
    '                            Pear',
    'Note: ',
    'Ripe',
    '─'.repeat(32),
  ]);
});

test('a receipt that the server describes, byte for byte', () => {
  const builder = new CommandBuilder().addReceipt({
    timestamp: 'yesterday',
    labelSuffix: ': ',
    header: { text: 'The corner shop of Ann', align: 'right', width: 'double', height: 'double' },
    items: [
      { label: 'Total:', text: '5', labelStyle: 'bold', style: 'underline' },
      { label: 'Nothing', text: ' ' },
    ],
    footer: { text: 'Bye', width: 'double', lineAfter: true },
  });
  // `yesterday` is no date, so there is no date line. The row of the total takes 7 + 7 + 1 = 15
  // characters and not 32, because the double width of the header still applies. The item with a
  // blank text leaves just an empty line.
  expect(bytesOf(builder)).toBe(
    [
      `${START}\x1ba\x02\x1b!\0\x1d!\x11The corner shop\nof Ann\n\n`,
      `\x1ba\0\x1b!\x08Total: \x1b!\0\x1b!\x80${' '.repeat(7)}5\n\n`,
      `\n${PLAIN}Bye\n${RULE}\n\n\n`,
    ].join(''),
  );
});

test('a receipt whose script wrote numbers and flags in another form than usual', () => {
  const receipt = JSON.parse(
    '{ "title": { "text": 7, "lineBefore": "false" }, "items": [{ "label": "Total", "text": 12.5 }] }',
  );
  const lines = linesOf(new CommandBuilder().addReceipt(receipt));
  expect(lines.filter(Boolean)).toEqual(['7', 'Total                       12.5']);
});

test.each([
  ['pl', 'Michał – „już”', '5 €', 'Michal - "juz"', '5 EUR'],
  ['cs', 'Ann’s Smørrebrød…', 'Ærø', "Ann's Smorrebrod...", 'AEro'],
  ['uk', '₺ 5', '₹ 5, ₨ 5', 'TRY 5', 'INR 5, Rs 5'],
  ['tr', 'Michał’s', '5 €', 'Michal’s', '5 €'],
  ['he', '\u2068ז׳קט\u2069', '\u202a+31 6\u202c', "ז'קט", '+31 6'],
])(
  '%s: replaces what its character table lacks before it aligns a line',
  (locale, left, right, label, value) => {
    speak(locale);
    const lines = linesOf(new CommandBuilder().addLeftRight(left, right));
    expect(lines).toEqual([label + value.padStart(32 - label.length)]);
  },
);

// The third column is the command that selects the table; a letter after `t` is the table's
// number, such as Z for 90. Chinese uses FS & instead and has 16 characters to a line. The unknown
// locale `xx` gets the same table as `pt_BR`.
test.each([
  ['pt_BR', 'Ação', '\x1bt\x10\x1c.', 32],
  ['ar', 'شكرا', '\x1bt\x16\x1c.', 32],
  ['zh_CN', '谢谢', '\x1c&', 16],
  ['lv', 'Lūdzu', '\x1bt\x19\x1c.', 32],
  ['el', 'Ευχαριστώ', '\x1btZ\x1c.', 32],
  ['he', 'תודה', '\x1bt>\x1c.', 32],
  ['cs', 'Děkuji', '\x1bt\x12\x1c.', 32],
  ['pl', 'Kraków', '\x1btL\x1c.', 32],
  ['uk', 'Дякую', '\x1btI\x1c.', 32],
  ['th', 'ขอบคุณ', '\x1bt\xff\x1c.', 32],
  ['tr', 'Teşekkür', '\x1bt[\x1c.', 32],
  ['vi', 'ơn', '\x1bt^\x1c.', 32],
  ['xx', 'Thanks', '\x1bt\x10\x1c.', 32],
])('%s: prints %s in its own character table after a separator', (locale, text, table, width) => {
  speak(locale);
  const builder = new CommandBuilder().addSeparator().addText(text, true);
  expect(bytesOf(builder)).toContain(`\x1b@${table}\x1bt\0\x1c.${'\xc4'.repeat(width)}\n${table}`);
  expect(linesOf(builder)).toEqual(['─'.repeat(width), text]);
});

test('wrong printer options give the default width, but an unknown encoding is an error', () => {
  Object.assign(host, {
    printSettings: { printingWidth: 'wide', fontASize: '0x24', languages: { en: { encoding: 'CP1' } } },
  });
  expect(getCharactersPerLine()).toBe(32);
  expect(() => new CommandBuilder().addText('a', true)).toThrow(
    new EncodingNotSupportedPrintException('CP1'),
  );
});

// A word longer than the limit isn't split. Of the three spaces after `b`, two still fit into the
// five characters and the third is dropped.
test.each([
  ['hello world', 'hello\nworld'],
  ['abcdefghij abc', 'abcdefghij\nabc'],
  ['  a b   c abcdefgh', 'a b  \nc\nabcdefgh'],
])('wraps "%s" at five characters', (line, wrapped) => {
  expect(wrapLine(line, 5)).toBe(wrapped);
});

/*
 * Checks, in a running app signed in as demo, that pages offer what style sheets rely on. One test
 * walks a table of pages and collects the selectors that find nothing. The other compares the
 * computed colour of amounts with that of text beside them. Both take `start` from one shared
 * `journey()` and move between pages with `visit`.
 */
import { expect, it } from 'vitest';
import { journey } from './journey';
import { firstRow, member, type Stop, visit } from './journey/tour';

const { start } = journey();

/** Selectors that themes of servers use, most of them without a rule in the package's own styles. */
const NAMES: readonly [Stop, ...string[]][] = [
  [
    { anchor: 'SECURITY_SETTINGS' },
    '.infoBoxLabelColored + .form-noSpace.actionPanel-list .buttonWithWidgets',
  ],
  [{ anchor: 'EDIT_MESSAGE' }, '.form-mediumSpace + .actionPanel.form-smallSpace'],
  [{ anchor: 'ACCOUNTS' }, '.infoBoxLabelNormalRight.infoBoxSpace-small'],
  [{ anchor: 'BROWSE_AD_CATEGORIES' }, '.listWrapper-smallSpace .contentRowSmall > .rowInfoLeft-middle'],
  [{ anchor: 'NOTIFICATIONS' }, '.extendedInfo.extendedInfo-large.listWrapper-smallSpace'],
  [{ anchor: 'REFERENCES_SEARCH' }, '.listWrapper.ratingStats > .contentRow > .spacedField-small'],
  [
    { anchor: 'USER_PROFILE', with: member('shop') },
    '.page-bottomSpace > .customHeaderContainer > .circlePictureBox',
    '.iconBox + .form-fullBorder',
  ],
  [
    { anchor: 'RUN_CUSTOM_WIZARD', from: 'HOME', steps: [/^Market stall/] },
    'main > [class*=wz-][class*=wzs-]',
  ],
];

it("gives pages the style names that a server's theme selects", async () => {
  const app = await start({ as: 'demo' });
  const missing: string[] = [];
  for (const [stop, ...selectors] of NAMES) {
    await visit(app, stop);
    for (const selector of selectors) {
      // `count()` reads the page as it is and doesn't retry. Misses are gathered, so that one run
      // reports them all.
      if ((await app.page.locator(selector).count()) === 0) missing.push(`${stop.anchor}: ${selector}`);
    }
  }
  expect(missing).toEqual([]);
});

it('colours only amounts that were or will be received', async () => {
  const app = await start({ as: 'demo' });
  const hasColorOf = (text: string, amount: string) =>
    app.content
      .locator(amount)
      .first()
      .evaluate((figure, selector) => {
        // The callback runs in the browser, so the selector comes in as an argument. Without a
        // neighbour the result is null or undefined, which fails both `toBe(true)` and
        // `toBe(false)`.
        const other = figure.closest('.rowContent')?.querySelector(selector);
        return other && getComputedStyle(figure).color === getComputedStyle(other).color;
      }, text);
  await visit(app, { anchor: 'ACCOUNT_DETAILS', with: { id: 'main' } });
  expect(await hasColorOf('.rowTitle', '.rowInfoAmount.amountMin')).toBe(true);
  expect(await hasColorOf('.rowTitle', '.rowInfoAmount.amountPlus')).toBe(false);
  await visit(app, { anchor: 'TRANSACTION_DETAILS', from: 'SCHEDULED_PAYMENTS', steps: [firstRow] });
  // The class `amountPlus` alone doesn't bring the colour: here it has to look like the title.
  expect(await hasColorOf('.rowTitle', '.installmentViewRow .amountPlus')).toBe(true);
  await visit(app, { anchor: 'PAYMENT_REQUEST_SEARCH' });
  expect(await hasColorOf('.rowSub', '.rowContent-unpaid .amountPlus')).toBe(true);
});

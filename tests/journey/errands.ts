/*
 * Describes forms as data, grouped under four keys from `demo` to `guest`, so that one test can
 * fill in and save many different ones. An errand's steps are texts, patterns or functions that
 * take the app, and their order matters: a password step, for instance, comes after the 'Next'
 * that leads to it. Functions put work off until their turn, so the code for a forgotten password
 * is read from the outbox after the 'Submit' step and not when the list is built. `getSendButton`
 * then finds the button that saves. A text in `checkedBy` often repeats what a step enters, so
 * change both together.
 */
import type { Locator } from 'playwright-core';
import { CODES } from '../../demo/server/features/vouchers/firstData';
import type { Version } from '../../demo/server/http/Router';
import type { App } from './App';
import { copyShownCaptcha } from './confirming';
import { typeAmount } from './paying';
import { rowsOf } from './rows';
import { productOf } from './shopping';
import { cart, fill, firstRow, member, open, type Stop } from './tour';

/** A form, with the steps that fill it in. The test that uses it then taps the button that saves. */
export interface Errand extends Stop {
  /** The button that saves the form; by default the page's main button. */
  readonly send?: string;
  /** Saving the same again changes nothing, so a user whose response was lost can simply try again. */
  readonly isRepeatable?: true;
  /** If the response is lost, the warning leads to a page that shows this. */
  readonly checkedBy?: string | RegExp;
  /** The oldest version of the server with which these steps work. */
  readonly since?: Version;
}

/**
 * Finds the button that finishes an errand once its steps are done. Without `send`, the first
 * visible button of an action panel counts, much as in `prepareNextStep`. An errand whose saving
 * button isn't that one has to name it, as the advertisement form does with 'Save'. The locator is
 * evaluated when it's used, so it finds the button of the page that is on screen by then.
 */
export function getSendButton(app: App, { send }: Errand): Locator {
  // Panels with the class `menuList` are passed over, or a menu's entry could be taken for the
  // main button. An empty `send` counts as none.
  return send ? app.button(send) : app.content.locator('.actionPanel:not(.menuList) button:visible').first();
}

/**
 * The ticket errand looks for '€ 2.50' afterwards, so this amount can't change alone. Errands that
 * need another amount call `typeAmount` themselves.
 */
const amount = (app: App) => typeAmount(app, '2.50');
/**
 * Returns a step instead of acting at once. `:visible` is appended to the end of the selector, so
 * in a list like `input, textarea` it would apply to the last part only: pass a single selector.
 * `fill` waits for the field to appear and replaces what it contains.
 */
const type = (selector: string, text: string) => (app: App) =>
  app.content.locator(`${selector}:visible`).first().fill(text);
/**
 * Needs no wait of its own after 'Next', because `fill` waits for the credential field. The errand
 * that changes the password enters the same digits as old and new, so this step fits before and
 * after it.
 */
const password = type('.credentialStep input[type=password]', '1234');
/**
 * Both registrations enter the same display name, so the username has to tell them apart: 'kim'
 * for the admin's and 'robin' for the guest's. It also forms the e-mail address, which therefore
 * differs too. The result is a list, to be spread into the steps.
 */
const names = (username: string) => [
  fill('Name', 'Robin'),
  fill('Login name', username),
  fill('E-mail', `${username}@example.org`),
];
const address = [fill('Address line 1', 'Mill Lane 3'), fill('City', 'Riverside')];
const ownPassword = [fill('Enter Password', 'secret'), fill('Enter confirmation for Password', 'secret')];
/**
 * Ticks the first agreement only; any further ones would stay open. A tap toggles the box, so the
 * step counts on finding it unticked and mustn't run twice on the same form.
 */
const agree = (app: App) => app.tap(app.content.locator('.o-agreements').getByRole('checkbox').first());

// biome-ignore format: one errand to a line
export const ERRANDS: Record<'demo' | 'shop' | 'admin' | 'guest', readonly Errand[]> = {
  demo: [
    { anchor: 'CONFIRM_PAYMENT', from: 'MAKE_PAYMENT', with: member('ben'), steps: [amount, 'Make payment', 'Next', password] },
    { anchor: 'MAKE_PAYMENT', from: 'SEND_PAYMENT_REQUEST', steps: [fill('Login name', 'ben'), 'Next', amount] },
    { anchor: 'CREATE_TICKET', steps: [amount], checkedBy: '€ 2.50' },
    { anchor: 'BUY_VOUCHER_PREVIEW', from: 'BUY_VOUCHER', with: { typeId: 'bookToken' }, steps: [fill('Number of vouchers', '1'), (app) => typeAmount(app, '10'), 'Next', 'Next', password], since: '4.15' },
    { anchor: 'EDIT_MESSAGE', from: 'USER_PROFILE', with: member('ben'), steps: ['Send message', fill('Subject', 'Boards'), type('.editor', 'Twelve are here.')], checkedBy: 'Boards' },
    { anchor: 'SEND_INVITE', steps: [type('input[type=email]', 'kim@example.org'), (app) => app.page.keyboard.press('Enter')] },
    { anchor: 'REFERENCE_DETAILS', from: 'USER_PROFILE', with: member('ben'), steps: [open('REFERENCE_DETAILS', member('ben', 'userId')), fill('Comments', 'Careful work')], isRepeatable: true },
    { anchor: 'EDIT_AD_INTEREST', from: 'AD_INTERESTS', steps: [open('EDIT_AD_INTEREST'), fill('Name', 'Bicycles')], checkedBy: 'Bicycles' },
    { anchor: 'RECORD_DETAILS', from: 'HOME', steps: [/^Repair requests/, (app) => app.tap(rowsOf(app).first()), fill('Item', 'Cargo bike')], checkedBy: /Cargo bike/ },
    { anchor: 'RECORD_DETAILS', from: 'HOME', steps: ['Emergency contact', fill('Name', 'Ben')] },
    { anchor: 'EDIT_PHONE', from: 'MY_PROFILE', steps: ['Create new phone', 'Mobile phone', 'Next', fill('Name', 'Work'), fill('Mobile phone', '687654321'), 'Next', password], checkedBy: 'Work' },
    { anchor: 'CHANGE_PASSWORD', from: 'SECURITY_SETTINGS', steps: [/^Change Password/, fill('Old password', '1234'), fill('New password', '1234'), fill('Confirm new password', '1234')] },
    { anchor: 'NOTIFICATION_SETTINGS', isRepeatable: true },
    { anchor: 'AD_DETAILS', from: 'MY_ADVERTISEMENTS', steps: ['New', fill(/^Title/, 'Bird house'), (app) => app.choose(/^Categories/, 'Garden'), fill(/^Description/, 'For wrens')], send: 'Save', checkedBy: 'Bird house' },
    { anchor: 'CHECKOUT', with: cart, steps: ['Next', 'Home', fill('Add comment', 'Ring twice'), 'Next', 'Next', password] },
    { anchor: 'VIEW_AD', with: (app) => ({ id: productOf(app, 'Vegetable box').id }), send: 'Add to cart', checkedBy: 'Vegetable box' },
    { anchor: 'RUN_CUSTOM_OPERATION', from: 'USER_PROFILE', with: member('shop'), steps: ['Nominate as good neighbour', fill('What for', 'Bread for the shelter')], send: 'Submit' },
    { anchor: 'RUN_CUSTOM_WIZARD', from: 'USER_PROFILE', with: member('ben'), steps: ['Nominate for the town award', fill('Reason', 'Mends all bikes')], send: 'Continue', since: '4.15' },
  ],
  shop: [
    { anchor: 'CONFIRM_PAYMENT', from: 'MAKE_PAYMENT', with: member('ben'), steps: [amount, 'Make payment'] },
    { anchor: 'CONFIRM_REDEEM_VOUCHER', with: { token: CODES.breadCard }, steps: [(app) => typeAmount(app, '0.50')] },
    { anchor: 'PREVIEW_TOPUP_VOUCHER', from: 'CONFIRM_TOPUP_VOUCHER', with: { token: CODES.giftCard }, steps: [(app) => typeAmount(app, '12.50'), 'Next'], since: '4.16' },
    { anchor: 'AD_QUESTION_DETAILS', from: 'AD_QUESTIONS', steps: [firstRow, type('textarea', 'Yes, it is.')], checkedBy: 'Yes, it is.' },
    { anchor: 'EDIT_USER', from: 'MY_PROFILE', steps: [open('EDIT_USER'), fill('Name', 'Corner Bakery & Café')], checkedBy: 'Corner Bakery & Café' },
    { anchor: 'EDIT_CONTACT_INFO', from: 'MY_PROFILE', steps: [open('EDIT_CONTACT_INFO', () => ({ userId: 'self' })), fill('Name', 'Counter')], checkedBy: 'Counter' },
    { anchor: 'EDIT_ADDRESS', from: 'MY_PROFILE', steps: [open('EDIT_ADDRESS', () => ({ userId: 'self' })), fill('Name', 'Store'), fill('Address line 1', 'Quay 9'), fill('City', 'Riverside'), fill('Zip code', '7411')], checkedBy: /Quay 9/ },
    { anchor: 'EDIT_CONTACT', from: 'CONTACT_SEARCH', steps: ['Add new contact', (app) => app.tap(app.field(/Select user/)), (app) => app.page.keyboard.insertText('hugo'), 'Hugo Lefèvre'], checkedBy: 'Hugo Lefèvre' },
  ],
  admin: [
    { anchor: 'USER_REGISTRATION', with: { group: 'members' }, steps: [...names('kim'), ...address, (app) => app.chooseImage()], checkedBy: 'Robin' },
    { anchor: 'EDIT_USER', from: 'USER_PROFILE', with: member('ben'), steps: [open('EDIT_USER', member('ben')), fill('Name', 'Ben Okafor-Lee')], checkedBy: 'Ben Okafor-Lee' },
  ],
  guest: [
    { anchor: 'PUBLIC_REGISTRATION', with: { group: 'members' }, steps: [/^Fill-in/, ...names('robin'), fill('Mobile phone', '0612345678'), ...address, (app) => app.chooseImage(), ...ownPassword, agree, copyShownCaptcha], checkedBy: 'Login' },
    { anchor: 'FORGOT_PASSWORD_REQUEST', steps: [fill('User', 'ben'), copyShownCaptcha] },
    { anchor: 'CHANGE_FORGOTTEN_PASSWORD', from: 'FORGOT_PASSWORD_REQUEST', steps: [fill('User', 'ben'), copyShownCaptcha, 'Submit', (app) => app.until('CHANGE_FORGOTTEN_PASSWORD'), (app) => app.fill('Verification code', app.server.bank.outbox.lastCode()), 'Validate code', fill('New password', 'secret'), fill('Confirm new password', 'secret')], checkedBy: 'Login' },
  ],
};

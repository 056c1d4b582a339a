/*
 * Describes pages as data, grouped by the person who may see them, and walks to any one of them. A
 * stop names its target, the page to begin at, parameters and steps, and `visit` turns that into
 * an opening, a chain of taps and a final wait for the target. The small helpers mostly come in
 * two stages: their own arguments are fixed while the tables are built, and the app is handed in
 * when a stop is visited. Ids are therefore read from the running demo server, and some helpers
 * also prepare data there just before the page opens.
 */
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { DeviceConfirmations } from '../../demo/server/features/confirmation/deviceConfirmations';
import { PaymentTerms } from '../../demo/server/features/payments/PaymentTerms';
import { CODES } from '../../demo/server/features/vouchers/firstData';
import type { StartOptions } from '../journey';
import type { App } from './App';
import { typeAmount } from './paying';
import { fillCart, productOf } from './shopping';
import { voucherOf } from './vouchers';

/**
 * Page parameters are text throughout, also where they mean a flag or a number, as in
 * `canCreateMobile: 'true'`. A helper that only prepares the server returns an empty object, so
 * that it can still stand at `with`.
 */
type Values = Record<string, string>;

/** The text of an element to tap, or a function that does something else. */
type Step = string | RegExp | ((app: App) => Promise<unknown>);

/** A page, and how to open it with real data. No stop needs an earlier one, and none moves money. */
export interface Stop {
  /**
   * The page that must be shown once the last step is done. It doesn't identify a stop:
   * `TRANSACTION_DETAILS` occurs twice in one tour, reached from two different lists.
   */
  readonly anchor: MobilePageAnchor;
  /** The page that is opened first, if it isn't the anchor's own page. The steps lead from it to the anchor. */
  readonly from?: MobilePageAnchor;
  /** The parameters of the page that is opened first. */
  readonly with?: Values | ((app: App) => Values);
  /**
   * Carried out in order, after the first page has opened. A text or pattern is tapped, and a
   * function gets the app and may do anything else, such as typing. Without steps, the first page
   * has to be the anchor or lead there by itself.
   */
  readonly steps?: readonly Step[];
}

/**
 * The start belongs to the tour as a whole, so a page that differs from person to person is listed
 * in several tours: `HOME` is a stop for a member, a broker, an administrator, a shop and a point
 * of sale.
 */
export interface Tour {
  /**
   * Says who is logged in and on which phone. The guest tour gives only a phone, so stops there
   * that need a user log in as one of their steps.
   */
  readonly start: StartOptions;
  readonly stops: readonly Stop[];
}

const idOf = (app: App, name: string) => app.server.bank.members.get(name).id;
/**
 * The outer call runs while the tables are built, when there is no app yet; the inner one looks up
 * the id when the stop is visited. `key` is the parameter name that the page expects:
 * `member('ben')` gives `{ id: … }`, while `member('ben', 'userId')` gives `{ userId: … }` with
 * the same id.
 */
export const member =
  (name: string, key = 'id') =>
  (app: App) => ({ [key]: idOf(app, name) });
/**
 * Goes into a stop without being called, as it already takes the app. It changes the server: each
 * call puts another loaf into a cart of `demo`, so the page has something to show without relying
 * on an earlier stop.
 */
export const cart = (app: App) => ({ id: fillCart(app, { 'Sourdough loaf': '1' }) });
/**
 * Turns a printed code into the voucher's id, which the voucher pages take. The redeeming and
 * top-up pages at the counter take the code itself, as `token`, and so don't use this.
 */
const voucher = (code: string) => (app: App) => ({ id: voucherOf(app, code).id });
/**
 * Takes whichever row is on top, so the stop depends on the list having a visible row, but not on
 * the row's text.
 */
export const firstRow = (app: App) =>
  app.tap(app.content.locator('.rowWrapper .rowInfoLeft:visible').first());
/**
 * Types 12 into the first amount box and 50 into the last one. It has to come before the step that
 * taps the button to go on.
 */
const amount = (app: App) => typeAmount(app, '12.50');
export const fill = (label: string | RegExp, text: string) => (app: App) => app.fill(label, text);
/**
 * For pages that open directly, without parameters or steps: `plain('HOME', 'ACCOUNTS')` gives `[{
 * anchor: 'HOME' }, { anchor: 'ACCOUNTS' }]`, which the tables spread among their other stops.
 */
const plain = (...anchors: MobilePageAnchor[]): Stop[] => anchors.map((anchor) => ({ anchor }));
/**
 * Fits only tours that start as `demo`. The stops that use it begin at `HELP`, so that the device
 * is trusted before the page in question opens.
 */
const trustDevice = (app: App) => app.trustDevice('demo');
/**
 * Opens a further page in the middle of a stop. `values` is called when the step runs, not when
 * the stop begins, so `operationToConfirm` creates its operation after `trustDevice` has finished.
 */
export const open = (anchor: MobilePageAnchor, values?: (app: App) => Values) => (app: App) =>
  app.open(anchor, values?.(app));

/**
 * `SHOPPING_CART` takes no parameters, hence the empty result; what counts is the filling of the
 * carts before the page opens.
 */
function twoCarts(app: App): Values {
  // One call for each product, because a basket passed to `fillCart` is meant for a single seller.
  for (const product of ['Sourdough loaf', 'Vegetable box']) fillCart(app, { [product]: '1' });
  return {};
}

/**
 * Limits whom `demo` may pay to two members, so that the page for choosing among allowed users has
 * a short list. Nothing here lifts the limit again. The two are also the payees of the
 * `MAKE_PAYMENT` stops in the same tour, so keep them on the list if you change it.
 */
function fewPayees({ server: { bank } }: App): Values {
  const { members } = bank;
  bank.use(PaymentTerms).allowedUsers.set(members.get('demo'), [members.get('ben'), members.get('longname')]);
  return {};
}

/**
 * Brings the phones into the state that the page starts from, which is the opposite of what the
 * page does: `false` for the stop that enables SMS, `true` for the one that disables it. The
 * enabling stop adds the id of the first phone to the empty result.
 */
const phoneForSms =
  (enabledForSms: boolean) =>
  (app: App): Values => {
    // Changes the server's phone objects in place, and all of them, so it doesn't matter which
    // phone the page picks.
    for (const phone of app.server.bank.members.get('demo').phones) Object.assign(phone, { enabledForSms });
    return {};
  };

/**
 * Leaves an operation waiting for the confirmation of `demo`, and returns the content of its QR
 * code as the page's `url`, as if the code had been scanned. Each call creates a new operation.
 */
export function operationToConfirm({ server: { bank } }: App): Values {
  const asker = bank.members.get('demo');
  const confirmations = bank.use(DeviceConfirmations);
  const id = confirmations.create(asker, { operation: 'Pay Ben', details: { amount: '12.50' } });
  // The operation is viewed as the same member who asked for it. If the view has no QR content,
  // `url` is an empty text.
  return { url: confirmations.view(id, asker).qrContent ?? '' };
}

// biome-ignore format: one stop to a line
const BANKING: readonly Stop[] = [
  ...plain('HOME', 'ACCOUNTS', 'ACCOUNT_VISIBILITY', 'PAYMENTS', 'SEND_PAYMENT_REQUEST', 'PAY_EXTERNAL_USER'),
  ...plain('EXTERNAL_PAYMENTS', 'EXTERNAL_PAYMENT_SEARCH', 'PAYMENT_REQUESTS', 'SCHEDULED_PAYMENTS', 'TICKETS'),
  ...plain('PAYMENT_CONTACT_SELECT', 'PAYMENT_USER_SELECT', 'CREATE_TICKET', 'VOUCHERS', 'VOUCHER_TYPE_SELECT'),
  { anchor: 'ACCOUNT_DETAILS', with: { id: 'main' } },
  { anchor: 'ACCOUNT_DETAILS', with: { id: 'main' }, steps: ['Filters'] },
  { anchor: 'TRANSFER_DETAILS', from: 'ACCOUNT_DETAILS', with: { id: 'main' }, steps: [firstRow] },
  { anchor: 'PAYMENT_REQUEST_SEARCH' },
  { anchor: 'TRANSACTION_DETAILS', from: 'PAYMENT_REQUEST_SEARCH', steps: [firstRow] },
  { anchor: 'TRANSACTION_DETAILS', from: 'SCHEDULED_PAYMENTS', steps: [firstRow] },
  { anchor: 'PAYMENT_DETAILS', from: 'TICKETS', steps: [firstRow] },
  { anchor: 'MAKE_PAYMENT', with: member('ben') },
  { anchor: 'CONFIRM_PAYMENT', from: 'MAKE_PAYMENT', with: member('longname'), steps: [amount, /^(Make payment|Next)$/] },
  { anchor: 'PAYMENT_PRINCIPAL_SELECT', from: 'PAYMENTS', steps: [/^To E-mail/] },
  { anchor: 'PAYMENT_ALLOWED_USER_SELECT', from: 'PAYMENTS', with: fewPayees, steps: [/^To User/] },
  { anchor: 'NFC_PAYMENT', with: { paymentMode: 'MAKE' } },
  { anchor: 'BUY_VOUCHER', with: { typeId: 'bookToken' } },
  { anchor: 'SEND_VOUCHER', from: 'VOUCHERS', steps: [/^Send voucher/, /^Gifts/, /^Riverside gift card/] },
  { anchor: 'BUY_VOUCHER_PREVIEW', from: 'BUY_VOUCHER', with: { typeId: 'bookToken' }, steps: [amount, fill('Number of vouchers', '1'), 'Next'] },
  { anchor: 'VOUCHER_SEARCH' },
  { anchor: 'VOUCHER_DETAILS', with: voucher(CODES.giftCard) },
  { anchor: 'VOUCHER_TRANSACTION_SEARCH', with: voucher(CODES.breadCard) },
  { anchor: 'VOUCHER_TRANSACTION', from: 'VOUCHER_TRANSACTION_SEARCH', with: voucher(CODES.breadCard), steps: [firstRow] },
];

// biome-ignore format: one stop to a line
const COMMUNITY: readonly Stop[] = [
  ...plain('USER_SEARCH', 'CONTACT_SEARCH', 'DIRECTORY', 'MESSAGES', 'EDIT_MESSAGE', 'SEND_INVITE', 'NOTIFICATIONS'),
  ...plain('FEEDBACKS', 'FEEDBACKS_SEARCH', 'PAYMENTS_AWAITING_FEEDBACK', 'PAYMENT_FEEDBACK_IGNORED_USERS'),
  ...plain('ADD_USER_TO_IGNORE_LIST', 'BROWSE_AD_CATEGORIES', 'MY_ADVERTISEMENTS', 'AD_DETAILS', 'AD_QUESTIONS'),
  ...plain('AD_INTERESTS', 'EDIT_AD_INTEREST', 'MY_PURCHASES', 'EDIT_CONTACT'),
  { anchor: 'USER_PROFILE', with: member('shop') },
  { anchor: 'VIEW_MESSAGE', from: 'MESSAGES', steps: [firstRow] },
  { anchor: 'REFERENCES_SEARCH', with: member('ben', 'userId') },
  { anchor: 'REFERENCE_DETAILS', from: 'REFERENCES_SEARCH', with: member('ben', 'userId'), steps: [firstRow] },
  { anchor: 'FEEDBACK_DETAILS', from: 'FEEDBACKS_SEARCH', steps: [firstRow] },
  { anchor: 'AD_SEARCH', from: 'BROWSE_AD_CATEGORIES', steps: ['List all advertisements'] },
  { anchor: 'AD_MAP_SEARCH', from: 'BROWSE_AD_CATEGORIES', steps: ['List all advertisements', /map/i] },
  { anchor: 'VIEW_AD', with: (app) => ({ id: productOf(app, 'Sourdough loaf').id }) },
  { anchor: 'AD_QUESTION_DETAILS', from: 'AD_QUESTIONS', steps: [firstRow] },
  { anchor: 'SHOPPING_CART', with: twoCarts },
  { anchor: 'SHOPPING_CART_ITEMS', with: cart },
  { anchor: 'CHECKOUT', with: cart },
  { anchor: 'ORDER_DETAILS', from: 'MY_PURCHASES', steps: [firstRow] },
];

// biome-ignore format: one stop to a line
const OWN_AFFAIRS: readonly Stop[] = [
  ...plain('MY_PROFILE', 'EDIT_USER', 'USER_IDENTIFICATIONS', 'USER_AGREEMENTS', 'DOCUMENTS', 'HELP'),
  ...plain('USER_CONFIGURATION', 'SECURITY_SETTINGS', 'GENERAL_SETTINGS', 'PAYMENT_SETTINGS', 'PRINT_SETTINGS'),
  ...plain('CHANGE_LANGUAGE', 'NOTIFICATION_SETTINGS', 'PIN_CONFIGURATION', 'MANAGE_FINGERPRINT', 'TRUSTED_DEVICE_ACTIVATION'),
  { anchor: 'EDIT_ADDRESS', with: { userId: 'self' } },
  { anchor: 'EDIT_CONTACT_INFO', with: { userId: 'self' } },
  { anchor: 'EDIT_PHONE', with: { userId: 'self', canCreateMobile: 'true' } },
  { anchor: 'VIEW_USER_IDENTIFICATION', with: { tokenValue: 'demo', tokenTypeId: 'username' } },
  { anchor: 'CHANGE_PASSWORD', from: 'SECURITY_SETTINGS', steps: [/^Change Password/] },
  { anchor: 'CUSTOM_CONTENT', with: { id: '72' } },
  { anchor: 'DYNAMIC_DOCUMENT', from: 'DOCUMENTS', steps: [/^Proxy/] },
  { anchor: 'RECORD_MY_SEARCH', from: 'HOME', steps: [/^Repair requests/] },
  { anchor: 'RECORD_DETAILS', from: 'HOME', steps: [/^Repair requests/, /^City bike/] },
  { anchor: 'RECORD_MY_TILED', from: 'HOME', steps: [/^Solar readings/] },
  { anchor: 'RECORD_VIEW', from: 'HOME', steps: [/^Solar readings/, /^Two digits were swapped/] },
  { anchor: 'RUN_CUSTOM_OPERATION', from: 'HOME', steps: [/^Tool library/] },
  { anchor: 'RUN_CUSTOM_WIZARD', from: 'HOME', steps: [/^Market stall/] },
  { anchor: 'ENABLE_PHONE_FOR_SMS', with: (app) => ({ ...phoneForSms(false)(app), id: app.server.bank.members.get('demo').phones[0]?.id ?? '' }) },
  { anchor: 'DISABLE_PHONE_FOR_SMS', from: 'USER_CONFIGURATION', with: phoneForSms(true), steps: [/^Disable.* for SMS/] },
  { anchor: 'CHANGE_DEVICE_NAME', from: 'HELP', steps: [trustDevice, open('CHANGE_DEVICE_NAME')] },
  { anchor: 'DISABLE_TRUSTED_DEVICE', from: 'HELP', steps: [trustDevice, open('SECURITY_SETTINGS'), /^Remove trusted device/, 'Yes'] },
  { anchor: 'CONFIRM_OPERATION', from: 'HELP', steps: [trustDevice, open('CONFIRM_OPERATION', operationToConfirm)] },
];

// biome-ignore format: one stop to a line
const BROKERING: readonly Stop[] = [
  ...plain('HOME', 'REGISTER_TYPE_SELECT', 'USER_INITIAL_GROUP_SELECT', 'CARD_MANAGEMENT', 'NFC_READ', 'NFC_FORMAT'),
  ...plain('INITIALIZE_USER_SELECT', 'INITIALIZE_USER_SEARCH_SELECT', 'PERSONALIZE_USER_SELECT', 'PERSONALIZE_USER_SEARCH_SELECT'),
  { anchor: 'USER_REGISTRATION', with: { group: 'members' } },
  { anchor: 'USER_PROFILE', with: member('ben') },
  { anchor: 'NFC_INITIALIZE', from: 'CARD_MANAGEMENT', steps: [/^Initialize\s*Prepare/] },
  { anchor: 'NFC_PERSONALIZE', from: 'PERSONALIZE_USER_SEARCH_SELECT', steps: [/^Ben Okafor/] },
  { anchor: 'INITIALIZE_FOR_USER', from: 'USER_PROFILE', with: member('shop'), steps: ['Initialize & Personalize NFC card'] },
  { anchor: 'PERSONALIZE_OPERATOR_SEARCH_SELECT', with: member('shop') },
  { anchor: 'NFC_FINISH_INITIALIZE', from: 'USER_PROFILE', with: member('shop'), steps: ['Initialize & Personalize NFC card', /^Personalize for Corner/] },
  { anchor: 'PERSONALIZE_FOR_USER', from: 'PERSONALIZE_USER_SEARCH_SELECT', steps: [/^Corner Bakery/] },
  { anchor: 'RECORD_USER_SEARCH', from: 'USER_PROFILE', with: member('ben'), steps: [/^Repair requests/] },
];

// biome-ignore format: one stop to a line
const ADMINISTRATION: readonly Stop[] = [
  ...plain('HOME', 'MESSAGES', 'EDIT_MESSAGE', 'USER_CONFIGURATION', 'INITIALIZE_CARD'),
  { anchor: 'RECORD_SYSTEM_TILED', from: 'HOME', steps: [/^Handover notes/] },
  { anchor: 'USER_PROFILE', with: member('longname') },
  { anchor: 'EDIT_USER', with: member('ben') },
  { anchor: 'RECORD_USER_TILED', from: 'USER_PROFILE', with: member('demo'), steps: [/^Solar readings/] },
  { anchor: 'RECORD_SYSTEM_SEARCH', from: 'HOME', steps: [/^Board decisions/] },
];

// biome-ignore format: one stop to a line
const COUNTER: readonly Stop[] = [
  ...plain('HOME', 'POS_INFORMATION', 'RECEIVE_PAYMENT', 'TRANSACTIONS', 'REDEEM_VOUCHER', 'TOPUP_VOUCHER'),
  ...plain('VOUCHER_USER_TRANSACTION_SEARCH'),
  { anchor: 'TRANSACTION_SEARCH', from: 'TRANSACTIONS', steps: [/^Received this month/] },
  { anchor: 'PAYMENT_PAYER_SELECT', from: 'RECEIVE_PAYMENT', steps: [amount, 'Next (select payer)'] },
  { anchor: 'CONFIRM_RECEIVE_PAYMENT', from: 'RECEIVE_PAYMENT', steps: [amount, 'Next (select payer)', fill('Login name', 'ben'), 'Next'] },
  { anchor: 'CONFIRM_REDEEM_VOUCHER', with: { token: CODES.giftCard } },
  { anchor: 'PREVIEW_REDEEM_VOUCHER', from: 'CONFIRM_REDEEM_VOUCHER', with: { token: CODES.giftCard }, steps: [amount, 'Next'] },
  { anchor: 'CONFIRM_TOPUP_VOUCHER', with: { token: CODES.blankGiftCard } },
  { anchor: 'PREVIEW_TOPUP_VOUCHER', from: 'CONFIRM_TOPUP_VOUCHER', with: { token: CODES.giftCard }, steps: [amount, 'Next'] },
];

// biome-ignore format: one stop to a line
const SHOPKEEPING: readonly Stop[] = [
  ...plain('HOME', 'POS_ASSIGN', 'PAYMENT_PAYER_USER_SELECT', 'PAYMENT_PAYER_CONTACT_SELECT'),
  { anchor: 'FINISH_RECEIVE_PAYMENT', from: 'PAYMENT_PAYER_USER_SELECT', with: { paymentMode: 'RECEIVE' }, steps: [/^Ben Okafor/] },
];

// biome-ignore format: one stop to a line
const GUEST: readonly Stop[] = [
  ...plain('WELCOME', 'LOGIN', 'FORGOT_PASSWORD_REQUEST', 'PUBLIC_INITIAL_GROUP_SELECT', 'GUEST_CONFIGURATION'),
  { anchor: 'PUBLIC_REGISTRATION', with: { group: 'members' } },
  { anchor: 'CHANGE_FORGOTTEN_PASSWORD', with: { username: 'demo' } },
  { anchor: 'QUICK_PAYMENT', with: { url: 'pay?to=ben&amount=5' } },
  { anchor: 'CHANGE_EXPIRED_PASSWORD', from: 'LOGIN', steps: [(app) => app.logIn('tomas')] },
  { anchor: 'PENDING_AGREEMENTS', from: 'HELP', steps: [(app) => app.logIn('zoe')] },
];

/**
 * The phone of most tours; those of the broker and the administrator name `android` instead.
 */
const phone = 'ios';

/** Together, the tours visit every page of the application. Each starts as somebody who may see its pages. */
export const TOURS = {
  banking: { start: { as: 'demo', phone }, stops: BANKING },
  community: { start: { as: 'demo', phone }, stops: COMMUNITY },
  ownAffairs: { start: { as: 'demo', phone }, stops: OWN_AFFAIRS },
  broker: { start: { as: 'broker', phone: 'android' }, stops: BROKERING },
  administrator: { start: { as: 'admin', phone: 'android' }, stops: ADMINISTRATION },
  shop: { start: { as: 'shop', phone }, stops: SHOPKEEPING },
  pointOfSale: { start: { pointOfSale: 'shop-pos', phone }, stops: COUNTER },
  guest: { start: { phone }, stops: GUEST },
} as const satisfies Record<string, Tour>;

/** Stops that end with something open over the page, such as a dialog, or in place of the page's form. */
export const POPUPS: Tour = {
  start: { as: 'demo', phone },
  // biome-ignore format: one stop to a line
  stops: [
    { anchor: 'EDIT_ADDRESS', with: { userId: 'self' }, steps: [(app) => app.tap(app.field('Country'))] },
    { anchor: 'EDIT_CONTACT', steps: [(app) => app.tap(app.field(/Select user/)), (app) => app.page.keyboard.insertText('hugo'), (app) => app.see('Hugo Lefèvre')] },
    { anchor: 'SHOPPING_CART_ITEMS', with: cart, steps: ['(Change)'] },
    { anchor: 'EDIT_AD_INTEREST', from: 'AD_INTERESTS', steps: [/^Sheet music/, (app) => app.tap(app.button('Remove').last()), (app) => app.popup.waitFor()] },
    { anchor: 'DIRECTORY', steps: [(app) => app.pins.first().dispatchEvent('click'), (app) => app.page.locator('.infoWindowForm').waitFor()] },
    { anchor: 'CONFIRM_PAYMENT', from: 'MAKE_PAYMENT', with: member('ben'), steps: [amount, 'Make payment', 'Next'] },
  ],
};

/**
 * Settles the three forms of `with`: a function is called, an object is returned as it is, and a
 * missing one becomes `{}`. Calling it isn't free of effects, since functions such as `cart` or
 * `fewPayees` change the server. `visit` calls it too, so calling both for one stop prepares the
 * data twice.
 */
export function parametersOf(app: App, stop: Stop): Values {
  return typeof stop.with === 'function' ? stop.with(app) : (stop.with ?? {});
}

/** Opens the stop's page, and waits until it is shown. */
export async function visit(app: App, stop: Stop): Promise<void> {
  // A stop that has only an anchor opens that page, takes no steps and waits for the same page.
  // The default of `from` reads `anchor`, which must therefore be unpacked before it.
  const { anchor, from = anchor, steps = [] } = stop;
  // The parameters are worked out before the page opens, so carts, limits and phones are ready on
  // the server when the page asks for them.
  await app.open(from, parametersOf(app, stop));
  // One after the other, since a step acts on the page that the previous one left. For
  // `CONFIRM_PAYMENT` in the banking tour, `MAKE_PAYMENT` opens for `longname`, 12.50 is typed,
  // and then the button "Make payment" or "Next" is tapped.
  for (const step of steps) {
    await (typeof step === 'function' ? step(app) : app.tap(step));
    // No anchor is passed here, because a stop doesn't name the pages that it passes through.
    await app.until();
  }
  // Only this wait names the target, so a visit whose steps end on some other page doesn't count
  // as arrived.
  await app.until(anchor);
}

/** In ms; a tour is as long as many journeys. */
export const TOUR_TIMEOUT = 300_000;

/*
 * Turns the actions of the home menu, and things that the server defines, into menu entries and
 * buttons. One table holds the translation key and the icon of each action, and the type of the
 * action names is derived from it, so the two can't drift apart. The link functions wrap an anchor
 * and its parameters into a target and hand it to the matching action function, which builds the
 * entry.
 */
import { CssClassPrefix } from '@/client/model/CssClassPrefix';
import { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { ParameterValues } from '@/client/model/Parameters';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { MenuAction, type MenuTarget, toTapHandler } from '@/client/widgets/buttons/MenuAction';
import type { Entity } from '@/rest/model/common/Entity';
import { toCamelCase } from '@/utils/MobileUtils';

/**
 * `as const` keeps the exact keys, while `satisfies` checks that each row is a pair of a
 * translation key and an icon. A new row is enough to make an action known to the type and the
 * functions below. The name of a row also goes into the CSS class of its entry, so renaming one
 * breaks the themes that refer to it.
 */
const ACTIONS = {
  ACCOUNT: ['HOME.account', Icon.MENU_ACCOUNTS],
  ACCOUNTS: ['HOME.accounts', Icon.MENU_ACCOUNTS],
  AGREEMENTS: ['HOME.agreements', Icon.AGREEMENTS],
  CARD_MANAGEMENT: ['HOME.cardManagement', Icon.CARD_MANAGEMENT],
  CONTACTS: ['HOME.contacts', Icon.MENU_CONTACTS],
  DIRECTORY: ['HOME.directory', Icon.MENU_MAP],
  DOCUMENTS: ['HOME.documents', Icon.PAGE],
  EXTERNAL_PAYMENTS: ['HOME.externalPayments', Icon.EXTERNAL_PAYMENT],
  SCHEDULED_PAYMENTS: ['HOME.scheduledPayments', Icon.CALENDAR],
  FEEDBACKS: ['HOME.feedbacks', Icon.FEEDBACK],
  HELP: ['HOME.help', Icon.MENU_HELP],
  MARKETPLACE: ['HOME.marketplace', Icon.MARKETPLACE],
  MY_ADVERTISEMENTS: ['HOME.myAdvertisements', Icon.MY_ADVERTISEMENTS],
  AD_QUESTIONS: ['HOME.adQuestions', Icon.QUESTIONS],
  AD_INTERESTS: ['HOME.adInterests', Icon.STAR_OUTLINE],
  MY_PURCHASES: ['HOME.myPurchases', Icon.PURCHASES],
  PAYMENT: ['HOME.payment', Icon.MENU_PAYMENT],
  PAYMENT_REQUESTS: ['HOME.paymentRequests', Icon.MENU_PAYMENT_REQUEST],
  PERSONALIZE_CARD: ['HOME.personalizeCard', Icon.CARD_MANAGEMENT],
  POS_INFORMATION: ['HOME.posInformation', Icon.MENU_POS_INFORMATION],
  RECEIVE_PAYMENT: ['HOME.receivePayment', Icon.MENU_RECEIVE_PAYMENT],
  RECEIVE_QR_PAYMENT: ['HOME.receiveQrPayment', Icon.TICKET],
  REDEEM_VOUCHER: ['HOME.redeemVoucher', Icon.MENU_REDEEM_VOUCHER],
  REFERENCES: ['HOME.references', Icon.REFERENCES],
  REGISTER_USER: ['HOME.registerUser', Icon.MENU_REGISTER],
  SEARCH_USERS: ['HOME.searchUsers', Icon.MENU_USERS],
  SEND_INVITE: ['HOME.sendInvite', Icon.MENU_SEND_INVITE],
  SHOW_QR_CODE: ['HOME.showQrCode', Icon.MENU_QR],
  TICKETS: ['HOME.tickets', Icon.TICKETS],
  TRANSACTIONS: ['HOME.transactions', Icon.TRANSACTIONS],
  VOUCHERS: ['HOME.vouchers', Icon.MENU_VOUCHERS],
  VIEW_PROFILE: ['HOME.viewProfile', Icon.VIEW_PROFILE],
  EDIT_PROFILE: ['HOME.editProfile', Icon.PROFILE],
  NOTIFICATIONS: ['HOME.notifications', Icon.NOTIFICATION],
  SCAN_QR: ['HOME.scanQr', Icon.MENU_QR],
  SHOPPING_CART: ['HOME.shoppingCart', Icon.SHOPPING_CART],
  MESSAGES: ['HOME.messages', Icon.ENVELOPE],
  SETTINGS: ['HOME.settings', Icon.MENU_CONFIGURATION],
  VIEW_OPEN: ['VOUCHERS.viewOpen', Icon.OPEN_VOUCHERS],
  VIEW_REDEEMED: ['VOUCHERS.viewRedeemed', Icon.REDEEMED_VOUCHERS],
  VIEW_VOUCHERS: ['VOUCHERS.viewVouchers', Icon.VOUCHERS],
  BUY_VOUCHERS: ['VOUCHERS.buyVouchers', Icon.BUY_VOUCHER],
  SEND_VOUCHER: ['VOUCHERS.sendVoucher', Icon.ENVELOPE],
  TOPUP_VOUCHER: ['VOUCHERS.topupVoucher', Icon.MENU_TOPUP_VOUCHER],
  VOUCHER_REDEEMS: ['VOUCHERS.voucherRedeems', Icon.MENU_VOUCHER_TRANSACTIONS],
  VOUCHER_TRANSACTIONS: ['VOUCHERS.voucherTransactions', Icon.MENU_VOUCHER_TRANSACTIONS],
} as const satisfies Readonly<Record<string, readonly [label: PlainKey, Icon]>>;

/**
 * Shares its name with the object below: TypeScript keeps types and values apart, so one import
 * brings both.
 */
export type HomePageAction = keyof typeof ACTIONS;

/** The menu entry of something that the server defines, such as a custom operation. */
interface EntityEntry {
  /**
   * Used twice: with the entity's name and id for the entry's own class, and alone for the class
   * of the whole group.
   */
  readonly prefix: CssClassPrefix;
  readonly entity: Entity;
  /**
   * Must be passed even if it is undefined; the entry then gets an empty text.
   */
  readonly text: string | undefined;
  readonly icon: string;
}

/** Makes the entries of the home menu. Their class names let a theme style or hide them. */
export const HomePageAction = {
  // The table holds keys rather than texts, so the translation is looked up at each call and not
  // when the module loads.
  getLabel: (action: HomePageAction): string => message(ACTIONS[action][0]),

  // The class comes from the action's name and not from its label, so it doesn't depend on the
  // language. For VIEW_OPEN, the label is the translation of "VOUCHERS.viewOpen" and the icon is
  // `Icon.OPEN_VOUCHERS`.
  createMenuAction(action: HomePageAction, target: MenuTarget): MenuAction {
    return new MenuAction({
      styleName: CssClassPrefix.getCssClass(CssClassPrefix.MENU_ACTION, toCamelCase(action)),
      text: HomePageAction.getLabel(action),
      icon: ACTIONS[action][1],
      action: target,
    });
  },

  createMenuLink(action: HomePageAction, anchor: MobilePageAnchor, parameters?: ParameterValues): MenuAction {
    return HomePageAction.createMenuAction(action, { anchor, parameters });
  },

  createEntityAction({ prefix, entity, text = '', icon }: EntityEntry, target: MenuTarget): MenuAction {
    const own = CssClassPrefix.getCssClass(prefix, entity.internalName, entity.id);
    return new MenuAction({
      styleName: `${own} ${CssClassPrefix.getCssClass(prefix)}`,
      text,
      icon,
      action: target,
    });
  },

  // The parameters are required here, unlike in `createMenuLink`. Nothing adds the entity's id to
  // them: the caller has to put in what the page needs to find the entity.
  createEntityLink(entry: EntityEntry, anchor: MobilePageAnchor, parameters: ParameterValues): MenuAction {
    return HomePageAction.createEntityAction(entry, { anchor, parameters });
  },

  /** Makes a button for the menu of another page, with the text and icon that the action has in the home menu. */
  createActionButton(action: HomePageAction, description: PlainKey, target: MenuTarget): ActionButton {
    // The button gets the key itself, but the description already translated. It also needs a
    // function to call on a tap, whereas a `MenuAction` takes the target as it is.
    const [key, icon] = ACTIONS[action];
    return new ActionButton({ icon, key, description: message(description), onTap: toTapHandler(target) });
  },
};

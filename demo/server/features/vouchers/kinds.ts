/*
 * Defines the kinds of vouchers that the bank offers, each with the rules that buying and
 * redeeming follow. A helper gives a kind its names, picture and usual settings, and the entries
 * of the list add or replace what differs. Optional rules are left out where they don't apply, and
 * the code that reads them supplies the default.
 */
import type { CustomField } from '@/rest/model/common/CustomField';
import type { Entity } from '@/rest/model/common/Entity';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { VoucherGiftEnum, VoucherPinOnActivationEnum, WeekDayEnum } from '@/rest/model/enums';
import type { VoucherCategory } from '@/rest/model/vouchers/Voucher';
import type { Bank } from '../../bank/Bank';
import { defineField } from '../../bank/customFields';
import type { Member } from '../../bank/Members';
import { drawEmblem, type Emblem } from '../../town/pictures';

/** A type of vouchers, with the rules that the administration has set. */
export interface VoucherKind extends Entity {
  readonly id: string;
  readonly title: string;
  readonly description: string;
  readonly image?: StoredFile;
  readonly category?: VoucherCategory;
  /**
   * The type of the member's account that pays for a voucher, and of the system's account that keeps the money until
   * the voucher is redeemed.
   */
  readonly accounts: readonly [member: string, system: string];
  /**
   * The lowest and highest price of one voucher, as decimal text. Equal ends mean a fixed price.
   */
  readonly range: readonly [min: string, max: string];
  /**
   * Whether a bought voucher is a gift: 'choose' leaves it to the buyer. Sent vouchers are gifts
   * in any case.
   */
  readonly gift: VoucherGiftEnum;
  /**
   * The limit for one purchase. If absent, up to 100 can be bought at once.
   */
  readonly maxPerBuy?: number;
  /**
   * If set, the shop names the amount to redeem. Otherwise the whole balance is redeemed at once.
   */
  readonly isPartial?: boolean;
  readonly hasPin?: boolean;
  /**
   * Since 4.15, this also moves the question for the PIN from the first step of redeeming to the
   * preview.
   */
  readonly hasPreview?: boolean;
  /** How a voucher gets its PIN when it is activated. Absent for vouchers that can't be topped up. */
  readonly pinOnActivation?: VoucherPinOnActivationEnum;
  readonly fixedTopUp?: string;
  /**
   * Days from the purchase until the voucher can be redeemed. If absent, it can be redeemed on the
   * same day.
   */
  readonly waitingDays?: number;
  /**
   * The days on which shops can redeem the voucher; without a list each day will do.
   */
  readonly weekDays?: readonly WeekDayEnum[];
  /** The shops that accept the vouchers; without a list all shops do. */
  readonly redeemers?: readonly Member[];
  /**
   * Fields that belong to a payment, asked for when buying and again when redeeming.
   */
  readonly paymentFields?: readonly CustomField[];
  /**
   * Fields that belong to the voucher itself, asked for once, when it is bought.
   */
  readonly voucherFields?: readonly CustomField[];
}

/**
 * The members must exist before this runs, because the kinds refer to their shops as objects, and
 * redeeming compares these by identity.
 */
export function createKinds(bank: Bank): VoucherKind[] {
  const picture = (name: string, emblem: Emblem) =>
    bank.images.add(`${name}.svg`, drawEmblem(name, emblem)).view;

  // The common base of a kind. It must be spread first in an entry, so that later settings win:
  // the gift card replaces gift, and the helping hand replaces accounts. With "as const", accounts
  // stays a pair and gift keeps its literal type, as VoucherKind demands.
  const kind = (key: string, title: string, description: string, emblem?: Emblem) =>
    ({
      ...bank.named(key, title),
      title,
      description,
      image: emblem && picture(key, emblem),
      accounts: ['main', 'fund'],
      gift: 'always',
    }) as const;
  const shops = (...names: string[]) => names.map((name) => bank.members.get(name));
  // Each category is created once and shared by its kinds, so that a list of categories can drop
  // duplicates by identity.
  const food = { ...bank.named('food', 'Food and drink'), image: picture('food', 'basket') };
  const gifts = { ...bank.named('gifts', 'Gifts'), image: picture('gifts', 'flower') };
  const occasions = { birthday: 'Birthday', thanks: 'Thank you', welcome: 'Welcome to town' };
  // The kinds differ on purpose in their rules: the breakfast has a fixed price, the bicycle check
  // is tied to weekdays, the book token has to wait two days, and the helping hand is paid from
  // another pair of accounts.
  return [
    {
      ...kind('giftCard', 'Riverside gift card', 'Good in every shop in town.', 'house'),
      category: gifts,
      range: ['5.00', '200.00'],
      gift: 'choose',
      maxPerBuy: 5,
      isPartial: true,
      hasPin: true,
      hasPreview: true,
      pinOnActivation: 'input',
      voucherFields: [defineField(bank, 'occasion', 'Occasion', 'singleSelection', { choices: occasions })],
    },
    {
      ...kind('bookToken', 'Book token', 'For new and second-hand books.', 'book'),
      category: gifts,
      range: ['10.00', '50.00'],
      maxPerBuy: 10,
      waitingDays: 2,
      redeemers: shops('books'),
    },
    {
      ...kind('breakfast', 'Café breakfast', 'Coffee, juice and fresh bread for one.', 'cup'),
      category: food,
      range: ['12.00', '12.00'],
      gift: 'never',
      maxPerBuy: 1,
      hasPreview: true,
      redeemers: shops('cafe', 'shop'),
    },
    {
      ...kind('breadCard', 'Bread card', 'Pay once, and pick up your loaves without a purse.', 'bread'),
      category: food,
      range: ['5.00', '100.00'],
      isPartial: true,
      pinOnActivation: 'none',
      fixedTopUp: '20.00',
      redeemers: shops('shop'),
      paymentFields: [defineField(bank, 'reference', 'Reference')],
    },
    {
      ...kind('bicycleCheck', 'Bicycle check', 'Brakes, gears and lights looked over.', 'bicycle'),
      range: ['25.00', '25.00'],
      maxPerBuy: 3,
      weekDays: ['mon', 'fri'],
      redeemers: shops('bikes'),
    },
    {
      ...kind('helpingHand', 'A helping hand', 'Hours of help in house and garden.'),
      accounts: ['time', 'pool'],
      range: ['1.00', '8.00'],
      maxPerBuy: 1,
      isPartial: true,
    },
  ];
}

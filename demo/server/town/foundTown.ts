/*
 * Fills an empty bank with a town: groups, profile fields, neighbours, shops, staff, accounts and
 * past payments. Everybody passes through settle, which makes up the address, phone and
 * registration date from dice seeded with the username, so these details don't depend on who else
 * lives there. The steps of foundTown build on each other: groups must exist before members join
 * them, shops before the staff that works for them, and accounts before the history that pays from
 * them.
 */
import { randomUUID } from 'node:crypto';
import type { GroupKind } from '@/rest/model/enums';
import type { Bank } from '../bank/Bank';
import { defineField } from '../bank/customFields';
import { daysAgo } from '../bank/dates';
import type { Member, MemberAddress, MemberPhone, NewMember } from '../bank/Members';
import { isShop } from '../bank/rights';
import type { Content } from '../http/Reply';
import { Dice } from './Dice';
import { HISTORY_DAYS, writeHistory } from './history';
import { openLedger } from './openLedger';
import { NEIGHBOURS, SHOPS, STREETS, TOWN_CENTRE } from './people';
import { drawEmblem, drawLandscape, drawPortrait, drawShopFront } from './pictures';

/**
 * Internal name, shown name and kind. The functions below look groups up by the internal name.
 */
const GROUPS: readonly (readonly [string, string, GroupKind])[] = [
  ['members', 'Members', 'memberGroup'],
  ['shops', 'Shops', 'memberGroup'],
  ['brokers', 'Brokers', 'brokerGroup'],
  ['administrators', 'Administrators', 'adminGroup'],
];

/**
 * The key is stored as the member's district, the label as the neighbourhood in the address.
 */
const DISTRICTS = { oldTown: 'Old Town', harbour: 'Harbour', millside: 'Millside', orchards: 'The Orchards' };

/** Riverside: its people and shops, their accounts, and what they paid each other. */
export function foundTown(bank: Bank): void {
  const { members } = bank;
  for (const [internalName, name, kind] of GROUPS)
    members.groups.push({ ...bank.named(internalName, name), kind });
  members.fields.push(
    defineField(bank, 'about', 'About', 'text'),
    defineField(bank, 'district', 'District', 'singleSelection', { choices: DISTRICTS }),
    defineField(bank, 'website', 'Website', 'url'),
  );
  openLedger(bank);
  settleNeighbours(bank);
  settleShops(bank);
  settleStaff(bank);
  if (bank.settings.hasTroublemakers) settleTroublemakers(bank);
  // Comes after everybody has settled and before the history, which needs the accounts.
  for (const member of members.listed()) bank.ledger.openAccounts(member);
  writeHistory(bank);
}

function settleNeighbours(bank: Bank): void {
  const group = bank.members.group('members');
  for (const [index, [username, name, haircut, about]] of NEIGHBOURS.entries()) {
    // Some members have no picture.
    const pictures = index % 9 === 8 ? [] : [drawPortrait(name, haircut)];
    if (username === 'demo') pictures.push(drawLandscape('river'), drawLandscape('hills'));
    settle(bank, { username, name, group, confirmation: 'password', customValues: { about } }, pictures);
  }
}

function settleShops(bank: Bank): void {
  const group = bank.members.group('shops');
  for (const { username, name, emblem, about } of SHOPS) {
    const customValues = { about, website: `https://${username}.example.org` };
    // The emblem comes first and so becomes the shop's first picture.
    const pictures = [drawEmblem(name, emblem), drawShopFront(name, emblem)];
    // A shop thus has two phones: the mobile from settle, then the one at the counter.
    settle(bank, { username, name, group, customValues }, pictures).phones.push(newPhone(bank, 'landLine'));
  }
}

function settleStaff(bank: Bank): void {
  const { members } = bank;
  const employ = (given: NewMember) => settle(bank, given, [drawPortrait(given.name, 'bob')]);
  // Needs settleShops to have run. The operator gets this shop as employer and shares its group.
  const shop = members.get('shop');
  employ({
    username: 'admin',
    name: 'Avery Stone',
    role: 'administrator',
    group: members.group('administrators'),
  });
  employ({ username: 'operator', name: 'Olga Winter', role: 'operator', group: shop.group, employer: shop });
  const broker = employ({
    username: 'broker',
    name: 'Bridget Shaw',
    role: 'broker',
    group: members.group('brokers'),
  });
  for (const username of ['ben', 'anna', 'carla', 'felix', 'shop', 'cafe'])
    members.get(username).broker = broker;
}

/** Members whose names try to break pages. Nobody knows their passwords. */
function settleTroublemakers(bank: Bank): void {
  const group = bank.members.group('members');
  // One name is markup that would run a script if a page didn't escape it. The other has exactly
  // 100 letters without a space: 13, then "steinhausen" seven times, then its first ten letters.
  const names = {
    markup: '<img src=x onerror=alert(1)>',
    longname: 'Wolfeschlegel'.padEnd(100, 'steinhausen'),
  };
  for (const [username, name] of Object.entries(names)) {
    settle(bank, { username, name, group, password: randomUUID(), customValues: { about: name } }, []);
  }
}

function settle(bank: Bank, given: NewMember, pictures: readonly Content[]): Member {
  // The order of the draws matters: one more draw in the middle changes all that follow for every
  // member.
  const dice = new Dice(given.username);
  const [district, neighborhood] = dice.pick(Object.entries(DISTRICTS));
  // At least 1101 and at most 1500 days ago, so everybody had joined before the first payment,
  // 1100 days ago. The district is set after the given values and wins over them.
  const member = bank.members.add({
    ...given,
    registered: daysAgo(HISTORY_DAYS + dice.between(1, 400), 10),
    addresses: [
      {
        ...newAddress(bank, dice),
        name: isShop(given) ? 'Shop' : 'Home',
        neighborhood,
      },
    ],
    phones: [newPhone(bank, 'mobile')],
    customValues: { ...given.customValues, district },
  });
  // Done after adding, because each picture is stored with the member it belongs to. Numbers in
  // the file names start at 1.
  member.images = pictures.map((picture, index) =>
    bank.images.add(`${given.username}-${index + 1}.svg`, picture, member),
  );
  return member;
}

function newAddress(bank: Bank, dice: Dice): MemberAddress {
  // The spread is in ten-thousandths of a degree: 160 moves a home by up to 0.016 degrees either
  // way. Rounding removes the long tails of floating-point sums.
  const near = (degrees: number, spread: number) =>
    Number((degrees + dice.between(-spread, spread) / 10_000).toFixed(4));
  return {
    id: bank.nextId(),
    addressLine1: `${dice.between(1, 84)} ${dice.pick(STREETS)}`,
    zip: String(dice.between(7411, 7429)),
    city: 'Riverside',
    country: 'NL',
    location: { latitude: near(TOWN_CENTRE.latitude, 160), longitude: near(TOWN_CENTRE.longitude, 260) },
  };
}

function newPhone(bank: Bank, kind: MemberPhone['kind']): MemberPhone {
  // Built from the number of members so far: with 12 of them the line is 0112.
  const line = String(100 + bank.members.all.length).padStart(4, '0');
  return kind === 'mobile'
    ? { id: bank.nextId(), kind, name: 'Mobile', number: `+31 6 5550 ${line}`, verified: true }
    : { id: bank.nextId(), kind, name: 'Counter', number: `+31 55 555 ${line}`, verified: false };
}

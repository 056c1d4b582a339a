import { expect, test } from 'vitest';
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { journey, type StartOptions } from './journey';
import { findBarriers, findNameless, findOverflow, findPasswordBoxes, untilStill } from './journey/inspect';
import { POPUPS, TOUR_TIMEOUT, TOURS, visit } from './journey/tour';

const { start } = journey();

test('the tours leave no page out', () => {
  const visited = Object.values(TOURS).flatMap(({ stops }) => stops.map(({ anchor }) => anchor));
  // These pages hold only a loading sign and a notice, and are covered by the tests of the start.
  visited.push('LOAD_GENERAL_DATA', 'INFORMATION');
  // This page opens the next one at once if members have only one type of card, so the tour can't stop at it.
  visited.push('INITIALIZE_PERSONALIZE_CARD');
  expect(Object.values(MobilePageAnchor).filter((anchor) => !visited.includes(anchor))).toEqual([]);
});

/** The tours with the largest text or a dark theme. The other tours show each kind of page in the usual look. */
const LOOKS: Record<string, StartOptions['look']> = {
  community: 'large',
  ownAffairs: 'large',
  pointOfSale: 'dark',
  shop: 'dark',
  popups: 'dark',
};

/** What browsers may fill in and save: a wrong login name here would be sent, or would replace another member's login. */
const PASSWORDS: Record<string, readonly string[]> = {
  ownAffairs: [
    'PIN_CONFIGURATION: Password: current-password of "demo"',
    'CHANGE_PASSWORD: Old password: current-password of "demo"',
    'CHANGE_PASSWORD: New password: new-password of "demo"',
    'CHANGE_PASSWORD: Confirm new password: new-password of "demo"',
    'DISABLE_PHONE_FOR_SMS: Password: current-password of "demo"',
    'DISABLE_TRUSTED_DEVICE: Password: current-password of "demo"',
  ],
  broker: [
    'USER_REGISTRATION: Enter Password: one-time-code of "-"',
    'USER_REGISTRATION: Enter confirmation for Password: one-time-code of "-"',
  ],
  shop: ['POS_ASSIGN: Verification code: one-time-code of "-"'],
  pointOfSale: [
    'CONFIRM_TOPUP_VOUCHER: Voucher PIN: one-time-code of "-"',
    'CONFIRM_TOPUP_VOUCHER: Confirm PIN: one-time-code of "-"',
  ],
  guest: [
    'LOGIN: Password: current-password of User',
    'PUBLIC_REGISTRATION: Enter Password: new-password of Login name',
    'PUBLIC_REGISTRATION: Enter confirmation for Password: new-password of Login name',
    'QUICK_PAYMENT: Password: current-password of User',
    'CHANGE_EXPIRED_PASSWORD: New password: new-password of "tomas"',
    'CHANGE_EXPIRED_PASSWORD: Confirm new password: new-password of "tomas"',
  ],
  popups: ['CONFIRM_PAYMENT: Enter Password here: current-password of "demo"'],
};

test.each(Object.entries({ ...TOURS, popups: POPUPS }))(
  'every page fits the smallest phone and has no barrier: %s',
  async (name, tour) => {
    const app = await start({ ...tour.start, width: 320, look: LOOKS[name] });
    const findings: string[] = [];
    const passwords: string[] = [];
    for (const [index, stop] of tour.stops.entries()) {
      await visit(app, stop);
      await untilStill(app);
      const errors = await app.page.locator('.errorNotification:visible').allInnerTexts();
      const found = [await findOverflow(app), await findBarriers(app), await findNameless(app)].flat();
      findings.push(...[...errors, ...found].map((finding) => `${stop.anchor}: ${finding}`));
      passwords.push(...(await findPasswordBoxes(app)).map((box) => `${stop.anchor}: ${box}`));
      await app.screenshot(`${name}-${String(index).padStart(2, '0')}-${stop.anchor}`);
    }
    expect(findings).toEqual([]);
    expect(passwords).toEqual(PASSWORDS[name] ?? []);
  },
  TOUR_TIMEOUT,
);

/*
 * Defines two wizards for members as plain data that Execution walks through. Each step names its
 * possible successors in ways, and a step without ways is the last. In the market stall, borrowing
 * a table leads from 'stall' over 'mail' and 'deposit' to 'summary', while bringing one's own
 * leads there directly. The names given to ask must match those of the custom fields, and finish
 * turns the collected values into the closing message.
 */
import { Html } from '@/utils/Html';
import type { Bank } from '../../bank/Bank';
import { defineField } from '../../bank/customFields';
import { ask, type Definition } from './Definition';

/** A wizard in the menu, with a choice of steps, a code by mail, an external site and a credential. */
export function defineMarketStall(bank: Bank): Definition {
  const choices = { saturday: 'Saturday', sunday: 'Sunday' };
  // Held in a constant because the summary step refers to this field by its id. There it is
  // read-only, so take leaves it out of the fields that it checks.
  const goods = defineField(bank, 'goods', 'What you sell', 'string', { required: true });
  return {
    wizard: { id: bank.nextId(), internalName: 'marketStall', label: 'Market stall', kind: 'menu' },
    customFields: [
      defineField(bank, 'day', 'Market day', 'singleSelection', {
        choices,
        control: 'radio',
        required: true,
      }),
      goods,
      defineField(bank, 'width', 'Width in metres', 'decimal'),
      defineField(bank, 'wishes', 'Wishes for the warden', 'text'),
    ],
    steps: [
      {
        internalName: 'stall',
        title: 'Your stall',
        kind: 'formFields',
        informationText:
          '<p>Sell your things on <b>Linden Square</b>. Bring a table, or borrow one for a deposit.</p>',
        fields: ask('goods', 'day'),
        ways: { mail: 'Borrow a table', summary: 'Bring my own table' },
      },
      {
        internalName: 'mail',
        title: 'Your e-mail',
        kind: 'emailVerification',
        ways: { deposit: 'Continue' },
      },
      {
        internalName: 'deposit',
        title: 'Deposit',
        kind: 'formFields',
        informationText: 'The deposit of 10 euros is paid by card. You get it back with the table.',
        checkout: 'Deposit for a market table',
        ways: { summary: 'Continue' },
      },
      {
        internalName: 'summary',
        title: 'Book the stall',
        kind: 'formFields',
        fields: [{ kind: 'wizardField', wizardField: goods.id, readOnly: true }, ...ask('width', 'wishes')],
        isConfirmed: true,
      },
    ],
    // The day 'sunday' gives the heading "See you on Sunday!", and any other value gives Saturday.
    // The day itself is required in the first step.
    finish: ({ values: { goods = '', day } }) => ({
      resultType: 'richText',
      resultTitle: 'Stall booked',
      result: Html.format`<h2>See you on ${day === 'sunday' ? choices.sunday : choices.saturday}!</h2>
        <p>Stall 14 on Linden Square is yours for <b>${goods}</b>. The market opens at eight.</p>`.markup,
    }),
  };
}

/** A wizard in the profiles of other users. Its first step can't be repeated. */
export function defineAward(bank: Bank): Definition {
  // After 'nomination' has been left once, its action is 'alreadyExecuted' when the user returns,
  // so the reason stays as first given. 'publication' offers no ways, which makes its action
  // 'finish'.
  return {
    wizard: { id: bank.nextId(), internalName: 'award', label: 'Nominate for the town award', kind: 'user' },
    customFields: [
      defineField(bank, 'reason', 'Reason', 'text', { required: true }),
      defineField(bank, 'isNamed', 'Name me as the nominator', 'boolean'),
    ],
    steps: [
      {
        internalName: 'nomination',
        title: 'Nomination',
        kind: 'formFields',
        // The nominee differs from one execution to the next, so this text can't be part of the
        // fixed step. It is built anew for each view.
        describe: ({ subject }) => ({
          informationText: Html.format`Tell the jury why <b>${subject?.name ?? ''}</b> deserves the award.`
            .markup,
        }),
        fields: ask('reason'),
        runsOnce: true,
        ways: { publication: 'Continue' },
      },
      { internalName: 'publication', title: 'Publication', kind: 'formFields', fields: ask('isNamed') },
    ],
    // The result is plain text, so name and reason are joined without markup. executionView passes
    // the notification on along with the rest of the result.
    finish: ({ subject, values }) => ({
      resultType: 'plainText',
      resultTitle: 'Thank you',
      result: `${subject?.name} is nominated:\n${values.reason}`,
      notificationLevel: 'information',
      notification: 'The jury meets in June.',
    }),
  };
}

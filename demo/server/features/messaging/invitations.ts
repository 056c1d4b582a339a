/*
 * Lets members invite others by e-mail. One route supplies the limit and the suggested texts for
 * the form, the other checks the request and puts one mail for each address into the bank's
 * outbox. Both apply the same role check that is published as a permission.
 */
import { InviteApi } from '@/rest/api/messaging/InviteApi';
import type { Member } from '../../bank/Members';
import type { Feature } from '../../Feature';
import { permit } from '../../http/refusals';
import { isEmail, Validation } from '../../http/Validation';

const MAX_RECIPIENTS = 5;

export const invitations: Feature = (bank, routes) => {
  const mayInvite = ({ role }: Member) => role !== 'operator';
  const subjectOf = ({ name }: Member) => `${name} invites you to join`;

  bank.views.permissions.add((member) => ({ invite: { send: mayInvite(member) } }));

  routes.on(InviteApi.getInviteDataForSend, (_, { member }) => {
    permit(mayInvite(member));
    return {
      maxRecipients: MAX_RECIPIENTS,
      subject: subjectOf(member),
      body: '<p>Hello,</p><p>We pay each other in <b>our own currency</b>, in the shops and among neighbours. Join us: the first year is free.</p>',
    };
  });
  routes.on(InviteApi.sendInvitation, ({ sendInvitation: { toEmails = [], assignBroker } }, { member }) => {
    // Assigning a broker is an extra right: the request is refused if anyone but a broker asks for
    // it.
    permit(mayInvite(member) && (!assignBroker || member.role === 'broker'));
    const validation = new Validation()
      .check(toEmails.length > 0, 'toEmails', 'E-mail is required.')
      .check(
        toEmails.length <= MAX_RECIPIENTS,
        'toEmails',
        `At most ${MAX_RECIPIENTS} addresses are allowed.`,
      );
    // Each address is checked before done() and the sending loop, so one malformed address among
    // five stops all five mails.
    for (const address of toEmails)
      validation.check(isEmail(address), 'toEmails', `${address} is no e-mail address.`);
    validation.done();
    for (const to of toEmails) bank.outbox.send({ medium: 'email', to, text: subjectOf(member) });
  });
};

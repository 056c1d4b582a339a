/*
 * Lets a member who can't log in set a new password in up to three requests. The first sends a
 * secret and stores a recovery under the member, the second returns the security question, and the
 * third checks secret and answer, sets the password and removes the recovery. The later two find
 * the recovery again by its secret through `get`. Servers before 4.13 use a key in a link, later
 * ones a code by e-mail or SMS.
 */
import { randomUUID } from 'node:crypto';
import { AuthApi, type ChangeForgottenPassword } from '@/rest/api/access/AuthApi';
import type { Bank } from '../../bank/Bank';
import { recipientsOf } from '../../bank/Credentials';
import type { Member } from '../../bank/Members';
import type { Feature } from '../../Feature';
import { FOR_GUESTS } from '../../http/Routes';
import { failure, found } from '../../http/refusals';
import { invalid } from '../../http/Validation';
import { Captchas } from '../confirmation/captchas';
import { Passwords } from './passwords';

const MAX_WRONG_ANSWERS = 3;

interface Recovery {
  readonly member: Member;
  /** The code that was sent to the member. Servers before 4.13 send a link with a key instead. */
  readonly secret: string;
  wrongAnswers: number;
}

export class ForgottenPasswords {
  readonly questions = new Map<Member, { readonly question: string; readonly answer: string }>();
  /**
   * There is one recovery for each member, so a new request replaces the former one and its secret
   * stops working.
   */
  readonly running = new Map<Member, Recovery>();

  constructor(private readonly bank: Bank) {
    this.questions.set(bank.members.get('demo'), {
      question: 'What was the name of your first pet?',
      answer: 'Pepper',
    });
  }

  get({ user, code, key }: ChangeForgottenPassword): Recovery {
    // The link names no user, so a key is compared alone. A code counts only together with the
    // member it was sent to.
    const isMeant = ({ member, secret }: Recovery) =>
      this.bank.isOlderThan('4.13')
        ? secret === key
        : secret === code && member === this.bank.members.find(user);
    const recovery = [...this.running.values()].find(isMeant);
    if (!recovery) throw invalid(key ? 'key' : 'code', 'The code is invalid.');
    return recovery;
  }

  checkAnswer(recovery: Recovery, given: string | null | undefined): void {
    const answer = this.questions.get(recovery.member)?.answer;
    // Members without a security question pass. Case and surrounding spaces don't matter, so "
    // pepper" matches "Pepper", while a missing answer counts as wrong.
    if (answer === undefined || answer.toLowerCase() === given?.trim().toLowerCase()) return;
    recovery.wrongAnswers += 1;
    // The first two wrong answers leave the recovery usable. The third removes it, and the reply
    // says so, so that the member has to request a new secret.
    const keyInvalidated = recovery.wrongAnswers >= MAX_WRONG_ANSWERS;
    if (keyInvalidated) this.running.delete(recovery.member);
    throw failure('forgottenPassword', 'invalidSecurityAnswer', { keyInvalidated });
  }
}

export const forgottenPasswords: Feature = (bank, routes) => {
  const [state, passwords, captchas] = [
    bank.use(ForgottenPasswords),
    bank.use(Passwords),
    bank.use(Captchas),
  ];
  const { outbox } = bank;

  bank.views.dataForLogin.add(() => ({
    forgotPasswordMediums: bank.isOlderThan('4.13') ? ['email'] : ['email', 'sms'],
    ...(bank.isOlderThan('4.15')
      ? { forgotPasswordCaptchaProvider: captchas.provider }
      : { forgotPasswordCaptchaInput: { provider: captchas.provider } }),
  }));

  routes.on(
    AuthApi.forgottenPasswordRequest,
    ({ forgottenPasswordRequest: { user, sendMedium, captcha } }) => {
      if (!user) throw invalid('user', 'User is required.');
      captchas.check(captcha, 'captchaResponse');
      const member = found(bank.members.find(user), 'User');
      if (bank.isOlderThan('4.13')) {
        const key = randomUUID();
        state.running.set(member, { member, secret: key, wrongAnswers: 0 });
        outbox.send({
          medium: 'email',
          to: member.email,
          text: `tesmar://forgotPassword?key=${key}`,
          code: key,
        });
        return {};
      }
      const medium = sendMedium ?? 'email';
      const sentTo = recipientsOf(member, medium);
      // The code that was sent is kept as the secret to compare with later.
      const secret = outbox.sendCode(medium, sentTo, 'Your code for a new password');
      state.running.set(member, { member, secret, wrongAnswers: 0 });
      return { sendMedium: medium, sentTo };
    },
    FOR_GUESTS,
  );
  routes.on(
    AuthApi.getDataForChangeForgottenPassword,
    (proof) => ({
      securityQuestion: state.questions.get(state.get(proof).member)?.question,
      passwordType: passwords.loginType,
      generated: bank.isOlderThan('4.15') ? passwords.isLoginGenerated : undefined,
    }),
    FOR_GUESTS,
  );
  routes.on(
    AuthApi.changeForgottenPassword,
    ({ changeForgottenPassword: request }) => {
      const recovery = state.get(request);
      const { member } = recovery;
      // Throws on a wrong answer, so the password below changes only after a right one.
      state.checkAnswer(recovery, request.securityAnswer);
      // With generated passwords, `newPassword` from the request is ignored, and the new one goes
      // out by e-mail even if the code came by SMS.
      if (passwords.isLoginGenerated) {
        const password = passwords.generate(member, passwords.loginType);
        outbox.send({
          medium: 'email',
          to: member.email,
          text: `Your new password: ${password}`,
          code: password,
        });
      } else {
        passwords.choose(member, request.newPassword);
      }
      // Uses up the secret. This comes last, so if setting the password throws, the recovery
      // remains and the member can try again with the same secret.
      state.running.delete(member);
    },
    FOR_GUESTS,
  );
};

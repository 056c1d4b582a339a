/*
 * Serves two kinds of password for a member: the login password, stored on the member, and the
 * telephone code, kept in a map of its own. Passwords.describe works out status and permissions,
 * and the request handlers consult it before they let choose or generate write anything. Because
 * describe is evaluated anew for each request, a written password or code changes what the next
 * request may do.
 */
import { randomInt } from 'node:crypto';
import { PasswordsApi } from '@/rest/api/access/PasswordsApi';
import type { PasswordData, PasswordType } from '@/rest/model/access/PasswordInput';
import { PASSWORD } from '../../bank/Credentials';
import type { Member } from '../../bank/Members';
import { getByKey } from '../../bank/search';
import type { Feature } from '../../Feature';
import { forbidden, permit } from '../../http/refusals';
import { Validation } from '../../http/Validation';

export const MIN_PASSWORD_LENGTH = 4;

const TELEPHONE_CODE: PasswordType = {
  id: '3',
  internalName: 'telephone',
  name: 'Telephone code',
  mode: 'generated',
  description: 'We ask for this code when you call us.',
};

/** The password that members log in with, and a second one that the server generates. */
export class Passwords {
  /**
   * When true, loginType reports the mode 'generated', so describe refuses a chosen login password
   * and offers generating one instead.
   */
  isLoginGenerated = false;
  readonly telephoneCodes = new Map<Member, string>();

  get loginType(): PasswordType {
    return this.isLoginGenerated
      ? { ...PASSWORD, mode: 'generated' }
      : {
          ...PASSWORD,
          description: `Choose at least <b>${MIN_PASSWORD_LENGTH} characters</b> that nobody can guess.`,
        };
  }

  get types(): PasswordType[] {
    return [this.loginType, TELEPHONE_CODE];
  }

  /**
   * The mode and the status together decide the permissions. A member without a telephone code
   * gets 'neverCreated', so generate is true and changeGenerated false; once a code is in the map,
   * the status is 'active' and the two swap. An expired login password also lifts the demand for
   * the old one.
   */
  describe(member: Member, key: string | undefined): Required<PasswordData> {
    const type = getByKey(this.types, key, 'PasswordType');
    const ofCode = this.telephoneCodes.has(member) ? 'active' : 'neverCreated';
    const ofLogin = member.expiredPassword ? 'expired' : 'active';
    const status = type === TELEPHONE_CODE ? ofCode : ofLogin;
    const isGenerated = type.mode === 'generated';
    const permissions = {
      change: !isGenerated,
      generate: isGenerated && status !== 'active',
      changeGenerated: isGenerated && status === 'active',
    };
    return { type, status, permissions, requireOldPasswordForChange: status === 'active' };
  }

  /** Sets the password that the member logs in with. */
  choose(member: Member, password: string | null | undefined): void {
    const validation = new Validation();
    validation.check(
      (password ?? '').length >= MIN_PASSWORD_LENGTH,
      'newPassword',
      `The password needs ${MIN_PASSWORD_LENGTH} characters.`,
    );
    // An expired password can't be chosen again. While it hasn't expired, choosing the same one
    // passes.
    validation.check(
      !member.expiredPassword || password !== member.password,
      'newPassword',
      'This password has expired.',
    );
    validation.done();
    Object.assign(member, { password, expiredPassword: false });
  }

  generate(member: Member, type: PasswordType): string {
    // The upper bound of randomInt is exclusive, so the value runs from 10000000 to 99999999:
    // eight digits, which also satisfies the minimum length in choose.
    const value = String(randomInt(10 ** 7, 10 ** 8));
    // Compared by identity, which works because types hands out the constant itself, whereas
    // loginType builds a new object on each access.
    if (type === TELEPHONE_CODE) this.telephoneCodes.set(member, value);
    else this.choose(member, value);
    return value;
  }
}

export const passwords: Feature = (bank, routes) => {
  const state = bank.use(Passwords);
  const api = PasswordsApi;
  bank.members.get('tomas').expiredPassword = true;
  bank.views.permissions.add(() => ({ passwords: state.types.map(() => ({ change: true })) }));

  routes.on(api.getUserPasswordsListData, ({ user }, { managed, confirmationInput }) => ({
    passwords: state.types.map(({ id }) => state.describe(managed(user), id)),
    confirmationPasswordInput: confirmationInput(),
  }));
  routes.on(api.getUserPasswordsData, ({ user, type }, { managed }) => state.describe(managed(user), type));
  routes.on(
    api.changePassword,
    ({ user, type, changePassword: { oldPassword, newPassword } }, { editable }) => {
      const member = editable(user);
      // Must come before choose, which clears expiredPassword and overwrites the password that the
      // old one is compared with.
      const { permissions, requireOldPasswordForChange } = state.describe(member, type);
      permit(permissions.change === true);
      if (requireOldPasswordForChange && oldPassword !== member.password) throw forbidden('invalidPassword');
      state.choose(member, newPassword);
    },
  );

  // The two routes differ just in the right they need: one creates a first or expired value, the
  // other replaces an active one.
  const generate = (member: Member, key: string, right: 'generate' | 'changeGenerated') => {
    const { type, permissions } = state.describe(member, key);
    permit(permissions[right] === true);
    return state.generate(member, type);
  };
  routes.on(api.generatePassword, ({ type }, { member }) => generate(member, type, 'generate'));
  routes.on(api.changeGenerated, ({ type }, { member }) => generate(member, type, 'changeGenerated'));
};

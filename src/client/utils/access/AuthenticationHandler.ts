import type { FingerprintType } from '@/client/model/access/FingerprintType';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';

/** The field of a login or confirmation form in which the user types a secret. */
export interface CredentialField {
  readonly passwordInput: PasswordInput | null;
  /** Empties everything that was typed. */
  clear(): void;
  focus(): void;
}

/** What the handler needs from the phone's biometric key store. `installStore` sets it. */
export interface SecretStore {
  /** Removes the secret that the server refused, shows a notice, and reports whether the removal succeeded. */
  removeRejectedSecret(
    use: FingerprintType,
    input: PasswordInput | null,
    onFinish: (removed: boolean) => void,
  ): void;
}

interface ReleasedSecret {
  readonly use: FingerprintType;
  readonly onRemoved: ((removed: boolean) => void) | null;
}

let store: SecretStore | null = null;
let field: CredentialField | null = null;
let released: ReleasedSecret | null = null;

/**
 * Knows the credential field on screen, and whether the last submitted secret came from the biometric key store: one
 * that the server refused must not be offered again.
 */
export const AuthenticationHandler = {
  installStore(secretStore: SecretStore): void {
    store = secretStore;
  },

  /** Each credential field calls this when it is built. The logout passes null, so that nothing typed is kept. */
  setField(credentialField: CredentialField | null): void {
    field = credentialField;
  },

  /** Called when the key store has released a secret that is about to be submitted. */
  setBiometricState(use: FingerprintType, onRemoved: ((removed: boolean) => void) | null = null): void {
    released = { use, onRemoved };
  },

  /** Forgets the released secret: called when another page is shown, or another secret is submitted. */
  reset(): void {
    released = null;
  },

  /** Called when the server has refused the secret: the user can type it again at once. */
  clearInput(): void {
    field?.clear();
    field?.focus();
  },

  dropRejectedBiometricSecret(): void {
    const rejected = released;
    if (!rejected) return;
    store?.removeRejectedSecret(rejected.use, field?.passwordInput ?? null, (removed) => {
      // Ignore the outcome if the user has opened another page or submitted another secret meanwhile.
      if (released !== rejected) return;
      released = null;
      rejected.onRemoved?.(removed);
    });
  },
};

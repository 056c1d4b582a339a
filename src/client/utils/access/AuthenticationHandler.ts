import type { FingerprintType } from '@/client/model/access/FingerprintType';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';

/** The field of a login or confirmation form in which the user types a secret. */
export interface CredentialField {
  readonly passwordInput: PasswordInput | null;
  /** Empties everything that was typed. */
  clear(): void;
}

/** What the phone's biometric key store does for the handler; it installs itself here. */
export interface SecretStore {
  /** Takes the secret that the server refused out of the store, says so, and tells whether it's gone. */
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
 * Knows the credential field on screen, and whether the secret that was submitted last came out of the biometric key
 * store: a refused one must not be offered again.
 */
export const AuthenticationHandler = {
  installStore(secretStore: SecretStore): void {
    store = secretStore;
  },

  /** Each credential field calls this when it is built; the logout lets go of the last, and of what was typed there. */
  setField(credentialField: CredentialField | null): void {
    field = credentialField;
  },

  /** The key store released a secret, which is about to be submitted. */
  setBiometricState(use: FingerprintType, onRemoved: ((removed: boolean) => void) | null = null): void {
    released = { use, onRemoved };
  },

  /** Another page stands, or another secret is submitted. */
  reset(): void {
    released = null;
  },

  clearInput(): void {
    field?.clear();
  },

  dropRejectedBiometricSecret(): void {
    const rejected = released;
    if (!rejected) return;
    store?.removeRejectedSecret(rejected.use, field?.passwordInput ?? null, (removed) => {
      // Meanwhile another page may stand, or another secret be on its way.
      if (released !== rejected) return;
      released = null;
      rejected.onRemoved?.(removed);
    });
  },
};

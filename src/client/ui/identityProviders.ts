import { beginProviderVisit, takeProviderVisit } from '@/client/utils/access/providerVisits';
import { shell } from '@/client/utils/shell';
import { toObject } from '@/client/utils/store/values';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import type { IdentityProviderResult } from '@/rest/model/access/IdentityProviderResult';
import type { IdentityProvider } from '@/rest/model/common/MobileData';
import { dropNulls } from '@/utils/Maybe';
import { isWebAddress } from '@/utils/webAddress';
import { openSite } from './openSite';

type Purpose = 'login' | 'registration';

export function createProviderButton(provider: IdentityProvider, onTap: () => void): ActionButton {
  const { name = '', internalName = '', image, ...colors } = provider;
  const button = new ActionButton({
    text: messageHtml('LOGIN.continueWith', name),
    id: `continueWith-${internalName}`,
    isSecondary: true,
    onTap,
  });
  button.applyStyle({ ...colors, image: image?.url ?? '', suffix: internalName.replace(/\s/g, '') });
  return button;
}

/** Opens the provider's site. One result is then accepted from it. */
export function openProvider(purpose: Purpose, provider: IdentityProvider, address = ''): void {
  openProviderSite(address, () =>
    beginProviderVisit(purpose, provider.name || provider.internalName || purpose),
  );
}

/** @param expectResult is called unless the address is refused */
export function openProviderSite(address: string, expectResult: () => void): void {
  if (!isWebAddress(address)) {
    shell().notices.showError(message('LOGIN.error.loginGeneral'));
    return;
  }
  expectResult();
  openSite(address);
}

/**
 * Reads the provider's result from a link. Null when it can't be read, or when this device hasn't sent the user to a
 * provider: anybody can send a link that would log the user in as somebody else.
 */
export function takeProviderResult<Result extends IdentityProviderResult = IdentityProviderResult>(
  purpose: Purpose,
  text: string | null,
): Result | null {
  const name = takeProviderVisit(purpose);
  const result = name === null ? null : parseProviderResult<Result>(text ?? '');
  return result && { ...result, identityProvider: result.identityProvider ?? { name } };
}

/** Reads a provider's result from the text of a link. It can't be trusted, because anybody can write such a link. */
export function parseProviderResult<Result extends IdentityProviderResult>(text: string): Result | null {
  try {
    // The text was decoded when the link was read. If it isn't JSON yet, it was encoded twice.
    return toObject<Result>(
      dropNulls(JSON.parse(text.startsWith('{') ? text : decodeURIComponent(text.replace(/\+/g, ' ')))),
    );
  } catch {
    return null;
  }
}

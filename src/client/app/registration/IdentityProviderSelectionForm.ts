import { createProviderButton } from '@/client/ui/identityProviders';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { createBlock } from '@/client/widgets/core/parts';
import { pageHint } from '@/client/widgets/forms/column';
import type { IdentityProvider } from '@/rest/model/common/MobileData';
import { isBlank } from '@/utils/MobileUtils';

/** The identity providers through which somebody can register. */
export class IdentityProviderSelectionForm extends AbstractWidget {
  /** Public, so that the registration page can add a button that opens the registration form. */
  readonly panel: ActionPanel;

  constructor(
    providers: readonly IdentityProvider[],
    hint: string,
    onSelect: (provider: IdentityProvider) => void,
  ) {
    super();
    this.panel = new ActionPanel(
      ...providers.map((provider) => createProviderButton(provider, () => onSelect(provider))),
    );
    const showsHint = providers.length > 0 && !isBlank(hint);
    this.initWidget(createBlock('', showsHint && pageHint(hint), this.panel));
  }
}

/*
 * Writes addresses into a form as text rows, with optional edit and map buttons above them. The
 * loop handles one address at a time: it starts a box, adds the buttons, then the name, then the
 * rows, and this is also the order on the screen. The callbacks get the address whose button was
 * tapped.
 */
import { Icon } from '@/client/model/Icon';
import { AddressHelper } from '@/client/utils/entities/AddressHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import type { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { Address } from '@/rest/model/users/Address';
import { isBlank } from '@/utils/MobileUtils';

export interface AddressActions {
  /** Adds a button with this icon to each address. */
  readonly edit?: {
    readonly icon: Icon;
    readonly label: string;
    readonly action: (address: Address) => void;
  };
  /** Adds a button that shows the address on the map. It is disabled for addresses without a position. */
  readonly showOnMap?: (address: Address) => void;
}

/** Lists addresses in a form, each in a box of its own. */
export function addAddresses(
  form: FormPanel,
  addresses: readonly Address[] | null | undefined,
  { edit, showOnMap }: AddressActions = {},
): void {
  // A single address without a map button goes unnamed. Two addresses, or one with `showOnMap`,
  // get their names as titles unless these are blank.
  const isNamed = (addresses?.length ?? 0) > 1 || showOnMap;
  for (const [index, address] of (addresses ?? []).entries()) {
    // The first address goes into the box that the form already has, so three addresses start two
    // new boxes.
    if (index > 0) form.startInfoBox();
    const actions = element('div', 'iconActionContainer');
    if (edit) actions.append(createAction('iconAction', edit.icon, edit.label, () => edit.action(address)));
    if (showOnMap) {
      const map = createAction('mapIcon', Icon.LOCATION, message('ADDRESSES.viewMapLocation'), () =>
        showOnMap(address),
      );
      map.disabled = !address.location;
      // The style follows the disabled state set above, so the look and the behavior can't differ.
      map.classList.toggle('mapIcon-disabled', map.disabled);
      actions.append(map);
    }
    // Without `edit` and `showOnMap` the container stays empty, and adding it would leave an empty
    // element in the box.
    if (actions.hasChildNodes()) form.addToInfoBox(actions);
    if (isNamed && !isBlank(address.name))
      form.addTitle(address.name ?? '').classList.add('infoBoxSpace-big');
    for (const { label, value } of AddressHelper.getRows(address)) form.addTextRow(label, value);
  }
}

function createAction(styleName: string, icon: Icon, label: string, action: () => void): HTMLButtonElement {
  const button = glyphButton(styleName, icon, label);
  ComponentEventHelper.addTapHandler(button, action);
  return button;
}

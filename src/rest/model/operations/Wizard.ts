import type { MenuItem } from '@/rest/model/common/MenuItem';
import type { WizardKind } from '@/rest/model/enums';

/** A sequence of steps that the server's administration defined. */
export interface Wizard extends MenuItem {
  readonly label?: string;
  readonly kind?: WizardKind;
}

import type { BasicProfileFieldEnum } from '@/rest/model/enums';

/** How a field of the profile is entered. */
export interface ProfileField {
  readonly field?: BasicProfileFieldEnum;
  readonly example?: string;
  readonly mask?: string;
}

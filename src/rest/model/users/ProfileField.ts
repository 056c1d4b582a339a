import type { BasicProfileFieldEnum } from '@/rest/model/enums';

/** How a part of the profile is entered. */
export interface ProfileField {
  readonly field?: BasicProfileFieldEnum;
  readonly example?: string;
  readonly mask?: string;
}

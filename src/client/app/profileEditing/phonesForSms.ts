import { HandOver } from '@/client/model/HandOver';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { ListedPhone } from '@/rest/model/users/Phone';

/** For `ENABLE_PHONE_FOR_SMS`: those among which the user chooses. */
export const phonesToEnable = new HandOver<readonly ListedPhone[]>();

/** For `DISABLE_PHONE_FOR_SMS`: with what the user confirms. */
export const disablePhoneInput = new HandOver<PasswordInput>();

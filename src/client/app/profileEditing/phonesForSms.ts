import { HandOver } from '@/client/model/HandOver';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { ListedPhone } from '@/rest/model/users/Phone';

/** For `ENABLE_PHONE_FOR_SMS`: the phones from which the user chooses. */
export const phonesToEnable = new HandOver<readonly ListedPhone[]>();

/** For `DISABLE_PHONE_FOR_SMS`: the credential that the user has to enter. */
export const disablePhoneInput = new HandOver<PasswordInput>();

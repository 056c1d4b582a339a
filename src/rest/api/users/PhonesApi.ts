/*
 * Declares the requests for a user's phones, from creation through verification to the use for
 * SMS. Creating a phone, preparing a new one and listing go through `{user}`; the rest address the
 * phone by `{idOrNumber}`.
 */
import { type Edited, object, required, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { CodeVerificationStatusEnum, PhoneKind } from '@/rest/model/enums';
import type { ListedPhone, Phone, PhonesListData } from '@/rest/model/users/Phone';
import type { PhoneData } from '@/rest/model/users/profileEditing';

/**
 * `UserNew` uses this type for both its land line and its mobile phones.
 */
export type PhoneEdit = Edited<Phone & { enabledForSms: boolean; hidden: boolean; verified: boolean }>;

/**
 * Disabling SMS is marked `confirmed` and has a request for its password input, which may come
 * back empty; enabling has neither. `verifyPhone` reports its outcome as a status, so callers must
 * read the result and not take a completed call as a verified phone.
 */
export const PhonesApi = operations('PhonesApi', {
  createPhone: {
    send: 'POST /{user}/phones',
    body: { phoneNew: object<PhoneEdit> },
    confirmed: true,
    result: text,
  },
  deletePhone: { send: 'DELETE /phones/{idOrNumber}', confirmed: true },
  disablePhoneForSms: { send: 'POST /phones/{idOrNumber}/disable-for-sms', confirmed: true },
  enablePhoneForSms: { send: 'POST /phones/{idOrNumber}/enable-for-sms' },
  getPasswordInputForDisablePhoneForSms: {
    send: 'GET /phones/{idOrNumber}/password-for-disable-sms',
    result: object<PasswordInput>,
    mayBeEmpty: true,
  },
  getPhoneDataForEdit: {
    send: 'GET /phones/{idOrNumber}/data-for-edit',
    result: object<PhoneData>,
  },
  getPhoneDataForNew: {
    send: 'GET /{user}/phones/data-for-new',
    query: { type: required(PhoneKind) },
    result: object<PhoneData>,
  },
  getUserPhonesListData: {
    send: 'GET /{user}/phones/list-data',
    result: object<PhonesListData>,
  },
  sendPhoneVerificationCode: { send: 'POST /phones/{idOrNumber}/send-verification-code', result: text },
  updatePhone: { send: 'PUT /phones/{idOrNumber}', body: { phoneEdit: object<PhoneEdit> }, confirmed: true },
  verifyPhone: {
    send: 'POST /phones/{idOrNumber}/verify',
    query: { code: required(text) },
    result: CodeVerificationStatusEnum,
  },
  viewPhone: { send: 'GET /phones/{idOrNumber}', result: object<ListedPhone> },
});

import { object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';

export const FirebaseApi = operations('FirebaseApi', {
  assignFcmToken: { send: 'POST /firebase/fcm-tokens', body: { body: text } },
  deleteFcmToken: {
    send: 'DELETE /firebase/fcm-tokens',
    body: { removeFcmTokenParams: object<{ token: string; users: readonly string[] }> },
  },
  updateFcmTokens: {
    send: 'PUT /firebase/fcm-tokens',
    body: { updateFcmTokenParams: object<{ oldToken: string; newToken: string }> },
  },
});

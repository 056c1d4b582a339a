/** The items that versions before 2.4.1 kept in the local storage, except for the server's data. */
export const SETTING_ITEMS = [
  'principal',
  'principalType',
  'posMode',
  'rootUrl',
  'appUrl',
  'userPrintSettings',
  'lastUsedAccount',
  'paymentFlow',
  'defaultPaymentAmount',
  'quickLogin',
  'disabledFingerprintNotifications',
  'fingerprintPrincipals',
  'storedLoginPasswordType',
  'storedConfirmationPasswordType',
  'fingerprintOwner',
  'accessClientOwner',
  'accessClientPrefix',
  'accessClientValue',
  'currentVersion',
];

/** The keys under which versions before 2.6.0 kept the server's data in the local storage. */
export const DATA_ITEMS = ['lastLogin', 'guestData', 'posData', 'userData'];

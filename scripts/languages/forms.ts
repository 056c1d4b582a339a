import type { BundleForm } from './BundleForm';

/** What the tests expect of the texts of each language except English, by locale. */
export const FORMS: Readonly<Record<string, BundleForm>> = {
  af: {
    letters: 'êëï',
    departures: {
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
    },
  },
  ar: {
    covers: 'fr',
    lacks: ['USERS.publicRegistrationCreatedEmailValidation', 'USERS.registrationDisclaimer'],
    letters: '\\p{Script=Arabic}ـ',
  },
  az: {
    letters: '',
  },
  ca: {
    letters: 'àèéíïòóúüç',
    departures: {
      'GENERAL.error.invalidFingerprintPassword': '{0}',
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n\n\n',
    },
  },
  cs: {
    covers: 'fr',
    letters: 'áčďéěíňóřšťúůýž',
  },
  de: {
    covers: 'fr',
    letters: 'äöüß',
    departures: {
      'GENERAL.error.disabledPassword': '',
      'GENERAL.logoutToPerformGuestAction': '',
      'LOGIN.changeForgottenDoneManual': '',
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
      'USERS.paymentQrHint': '<br><br>',
      'USERS.publicRegistrationCreatedInactive': '\n\n\n',
    },
  },
  de_CH: {
    letters: 'äöüß',
    departures: {
      'CONFIGURATION.enterDevicePin': '',
      'GENERAL.error.disabledPassword': '',
      'GENERAL.error.notActiveDeviceNorRenewablePasswordNotAllowedMediums': '',
      'GENERAL.logoutToPerformGuestAction': '',
      'LOGIN.changeForgottenDoneManual': '',
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
      'USERS.publicRegistrationCreatedEmailValidation': '',
      'USERS.publicRegistrationCreatedInactive': '\n\n\n',
    },
  },
  el: {
    covers: 'fr',
    lacks: [
      'PAYMENTS.awaitingAuthorizationBy.operatorOwner',
      'PAYMENTS.error.principalRequired',
      'USERS.contactEdited',
      'USERS.publicRegistrationCreatedEmailValidation',
      'USERS.publicRegistrationCreatedWithProvider',
      'WIZARDS.verificationSent.email',
      'WIZARDS.verificationSent.sms',
    ],
    letters: '\\p{Script=Greek}',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  es: {
    covers: 'nl',
    letters: 'áéíóúñü',
    departures: {
      'CONFIGURATION.error.nfcDisabled': '',
      'CONFIGURATION.personalizeHint': '',
      'GENERAL.error.disabledPassword': '',
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
      'PAYMENTS.error.payerNotOperative': '',
      'REFERENCES.daysToChangeFeedbackComment': '\n{0}',
    },
  },
  et: {
    covers: 'lt',
    letters: 'äõöüšž',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  eu: {
    covers: 'sw',
    letters: '',
  },
  fr: {
    covers: 'it',
    letters: 'àâçéèêëîïôùûœ',
  },
  he: {
    covers: 'in',
    letters: '\\p{Script=Hebrew}',
  },
  ht: {
    letters: '',
  },
  hu: {
    covers: 'et',
    letters: 'áéíóöőúüű',
    departures: {
      'GENERAL.error.disabledPassword': '',
    },
  },
  in: {
    covers: 'et',
    letters: '',
  },
  it: {
    covers: 'fr',
    letters: 'àèéìòù',
  },
  iw: {
    covers: 'in',
    letters: '\\p{Script=Hebrew}',
  },
  ja: {
    covers: 'fr',
    lacks: [
      'CONFIGURATION.enterDevicePinNew',
      'CONFIGURATION.print.defaultFooter',
      'LOGIN.error.loginNoMatch',
      'PAYMENTS.shareMessage',
      'USERS.publicRegistrationCreatedEmailValidation',
      'WIZARDS.verificationSent.email',
      'WIZARDS.verificationSent.sms',
    ],
    letters: '\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}ー',
  },
  km: {
    letters: '',
  },
  lt: {
    covers: 'et',
    letters: 'ąčęėįšųūž',
  },
  lv: {
    letters: 'āēīūčšžģķļņ',
    departures: {
      'CONFIGURATION.deviceConfirmationCodeHint': '\n{0}{1}',
      'LOGIN.changeForgottenDoneManual': '',
    },
  },
  ms: {
    covers: 'et',
    letters: '',
  },
  nl: {
    covers: 'es',
    letters: 'éëïü',
    departures: {
      'CONFIGURATION.error.nfcDisabled': '',
      'CONFIGURATION.maxAccessClientReached': '\n',
      'CONFIGURATION.personalizeHint': '',
      'GENERAL.error.disabledPassword': '',
      'PAYMENTS.error.noTransactionPassword': '',
      'PAYMENTS.error.payerNotOperative': '',
      'USERS.paymentQrHint': '',
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  no: {
    covers: 'fr',
    lacks: [
      'CONFIGURATION.personalizeFor.description',
      'PIN.error.newPinLength',
      'USERS.publicRegistrationCreatedEmailValidation',
    ],
    letters: 'æøåé',
  },
  pl: {
    covers: 'fr',
    lacks: [
      'CONFIGURATION.enterDevicePinConfirmationNew',
      'CONFIGURATION.enterDevicePinNew',
      'CONFIGURATION.enterDevicePinToConfirm',
      'PIN.error.newPinConfirmLength',
      'PIN.error.newPinLength',
      'REFERENCES.ratingPlural',
      'USERS.publicRegistrationCreatedEmailValidation',
    ],
    letters: 'ąćęłńóśźż',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  pt: {
    covers: 'fr',
    lacks: ['VOUCHERS.yourPin'],
    letters: 'áàâãçéêíóôõú',
    departures: {
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
    },
  },
  pt_BR: {
    covers: 'es',
    letters: 'áàâãçéêíóôõú',
    departures: {
      'CONFIGURATION.error.nfcDisabled': '',
      'GENERAL.error.disabledPassword': '',
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
      'USERS.paymentQrHint': '',
    },
  },
  ro: {
    covers: 'fr',
    letters: 'ăâîșțşţ',
  },
  ru: {
    covers: 'fr',
    letters: '\\p{Script=Cyrillic}',
  },
  sk: {
    covers: 'et',
    letters: 'áäčďéíĺľňóôŕšťúýž',
  },
  sl: {
    covers: 'fr',
    letters: 'čšž',
  },
  sr: {
    covers: 'et',
    letters: 'абвгдђежзијклљмнњопрстћуфхцчџшčćđšž',
    departures: {
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  sr_Cyrl: {
    covers: 'et',
    letters: 'абвгдђежзијклљмнњопрстћуфхцчџшčćđšž',
    departures: {
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  sv: {
    covers: 'fr',
    letters: 'åäö',
  },
  sw: {
    covers: 'eu',
    letters: '',
  },
  th: {
    covers: 'et',
    letters: '\\p{Script=Thai}',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  tr: {
    covers: 'fr',
    letters: 'çğıİöşü',
  },
  uk: {
    covers: 'fr',
    lacks: [
      'CONFIGURATION.disablePhoneForSMS.description',
      'CONFIGURATION.enableSinglePhoneForSMS.description',
      'CONFIGURATION.enterDevicePin',
      'CONFIGURATION.enterDevicePinConfirmation',
      'CONFIGURATION.enterDevicePinConfirmationNew',
      'CONFIGURATION.enterDevicePinNew',
      'CONFIGURATION.enterDevicePinToConfirm',
      'CONFIGURATION.personalizeFor.description',
      'CONFIGURATION.personalizeForOperator.description',
      'GENERAL.error.notActiveDeviceNorPassword',
      'GENERAL.error.notActiveRenewablePasswordNotAllowedMediums',
      'LOGIN.error.loginNoEmail',
      'LOGIN.error.loginNoMatch',
      'MARKETPLACE.numberValue',
      'MARKETPLACE.orderNumber',
      'MARKETPLACE.purchaseOf',
      'MESSAGES.replyBody',
      'PAYMENTS.error.principalRequired',
      'RECORDS.recordRemoved',
      'RECORDS.recordSaved',
      'REFERENCES.daysToReplyFeedbackComment',
      'REFERENCES.ratingPlural',
      'UI.rangeFromTo',
      'UI.remainingSeconds',
      'USERS.publicRegistrationCreatedEmailValidation',
      'USERS.publicRegistrationCreatedWithProvider',
      'VOUCHERS.error.topupActivationExpired',
      'VOUCHERS.personalUse',
    ],
    letters: '\\p{Script=Cyrillic}',
  },
  ur_PK: {
    letters: '',
  },
  vi: {
    letters: 'àáảãạăằắẳẵặâầấẩẫậđèéẻẽẹêềếểễệìíỉĩịòóỏõọôồốổỗộơờớởỡợùúủũụưừứửữựỳýỷỹỵ',
    departures: {
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  zh: {
    covers: 'fr',
    lacks: [
      'PAYMENTS.paidTo',
      'PAYMENTS.successfulPayment.externalWithNumber',
      'USERS.publicRegistrationCreatedEmailValidation',
      'VOUCHERS.sendDonePendingStatus',
      'WIZARDS.progress',
      'WIZARDS.verificationSent.email',
    ],
    letters: '\\p{Script=Han}',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
};

import type { BundleForm } from './BundleForm';

/** All bundles but the English one. */
export const FORMS: Readonly<Record<string, BundleForm>> = {
  af: {
    count: 481,
    letters: 'êëï',
    departures: {
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
    },
  },
  ar: {
    count: 1672,
    letters: '\\p{Script=Arabic}ـ',
  },
  az: {
    count: 0,
    letters: '',
  },
  ca: {
    count: 469,
    letters: 'àèéíïòóúüç',
    departures: {
      'GENERAL.error.invalidFingerprintPassword': '{0}',
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n\n\n',
    },
  },
  cs: {
    count: 1674,
    letters: 'áčďéěíňóřšťúůýž',
  },
  de: {
    count: 1736,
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
    count: 836,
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
    count: 1667,
    letters: '\\p{Script=Greek}',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  es: {
    count: 2002,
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
    count: 671,
    letters: 'äõöüšž',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  eu: {
    count: 1177,
    letters: '',
  },
  fr: {
    count: 1674,
    letters: 'àâçéèêëîïôùûœ',
  },
  he: {
    count: 788,
    letters: '\\p{Script=Hebrew}',
  },
  ht: {
    count: 0,
    letters: '',
  },
  hu: {
    count: 849,
    letters: 'áéíóöőúüű',
    departures: {
      'GENERAL.error.disabledPassword': '',
    },
  },
  in: {
    count: 708,
    letters: '',
  },
  it: {
    count: 1674,
    letters: 'àèéìòù',
  },
  iw: {
    count: 741,
    letters: '\\p{Script=Hebrew}',
  },
  ja: {
    count: 1667,
    letters: '\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}ー',
  },
  km: {
    count: 0,
    letters: '',
  },
  lt: {
    count: 671,
    letters: 'ąčęėįšųūž',
  },
  lv: {
    count: 455,
    letters: 'āēīūčšžģķļņ',
    departures: {
      'CONFIGURATION.deviceConfirmationCodeHint': '\n{0}{1}',
      'LOGIN.changeForgottenDoneManual': '',
    },
  },
  ms: {
    count: 671,
    letters: '',
  },
  nl: {
    count: 2002,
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
    count: 1671,
    letters: 'æøåé',
  },
  pl: {
    count: 1667,
    letters: 'ąćęłńóśźż',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  pt: {
    count: 1673,
    letters: 'áàâãçéêíóôõú',
    departures: {
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
    },
  },
  pt_BR: {
    count: 2002,
    letters: 'áàâãçéêíóôõú',
    departures: {
      'CONFIGURATION.error.nfcDisabled': '',
      'GENERAL.error.disabledPassword': '',
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
      'USERS.paymentQrHint': '',
    },
  },
  ro: {
    count: 1674,
    letters: 'ăâîșțşţ',
  },
  ru: {
    count: 1674,
    letters: '\\p{Script=Cyrillic}',
  },
  sk: {
    count: 671,
    letters: 'áäčďéíĺľňóôŕšťúýž',
  },
  sl: {
    count: 1674,
    letters: 'čšž',
  },
  sr: {
    count: 671,
    letters: 'абвгдђежзијклљмнњопрстћуфхцчџшčćđšž',
    departures: {
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  sr_Cyrl: {
    count: 703,
    letters: 'абвгдђежзијклљмнњопрстћуфхцчџшčćđšž',
    departures: {
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  sv: {
    count: 1674,
    letters: 'åäö',
  },
  sw: {
    count: 1177,
    letters: '',
  },
  th: {
    count: 671,
    letters: '\\p{Script=Thai}',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  tr: {
    count: 1674,
    letters: 'çğıİöşü',
  },
  uk: {
    count: 1646,
    letters: '\\p{Script=Cyrillic}',
  },
  ur_PK: {
    count: 0,
    letters: '',
  },
  vi: {
    count: 532,
    letters: 'àáảãạăằắẳẵặâầấẩẫậđèéẻẽẹêềếểễệìíỉĩịòóỏõọôồốổỗộơờớởỡợùúủũụưừứửữựỳýỷỹỵ',
    departures: {
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  zh: {
    count: 1667,
    letters: '\\p{Script=Han}',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
};

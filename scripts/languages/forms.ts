import type { BundleForm } from './BundleForm';

/** What the tests expect of the texts of each language except English, by locale. */
export const FORMS: Readonly<Record<string, BundleForm>> = {
  af: {
    count: 484,
    letters: 'êëï',
    departures: {
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
    },
  },
  ar: {
    count: 1711,
    letters: '\\p{Script=Arabic}ـ',
  },
  az: {
    count: 0,
    letters: '',
  },
  ca: {
    count: 472,
    letters: 'àèéíïòóúüç',
    departures: {
      'GENERAL.error.invalidFingerprintPassword': '{0}',
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n\n\n',
    },
  },
  cs: {
    count: 1713,
    letters: 'áčďéěíňóřšťúůýž',
  },
  de: {
    count: 1774,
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
    count: 874,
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
    count: 1706,
    letters: '\\p{Script=Greek}',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  es: {
    count: 2006,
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
    count: 674,
    letters: 'äõöüšž',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  eu: {
    count: 1181,
    letters: '',
  },
  fr: {
    count: 1713,
    letters: 'àâçéèêëîïôùûœ',
  },
  he: {
    count: 792,
    letters: '\\p{Script=Hebrew}',
  },
  ht: {
    count: 0,
    letters: '',
  },
  hu: {
    count: 852,
    letters: 'áéíóöőúüű',
    departures: {
      'GENERAL.error.disabledPassword': '',
    },
  },
  in: {
    count: 711,
    letters: '',
  },
  it: {
    count: 1713,
    letters: 'àèéìòù',
  },
  iw: {
    count: 745,
    letters: '\\p{Script=Hebrew}',
  },
  ja: {
    count: 1706,
    letters: '\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}ー',
  },
  km: {
    count: 0,
    letters: '',
  },
  lt: {
    count: 674,
    letters: 'ąčęėįšųūž',
  },
  lv: {
    count: 458,
    letters: 'āēīūčšžģķļņ',
    departures: {
      'CONFIGURATION.deviceConfirmationCodeHint': '\n{0}{1}',
      'LOGIN.changeForgottenDoneManual': '',
    },
  },
  ms: {
    count: 674,
    letters: '',
  },
  nl: {
    count: 2006,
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
    count: 1710,
    letters: 'æøåé',
  },
  pl: {
    count: 1706,
    letters: 'ąćęłńóśźż',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  pt: {
    count: 1712,
    letters: 'áàâãçéêíóôõú',
    departures: {
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
    },
  },
  pt_BR: {
    count: 2006,
    letters: 'áàâãçéêíóôõú',
    departures: {
      'CONFIGURATION.error.nfcDisabled': '',
      'GENERAL.error.disabledPassword': '',
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
      'USERS.paymentQrHint': '',
    },
  },
  ro: {
    count: 1713,
    letters: 'ăâîșțşţ',
  },
  ru: {
    count: 1713,
    letters: '\\p{Script=Cyrillic}',
  },
  sk: {
    count: 674,
    letters: 'áäčďéíĺľňóôŕšťúýž',
  },
  sl: {
    count: 1713,
    letters: 'čšž',
  },
  sr: {
    count: 674,
    letters: 'абвгдђежзијклљмнњопрстћуфхцчџшčćđšž',
    departures: {
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  sr_Cyrl: {
    count: 706,
    letters: 'абвгдђежзијклљмнњопрстћуфхцчџшčćđšž',
    departures: {
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  sv: {
    count: 1713,
    letters: 'åäö',
  },
  sw: {
    count: 1181,
    letters: '',
  },
  th: {
    count: 674,
    letters: '\\p{Script=Thai}',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  tr: {
    count: 1713,
    letters: 'çğıİöşü',
  },
  uk: {
    count: 1685,
    letters: '\\p{Script=Cyrillic}',
  },
  ur_PK: {
    count: 0,
    letters: '',
  },
  vi: {
    count: 535,
    letters: 'àáảãạăằắẳẵặâầấẩẫậđèéẻẽẹêềếểễệìíỉĩịòóỏõọôồốổỗộơờớởỡợùúủũụưừứửữựỳýỷỹỵ',
    departures: {
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  zh: {
    count: 1706,
    letters: '\\p{Script=Han}',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
};

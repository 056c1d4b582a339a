import type { BundleForm } from './BundleForm';

/** What the tests expect of the texts of each language except English, by locale. */
export const FORMS: Readonly<Record<string, BundleForm>> = {
  af: {
    count: 485,
    letters: 'êëï',
    departures: {
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
    },
  },
  ar: {
    count: 1712,
    letters: '\\p{Script=Arabic}ـ',
  },
  az: {
    count: 0,
    letters: '',
  },
  ca: {
    count: 473,
    letters: 'àèéíïòóúüç',
    departures: {
      'GENERAL.error.invalidFingerprintPassword': '{0}',
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n\n\n',
    },
  },
  cs: {
    count: 1714,
    letters: 'áčďéěíňóřšťúůýž',
  },
  de: {
    count: 1775,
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
    count: 875,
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
    count: 1707,
    letters: '\\p{Script=Greek}',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  es: {
    count: 2007,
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
    count: 675,
    letters: 'äõöüšž',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  eu: {
    count: 1182,
    letters: '',
  },
  fr: {
    count: 1714,
    letters: 'àâçéèêëîïôùûœ',
  },
  he: {
    count: 793,
    letters: '\\p{Script=Hebrew}',
  },
  ht: {
    count: 0,
    letters: '',
  },
  hu: {
    count: 853,
    letters: 'áéíóöőúüű',
    departures: {
      'GENERAL.error.disabledPassword': '',
    },
  },
  in: {
    count: 712,
    letters: '',
  },
  it: {
    count: 1714,
    letters: 'àèéìòù',
  },
  iw: {
    count: 746,
    letters: '\\p{Script=Hebrew}',
  },
  ja: {
    count: 1707,
    letters: '\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}ー',
  },
  km: {
    count: 0,
    letters: '',
  },
  lt: {
    count: 675,
    letters: 'ąčęėįšųūž',
  },
  lv: {
    count: 459,
    letters: 'āēīūčšžģķļņ',
    departures: {
      'CONFIGURATION.deviceConfirmationCodeHint': '\n{0}{1}',
      'LOGIN.changeForgottenDoneManual': '',
    },
  },
  ms: {
    count: 675,
    letters: '',
  },
  nl: {
    count: 2007,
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
    count: 1711,
    letters: 'æøåé',
  },
  pl: {
    count: 1707,
    letters: 'ąćęłńóśźż',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  pt: {
    count: 1713,
    letters: 'áàâãçéêíóôõú',
    departures: {
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
    },
  },
  pt_BR: {
    count: 2007,
    letters: 'áàâãçéêíóôõú',
    departures: {
      'CONFIGURATION.error.nfcDisabled': '',
      'GENERAL.error.disabledPassword': '',
      'LOGIN.error.invalidKeySecurityAnswer': '\n',
      'USERS.paymentQrHint': '',
    },
  },
  ro: {
    count: 1714,
    letters: 'ăâîșțşţ',
  },
  ru: {
    count: 1714,
    letters: '\\p{Script=Cyrillic}',
  },
  sk: {
    count: 675,
    letters: 'áäčďéíĺľňóôŕšťúýž',
  },
  sl: {
    count: 1714,
    letters: 'čšž',
  },
  sr: {
    count: 675,
    letters: 'абвгдђежзијклљмнњопрстћуфхцчџшčćđšž',
    departures: {
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  sr_Cyrl: {
    count: 707,
    letters: 'абвгдђежзијклљмнњопрстћуфхцчџшčćđšž',
    departures: {
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  sv: {
    count: 1714,
    letters: 'åäö',
  },
  sw: {
    count: 1182,
    letters: '',
  },
  th: {
    count: 675,
    letters: '\\p{Script=Thai}',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  tr: {
    count: 1714,
    letters: 'çğıİöşü',
  },
  uk: {
    count: 1686,
    letters: '\\p{Script=Cyrillic}',
  },
  ur_PK: {
    count: 0,
    letters: '',
  },
  vi: {
    count: 536,
    letters: 'àáảãạăằắẳẵặâầấẩẫậđèéẻẽẹêềếểễệìíỉĩịòóỏõọôồốổỗộơờớởỡợùúủũụưừứửữựỳýỷỹỵ',
    departures: {
      'PAYMENTS.error.noTransactionPassword': '',
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
  zh: {
    count: 1707,
    letters: '\\p{Script=Han}',
    departures: {
      'USERS.publicRegistrationCreatedInactive': '\n',
    },
  },
};

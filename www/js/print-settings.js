// Receipt printer of this installation. The values fit a common Bluetooth receipt printer with 58 mm paper. For another
// model, see its manual.
window.printSettings = {
  // Dots per line without margins. Printers with 80 mm paper mostly have 552.
  printingWidth: 384,

  // Width and height of a character in dots.
  fontASize: '12x24',

  // Text encoding and character table of the printer for each language. Without a code page the printer uses its
  // double-byte characters. A language without an entry prints as English does.
  languages: {
    en: { encoding: 'windows-1252', codePage: 16 },
    af: { encoding: 'windows-1252', codePage: 16 },
    ca: { encoding: 'windows-1252', codePage: 16 },
    de: { encoding: 'windows-1252', codePage: 16 },
    in: { encoding: 'windows-1252', codePage: 16 },
    it: { encoding: 'windows-1252', codePage: 16 },
    no: { encoding: 'windows-1252', codePage: 16 },
    pt: { encoding: 'windows-1252', codePage: 16 },
    ms: { encoding: 'windows-1252', codePage: 16 },
    fr: { encoding: 'windows-1252', codePage: 16 },
    nl: { encoding: 'windows-1252', codePage: 16 },
    es: { encoding: 'windows-1252', codePage: 16 },
    ar: { encoding: 'ISO-8859-6', codePage: 22 },
    zh: { encoding: 'GBK', fontASize: '24x24' },
    ja: { encoding: 'GBK', fontASize: '24x24' },
    et: { encoding: 'windows-1257', codePage: 25 },
    lt: { encoding: 'windows-1257', codePage: 25 },
    el: { encoding: 'windows-1253', codePage: 90 },
    iw: { encoding: 'CP862', codePage: 62 },
    hu: { encoding: 'CP852', codePage: 18 },
    ro: { encoding: 'CP852', codePage: 18 },
    sk: { encoding: 'CP852', codePage: 18 },
    sl: { encoding: 'CP852', codePage: 18 },
    pl: { encoding: 'CP437', codePage: 76 },
    ru: { encoding: 'windows-1251', codePage: 73 },
    sr: { encoding: 'windows-1251', codePage: 73 },
    uk: { encoding: 'windows-1251', codePage: 73 },
    th: { encoding: 'CP874', codePage: 255 },
    tr: { encoding: 'windows-1254', codePage: 91 },
    vi: { encoding: 'windows-1258', codePage: 94 },
    cs: { encoding: 'CP852', codePage: 18 },
    he: { encoding: 'CP862', codePage: 62 },
    lv: { encoding: 'windows-1257', codePage: 25 },
    eu: { encoding: 'windows-1252', codePage: 16 },
    sv: { encoding: 'windows-1252', codePage: 16 },
    sw: { encoding: 'windows-1252', codePage: 16 },
  },

  // Bluetooth Low Energy, for iPhones. Needs another Bluetooth plugin: see docs/shell.md.
  ble: {
    // Bytes per write: a smaller number may help when printing fails.
    packetSize: 100,
    serviceUUID: 'E7810A71-73AE-499D-8C15-FAA9AEF0C3F2',
    txCharacteristicUUID: 'BEF8D6C9-9C21-4C9E-B632-BD58C1009F9F',
    rxCharacteristicUUID: 'BEF8D6C9-9C21-4C9E-B632-BD58C1009F9F',
  },
};

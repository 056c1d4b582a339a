// Build options of this installation. An option that is left out counts as false or 0, unless its comment says
// otherwise.
window.options = {
  // Address of the platform server, for example 'https://bank.example.org'. Without it the application asks the
  // user for the address at its first start.
  // hostUrl: '',

  // Shown to users. Number your releases as you like.
  version: '2.15.2',
  buildNumber: '2025/10/28 09:16',

  // true: messages for developers in the console, error messages uncut.
  debug: false,

  // Push messages through Firebase Cloud Messaging, on phones.
  firebaseEnabled: true,

  // true: the texts that the server sends are ignored.
  // useOnlyBuiltinTranslations: false,

  // true: the login picture of the server's theme isn't fetched.
  // useBuiltinImage: false,

  // Fixes how a payment is received: 'user_first' or 'amount_first'. Left out, each user chooses.
  // paymentFlow: 'user_first',

  // false: the phone blocks screenshots and screen recordings.
  // allowScreenCapturing: true,

  // Erases NFC cards that the server doesn't know: 32 hexadecimal digits, the same on every phone. Left out, it is the
  // factory key of a blank card, all zeros.
  // cardFormatKey: '',

  // true: the registration form shows phones and address above the custom fields.
  phonesAddressAboveFields: true,

  // How many times after a login the user is asked to set a device PIN, and to trust the device. 0 never asks, 9 and
  // more keep asking. A value sent by the server wins.
  pinPrompt: 5,
  trustedDevicePrompt: 5,

  // Rows that a list loads at a time. Left out, the server decides.
  // pageSize: 40,

  // Address of the service that tells whether this version works with the server. Left out, every server is taken as
  // compatible. It gets GET /app/guest/mobile-compatibility/check?tesmarVersion=…&mobileVersion=…&tesmarUrl=… and sends
  // {"level": "FULL"}, "PARTIAL" or "NONE", with the content type application/json and no charset. Like the platform
  // server, it must allow the application's origin.
  // compatibilityUrl: '',

  // Address of the maps service's script, without its query. Left out, it is that of Google Maps. Another host must also
  // be added to "script-src" in the index.html of each build.
  // mapsUrl: '',
};

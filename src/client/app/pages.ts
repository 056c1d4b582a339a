/*
 * Maps each anchor to a function that gives its page, either as the class itself or as the promise
 * of a module. Building the table calls none of these functions, so an imported module is fetched
 * only when its anchor is asked for. The keys have to be the same as those of MobilePageAnchor,
 * and each module may export just one thing, a subclass of Page: the test beside this table checks
 * both. Where several anchors name one module, they all get the same class, and the table doesn't
 * say what differs between them.
 */
import { PaymentFlow } from '@/client/model/payments/PaymentFlow';
import type { Pages } from '@/client/ui/pageFactory';
import { Configuration } from '@/client/utils/store/Configuration';
import { WelcomePage } from './login/WelcomePage';
import { LoadGeneralDataPage } from './startUp/LoadGeneralDataPage';

/**
 * The page of each anchor, feature by feature. Pages needed at the start are bundled with the core, as
 * `() => WelcomePage`. All others load when they are first opened, as `() => import('./banking/accounts/AccountsPage')`.
 */
export const PAGES: Pages = {
  GUEST_CONFIGURATION: () => import('./startUp/GuestConfigurationPage'),
  // The static import puts this class, with all that it imports, into the core, so a new
  // dependency there enlarges what is loaded at the start. ChangeExpiredPasswordPage opens this
  // anchor once the password has been changed.
  LOAD_GENERAL_DATA: () => LoadGeneralDataPage,

  CONFIRM_OPERATION: () => import('./login/ConfirmOperationPage'),
  PENDING_AGREEMENTS: () => import('./login/PendingAgreementsPage'),
  // ChangeForgottenPasswordPage goes to this anchor on back, after a success and after an invalid
  // key, and also names it as `checkAt` of its write.
  LOGIN: () => import('./login/LoginPage'),
  // Gives the class at once and not a promise, so whoever calls an entry has to handle both forms.
  WELCOME: () => WelcomePage,

  // USER_INITIAL_GROUP_SELECT below loads the same module, so a change made there for guests also
  // reaches users.
  PUBLIC_INITIAL_GROUP_SELECT: () => import('./registration/InitialGroupSelectionPage'),
  PUBLIC_REGISTRATION: () => import('./registration/RegistrationPage'),
  REGISTER_TYPE_SELECT: () => import('./registration/RegisterTypeSelectionPage'),
  USER_INITIAL_GROUP_SELECT: () => import('./registration/InitialGroupSelectionPage'),
  // Importing a module a second time gives the one already loaded, so after PUBLIC_REGISTRATION
  // this costs no further download.
  USER_REGISTRATION: () => import('./registration/RegistrationPage'),

  // The path has to stay a literal: a bundler reads it to split off the chunk, and can't do so
  // reliably with a path that is put together at run time.
  HOME: () => import('./home/HomePage'),

  USER_CONFIGURATION: () => import('./settings/UserConfigurationPage'),
  SECURITY_SETTINGS: () => import('./settings/SecuritySettingsPage'),
  GENERAL_SETTINGS: () => import('./settings/GeneralSettingsPage'),
  CHANGE_LANGUAGE: () => import('./settings/ChangeLanguagePage'),
  PAYMENT_SETTINGS: () => import('./settings/PaymentSettingsPage'),
  PIN_CONFIGURATION: () => import('./settings/device/PinConfigurationPage'),
  MANAGE_FINGERPRINT: () => import('./settings/device/ManageFingerprintPage'),
  TRUSTED_DEVICE_ACTIVATION: () => import('./settings/device/TrustedDeviceActivationPage'),
  CHANGE_DEVICE_NAME: () => import('./settings/device/ChangeDeviceNamePage'),
  DISABLE_TRUSTED_DEVICE: () => import('./settings/device/DisableTrustedDevicePage'),

  // This page extends ChangePasswordPage, so opening it also loads the module of CHANGE_PASSWORD.
  // A change to that class affects both anchors.
  CHANGE_EXPIRED_PASSWORD: () => import('./passwords/ChangeExpiredPasswordPage'),
  // Helper functions of this page stay unexported in its module, since a second export would fail
  // the test.
  CHANGE_FORGOTTEN_PASSWORD: () => import('./passwords/ChangeForgottenPasswordPage'),
  CHANGE_PASSWORD: () => import('./passwords/ChangePasswordPage'),
  FORGOT_PASSWORD_REQUEST: () => import('./passwords/ForgotPasswordPage'),

  ACCOUNTS: () => import('./banking/accounts/AccountsPage'),
  ACCOUNT_DETAILS: () => import('./banking/accounts/AccountDetailsPage'),
  ACCOUNT_VISIBILITY: () => import('./banking/accounts/AccountVisibilitySettingsPage'),
  EXTERNAL_PAYMENTS: () => import('./banking/searches/ExternalPaymentsPage'),
  EXTERNAL_PAYMENT_SEARCH: () => import('./banking/searches/ExternalPaymentSearchPage'),
  PAYMENT_REQUESTS: () => import('./banking/searches/PaymentRequestsPage'),
  PAYMENT_REQUEST_SEARCH: () => import('./banking/searches/PaymentRequestSearchPage'),
  // The module is named after installments, so a search for the anchor's name won't lead to its
  // file.
  SCHEDULED_PAYMENTS: () => import('./banking/searches/InstallmentsSearchPage'),

  // One class serves this anchor and the next two, SEND_PAYMENT_REQUEST and PAY_EXTERNAL_USER. The
  // form that MAKE_PAYMENT opens is a separate module.
  PAYMENTS: () => import('./payments/start/PaymentPage'),
  SEND_PAYMENT_REQUEST: () => import('./payments/start/PaymentPage'),
  PAY_EXTERNAL_USER: () => import('./payments/start/PaymentPage'),
  PAYMENT_PRINCIPAL_SELECT: () => import('./payments/start/PaymentSelectPrincipalPage'),
  MAKE_PAYMENT: () => import('./payments/form/MakePaymentPage'),
  QUICK_PAYMENT: () => import('./payments/QuickPaymentPage'),
  // The only entry that chooses between two modules. The flow is read at each call and not when
  // the table is built, so a configuration that arrives or changes later still counts. With
  // USER_FIRST the result is SelectPayerPage; with any other value, also one added to the enum
  // later, it is ReceivePaymentPage. Only the chosen module is fetched.
  RECEIVE_PAYMENT: () =>
    Configuration.getPaymentFlow() === PaymentFlow.USER_FIRST
      ? import('./payments/receiving/SelectPayerPage')
      : import('./payments/receiving/ReceivePaymentPage'),
  // RECEIVE_PAYMENT can give this same class, so it has to work under both anchors.
  PAYMENT_PAYER_SELECT: () => import('./payments/receiving/SelectPayerPage'),
  FINISH_RECEIVE_PAYMENT: () => import('./payments/receiving/FinishReceivePaymentPage'),
  CREATE_TICKET: () => import('./payments/tickets/CreateTicketPage'),
  TICKETS: () => import('./payments/tickets/TicketsSearchPage'),
  // Shared with CONFIRM_RECEIVE_PAYMENT, so paying and receiving are confirmed by one class.
  CONFIRM_PAYMENT: () => import('./payments/confirmation/ConfirmPaymentPage'),
  CONFIRM_RECEIVE_PAYMENT: () => import('./payments/confirmation/ConfirmPaymentPage'),

  // Three anchors share this class, and its folder is paymentDetails, not payments.
  PAYMENT_DETAILS: () => import('./paymentDetails/PaymentDetailsPage'),
  TRANSACTION_DETAILS: () => import('./paymentDetails/PaymentDetailsPage'),
  TRANSFER_DETAILS: () => import('./paymentDetails/PaymentDetailsPage'),

  POS_ASSIGN: () => import('./pos/PosAssignPage'),
  POS_INFORMATION: () => import('./pos/PosInformationPage'),
  // These two are in the folder of the POS pages, while the searches for external payments,
  // payment requests and scheduled payments are under banking.
  TRANSACTIONS: () => import('./pos/transactions/TransactionsPage'),
  TRANSACTION_SEARCH: () => import('./pos/transactions/TransactionsSearchPage'),

  CARD_MANAGEMENT: () => import('./cards/CardManagementPage'),
  INITIALIZE_CARD: () => import('./cards/initialize/InitializeCardPage'),
  INITIALIZE_PERSONALIZE_CARD: () => import('./cards/initialize/InitializeCardPage'),
  // The two user selections share one module, whereas INITIALIZE_FOR_USER and PERSONALIZE_FOR_USER
  // each have their own.
  INITIALIZE_USER_SELECT: () => import('./cards/UserSelectPage'),
  PERSONALIZE_USER_SELECT: () => import('./cards/UserSelectPage'),
  INITIALIZE_FOR_USER: () => import('./cards/initialize/InitializeForUserPage'),
  NFC_INITIALIZE: () => import('./cards/initialize/NfcInitializePage'),
  NFC_FINISH_INITIALIZE: () => import('./cards/initialize/NfcFinishInitializePage'),
  PERSONALIZE_FOR_USER: () => import('./cards/personalize/PersonalizeForUserPage'),
  NFC_PERSONALIZE: () => import('./cards/personalize/NfcPersonalizePage'),
  NFC_READ: () => import('./cards/NfcReadPage'),
  NFC_FORMAT: () => import('./cards/NfcFormatPage'),
  NFC_PAYMENT: () => import('./cards/NfcPaymentPage'),

  PRINT_SETTINGS: () => import('./printing/PrintSettingsPage'),

  VOUCHERS: () => import('./vouchers/VouchersPage'),
  VOUCHER_TYPE_SELECT: () => import('./vouchers/types/VoucherTypeSelectPage'),
  // SEND_VOUCHER gets this class too, but there is only one preview anchor, BUY_VOUCHER_PREVIEW.
  BUY_VOUCHER: () => import('./vouchers/buying/BuyVoucherPage'),
  SEND_VOUCHER: () => import('./vouchers/buying/BuyVoucherPage'),
  BUY_VOUCHER_PREVIEW: () => import('./vouchers/buying/BuyVoucherPreviewPage'),
  REDEEM_VOUCHER: () => import('./vouchers/counter/RedeemVoucherPage'),
  CONFIRM_REDEEM_VOUCHER: () => import('./vouchers/counter/ConfirmRedeemVoucherPage'),
  PREVIEW_REDEEM_VOUCHER: () => import('./vouchers/counter/RedeemVoucherPreviewPage'),
  TOPUP_VOUCHER: () => import('./vouchers/counter/TopupVoucherPage'),
  CONFIRM_TOPUP_VOUCHER: () => import('./vouchers/counter/ConfirmTopupVoucherPage'),
  PREVIEW_TOPUP_VOUCHER: () => import('./vouchers/counter/TopupVoucherPreviewPage'),
  VOUCHER_SEARCH: () => import('./vouchers/search/VouchersSearchPage'),
  VOUCHER_DETAILS: () => import('./vouchers/details/VoucherDetailsPage'),
  VOUCHER_TRANSACTION: () => import('./vouchers/transactions/VoucherTransactionPage'),
  VOUCHER_TRANSACTION_SEARCH: () => import('./vouchers/transactions/VoucherTransactionsSearchPage'),
  // A module of its own, unlike the user searches further down, so a change to
  // VOUCHER_TRANSACTION_SEARCH doesn't reach it by way of this table.
  VOUCHER_USER_TRANSACTION_SEARCH: () => import('./vouchers/transactions/UserVoucherTransactionsSearchPage'),

  BROWSE_AD_CATEGORIES: () => import('./marketplace/categories/BrowseAdCategoriesPage'),
  AD_SEARCH: () => import('./marketplace/search/AdvertisementSearchPage'),
  AD_MAP_SEARCH: () => import('./marketplace/search/AdMapSearchPage'),
  VIEW_AD: () => import('./marketplace/view/ViewAdvertisementPage'),
  MY_ADVERTISEMENTS: () => import('./marketplace/own/UserAdsSearchPage'),
  AD_DETAILS: () => import('./marketplace/own/AdDetailsPage'),
  AD_QUESTIONS: () => import('./marketplace/questions/UnansweredAdQuestionsSearchPage'),
  AD_QUESTION_DETAILS: () => import('./marketplace/questions/AdQuestionDetailsPage'),
  AD_INTERESTS: () => import('./marketplace/interests/AdInterestsListPage'),
  EDIT_AD_INTEREST: () => import('./marketplace/interests/EditAdInterestPage'),

  SHOPPING_CART: () => import('./webshop/cart/ShoppingCartPage'),
  SHOPPING_CART_ITEMS: () => import('./webshop/cart/ShoppingCartItemsPage'),
  CHECKOUT: () => import('./webshop/checkout/CheckoutPage'),
  MY_PURCHASES: () => import('./webshop/orders/PurchasesPage'),
  ORDER_DETAILS: () => import('./webshop/orders/OrderDetailsPage'),

  // Eight anchors, from here to PERSONALIZE_USER_SEARCH_SELECT, share this class. A change made
  // for one of them, such as the contact list, has to be tried with the selections for payments
  // and cards as well.
  USER_SEARCH: () => import('./users/search/UsersSearchPage'),
  CONTACT_SEARCH: () => import('./users/search/UsersSearchPage'),
  PAYMENT_CONTACT_SELECT: () => import('./users/search/UsersSearchPage'),
  PAYMENT_PAYER_CONTACT_SELECT: () => import('./users/search/UsersSearchPage'),
  PAYMENT_USER_SELECT: () => import('./users/search/UsersSearchPage'),
  PAYMENT_PAYER_USER_SELECT: () => import('./users/search/UsersSearchPage'),
  INITIALIZE_USER_SEARCH_SELECT: () => import('./users/search/UsersSearchPage'),
  PERSONALIZE_USER_SEARCH_SELECT: () => import('./users/search/UsersSearchPage'),
  // This selection and the one for operators leave the shared search: each has a class of its own,
  // so a change to UsersSearchPage has to be repeated here if it should apply.
  PAYMENT_ALLOWED_USER_SELECT: () => import('./users/search/UsersListPage'),
  PERSONALIZE_OPERATOR_SEARCH_SELECT: () => import('./users/search/OperatorsSearchPage'),
  // The own profile and that of another user are shown by one class.
  MY_PROFILE: () => import('./users/profile/ViewUserProfilePage'),
  USER_PROFILE: () => import('./users/profile/ViewUserProfilePage'),
  EDIT_CONTACT: () => import('./users/contacts/EditContactPage'),
  DIRECTORY: () => import('./users/directory/MapDirectoryPage'),
  USER_IDENTIFICATIONS: () => import('./users/own/UserIdentificationsPage'),
  VIEW_USER_IDENTIFICATION: () => import('./users/own/ViewUserIdentificationPage'),
  USER_AGREEMENTS: () => import('./users/own/UserAgreementsPage'),

  DISABLE_PHONE_FOR_SMS: () => import('./profileEditing/DisablePhoneForSmsPage'),
  EDIT_ADDRESS: () => import('./profileEditing/EditAddressPage'),
  EDIT_CONTACT_INFO: () => import('./profileEditing/EditContactInfoPage'),
  EDIT_PHONE: () => import('./profileEditing/EditPhonePage'),
  EDIT_USER: () => import('./profileEditing/EditUserPage'),
  ENABLE_PHONE_FOR_SMS: () => import('./profileEditing/EnablePhoneForSmsPage'),

  // Six anchors share this class: system, user and own records, each once as TILED and once as
  // SEARCH. A new kind of list therefore needs a new anchor, but not necessarily a new module.
  RECORD_SYSTEM_TILED: () => import('./records/RecordsSearchPage'),
  RECORD_SYSTEM_SEARCH: () => import('./records/RecordsSearchPage'),
  RECORD_USER_TILED: () => import('./records/RecordsSearchPage'),
  RECORD_USER_SEARCH: () => import('./records/RecordsSearchPage'),
  RECORD_MY_TILED: () => import('./records/RecordsSearchPage'),
  RECORD_MY_SEARCH: () => import('./records/RecordsSearchPage'),
  // RECORD_VIEW below loads the same class, so neither anchor has a layout of its own in this
  // table.
  RECORD_DETAILS: () => import('./records/RecordDetailsPage'),
  RECORD_VIEW: () => import('./records/RecordDetailsPage'),

  DOCUMENTS: () => import('./documents/DocumentsListPage'),
  DYNAMIC_DOCUMENT: () => import('./documents/DynamicDocumentViewPage'),

  CUSTOM_CONTENT: () => import('./content/ContentPage'),
  HELP: () => import('./content/HelpPage'),
  INFORMATION: () => import('./content/InformationPage'),

  MESSAGES: () => import('./messages/MessagesSearchPage'),
  VIEW_MESSAGE: () => import('./messages/ViewMessagePage'),
  EDIT_MESSAGE: () => import('./messages/EditMessagePage'),
  SEND_INVITE: () => import('./messages/SendInviteMessagePage'),

  NOTIFICATIONS: () => import('./notifications/NotificationSearchPage'),
  NOTIFICATION_SETTINGS: () => import('./notifications/settings/NotificationSettingsPage'),

  REFERENCES_SEARCH: () => import('./references/ReferencesSearchPage'),
  REFERENCE_DETAILS: () => import('./references/ReferenceDetailsPage'),
  // Unlike the records, the list and the search of feedbacks are two classes, so a change to one
  // leaves the other as it is.
  FEEDBACKS: () => import('./references/feedbacks/TransactionFeedbacksPage'),
  FEEDBACKS_SEARCH: () => import('./references/feedbacks/TransactionFeedbackSearchPage'),
  PAYMENTS_AWAITING_FEEDBACK: () => import('./references/feedbacks/TransactionAwaitingFeedbackSearchPage'),
  FEEDBACK_DETAILS: () => import('./references/feedbacks/TransactionFeedbackDetailsPage'),
  PAYMENT_FEEDBACK_IGNORED_USERS: () =>
    import('./references/feedbacks/TransactionFeedbackIgnoredUsersListPage'),
  ADD_USER_TO_IGNORE_LIST: () => import('./references/feedbacks/TransactionFeedbackAddIgnoredUserPage'),

  // `navigateAfterRun` passes this anchor's name to the navigation when it goes back after a run,
  // so renaming the key means changing that text too.
  RUN_CUSTOM_OPERATION: () => import('./operations/page/RunCustomOperationPage'),

  RUN_CUSTOM_WIZARD: () => import('./wizards/RunCustomWizardPage'),
};

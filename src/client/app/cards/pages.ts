/*
 * Maps the anchors of the card pages to functions that import their modules, so that a page's code
 * is loaded only when its function is called.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

/**
 * Shared by two anchors; the page reads its own anchor to tell the tasks apart.
 */
const chooseType = () => import('./initialize/InitializeCardPage');
const selectUser = () => import('./UserSelectPage');

export const cardsPages: FeaturePages = {
  CARD_MANAGEMENT: () => import('./CardManagementPage'),
  INITIALIZE_CARD: chooseType,
  INITIALIZE_PERSONALIZE_CARD: chooseType,
  INITIALIZE_USER_SELECT: selectUser,
  PERSONALIZE_USER_SELECT: selectUser,
  INITIALIZE_FOR_USER: () => import('./initialize/InitializeForUserPage'),
  NFC_INITIALIZE: () => import('./initialize/NfcInitializePage'),
  NFC_FINISH_INITIALIZE: () => import('./initialize/NfcFinishInitializePage'),
  PERSONALIZE_FOR_USER: () => import('./personalize/PersonalizeForUserPage'),
  NFC_PERSONALIZE: () => import('./personalize/NfcPersonalizePage'),
  NFC_READ: () => import('./NfcReadPage'),
  NFC_FORMAT: () => import('./NfcFormatPage'),
  NFC_PAYMENT: () => import('./NfcPaymentPage'),
};

/*
 * Maps the names of the message pages to functions that import their modules on demand.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const messagesPages: FeaturePages = {
  MESSAGES: () => import('./MessagesSearchPage'),
  VIEW_MESSAGE: () => import('./ViewMessagePage'),
  EDIT_MESSAGE: () => import('./EditMessagePage'),
  SEND_INVITE: () => import('./SendInviteMessagePage'),
};

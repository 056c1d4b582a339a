/*
 * Joins the messaging features into one, so that a single call registers messages, notifications,
 * their settings and invitations.
 */
import type { Feature } from '../../Feature';
import { invitations } from './invitations';
import { messages } from './messages';
import { notificationSettings } from './notificationSettings';
import { notifications } from './notifications';

export const messaging: Feature = (bank, routes) => {
  messages(bank, routes);
  notifications(bank, routes);
  notificationSettings(bank, routes);
  invitations(bank, routes);
};

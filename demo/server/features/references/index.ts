/*
 * Registers the routes and views of user references, then those of payment feedbacks.
 */
import type { Feature } from '../../Feature';
import { paymentFeedbacks } from './paymentFeedbacks';
import { userReferences } from './userReferences';

export const references: Feature = (bank, routes) => {
  userReferences(bank, routes);
  paymentFeedbacks(bank, routes);
};

import { keysByName, translationHandler } from '@/client/utils/text/translationHandler';

/** How a device gets the access client with which it becomes a point of sale. */
export const AssignType = {
  ACTIVATE_UNASSIGNED: 'ACTIVATE_UNASSIGNED',
  CREATE_NEW: 'CREATE_NEW',
} as const;
export type AssignType = (typeof AssignType)[keyof typeof AssignType];

export const AssignTypeTranslationHandler = translationHandler(
  keysByName(AssignType, 'CONFIGURATION.assignType.'),
);

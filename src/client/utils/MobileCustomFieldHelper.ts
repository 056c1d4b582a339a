import * as addressFields from './customFields/addressFields';
import * as contactInfoFields from './customFields/contactInfoFields';
import * as dynamicValues from './customFields/dynamicValues';
import * as fieldKinds from './customFields/fieldKinds';
import * as linkedEntities from './customFields/linkedEntities';
import * as phoneFields from './customFields/phoneFields';
import * as profileDefinitions from './customFields/profileDefinitions';
import * as profileFields from './customFields/profileFields';
import * as searchParams from './customFields/searchParams';
import * as userTexts from './customFields/userTexts';
import * as valueMaps from './customFields/valueMaps';
import * as valueOptions from './customFields/valueOptions';
import * as valueTexts from './customFields/valueTexts';
import { getDecimalDigits } from './getDecimalDigits';

/**
 * The fields that an administration defines for users, records, payments and more, and those that the application
 * makes in their image for a user's profile: their values as texts, as objects, as options and as filters.
 */
export const MobileCustomFieldHelper = {
  ...addressFields,
  ...contactInfoFields,
  ...dynamicValues,
  ...fieldKinds,
  ...linkedEntities,
  ...phoneFields,
  ...profileDefinitions,
  ...profileFields,
  ...searchParams,
  ...userTexts,
  ...valueMaps,
  ...valueOptions,
  ...valueTexts,
  getDecimalDigits,
};

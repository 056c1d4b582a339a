import { getDecimalDigits } from '@/client/utils/format/getDecimalDigits';
import * as addressFields from './addressFields';
import * as contactInfoFields from './contactInfoFields';
import * as dynamicValues from './dynamicValues';
import * as fieldKinds from './fieldKinds';
import * as linkedEntities from './linkedEntities';
import * as phoneFields from './phoneFields';
import * as profileDefinitions from './profileDefinitions';
import * as profileFields from './profileFields';
import * as searchParams from './searchParams';
import * as userTexts from './userTexts';
import * as valueMaps from './valueMaps';
import * as valueOptions from './valueOptions';
import * as valueTexts from './valueTexts';

/**
 * The fields that an administration defines for users, records, payments and more, and the similar ones that the
 * application creates for a user's profile. Converts their values to texts, objects, options and search filters.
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

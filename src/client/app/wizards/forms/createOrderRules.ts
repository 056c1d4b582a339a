/*
 * Turns the step's list of fields into CSS `order` rules, using each entry's position as its
 * order. The rules work only if the forms mark their blocks with the same names that are derived
 * here.
 */
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { WizardStepFieldKind as Kind } from '@/rest/model/enums';
import type { WizardStep, WizardStepField } from '@/rest/model/operations/WizardExecutionData';
import { getBlockStyle } from '../../registration/form/blocks';

const SECTIONS: Partial<Record<Kind, string>> = {
  [Kind.PASSWORDS]: 'passwords',
  [Kind.SECURITY_QUESTION]: 'questions',
  [Kind.CAPTCHA]: 'captcha',
  [Kind.AGREEMENTS]: 'agreements',
  [Kind.CONTACT_INFO]: 'contactInfo',
};

/** Style rules that order the blocks of a form as the step lists them. Entries of unknown kinds are ignored. */
export function createOrderRules({ fields = [], customFields }: WizardStep): string {
  return fields
    .flatMap((entry, order) => {
      // A skipped entry still uses up its position: an unknown entry followed by the captcha gives
      // the captcha order 1. Gaps don't change the sequence.
      const name = getBlockName(entry, customFields);
      return name ? `.${CSS.escape(getBlockStyle(name))} { order: ${order} }` : [];
    })
    .join(' ');
}

function getBlockName(entry: WizardStepField, customFields: WizardStep['customFields']) {
  const { kind, basicProfileField, phoneKind } = entry;
  switch (kind) {
    case Kind.BASIC_PROFILE_FIELD:
      // With a phone kind the two names are joined, as in `phone-mobile`, so that each kind of
      // phone can be placed separately.
      return basicProfileField && (phoneKind ? `${basicProfileField}-${phoneKind}` : basicProfileField);
    case Kind.CUSTOM_PROFILE_FIELD:
      return entry.customProfileField;
    case Kind.WIZARD_FIELD:
      return EntityHelper.getInternalNameOrId(EntityHelper.findByKey(customFields, entry.wizardField));
    default:
      return kind && SECTIONS[kind];
  }
}

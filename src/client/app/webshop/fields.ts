/*
 * Builds form fields that are ready to use, with their label, options and placeholder set. Callers
 * read the values from the returned fields when they send the order or its acceptance.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { entityChoice } from '@/client/widgets/fields/selection/entityChoice';
import { TextAreaField } from '@/client/widgets/fields/text/TextAreaField';
import type { Entity } from '@/rest/model/common/Entity';

// The fields that the checkout shares with the acceptance of an order.

/** The first option is preselected. */
export function createChoice<O extends Entity>(
  name: string,
  label: string,
  options: readonly O[],
): RadioButtonGroupField<O> {
  const field = new RadioButtonGroupField<O>(name, entityChoice(label, options));
  // Callers leave the field out of the form if there is just one option, so this preselection is
  // what supplies its value then.
  field.selectFirst(false);
  return field;
}

export function createCommentField(): TextAreaField {
  const field = new TextAreaField(message('MARKETPLACE.addComment'));
  field.setPlaceholder(message('MARKETPLACE.enterComment'));
  return field;
}

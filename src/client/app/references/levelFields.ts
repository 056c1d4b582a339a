/*
 * Builds the two selection fields for a reference level, one for filtering and one for entering a
 * value. Both spread the same label, texts and best-to-worst options from one helper, so a change
 * there reaches both.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { StarsRating } from '@/client/widgets/display/stars/StarsRating';
import type { SelectionOptions } from '@/client/widgets/fields/selection/AbstractSelectionField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { ReferenceLevelEnum } from '@/rest/model/enums';
import { ReferenceLevelEnumTranslationHandler } from './referenceTexts';

const { VERY_GOOD, GOOD, NEUTRAL, BAD, VERY_BAD } = ReferenceLevelEnum;

const getText = (level: ReferenceLevelEnum) => ReferenceLevelEnumTranslationHandler.translate(level);

function getLevelChoice(): SelectionOptions<ReferenceLevelEnum> {
  return {
    label: message('REFERENCES.level'),
    resolver: optionResolver(getText),
    options: [VERY_GOOD, GOOD, NEUTRAL, BAD, VERY_BAD],
  };
}

export function createLevelFilter(): SingleSelectionField<ReferenceLevelEnum> {
  // A fresh object is spread here, so making the filter clearable doesn't affect the other field.
  // The filter gets no initial value.
  return new SingleSelectionField({ ...getLevelChoice(), isClearable: true });
}

/** A field for the level of a reference, from very good to very bad. Each option is shown with its stars. */
export function createLevelField(
  value: ReferenceLevelEnum | undefined,
  isOpen: boolean,
): SingleSelectionField<ReferenceLevelEnum> {
  const field = new SingleSelectionField({
    ...getLevelChoice(),
    rowResolver: (level) =>
      createBlock('optionWithStars', element('span', '', getText(level)), new StarsRating(level)),
  });
  field.setShowsOptionWidget(true);
  // A missing value falls back to neutral, so a new reference starts with a level. The value is
  // set before the field may become read-only.
  field.setValue(value ?? NEUTRAL);
  if (!isOpen) field.setReadOnly();
  return field;
}

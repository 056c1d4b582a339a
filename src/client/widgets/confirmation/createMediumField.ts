/*
 * Builds a group of radio buttons for the ways to send a code, labelled by the translated name of
 * each medium.
 */
import { SendMediumEnumTranslationHandler } from '@/client/utils/text/SendMediumEnumTranslationHandler';
import { message } from '@/client/utils/text/TranslationHelper';
import type { SendMediumEnum } from '@/rest/model/enums';
import { RadioButtonGroupField } from '../fields/choice/RadioButtonGroupField';
import { optionResolver } from '../fields/selection/OptionResolver';

/** Asks how a code is to be sent. The first medium is selected. */
export function createMediumField(
  name: string,
  options: readonly SendMediumEnum[],
): RadioButtonGroupField<SendMediumEnum> {
  const field = new RadioButtonGroupField<SendMediumEnum>(name, {
    label: message('CONFIGURATION.receiveCodeBy'),
    resolver: optionResolver((medium) =>
      SendMediumEnumTranslationHandler.translate('RECEIVE_CODE_BY', medium),
    ),
    options,
  });
  // With the options 'sms' and 'email' this selects 'sms'; an empty list gives null, so nothing is
  // selected.
  field.setValue(options[0] ?? null);
  return field;
}

import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { keysByName, translationHandler } from '@/client/utils/text/translationHandler';
import { MessageBoxEnum, MessageDestinationEnum } from '@/rest/model/enums';
import { firstPresent } from '@/utils/MobileUtils';

export const MessageBoxEnumTranslationHandler = translationHandler(
  keysByName(MessageBoxEnum, 'MESSAGES.messageBox.'),
);

export const MessageDestinationEnumTranslationHandler = translationHandler(
  keysByName(MessageDestinationEnum, 'MESSAGES.sendTo.'),
);

/** The name that is shown for the administration as the sender or receiver of a message. */
export function getAdministrationName(): string {
  return firstPresent(Configuration.getData()?.applicationUsername, message('MESSAGES.sendTo.SYSTEM'));
}

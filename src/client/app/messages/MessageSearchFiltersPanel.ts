/*
 * Builds the filters of the message search. They share one query object, from which they read
 * their values and into which they write what the user chooses. The radio buttons for the message
 * box are created first, because two filters need them: one edits the box, the other takes its
 * label from it. Which destinations are on offer depends on the role of the current actor.
 */
import { type Filter, fieldFilter, settingFilter } from '@/client/ui/filters/Filter';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { lookUpFilter, textFilter } from '@/client/ui/filters/valueFilters';
import { Actor } from '@/client/utils/store/Actor';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { MessageBoxEnum, MessageDestinationEnum, RoleEnum } from '@/rest/model/enums';
import type { MessageQuery } from '@/rest/model/messaging/Message';
import { MessageBoxEnumTranslationHandler, MessageDestinationEnumTranslationHandler } from './messageTexts';

type BoxField = RadioButtonGroupField<MessageBoxEnum>;

const { BROKERED, GROUP, SYSTEM, USER } = MessageDestinationEnum;

/**
 * The `Record` type demands an entry for each message box, so a new box without a label here fails
 * to compile.
 */
const DESTINATION_LABELS: Readonly<Record<MessageBoxEnum, PlainKey>> = {
  inbox: 'MESSAGES.from',
  sent: 'MESSAGES.sent',
  trash: 'MESSAGES.fromSent',
};

export class MessageSearchFiltersPanel extends FilterListPanel<MessageQuery> {
  constructor(query: MessageQuery) {
    const box = new RadioButtonGroupField<MessageBoxEnum>('messageBox', {
      resolver: optionResolver((box) => MessageBoxEnumTranslationHandler.translate(box)),
      options: [MessageBoxEnum.INBOX, MessageBoxEnum.SENT, MessageBoxEnum.TRASH],
    });
    super(query, [
      boxFilter(query, box),
      destinationFilter(query, box),
      textFilter(query, 'keywords', 'MESSAGES.keywords'),
      lookUpFilter(query, 'user', 'MESSAGES.user'),
    ]);
  }
}

/** The filter for the message box. The summary of the filters omits it, because the list's title names the box. */
function boxFilter(query: MessageQuery, field: BoxField): Filter {
  return settingFilter(field, {
    label: 'MESSAGES.messageBox',
    // The field has null for no choice, whereas the query has undefined. `read` and `write`
    // convert between the two.
    read: () => query.messageBox ?? null,
    write: (box) => {
      query.messageBox = box ?? undefined;
    },
  });
}

/** The filter's label depends on the chosen message box. */
function destinationFilter(query: MessageQuery, box: BoxField): Filter {
  const texts = MessageDestinationEnumTranslationHandler;
  const field = new SingleSelectionField<MessageDestinationEnum>({
    resolver: optionResolver((destination) => texts.translate(destination)),
    options: getDestinations(),
    isClearable: true,
  });
  field.setNoSelectionText(message('UI.all'));
  // The default is evaluated at each call, so a call without an argument sees the box that is
  // chosen at that moment. If there is none, the label of the inbox applies.
  const getLabel = (chosen = box.getValue()) => DESTINATION_LABELS[chosen ?? MessageBoxEnum.INBOX];
  box.addChangeHandler(() => field.setLabel(message(getLabel())));
  // If the query names a box, the first label comes from it and doesn't depend on what the radio
  // buttons hold at this time.
  const filter = fieldFilter(field, {
    label: getLabel(query.messageBox),
    read: () => query.destination ?? null,
    write: (destination) => {
      query.destination = destination ?? undefined;
    },
    describe: (destination) => texts.translate(destination),
  });
  // The label passed to `fieldFilter` is fixed, so the description replaces it with the current
  // one. After a change from inbox to sent, the destination's text is paired with the label for
  // "MESSAGES.sent".
  return { ...filter, describe: () => filter.describe().map(([, text]) => [message(getLabel()), text]) };
}

function getDestinations(): MessageDestinationEnum[] {
  const { role } = Actor.current;
  // A member can choose neither BROKERED nor GROUP, a broker lacks only GROUP, and other roles get
  // all four.
  if (role === RoleEnum.MEMBER) return [SYSTEM, USER];
  return role === RoleEnum.BROKER ? [BROKERED, SYSTEM, USER] : [BROKERED, GROUP, SYSTEM, USER];
}

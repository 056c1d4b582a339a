import { Session } from '@/client/model/Session';
import { SearchFiltersPanel } from '@/client/ui/panels/SearchFiltersPanel';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { UserAutoCompleteField } from '@/client/widgets/fields/autocomplete/UserAutoCompleteField';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { MessageBoxEnum, MessageDestinationEnum, RoleEnum } from '@/rest/model/enums';
import type { MessageQuery, MessagesDataForSearch } from '@/rest/model/messaging/Message';
import { isBlank } from '@/utils/MobileUtils';
import { MessageBoxEnumTranslationHandler, MessageDestinationEnumTranslationHandler } from './messageTexts';

const { BROKERED, GROUP, SYSTEM, USER } = MessageDestinationEnum;

const DESTINATION_LABELS: Readonly<Record<MessageBoxEnum, PlainKey>> = {
  inbox: 'MESSAGES.from',
  sent: 'MESSAGES.sent',
  trash: 'MESSAGES.fromSent',
};

/** The box is no filter: it isn't cleared, and the list's title names it. */
export class MessageSearchFiltersPanel extends SearchFiltersPanel<MessageQuery, MessagesDataForSearch> {
  private readonly box = new RadioButtonGroupField<MessageBoxEnum>('messageBox', {
    label: message('MESSAGES.messageBox'),
    resolver: optionResolver((box) => MessageBoxEnumTranslationHandler.translate(box)),
    options: [MessageBoxEnum.INBOX, MessageBoxEnum.SENT, MessageBoxEnum.TRASH],
  });
  private readonly destination = new SingleSelectionField<MessageDestinationEnum>({
    resolver: optionResolver((destination) =>
      MessageDestinationEnumTranslationHandler.translate(destination),
    ),
    options: getDestinations(),
    isClearable: true,
  });
  private readonly keywords = new TextField(message('MESSAGES.keywords'));
  private readonly user = new UserAutoCompleteField({ label: message('MESSAGES.user') });

  constructor(query: MessageQuery, data: MessagesDataForSearch) {
    super(query, data);
    this.initFilters();
  }

  protected override createFields(): void {
    const { box, destination, keywords, user } = this;
    this.fieldsForm.addAll([box, destination, keywords, user]);
    destination.setNoSelectionText(message('UI.all'));
    box.addChangeHandler(() => destination.setLabel(this.getDestinationLabel()));
    for (const field of [destination, user]) field.addChangeHandler(() => this.updateClearButton());
    keywords.addInstantChangeHandler(() => this.updateClearButton());
  }

  protected override clearFields(): void {
    this.destination.setValue(null);
    this.keywords.setValue(null);
    this.user.clear();
  }

  protected override getFilterSummary(): ReadonlyMap<string, string> {
    const destination = MessageDestinationEnumTranslationHandler.translate(this.destination.getValue());
    return new Map([
      [this.getDestinationLabel(), destination ?? ''],
      [message('MESSAGES.keywords'), this.keywords.getText()],
      [message('MESSAGES.user'), formatter().formatDisplayName(this.user.getValue())],
    ]);
  }

  protected override hasFilters(): boolean {
    return !isBlank(this.keywords.getText()) || !!this.destination.getValue() || !!this.user.getValue();
  }

  protected override readQuery(): void {
    const { query } = this;
    this.keywords.setValue(query.keywords ?? null);
    this.destination.setValue(query.destination ?? null);
    this.box.setValue(query.messageBox ?? null);
    this.destination.setLabel(this.getDestinationLabel());
    this.user.selectUserByIdentifier(query.user).then(() => {
      this.updateClearButton();
      this.refreshSummary();
    });
  }

  protected override writeQuery(): void {
    const { query } = this;
    query.keywords = this.keywords.getText();
    query.destination = this.destination.getValue() ?? undefined;
    query.messageBox = this.box.getValue() ?? undefined;
    query.user = EntityHelper.getUserKey(this.user.getValue());
  }

  private getDestinationLabel(): string {
    return message(DESTINATION_LABELS[this.box.getValue() ?? MessageBoxEnum.INBOX]);
  }
}

function getDestinations(): MessageDestinationEnum[] {
  const role = Session.data?.role;
  if (role === RoleEnum.MEMBER) return [SYSTEM, USER];
  return role === RoleEnum.BROKER ? [BROKERED, SYSTEM, USER] : [BROKERED, GROUP, SYSTEM, USER];
}

import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget, type Content } from '@/client/widgets/core/AbstractWidget';
import { createBlock } from '@/client/widgets/core/parts';
import { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { NotificationTypeField } from '@/client/widgets/fields/choice/NotificationTypeField';
import { Field } from '@/client/widgets/fields/Field';

/** A heading that hides or shows its rows. They are hidden at first. */
export class SettingsSection extends AbstractWidget {
  private readonly heading: BooleanField;
  private readonly body: HTMLElement;

  constructor(
    title: PlainKey,
    private readonly rows: readonly Content[],
    hasSwitch = false,
  ) {
    super();
    this.heading = new BooleanField({ label: message(title), section: true });
    this.body = createBlock('sectionRows', ...rows);
    this.initWidget(createBlock('settingsSection', this.heading, this.body));
    this.heading.setCheckBoxVisible(hasSwitch);
    if (hasSwitch) this.connectSwitch();
  }

  /** Opening one of the sections closes the others. */
  static connect(sections: readonly SettingsSection[]): void {
    for (const section of sections) {
      section.heading.setSectionContent([section.body], () => {
        for (const other of sections) if (other !== section) other.heading.collapseSection();
        section.heading.element.scrollIntoView({ block: 'nearest' });
      });
    }
  }

  /**
   * The switch in the heading shows whether all rows are on. Only a tap on the switch changes the rows, because
   * turning them all on includes the channels that cost money, such as SMS.
   */
  private connectSwitch(): void {
    const rows = this.rows.filter(
      (row) => row instanceof BooleanField || row instanceof NotificationTypeField,
    );
    const showState = () => this.heading.setValue(rows.every(isOn));
    showState();
    for (const row of rows) row.addChangeHandler(showState);
    this.heading.addChangeHandler(() => {
      const value = this.heading.getValue();
      for (const row of rows) setOn(row, value);
    });
  }
}

type SwitchedRow = BooleanField | NotificationTypeField;

function isOn(row: SwitchedRow): boolean {
  return row instanceof BooleanField ? row.getValue() : row.getValue()?.internal === true;
}

function setOn(row: SwitchedRow, value: boolean): void {
  if (row instanceof NotificationTypeField) {
    row.setAllChannels(value);
  } else {
    row.setValue(value);
    Field.fireChangeEvent(row);
  }
}

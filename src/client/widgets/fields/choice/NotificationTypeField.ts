import { Icon } from '@/client/model/Icon';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { lookUp, message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import type { Registration } from '@/client/widgets/core/WidgetEvent';
import { ChangeEvent } from '@/client/widgets/fields/Field';
import { nameResolver } from '@/client/widgets/fields/selection/entityChoice';
import { MultiSelectionField } from '@/client/widgets/fields/selection/MultiSelectionField';
import type { Entity } from '@/rest/model/common/Entity';
import { NotificationTypeEnum } from '@/rest/model/enums';
import { constantOf, nameOf } from '@/rest/model/enums/serverEnum';
import type { NotificationTypeMediums } from '@/rest/model/messaging/NotificationSettings';

/** The entities about which a type of notification can inform an administrator, and the keys of the selected ones. */
export interface NotificationTypeData {
  readonly options: readonly Entity[];
  readonly selectedKeys: readonly string[];
}

type Channel = Exclude<keyof NotificationTypeMediums, 'type'>;

const CHANNELS: readonly (readonly [Channel, Icon, PlainKey])[] = [
  ['internal', Icon.NOTIFICATION, 'NOTIFICATION.heading'],
  ['email', Icon.ENVELOPE, 'USERS.email'],
  ['sms', Icon.MESSAGE, 'NOTIFICATION_SETTINGS.sms'],
  ['app', Icon.MOBILE, 'PHONES.mobilePhone'],
];

/** The names that older servers use for some types. */
const FORMER_TYPES = new Map<string, NotificationTypeEnum>([
  ['boughtVouchersAboutToExpire', 'voucherAboutToExpire'],
  ['boughtVouchersExpirationDateChanged', 'voucherExpirationDateChanged'],
  ['boughtVouchersExpired', 'voucherExpired'],
]);

/** The setting for one type of notification: the channels that deliver it, or the entities that it is about. */
export class NotificationTypeField extends AbstractWidget {
  private readonly icons = new Map<Channel, HTMLElement>();
  private readonly enabled = new Set<Channel>();
  private readonly entities: MultiSelectionField<Entity> | null;

  constructor(
    private readonly setting: NotificationTypeMediums,
    data: NotificationTypeData | null = null,
    hasLabelStyle = false,
  ) {
    super();
    const text = getTypeText(setting.type ?? '');
    this.initWidget(element('div', 'notificationSetting'));
    this.entities = data?.options.length ? this.createSelection(text, data) : null;
    this.element.append(this.entities?.element ?? this.createChannels(text, hasLabelStyle));
  }

  /** Null if the field offers entities instead of channels. */
  getValue(): NotificationTypeMediums | null {
    if (this.entities) return null;
    const channels = [...this.icons.keys()].map((channel) => [channel, this.enabled.has(channel)]);
    return { type: this.setting.type, ...Object.fromEntries(channels) };
  }

  getSelectedEntities(): Entity[] | null {
    return this.entities?.getValue() ?? null;
  }

  /** Runs no change handler. */
  setSelectedEntities(entities: Entity[]): void {
    this.entities?.setValue(entities);
  }

  /** Switches all channels of the type on or off, and runs the change handlers. */
  setAllChannels(isOn: boolean): void {
    for (const channel of this.icons.keys()) this.setChannel(channel, isOn);
    ChangeEvent.fire(this);
  }

  addChangeHandler(handler: () => void): Registration {
    return ChangeEvent.addHandler(this, handler);
  }

  private createSelection(label: string, { options, selectedKeys }: NotificationTypeData) {
    const resolver = nameResolver<Entity>();
    // Without `isClearable`, a single entity would be selected automatically, and the user couldn't unselect it.
    const field = new MultiSelectionField({ label, resolver, options, isClearable: options.length === 1 });
    field.setValue(EntityHelper.filterByKeys(options, selectedKeys));
    field.addChangeHandler(() => ChangeEvent.fire(this));
    return field;
  }

  private createChannels(text: string, hasLabelStyle: boolean): HTMLElement {
    const label = element('div', 'infoBoxLabelNormalLeft textClip', text);
    label.classList.toggle('fieldLabel', hasLabelStyle);
    const panel = createBlock('inputWrapper', label);
    panel.setAttribute('role', 'group');
    panel.setAttribute('aria-label', text);
    for (const [channel, icon, key] of CHANNELS) {
      if (channel !== 'internal' && this.setting[channel] == null) continue;
      const button = glyphButton('fontIcon', icon, message(key));
      button.addEventListener('click', () => this.toggle(channel));
      this.icons.set(channel, button);
      this.setChannel(channel, this.setting[channel] === true);
      panel.append(button);
    }
    return panel;
  }

  /** E-mail, SMS and app only forward the internal notification, so they can't be on while that is off. */
  private toggle(channel: Channel): void {
    const isOn = !this.enabled.has(channel);
    if (channel === 'internal') {
      this.setAllChannels(isOn);
    } else if (this.enabled.has('internal')) {
      this.setChannel(channel, isOn);
      ChangeEvent.fire(this);
    }
  }

  private setChannel(channel: Channel, isOn: boolean): void {
    const icon = this.icons.get(channel);
    if (!icon) return;
    if (isOn) this.enabled.add(channel);
    else this.enabled.delete(channel);
    setDependentStyle(icon, 'enabled', isOn);
    icon.setAttribute('aria-pressed', String(isOn));
  }
}

/** Null for a type that the application doesn't know. */
export function readNotificationType(text = ''): NotificationTypeEnum | null {
  return constantOf(NotificationTypeEnum, text) ?? FORMER_TYPES.get(text) ?? null;
}

function getTypeText(text: string): string {
  const type = readNotificationType(text);
  return type
    ? lookUp(`NOTIFICATION_SETTINGS.type.${nameOf(NotificationTypeEnum, type)}`)
    : message(`NotificationTypeEnum.${text}`);
}

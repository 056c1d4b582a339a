/*
 * Decides which addressee fields a new message needs, keeps them in step with the destination, and
 * turns them into a part of the request. The constructor creates a field only if the offered
 * destinations or the user's role can call for it, so the other methods have to cope with null.
 * Each change of destination runs followDestination, which shows what fits and resets the rest.
 * With a given user the destination is fixed, and selectGivenUser has to run after the
 * constructor.
 */
import type { HierarchyItem } from '@/client/model/HierarchyItem';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { HierarchyHelper } from '@/client/utils/entities/HierarchyHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { present } from '@/client/widgets/core/parts';
import { MultiUserAutocompleteField } from '@/client/widgets/fields/autocomplete/MultiUserAutocompleteField';
import { nameResolver } from '@/client/widgets/fields/selection/entityChoice';
import { HierarchyResolver } from '@/client/widgets/fields/selection/HierarchyResolver';
import { MultiSelectionField } from '@/client/widgets/fields/selection/MultiSelectionField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import type { SendMessage } from '@/rest/api/messaging/MessagesApi';
import type { Entity } from '@/rest/model/common/Entity';
import { MessageDestinationEnum } from '@/rest/model/enums';
import type { MessageDataForSend } from '@/rest/model/messaging/Message';
import type { Group } from '@/rest/model/users/Group';
import { MessageDestinationEnumTranslationHandler } from './messageTexts';

const { GROUP, SYSTEM, USER } = MessageDestinationEnum;

/** The fields for the addressees of a new message. Fields that the chosen destination doesn't need are hidden. */
export class AddresseeFields {
  private readonly destinations: readonly MessageDestinationEnum[];
  private readonly categories: readonly Entity[];
  /**
   * Null in this and the next three fields means that the field wasn't created. getValue then
   * leaves its member undefined.
   */
  private readonly destination: SingleSelectionField<MessageDestinationEnum> | null = null;
  private readonly category: SingleSelectionField<Entity> | null = null;
  private readonly groups: MultiSelectionField<HierarchyItem<Group>> | null = null;
  private readonly users: MultiUserAutocompleteField | null = null;

  /** @param userId the only addressee; null if the user chooses the addressees */
  constructor(
    inputs: PageInputs,
    { destinations = [], categories = [], groups }: MessageDataForSend,
    private readonly userId: string | null,
  ) {
    this.destinations = destinations;
    this.categories = categories;
    // There is something to choose only with two or more destinations and no given user. Otherwise
    // getDestination finds the destination without this field.
    if (destinations.length > 1 && !userId) {
      this.destination = inputs.registerField(createDestinationField(destinations), 'destination', true);
      this.destination.addChangeHandler(() => this.followDestination());
    }
    // An administrator gets a category for any destination, other users only for SYSTEM.
    // followDestination repeats this rule for the visibility, so the two have to change together.
    if (LoggedUser.isAdministrator() || destinations.includes(SYSTEM)) {
      const resolver = nameResolver<Entity>();
      const field = new SingleSelectionField({ label: message('MESSAGES.category'), resolver });
      this.category = inputs.registerField(field, 'category', true);
      this.category.setOptions(categories);
    }
    if (destinations.includes(GROUP)) {
      const resolver = new HierarchyResolver<Group>(true);
      const field = new MultiSelectionField({ label: message('MESSAGES.sendTo.GROUP'), resolver });
      this.groups = inputs.registerField(field, 'group', true);
      this.groups.setOptions(HierarchyHelper.getGroupItems(groups));
    }
    if (destinations.includes(USER)) {
      this.users = inputs.registerField(
        new MultiUserAutocompleteField(message('MESSAGES.sendTo')),
        'toUsers',
        true,
      );
    }
    // The first destination was selected before the change handler was added, so the initial state
    // has to be set here, after all fields exist.
    this.followDestination();
  }

  getFields(): Content[] {
    return present<Content>([this.destination, this.category, this.groups, this.users]);
  }

  /**
   * Must come after the constructor, where followDestination empties the users and would wipe out
   * the selection. The field is locked in the callback, so not before the user is selected.
   * Without a given user nothing happens.
   */
  async selectGivenUser(): Promise<void> {
    const { users, userId } = this;
    if (userId) await users?.selectUserByIdentifierAndRun(userId, () => users.setReadOnly());
  }

  /**
   * Hidden fields are read as well, which works because followDestination has emptied them.
   * Entries without an id are dropped: of three users with only two ids between them, two are
   * sent.
   */
  getValue(): SendMessage {
    const { category, groups, users } = this;
    return {
      destination: this.getDestination(),
      category: category ? EntityHelper.getIdentifier(category.getValue()) : undefined,
      toGroups: groups?.getValue()?.flatMap(({ entity }) => EntityHelper.getIdentifier(entity) ?? []),
      toUsers: users?.getValue().flatMap(({ id }) => id ?? []),
    };
  }

  /** The labels of the fields that are shown and empty, by their properties. */
  getMissing(): Record<string, string> {
    // The keys are the names under which the constructor registered the fields, so 'group' here,
    // though getValue sends toGroups. With them the form can mark the right fields.
    const { category, groups, users } = this;
    return {
      ...(category?.isVisible() && !category.getValue() && { category: message('MESSAGES.category') }),
      ...(groups?.isVisible() && !groups.getValue().length && { group: message('MESSAGES.sendTo.GROUP') }),
      ...(users?.isVisible() && !users.getValue().length && { toUsers: message('MESSAGES.sendTo') }),
    };
  }

  /**
   * A given user outranks everything, then comes the chosen destination, then the first one
   * offered. It is undefined if none is offered.
   */
  private getDestination(): MessageDestinationEnum | undefined {
    return this.userId ? USER : (this.destination?.getValue() ?? this.destinations[0]);
  }

  /**
   * Clears fields besides hiding them, since getValue doesn't look at the visibility. The users
   * are emptied on each run, so they are blank again after switching away and back.
   */
  private followDestination(): void {
    const destination = this.getDestination();
    const hasCategory = destination === SYSTEM || LoggedUser.isAdministrator();
    // A category is preselected only if it is the sole one: then another is undefined. With two or
    // more the field starts empty, and the user has to choose.
    const [category = null, another] = this.categories;
    this.users?.setVisible(destination === USER);
    this.users?.setValue(null);
    this.category?.setVisible(hasCategory);
    this.category?.setValue(hasCategory && !another ? category : null);
    // If only one group is offered, the field is read-only, so that group has to be selected here.
    const offered = this.groups?.getOptionList().getOptions() ?? [];
    this.groups?.setVisible(destination === GROUP);
    this.groups?.setValue(destination === GROUP && offered.length === 1 ? [...offered] : null);
  }
}

/**
 * Selecting the first option gives the field a value from the start, the same one that
 * getDestination falls back to when there is no such field.
 */
function createDestinationField(options: readonly MessageDestinationEnum[]) {
  const field = new SingleSelectionField<MessageDestinationEnum>({
    label: message('MESSAGES.destination'),
    resolver: optionResolver((destination) =>
      MessageDestinationEnumTranslationHandler.translate(destination),
    ),
    options,
  });
  field.selectFirst();
  return field;
}

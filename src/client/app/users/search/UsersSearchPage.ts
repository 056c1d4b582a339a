/*
 * Runs the search for users and for contacts, with the page's anchor deciding which of the two is
 * shown and what a tap does. Each variant loads its search data, builds one query object, and
 * gives that same object to the filters and the list: the filters write to it, the list reads it.
 * A keyword box above the list mirrors the keywords of the filters in both directions. When
 * somebody is being picked, `navigateTo` sends the chosen user on to the page for the payment or
 * the card.
 */
import {
  personalizeForUser,
  userForInitializeForUser,
  userForNfcPersonalize,
} from '@/client/app/cards/chosenUsers';
import { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { opens } from '@/client/widgets/core/opens';
import { KeywordBox } from '@/client/widgets/fields/text/KeywordBox';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { UserDetailedRow } from '@/client/widgets/lists/UserDetailedRow';
import { ContactsApi } from '@/rest/api/users/ContactsApi';
import { UsersApi } from '@/rest/api/users/UsersApi';
import { MobileAppOperationEnum } from '@/rest/model/enums';
import { UnsupportedMobileOperationException } from '@/rest/model/errors/exceptions';
import type { Contact } from '@/rest/model/users/Contact';
import type { User } from '@/rest/model/users/User';
import { contactProfileParameters } from '../contacts/contactProfileParameters';
import { ContactSearchFiltersPanel } from './ContactSearchFiltersPanel';
import { createUsersQuery } from './createUsersQuery';
import { isDirectoryHidden } from './isDirectoryHidden';
import { UserDataList } from './UserDataList';
import { UserSearchFiltersPanel } from './UserSearchFiltersPanel';

/**
 * An anchor listed here shows contacts; any other shows users. A new anchor for picking a contact
 * must be added here and in `navigateTo`, or it would search the users and open a profile.
 */
const CONTACT_ANCHORS: readonly MobilePageAnchor[] = [
  'CONTACT_SEARCH',
  'PAYMENT_CONTACT_SELECT',
  'PAYMENT_PAYER_CONTACT_SELECT',
];

type Filters = UserSearchFiltersPanel | ContactSearchFiltersPanel;

/** The directory and the contact list: to browse them, or to pick somebody for a payment or a card. */
export class UsersSearchPage extends SearchPage<User | Contact> {
  protected override readonly bounces = true;
  protected override readonly keptFor = [
    'EDIT_CONTACT',
    'USER_PROFILE',
    'MAKE_PAYMENT',
    'FINISH_RECEIVE_PAYMENT',
  ] as const;
  private readonly showsContacts = CONTACT_ANCHORS.includes(this.anchor);
  private readonly paymentMode = this.parameters.getEnum('paymentMode', PaymentMode);
  /**
   * Both stay null until `createKeywordBox` has run, and for good if keywords aren't allowed. That
   * is why `onSearch` reads them with `?.`.
   */
  private filters: Filters | null = null;
  private keywordBox: KeywordBox | null = null;

  /**
   * The order of the checks matters: 'CONTACT_SEARCH' also sets `showsContacts`, so it has to be
   * tested first to get its own heading. 'PAYMENT_USER_SELECT', for example, passes all the checks
   * and ends with 'USERS.userSelectHeading'.
   */
  protected override readonly title = () => {
    if (this.anchor === 'CONTACT_SEARCH') return message('USERS.contactHeading');
    if (this.showsContacts) return message('USERS.contactSelectHeading');
    const isDirectory = this.anchor === 'USER_SEARCH' || this.anchor === 'INITIALIZE_USER_SEARCH_SELECT';
    return message(isDirectory ? 'USERS.heading' : 'USERS.userSelectHeading');
  };

  protected override createSearch(): Promise<Search<User | Contact>> {
    return this.showsContacts ? this.createContactSearch() : this.createUserSearch();
  }

  /**
   * Keywords can also be changed in the filters, so they are copied to the box before the search
   * goes on. The opposite direction is handled by the callback in `createKeywordBox`.
   */
  protected override onSearch(): void {
    this.keywordBox?.setText(this.filters?.getKeywords() ?? null);
    super.onSearch();
  }

  private async createUserSearch(): Promise<Search<User>> {
    const isBrowsing = this.anchor === 'USER_SEARCH';
    // `fromMenu` is true or null, never false.
    const data = await this.load(UsersApi.getUsersDataForSearch, { fromMenu: isBrowsing || null });
    // Such a search could show nobody: `UserDataList` returns no rows without keywords, and there
    // would be no field to enter them.
    if (isDirectoryHidden() && !data.allowKeywords) {
      throw new UnsupportedMobileOperationException(message('PAYMENTS.error.cannotSearchUsers'));
    }
    const query = createUsersQuery(this.anchor, data.query);
    const filters = new UserSearchFiltersPanel(query, data);
    const mayOpen = MobilePermissions.hasPermission(MobileAppOperationEnum.VIEW_USER_PROFILE);
    // Applies to browsing only. Without the permission to view profiles, the rows get no tap
    // handler. When picking, this permission isn't looked at, and a tap leads to `navigateTo`.
    const openProfile = mayOpen ? opens('USER_PROFILE', ({ id }: User) => ({ id })) : null;
    return {
      head: data.allowKeywords && this.createKeywordBox(filters),
      filters,
      list: new UserDataList(query, data, isBrowsing ? openProfile : (user) => this.navigateTo(user)),
    };
  }

  private async createContactSearch(): Promise<Search<Contact>> {
    const isBrowsing = this.anchor === 'CONTACT_SEARCH';
    const data = await this.load(ContactsApi.getContactsDataForSearch, { user: 'self' });
    // Later members win. When picking, the proposed keywords and custom fields are replaced by
    // null, so that they can't hide the contact sought; when browsing, `false` is spread, which
    // adds nothing. `user` comes last, so the proposed query can't override it.
    const query = { ...data.query, ...(!isBrowsing && { keywords: null, customFields: null }), user: 'self' };
    const filters = new ContactSearchFiltersPanel(query, data);
    // Used for browsing only. If the contact has fields of its own to show, its entry opens by the
    // id of the contact; otherwise the profile opens.
    const openContact = data.hasVisibleFields
      ? opens('EDIT_CONTACT', ({ id }: Contact) => ({ id }))
      : opens('USER_PROFILE', contactProfileParameters);
    const list = new QueryDataList({
      search: ContactsApi.searchContacts,
      query,
      // The row shows the user inside the contact entry, not the entry itself, and that user is
      // also what gets picked. The default `{}` keeps an entry without a user from failing here.
      createRow: ({ contact = {} }) => new UserDetailedRow(contact, data),
      onTap: isBrowsing ? openContact : ({ contact = {} }) => this.navigateTo(contact),
    });
    list.setTitle(message('USERS.yourContacts'));
    list.setEmptyText(message('UI.noSearchResults'), Icon.MENU_CONTACTS);
    const mayAdd = isBrowsing && MobilePermissions.hasPermission(MobileAppOperationEnum.MANAGE_CONTACTS);
    const onTap = opens('EDIT_CONTACT');
    return {
      head: this.createKeywordBox(filters),
      filters,
      actions: [mayAdd && { icon: Icon.ADD_USER, key: 'USERS.addNewContact', onTap }],
      list,
    };
  }

  /**
   * Connects the box with the filters. Typing writes the keywords to the filters, and through them
   * to the query, before `reloadList` runs, so the list searches with the new text.
   */
  private createKeywordBox(filters: Filters): Content {
    const setKeywords = (keywords: string) => {
      filters.setKeywords(keywords);
      filters.refreshSummary();
    };
    // Keywords from the page's parameters are stored in the filters first. The box takes its text
    // from the filters further down, and so shows them too.
    const given = this.parameters.getText('keywords');
    if (given) setKeywords(given);
    this.filters = filters;
    this.keywordBox = new KeywordBox(message('USERS.searchByKeywords'), (keywords) => {
      setKeywords(keywords);
      this.reloadList();
    });
    this.keywordBox.setText(filters.getKeywords());
    return new FormPanel(this.keywordBox).addFormStyle('smallSpace');
  }

  /**
   * `user` is the person, for contacts too, so `id` is the id of a user. The payment mode that
   * this page was opened with is handed on, but not to the card pages.
   */
  private navigateTo(user: User): void {
    const parameters = { id: user.id, paymentMode: this.paymentMode };
    switch (this.anchor) {
      case 'PAYMENT_CONTACT_SELECT':
      case 'PAYMENT_USER_SELECT':
        this.navigation.open('MAKE_PAYMENT', parameters);
        break;
      case 'PAYMENT_PAYER_CONTACT_SELECT':
      case 'PAYMENT_PAYER_USER_SELECT':
        this.navigation.open('FINISH_RECEIVE_PAYMENT', parameters);
        break;
      case 'INITIALIZE_USER_SEARCH_SELECT':
        // Given before the page opens, as that page gets no parameters that would tell it the
        // user.
        userForInitializeForUser.give(user);
        this.navigation.open('INITIALIZE_FOR_USER');
        break;
      case 'PERSONALIZE_USER_SEARCH_SELECT':
        this.personalizeFor(user);
        break;
      // Reached for any anchor without a case of its own.
      default:
        this.navigation.open('USER_PROFILE', parameters);
    }
  }

  /** Whoever manages operators first chooses whether the card is for the user or for one of the user's operators. */
  private personalizeFor(user: User): void {
    const mayChooseOperator =
      MobilePermissions.hasPermission(MobileAppOperationEnum.MANAGE_OPERATORS) &&
      LoggedUser.isAdministratorOrBroker();
    // The holder and the page below belong together, so both depend on the same condition. If they
    // differed, the user would be left in a holder meant for the other page.
    (mayChooseOperator ? personalizeForUser : userForNfcPersonalize).give(user);
    this.navigation.open(mayChooseOperator ? 'PERSONALIZE_FOR_USER' : 'NFC_PERSONALIZE');
  }
}

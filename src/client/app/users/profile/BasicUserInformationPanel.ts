/*
 * Builds the profile section with the user's basic data and custom values. The constructor fills
 * the box that `ProfileSection` creates, first with the fixed rows and then with the custom
 * values. The check for emptiness has to come last, since it looks at what the box holds at that
 * moment.
 */
import { Icon } from '@/client/model/Icon';
import { formatMoment } from '@/client/utils/format/serverDates';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { EmailField } from '@/client/widgets/fields/text/EmailField';
import { createViewWidget } from '@/client/widgets/forms/createViewWidget';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { UserProfile } from '@/rest/model/users/UserProfile';
import { isBlank } from '@/utils/MobileUtils';
import { ProfileSection } from './ProfileSection';

export class BasicUserInformationPanel extends ProfileSection {
  constructor(user: UserProfile, isEditable: boolean) {
    const onTap = () => shell().navigation.open('EDIT_USER', { id: user.id });
    super({
      title: message('USERS.basicInformation'),
      icon: Icon.PROFILE,
      shortcut: isEditable && { icon: Icon.PENCIL, label: 'USERS.editUserHeading', onTap },
      isStacked: true,
    });
    this.box
      .addFormStyle('mediumSpace')
      .addRows(
        [message('USERS.loginName'), user.username],
        [message('USERS.name'), user.name],
        [message('USERS.email'), !isBlank(user.email) && new EmailField(user.email)],
        [message('USERS.activationDate'), formatMoment(user.activationDate)],
      );
    this.addCustomValues(user.customValues ?? []);
    this.hideIfEmpty();
  }

  private addCustomValues(values: readonly CustomFieldValue[]): void {
    // A heading is added when the section id differs from the last one seen, so values in the
    // sections A, B, A give three headings. A value without a section leaves the id alone and
    // appears under the heading before it.
    let sectionId: string | undefined;
    for (const value of values) {
      const widget = createViewWidget(value);
      // Checked before the section, so a section whose values all lack a widget gets no heading.
      if (!widget) continue;
      const { name = '', section } = value.field ?? {};
      if (section?.id && section.id !== sectionId) {
        sectionId = section.id;
        this.box.addSection(section.name ?? '', section.informationText, true);
      }
      this.box.addRows([name, widget]);
    }
  }
}

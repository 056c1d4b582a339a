/*
 * Shows a form for inviting people and sends the invitation. The load supplies the subject, the
 * text and the maximum number of recipients. A tap on the button hands the addresses and the
 * broker choice to `send`, which leaves the page after the server has accepted them.
 */
import { LoggedUser } from '@/client/ui/LoggedUser';
import { Page } from '@/client/ui/Page';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { MultiTextSelectionField } from '@/client/widgets/fields/selection/MultiTextSelectionField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { RichTextField } from '@/client/widgets/richText/RichTextField';
import { InviteApi } from '@/rest/api/messaging/InviteApi';

/** Invites people by e-mail. The server provides the text of the invitation. */
export class SendInviteMessagePage extends Page {
  protected override readonly title = 'MESSAGES.inviteHeading';

  protected override async createWidget(): Promise<Content> {
    const data = await this.load(InviteApi.getInviteDataForSend, {});
    const addresses = this.inputs.registerField(
      new MultiTextSelectionField(message('USERS.email')),
      'toEmails',
      true,
    );
    addresses.setMaxItems(data.maxRecipients ?? 0);
    addresses.askForEmails();

    // Null if the user isn't a broker. The form then gets null in place of the field, and
    // `assignBroker` is undefined in the request.
    const broker = LoggedUser.isBroker()
      ? new BooleanField({ label: message('MESSAGES.assignBroker') })
      : null;
    const subject = this.inputs.registerField(new TextField(message('MESSAGES.subject')), 'subject');
    subject.setValue(data.subject ?? null);
    // The subject and the body are only for reading. `send` doesn't transmit them, so making them
    // editable here would not change the invitation.
    subject.setReadOnly(true);
    const body = this.inputs.registerField(new RichTextField(message('MESSAGES.message')), 'body');
    body.setValue(data.body ?? null);
    body.setReadOnly(true);
    // The values are read at the tap, not when the form is built, so the request has what the user
    // entered last.
    const onTap = () => this.send(addresses.getValue(), broker?.getValue());
    const form = new FormPanel(addresses, this.inputs.registerField(broker, 'assignBroker'), subject, body);
    return column(
      form.addFormStyle('mediumSpace'),
      new ActionPanel({ key: 'MESSAGES.send', onTap }).addFormStyle('smallSpace'),
    );
  }

  private async send(toEmails: string[], assignBroker: boolean | undefined): Promise<void> {
    const sendInvitation = { assignBroker, toEmails };
    // Nothing that the user can look at shows the invitations.
    await this.write(InviteApi.sendInvitation, { sendInvitation }, { checkAt: null });
    // Reached only if the write succeeds. If it rejects, the method ends before this line and
    // doesn't go back.
    this.backWithInfo(message('MESSAGES.messageSent'));
  }
}

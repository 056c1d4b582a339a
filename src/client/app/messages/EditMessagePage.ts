/*
 * Writes a new message or a reply, depending on whether the page was given a replyId. Both ways
 * load their data, fill the fields and end in createForm, which gets a function that delivers the
 * text and so needn't know the request. Sending waits for uploads, refuses an empty body,
 * delivers, and then replaces the page with the view of the sent message. Subject and body serve
 * both ways, while addressee fields exist for new messages only.
 */
import { refuseMissing } from '@/client/ui/errors/refuseMissing';
import { Page } from '@/client/ui/Page';
import { UploadHandler } from '@/client/ui/UploadHandler';
import type { Place } from '@/client/utils/failureNotes';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatMoment } from '@/client/utils/format/serverDates';
import { cleanHtml } from '@/client/utils/text/cleaner';
import { message, withoutIsolates } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { RichTextField } from '@/client/widgets/richText/RichTextField';
import { MessagesApi } from '@/rest/api/messaging/MessagesApi';
import { MessageDestinationEnum } from '@/rest/model/enums';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { MessageDataForReply } from '@/rest/model/messaging/Message';
import { Html } from '@/utils/Html';
import { isBlank, isBlankHtml } from '@/utils/MobileUtils';
import { AddresseeFields } from './AddresseeFields';
import { getAdministrationName } from './messageTexts';

/** Sends what the user wrote, and returns the id of the new message. */
type Deliver = (written: { subject: string; body: string }) => Promise<string | null>;

/**
 * Inline, because the quote is sent as part of the body and has to take its look along.
 */
const QUOTE_STYLE = 'border-left:1px solid silver;margin-left: 5px;padding-left:5px;';

export class EditMessagePage extends Page {
  /**
   * Without a text here the page writes a new message; the title and createWidget both go by this.
   */
  private readonly replyId = this.parameters.getText('replyId');
  private readonly subject = this.inputs.registerField(
    new TextField(message('MESSAGES.subject')),
    'subject',
    true,
  );
  private readonly body = this.inputs.registerField(
    new RichTextField(message('MESSAGES.message')),
    'body',
    true,
  );

  protected override readonly title = () =>
    message(this.replyId ? 'MESSAGES.replyHeading' : 'MESSAGES.sendHeading');

  protected override createWidget(): Promise<Content> {
    return this.replyId ? this.createReply(this.replyId) : this.createNewMessage();
  }

  private async createReply(id: string): Promise<Content> {
    const { reply, repliedMessage } = await this.load(MessagesApi.getMessageDataForReply, { id });
    this.subject.setValue(reply?.subject ?? null);
    this.body.setValue(quote(repliedMessage).markup);
    // The order of the spread matters: the written subject and body replace the loaded ones, and
    // whatever else the reply holds goes back as it came.
    return this.createForm(null, (written) =>
      this.write(
        MessagesApi.replyMessage,
        { id, replyMessage: { ...reply, ...written } },
        { checkAt: getSentMessages() },
      ),
    );
  }

  private async createNewMessage(): Promise<Content> {
    // An empty parameter becomes null, so that the request, the check below and AddresseeFields
    // all see the same value for "no given user".
    const user = this.parameters.getText('userId') || null;
    const data = await this.load(MessagesApi.getMessagesDataForSend, { user });
    // Without this check, a message to a user who can't receive any would go to the first destination that the server
    // offers, such as a whole group.
    if (user && !data.destinations?.includes(MessageDestinationEnum.USER))
      throw new PageNotAvailableException('No message can be written to this user');
    const addressees = new AddresseeFields(this.inputs, data, user);
    // Awaited before the form is built, so that the page appears with the user already filled in.
    await addressees.selectGivenUser();
    // The addressees are read inside the function, hence at the time of sending. Read outside,
    // they would miss what the user chose in the form.
    return this.createForm(addressees, (written) =>
      this.write(
        MessagesApi.sendMessage,
        { sendMessage: { ...written, ...addressees.getValue() } },
        { checkAt: getSentMessages() },
      ),
    );
  }

  private createForm(addressees: AddresseeFields | null, deliver: Deliver): Content {
    const fields = addressees?.getFields() ?? [];
    // The missing addressees are also determined only when this runs, after the uploads. A reply
    // has no addressee fields and passes an empty record.
    const send = () => this.send(deliver, addressees?.getMissing() ?? {});
    return column(
      new FormPanel(...fields, this.subject, this.body).addFormStyle('mediumSpace'),
      new ActionPanel({
        key: 'MESSAGES.send',
        onTap: () => UploadHandler.runAfterUploads(send),
      }).addFormStyle('smallSpace'),
    );
  }

  private async send(deliver: Deliver, lacksAddressee: Readonly<Record<string, string>>): Promise<void> {
    // Marks from an earlier attempt go first, or a field that was filled in since then would still
    // look refused.
    this.inputs.clearValidationMarks();
    const body = this.body.getValue();
    if (isBlankHtml(body)) {
      this.refuseEmpty(lacksAddressee);
      return;
    }
    // If this rejects, the method ends here: there is no notice, and the page stays open with the
    // text in it.
    const id = await deliver({ body, subject: this.subject.getText() });
    // Deferred, because the next line leaves this page and the notice should show on the one that
    // follows.
    this.notificationHandler.deferToNextPage().showInfo(message('MESSAGES.messageSent'));
    // Replacing keeps the form out of the way back, where it would offer a message that was
    // already sent.
    this.navigation.replace('VIEW_MESSAGE', { id });
  }

  /** Only the message itself is required here. The rest is up to the server, but is named together with the message. */
  private refuseEmpty(missing: Readonly<Record<string, string>>): void {
    // With a blank subject and no group chosen, the refusal names the group, the subject and the
    // message together. If only the body is empty, the message field gets its own, more specific
    // error instead. A subject that is filled in makes the spread value false, which adds nothing.
    const lacksSubject = isBlank(this.subject.getText());
    if (lacksSubject || Object.keys(missing).length > 0) {
      const subject = lacksSubject && { subject: message('MESSAGES.subject') };
      refuseMissing(this.inputs, { ...missing, ...subject, body: message('MESSAGES.message') });
    } else {
      this.inputs.refuseField('body', message('MESSAGES.error.messageRequired'));
    }
  }
}

/** The button isn't named after the box: below the warning, "Sent" would look like the outcome. */
const getSentMessages = (): Place => ({
  title: message('MESSAGES.heading'),
  anchor: 'MESSAGES',
  parameters: { messageBox: 'SENT' },
});

/** The quoted body is cleaned separately, so that its markup can't close the quote and look like part of the reply. */
function quote(replied: MessageDataForReply['repliedMessage'] = {}): Html {
  const date = formatMoment(replied.date);
  // A replied message without a sender is attributed to the administration.
  const author = replied.from ? formatter().formatDisplayName(replied.from) : getAdministrationName();
  // The heading becomes part of the text that is sent, so the invisible isolates that serve the
  // display of translations are taken out.
  const heading = withoutIsolates(message('MESSAGES.replyBody', date, author));
  return Html.format`<br><br><br>${heading}</p><div style="${QUOTE_STYLE}">${cleanHtml(replied.body)}</div>`;
}

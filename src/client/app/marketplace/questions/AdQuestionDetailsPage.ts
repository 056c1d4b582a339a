/*
 * Shows one question about an advertisement, with a form to answer it while it's open. The id in
 * the page parameters decides which question is loaded, and its answer date decides whether the
 * page can change anything. Submitting and removing both write to the server first, then leave a
 * message for the next page and navigate away.
 */
import { Icon } from '@/client/model/Icon';
import { createCancelButton } from '@/client/ui/frames/createCancelButton';
import { Page } from '@/client/ui/Page';
import type { Place } from '@/client/utils/failureNotes';
import { formatMoment } from '@/client/utils/format/serverDates';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';
import { ProfileLink } from '@/client/widgets/fields/text/ProfileLink';
import { TextAreaField } from '@/client/widgets/fields/text/TextAreaField';
import { column } from '@/client/widgets/forms/column';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { MenuList } from '@/client/widgets/lists/MenuList';
import { AdQuestionsApi } from '@/rest/api/marketplace/AdQuestionsApi';
import { ImageSize } from '@/rest/files/ContentHelper';
import { isBlank } from '@/utils/MobileUtils';

/** Where the owner of an advertisement answers a question, or removes it. */
export class AdQuestionDetailsPage extends Page {
  protected override readonly title = 'MARKETPLACE.questionHeading';

  protected override async createWidget(): Promise<Content> {
    const id = this.parameters.getRequiredString('id');
    const question = await this.load(AdQuestionsApi.getAdQuestion, { id });
    const { advertisement: ad, user } = question;
    // A question counts as open until it has an answer date. This one flag controls the read-only
    // state of the field, the submit button and the remove entry.
    const isOpen = !question.answerDate;
    // submit() refuses a blank answer by the name given here, so the two names must stay the same.
    const answer = this.inputs.registerField(
      new TextAreaField(message('MARKETPLACE.answer')),
      'answer',
      true,
    );
    answer.setRows(3);
    if (!isOpen) {
      answer.setText(question.answer ?? '');
      answer.setReadOnly(true);
    }
    // Undefined if the question has no advertisement. The place serves both the link to the
    // advertisement and, as checkAt, the two write calls.
    const place: Place | undefined = ad && {
      title: message('MARKETPLACE.viewAdvertisement'),
      anchor: 'VIEW_AD',
      parameters: { id: ad.id },
    };
    const viewAd = () => place && this.navigation.open(place.anchor, place.parameters);
    // Parts that don't apply are passed as false or undefined. For example, an answered question
    // yields false for the action panel and for the remove entry, which leaves the read-only
    // answer and the link.
    return column(
      new DetailsHead({
        picture: { image: ad?.image, icon: Icon.NO_IMAGE, size: ImageSize.MEDIUM },
        title: ad?.name,
      }),
      new DetailsBox()
        .addRows(user && [message('MARKETPLACE.questionBy'), new ProfileLink(user)], [
          message('MARKETPLACE.date'),
          formatMoment(question.questionDate),
        ])
        .addNote(question.question),
      new FormPanel(answer),
      isOpen &&
        new ActionPanel(
          { key: 'UI.submit', onTap: () => this.submit(id, answer.getValue(), place) },
          createCancelButton(),
        ),
      new MenuList([
        ad && { icon: Icon.MARKETPLACE, key: 'MARKETPLACE.viewAdvertisement', onTap: viewAd },
        isOpen && { icon: Icon.TRASH, key: 'UI.remove', onTap: () => this.remove(id, place) },
      ]),
    );
  }

  private async submit(id: string, body: string, checkAt?: Place): Promise<void> {
    // Removes the marks of an earlier attempt, so that a field which has been corrected doesn't
    // stay marked.
    this.inputs.clearValidationMarks();
    if (isBlank(body)) {
      this.inputs.refuseField('answer', message('MARKETPLACE.error.answerRequired'));
      return;
    }
    // If this throws, the lines below don't run: the user stays on the page with the typed answer
    // and sees no message of success.
    await this.write(AdQuestionsApi.answerAdQuestion, { id, body }, { checkAt });
    // Deferred because the next line leaves this page, and the message belongs on the one that
    // follows.
    this.notificationHandler.deferToNextPage().showInfo(message('MARKETPLACE.questionAnswered'));
    this.navigation.backOrOpen('AD_QUESTIONS');
  }

  /**
   * Nothing is deleted until the user confirms. As in submit(), the message and the navigation
   * come only after the write has succeeded.
   */
  private remove(id: string, checkAt?: Place): void {
    this.notificationHandler.confirm(message('MARKETPLACE.questionRemoveConfirm'), async () => {
      await this.write(AdQuestionsApi.deleteAdQuestion, { id }, { checkAt });
      this.notificationHandler.deferToNextPage().showInfo(message('MARKETPLACE.questionRemoved'));
      this.navigation.back({ anchors: ['AD_QUESTIONS', 'NOTIFICATIONS'] });
    });
  }
}

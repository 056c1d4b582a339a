/*
 * Renders the questions of one advertisement as a list of entries, each with a line for the
 * question and, once there is one, a line for the answer. The constructor builds the entries from
 * the loaded advertisement, and later ones are put on top through the same createEntry. Removal
 * isn't done here: a tap on the trash icon only hands the question to the callback that was passed
 * in.
 */
import { Icon } from '@/client/model/Icon';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay } from '@/client/utils/format/serverDates';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { IconTitle } from '@/client/widgets/display/IconTitle';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { AdQuestion, Advertisement } from '@/rest/model/marketplace/Advertisement';
import type { User } from '@/rest/model/users/User';
import { isBlank } from '@/utils/MobileUtils';

/** The questions about an advertisement, and its publisher's answers. Without questions the panel is hidden. */
export class AdQuestionsPanel extends AbstractWidget {
  private readonly entries = element('div', 'adQuestions');

  constructor(
    private readonly ad: Advertisement,
    private readonly onRemove: (question: AdQuestion) => void,
  ) {
    super();
    // Disabled questions count as none, even if the advertisement carries some, and so does a
    // missing list.
    const questions = (ad.questionsEnabled && ad.questions) || [];
    this.entries.append(...questions.map((question) => this.createEntry(question)));
    this.initWidget(
      new FormPanel(element('h2', 'sectionTitle', message('MARKETPLACE.questionsAndAnswers')), this.entries)
        .element,
    );
    this.setVisible(questions.length > 0);
  }

  /** Adds a question that was just asked, above the others. */
  addNew(question: AdQuestion): void {
    const entry = this.createEntry(question);
    this.entries.prepend(entry);
    // The panel is still hidden if this is the first question, and a hidden entry can't be
    // scrolled to.
    this.setVisible(true);
    ScriptBridge.refreshScroll(false);
    entry.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
  }

  private createEntry(question: AdQuestion): HTMLElement {
    const { ad } = this;
    // The kind also picks the members by name: 'answer' reads question.answer and
    // question.answerDate.
    const createLine = (kind: 'question' | 'answer', icon: Icon, author: User | null | undefined) => {
      const date = formatDay(question[`${kind}Date`]);
      // A part that comes out empty is dropped, so that no dash is left dangling.
      const description = [formatter().formatDisplayName(author), date].filter(Boolean).join(' - ');
      const line = new IconTitle({ icon, label: question[kind] ?? '', description });
      line.addStyleName(kind);
      return line;
    };
    const asked = createLine('question', Icon.QUESTION, question.user);
    const isAnswered = !isBlank(question.answer);
    // Whoever can edit the advertisement may remove any open question, while someone who can ask
    // may remove only their own. Once answered, a question has no trash icon for either.
    const mayRemove = ad.canEdit || (ad.canAsk && LoggedUser.isCurrentUser(question.user?.id));
    if (mayRemove && !isAnswered)
      asked.addAction(Icon.TRASH, message('UI.remove'), () => this.onRemove(question));
    return createBlock(
      'adQuestion',
      asked,
      isAnswered && createLine('answer', Icon.ANSWER, CompatibilityHelper.getAdOwner(ad)),
    );
  }
}

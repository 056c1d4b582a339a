/*
 * Builds the form section in which a new user picks a security question and types its answer. The
 * constructor prefills both fields, registers them with the page's inputs and lays them out;
 * getValues later reads them back as a part of the new user's data. The selected question rules
 * the rest: without one, the answer is hidden and its text isn't returned.
 */
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { entityChoice } from '@/client/widgets/fields/selection/entityChoice';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import type { UserNew } from '@/rest/api/users/UsersApi';
import type { Entity } from '@/rest/model/common/Entity';
import type { PrefilledUser } from '@/rest/model/users/UserDataForNew';
import { isBlank } from '@/utils/MobileUtils';
import { createHeading, createSection } from './blocks';

/** The question with which users can later recover their password. */
export class SecurityQuestionSection extends AbstractWidget {
  private readonly question: SingleSelectionField<Entity>;
  private readonly answer = new TextField(message('USERS.answer'));

  constructor(inputs: PageInputs, questions: readonly Entity[], user: PrefilledUser | null | undefined) {
    super();
    const title = message('USERS.securityQuestion');
    this.question = new SingleSelectionField<Entity>({
      ...entityChoice(title, questions),
      isClearable: true,
    });
    this.question.setNoSelectionText(message('USERS.leaveBlank'));
    // Showing or hiding the answer changes the height of the content, so the scroll is refreshed
    // after it, not before.
    this.question.addChangeHandler(() => {
      this.showAnswer();
      ScriptBridge.refreshScroll(false);
    });
    // A prefilled question without an answer is ignored, and both fields stay as they are.
    if (!isBlank(user?.securityAnswer)) {
      // If none of the questions has this key, the selection is null: the answer then stays
      // hidden, although it gets the prefilled text.
      this.question.setValue(EntityHelper.findByKey(questions, user?.securityQuestion) ?? null);
      this.answer.setText(user?.securityAnswer ?? null);
    }
    this.showAnswer();
    this.initWidget(
      createSection(
        'questions',
        createHeading(title, message('USERS.securityQuestionDescription')),
        inputs.registerField(this.question, 'securityQuestion'),
        inputs.registerField(this.answer, 'securityAnswer', true),
      ),
    );
  }

  getValues(): Pick<UserNew, 'securityQuestion' | 'securityAnswer'> {
    const question = this.question.getValue();
    // Keyboards add a blank after a suggestion. Nobody would type it again when they have forgotten their password.
    const answer = this.answer.getText().trim();
    // Deselecting the question only hides the answer and doesn't clear it. `question && answer`
    // therefore drops a text typed earlier: with a null question, securityAnswer is null too.
    return {
      securityQuestion: EntityHelper.getIdentifier(question),
      securityAnswer: question && answer,
    };
  }

  private showAnswer(): void {
    this.answer.setVisible(this.question.getValue() !== null);
  }
}

/*
 * Gives settings forms a common frame: a subclass supplies the hint, the fields and the saving,
 * and createWidget arranges them above a save button. The subclass itself has to call showSaved
 * once its save has succeeded, because nothing here does so.
 */
import { Page } from '@/client/ui/Page';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import type { Optional } from '@/client/widgets/core/parts';
import { column, pageHint } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';

/** A hint, a few fields and the button that saves them. */
export abstract class SettingsFormPage extends Page {
  protected override readonly floatsNotices = true;

  protected abstract readonly hint: PlainKey;

  protected abstract createFields(): readonly Optional<Content>[];

  protected abstract save(): void | Promise<void>;

  protected override createWidget(): Content | Promise<Content> {
    const form = new FormPanel(...this.createFields()).addFormStyle('mediumSpace');
    // The notice of an earlier attempt goes away first, so that it can't be taken for the result
    // of this one. Returning the result of save lets the button receive its promise.
    const onTap = () => {
      this.notificationHandler.hideNotice();
      return this.save();
    };
    const save = new ActionPanel({ key: 'CONFIGURATION.saveSettings', onTap }).addFormStyle('smallSpace');
    return column(pageHint(message(this.hint)), form, save);
  }

  protected showSaved(): void {
    this.inputs.markSent();
    this.notificationHandler.showInfo(message('CONFIGURATION.settingsSaved'));
    this.layout.mainPanel.notificationPanel.pageOnly = true;
  }
}

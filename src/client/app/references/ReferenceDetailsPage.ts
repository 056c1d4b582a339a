/*
 * Shows one reference, either read-only or as a form. `loadReference` runs first and sets `viewed`
 * and `data`, on which the title, the fields and the buttons depend. With `data` the fields are
 * editable and there is a save button, and without it the page only displays. Saving updates the
 * viewed reference, or creates one for `userId` if none was found.
 */
import { nullIfNotFound } from '@/client/utils/errorQueries';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatMoment } from '@/client/utils/format/serverDates';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { keepStored, readChanged } from '@/client/widgets/fields/storedFields';
import { column } from '@/client/widgets/forms/column';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { type ReferenceSet, ReferencesApi } from '@/rest/api/users/ReferencesApi';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { Reference, ReferenceDataForSet } from '@/rest/model/messaging/Reference';
import { createLevelField } from './levelFields';
import { RatingDetailsPage } from './RatingDetailsPage';

/** Shows a reference. Users with the permission can also give, change or remove it. */
export class ReferenceDetailsPage extends RatingDetailsPage {
  private readonly userId = this.parameters.getText('userId');
  private viewed: Reference | null = null;
  /** Set only if the user may save the reference. */
  private data: ReferenceDataForSet | null = null;

  /**
   * A function, because `data` is still null when the page is constructed and is only known after
   * loading.
   */
  protected override readonly title = () =>
    message(this.data ? 'REFERENCES.setReferenceHeading' : 'REFERENCES.referenceDetailsHeading');

  protected override async createWidget(): Promise<Content> {
    await this.loadReference();
    const { id, viewed, data } = this;
    // A new reference takes `from`, `to` and the like from `data`, and values in `data.reference`
    // win over them.
    const shown: Reference = viewed ?? { ...data, ...data?.reference };
    const level = this.inputs.registerField(createLevelField(shown.level, data !== null), 'level');
    const comments = this.createTextArea(
      'REFERENCES.comments',
      'comments',
      shown.comments,
      data ? 'required' : 'readOnly',
    );
    if (viewed) keepStored(level, comments);
    // Later spreads win: first the shown values, then those loaded for editing, and last what the
    // user has changed. If only the level was changed, the request still carries the loaded
    // comments.
    const save = () =>
      this.save({
        level: shown.level,
        comments: shown.comments,
        ...data?.reference,
        ...readChanged({ level, comments }),
      });
    const remove = () => this.finish(ReferencesApi.deleteReference, { id }, 'REFERENCES.referenceRemoved');
    return column(
      new DetailsBox().addRows(
        [message('REFERENCES.date'), formatMoment(shown.date)],
        [message('REFERENCES.from'), formatter().formatDisplayName(shown.from)],
        [message('REFERENCES.to'), formatter().formatDisplayName(shown.to)],
      ),
      new FormPanel(level, comments),
      data && this.createActions(save, viewed && { question: 'REFERENCES.removeReferenceConfirm', remove }),
    );
  }

  private async loadReference(): Promise<void> {
    const { id, userId } = this;
    // An `id` opens an existing reference, a `userId` allows a new one. With neither, there is
    // nothing to load.
    if (!id && !userId) throw new PageNotAvailableException('Neither a reference nor a user is named');
    this.viewed = id ? await this.view() : null;
    // There are three outcomes. Without a viewed reference, the data for a new one is loaded. With
    // an editable one, the data for editing is loaded. Otherwise `data` stays null, which makes
    // the page read-only.
    if (!this.viewed)
      this.data = await this.load(ReferencesApi.getReferenceDataForSet, { from: 'self', to: userId });
    else if (this.viewed.canEdit) this.data = await this.load(ReferencesApi.getReferenceDataForEdit, { id });
  }

  /** Null if the reference was removed but `userId` names a user who can get a new one. */
  private view(): Promise<Reference | null> {
    // Without a `userId`, there is no new reference to fall back to, so the error of a missing one
    // is passed on.
    const reference = this.load(ReferencesApi.viewReference, { id: this.id });
    return this.userId ? reference.catch(nullIfNotFound) : reference;
  }

  private save(referenceSet: ReferenceSet): Promise<void> {
    const notice = 'REFERENCES.referenceSaved';
    // Decides by `viewed` and not by `id`, because an `id` may name a removed reference. In that
    // case a new one is created for `userId`.
    return this.viewed
      ? this.finish(ReferencesApi.updateReference, { id: this.viewed.id ?? this.id, referenceSet }, notice)
      : this.finish(ReferencesApi.setReference, { from: 'self', to: this.userId, referenceSet }, notice);
  }
}

/*
 * Lists agreements with their texts and keeps track of which ones are ticked. The contents are
 * loaded when the list is shown: `load` passes them to `show`, which adds a viewer for each
 * agreement, with its own check box unless one box accepts them all. The boxes write to `ticked`,
 * which `getAccepted` reads. Whether `accepted` is null tells a form for accepting from a list of
 * earlier choices, and decides on the loading notice, the locked boxes and the scrolling.
 */
import {
  type AgreementContents,
  loadAgreementContents,
  loadAgreementText,
} from '@/client/utils/compatibility/agreements';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { whileShown } from '@/client/widgets/core/whileShown';
import { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { CheckBoxField } from '@/client/widgets/fields/choice/CheckBoxField';
import { createRequiredMark } from '@/client/widgets/fields/Required';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { RichTextViewer } from '@/client/widgets/richText/RichTextViewer';
import type { Agreement, UserAgreements } from '@/rest/model/access/Agreement';
import { Html } from '@/utils/Html';
import { createBlock } from '../core/parts';

export interface AcceptingOptions {
  /** Whether one box accepts all agreements together. */
  readonly acceptAll?: boolean;
  /**
   * The agreements that are ticked at first. Null or undefined ticks none.
   */
  readonly acceptedIds?: readonly string[] | null;
}

/** Agreements to read and to tick. */
export class AgreementsList extends AbstractWidget {
  /** The box that accepts all agreements; null without `acceptAll`. The page has to register this field. */
  readonly acceptAllField: BooleanField | null = null;
  private readonly content = element('div');
  /**
   * Used twice: as the loading notice, and after loading as the notice that there are no
   * agreements.
   */
  private readonly loadingLabel = new LabelField(message('AGREEMENTS.loadingAgreements'));
  private readonly turn = new Turn();
  private readonly ticked: Set<string>;
  /**
   * Set only by `show`, so a load that never got that far is started again the next time the list
   * is shown.
   */
  private isLoaded = false;

  /** @param accepted the agreement versions that the user accepted earlier; null in a form for accepting agreements */
  private constructor(
    private readonly agreements: readonly Agreement[],
    private readonly accepted: UserAgreements['accepted'] | null,
    { acceptAll = false, acceptedIds }: AcceptingOptions,
  ) {
    super();
    this.initWidget(element('div', 'agreementsField'));
    this.ticked = new Set(acceptedIds);
    // A form for accepting shows no loading notice. It still shows this label if the loaded
    // contents turn out to be empty.
    this.loadingLabel.setVisible(accepted !== null);
    this.element.append(this.content, this.loadingLabel.element);
    if (acceptAll) {
      this.acceptAllField = new BooleanField({ label: message('AGREEMENTS.acceptAgreement') });
      this.acceptAllField.addStyleName('acceptAll');
      this.element.append(this.acceptAllField.element);
    }
    whileShown(this.element, () => {
      if (!this.isLoaded) void this.load();
      return () => this.turn.renew();
    });
  }

  static forAccepting(agreements: readonly Agreement[], options: AcceptingOptions = {}): AgreementsList {
    return new AgreementsList(agreements, null, options);
  }

  /** Agreements that the user accepted earlier. The required ones can't be unticked. */
  static forShowing({ agreements = [], accepted = {} }: UserAgreements): AgreementsList {
    // `accepted` is keyed by agreement id, so its keys are the boxes to tick. Even when it is
    // empty it isn't null, so the list still counts as one for showing.
    return new AgreementsList(agreements, accepted, { acceptedIds: Object.keys(accepted) });
  }

  /** The ids of the agreements that are ticked. */
  getAccepted(): string[] {
    // The value of the common box counts for every agreement: if it is true, all ids are returned.
    // `ticked` decides only if there is no such box or its value is null.
    const isAccepted = (id: string) => this.acceptAllField?.getValue() ?? this.ticked.has(id);
    // An agreement without an id adds an empty array here and so drops out of the result.
    return this.agreements.flatMap(({ id }) => id ?? []).filter(isAccepted);
  }

  private async load(): Promise<void> {
    const { agreements, accepted } = this;
    this.show(await this.turn.load(loadAgreementContents, { agreements, accepted }));
  }

  private async loadText(agreement: Agreement): Promise<Html> {
    const { accepted } = this;
    // Uses the same turn as `load`, and renews it before each text is requested.
    const text = await this.turn.renew().load(loadAgreementText, { agreement, accepted }, { progress: true });
    return Html.trust(text ?? '');
  }

  private show(contents: AgreementContents): void {
    this.isLoaded = true;
    this.loadingLabel.setText(message('AGREEMENTS.noAvailable'));
    this.loadingLabel.setVisible(contents.size === 0);
    for (const [agreement, text] of contents) {
      const { name = '' } = agreement;
      // Undefined and null differ here: undefined means that the text didn't come with the
      // contents, so the viewer gets a function that loads it, while null gives an empty text
      // right away.
      const content = text === undefined ? () => this.loadText(agreement) : Html.trust(text ?? '');
      const viewer = new RichTextViewer(name, name, content);
      this.content.append(this.acceptAllField ? viewer.element : this.createRow(agreement, viewer));
    }
    // Don't scroll a form back to its top: the user may have scrolled down while the agreements were loading.
    ScriptBridge.refreshScroll(this.accepted !== null);
  }

  private createRow({ id = '', required }: Agreement, viewer: RichTextViewer): HTMLElement {
    const box = new CheckBoxField();
    box.addStyleName('inputWrapper', 'checkBoxGroupButton', 'mainCheckBox');
    box.setLabelledBy(viewer.element);
    box.setRequired(required === true);
    box.setValue(this.ticked.has(id));
    // In a form for accepting, `accepted` is null and every box can be changed. Otherwise only the
    // optional ones can.
    box.setEnabled(!required || this.accepted === null);
    // Keeps `ticked` in step with the box, as `getAccepted` never asks the boxes of the rows.
    box.addChangeHandler(() => (box.getValue() ? this.ticked.add(id) : this.ticked.delete(id)));
    return createBlock('agreement', box, viewer, required && createRequiredMark());
  }
}

import { CssClassPrefix } from '@/client/model/CssClassPrefix';
import { shell } from '@/client/utils/shell';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { Field, listenToChanges } from '@/client/widgets/fields/Field';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { InputError } from '@/rest/model/errors/InputError';

const CREDENTIALS = '.password, .authenticationForm';
/** Settings whose values the server never refuses by their names have only this in common with other forms. */
const SAVE_BUTTON = '#save, #saveSettings';

/** A form that marks its own invalid fields. */
interface ValidatedForm {
  markValidationErrors(error: InputError): void;
  clearValidationErrors?(): void;
  getChangedValues?(): readonly CustomFieldValue[];
  restoreChanges?(values: readonly CustomFieldValue[]): void;
}

/** What the user fills in on a page: the fields are marked when the server, or the page itself, refuses their values. */
export class PageInputs {
  private readonly fields: Field<unknown>[] = [];
  private readonly forms: ValidatedForm[] = [];
  private changes: (() => void) | null = null;
  private isTouched = false;

  registerForm<F extends ValidatedForm>(form: F): F {
    this.forms.push(form);
    return form;
  }

  /** Connects the field with a property of the request: the field is marked when the server refuses that property. */
  registerField<F extends Field<unknown> | null>(field: F, property: string, required = false): F {
    return this.registerFieldForProperties(field, required, property);
  }

  registerFieldForProperties<F extends Field<unknown> | null>(
    field: F,
    required: boolean,
    ...properties: string[]
  ): F {
    if (!field) return field;
    field.setPropertyNames(properties);
    field.setRequired(required);
    field.addStyleName(
      ...properties.map((name) => CssClassPrefix.getCssClass(CssClassPrefix.FORM_FIELD, name)),
    );
    this.fields.push(field);
    return field;
  }

  /** Keeps what the user has changed in a form that edits something stored, until the page is built anew. */
  keepChanges(): void {
    const edited = this.fields.filter((field) => field.isEdited());
    const former = edited.map((field) => [field.getPropertyNames().join(), field.getValue()] as const);
    const values = this.forms.flatMap((form) => form.getChangedValues?.() ?? []);
    this.changes = () => {
      for (const [names, value] of former) {
        const field = this.fields.filter((one) => one.getPropertyNames().join() === names).pop();
        if (!field) continue;
        field.setValue(value);
        // Others depend on it, such as a price on its currency. This also marks the field as changed.
        Field.fireChangeEvent(field);
      }
      for (const form of this.forms) form.restoreChanges?.(values);
    };
  }

  restoreChanges(): void {
    this.changes?.();
    this.changes = null;
  }

  /** Call this with the page's content once it is filled: what changes from then on is the user's. */
  watch(content: HTMLElement): void {
    this.isTouched = false;
    listenToChanges(content, ({ target }) => {
      const isForm = this.hasFields() || content.querySelector(SAVE_BUTTON) !== null;
      if (isForm && !(target as Element).closest(CREDENTIALS)) this.isTouched = true;
    });
  }

  /** Call this once the server or the phone has taken what the fields contain. */
  markSent(): void {
    this.isTouched = false;
  }

  /** Whether the user has changed a form, and not only typed a password. The filters of a search are no form. */
  isUnsent(): boolean {
    return this.isTouched;
  }

  hasFields(): boolean {
    return this.fields.length + this.forms.length > 0;
  }

  markFieldAsError(property: string): void {
    for (const field of this.fields) {
      if (field.getPropertyNames().includes(property)) field.markAsError();
    }
  }

  /** Marks the field of the property, and shows why its value is refused. */
  refuseField(property: string, reason: string): void {
    this.markFieldAsError(property);
    shell().notices.showError(reason);
  }

  /** Returns false for a missing value, after marking its field and showing a notice. */
  requireValue(value: unknown, property: string, label: PlainKey): boolean {
    if (value !== null && value !== undefined) return true;
    this.refuseField(property, message('GENERAL.error.required', message(label)));
    return false;
  }

  clearValidationMarks(): void {
    for (const field of this.fields) field.clearValidationError();
    for (const form of this.forms) form.clearValidationErrors?.();
  }

  showValidationErrors(error: InputError): void {
    if (error.code !== 'validation') throw new Error('Expected a validation error');
    this.clearValidationMarks();
    for (const property of error.properties ?? []) this.markFieldAsError(property);
    for (const form of this.forms) form.markValidationErrors(error);
  }
}

import { isSupported } from '@/client/utils/customFields/fieldKinds';
import type { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import type { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { InputError } from '@/rest/model/errors/InputError';
import type { Maybe } from '@/utils/Maybe';
import type { AbstractCustomField, CustomFieldHandlers } from './AbstractCustomField';
import { type Control, UnsupportedFieldError } from './controls/Control';

/** Fills a panel with a widget for each custom field. Set the change handlers first: existing widgets ignore them. */
export abstract class AbstractFieldForm<
  F extends AbstractCustomField<Control> & { setLabel(text: string | null): void },
> {
  protected handlers: CustomFieldHandlers = {};
  private definitions: readonly CustomField[] = [];
  private fields: F[] = [];
  private toFieldName = (property: string): string => property;

  constructor(private readonly panel: FormPanel | HTMLElement) {}

  protected abstract createField(definition: CustomField): F | null;

  /** Replaces the fields of the form. */
  setFields(definitions: Maybe<readonly CustomField[]>): void {
    for (const field of this.fields) field.removeFromParent();
    this.fields = [];
    this.definitions = definitions ?? [];
    for (const definition of this.definitions) this.createField(definition);
  }

  /** Creates all fields anew from the same definitions. */
  refresh(): void {
    this.setFields(this.definitions);
  }

  /** All fields of the form, also those that were removed from the panel to hide them. */
  getFields(): readonly F[] {
    return this.fields;
  }

  clear(): void {
    for (const field of this.fields) field.setValue(null);
  }

  setChangeHandler(onChange: () => void): void {
    this.handlers = { ...this.handlers, onChange };
  }

  setInstantChangeHandler(onInstantChange: () => void): void {
    this.handlers = { ...this.handlers, onInstantChange };
  }

  setFieldVisible(field: AbstractWidget, isVisible: boolean): void {
    field.setVisible(isVisible);
  }

  clearValidationErrors(): void {
    for (const field of this.fields) field.clearValidationError();
  }

  markFieldAsError(property: string): void {
    for (const field of this.fields) {
      if (field.getPropertyNames().includes(property)) field.markAsError();
    }
  }

  /** Sets how to find the field for a property that the server reports as wrong, if their names differ. */
  setPropertyResolver(toFieldName: (property: string) => string): void {
    this.toFieldName = toFieldName;
  }

  markValidationErrors({ customFieldErrors, propertyErrors }: InputError): void {
    for (const name of Object.keys(customFieldErrors ?? {})) this.markFieldAsError(name);
    for (const name of Object.keys(propertyErrors ?? {})) this.markFieldAsError(this.toFieldName(name));
  }

  /** Returns null if no widget supports the field's definition: the form is then shown without this field. */
  protected addField(definition: CustomField, create: () => F): F | null {
    const field = isSupported(definition) ? createIfSuitable(create) : null;
    if (!field) return null;
    field.setLabel(definition.name ?? null);
    if (this.panel instanceof HTMLElement) this.panel.append(field.element);
    else this.panel.add(field);
    this.fields.push(field);
    return field;
  }
}

function createIfSuitable<F>(create: () => F): F | null {
  try {
    return create();
  } catch (error) {
    if (error instanceof UnsupportedFieldError) return null;
    throw error;
  }
}

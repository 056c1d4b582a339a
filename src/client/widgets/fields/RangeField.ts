/*
 * Builds both bounds with one factory and hands them to `CompositeField`, lower bound first, so a
 * change in either one fires the change event of the range.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import { CompositeField } from './CompositeField';
import type { Field } from './Field';

interface Bound extends Field<unknown> {
  setPlaceholder(text: string): void;
}

/** A range: two fields side by side, for its lower and its upper bound. */
export abstract class RangeField<T, F extends Bound> extends CompositeField<T> {
  protected readonly from: F;
  protected readonly to: F;

  /**
   * `createBound` must return a new field at each call. It runs before the subclass's `super()`
   * returns, so it can't use `this`.
   */
  constructor(createBound: () => F) {
    super();
    this.from = this.addBound(createBound(), 'rangeFrom', message('UI.from'));
    this.to = this.addBound(createBound(), 'rangeTo', message('UI.to'));
  }

  private addBound(bound: F, styleName: string, placeholder: string): F {
    bound.setPlaceholder(placeholder);
    return this.addPart(bound, styleName);
  }
}

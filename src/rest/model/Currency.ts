/*
 * Adds optional display texts and a decimal count to an entity.
 */
import type { Entity } from './Entity';

export interface Currency extends Entity {
  readonly prefix?: string;
  readonly suffix?: string;
  readonly decimalDigits?: number;
}

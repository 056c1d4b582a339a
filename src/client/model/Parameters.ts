import { type ConstantOf, constantNamed, nameOf } from '@/rest/model/enums/serverEnum';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { User } from '@/rest/model/users/User';
import { withoutMissing } from '@/utils/Maybe';
import { isBlank, isTrue, trimToEmpty } from '@/utils/MobileUtils';

type Text = string | null;
type Value = string | number | bigint | boolean;

/** Values by their names. Those that are null or undefined are left out. */
export type ParameterValues = Readonly<Record<string, Value | null | undefined>>;

/** What a page is opened with. */
export type GivenParameters = Parameters | ParameterValues;

/**
 * The named texts with which a page is opened. They are texts so that links can hold them too; only the users that one
 * page hands to the next stay objects.
 */
export class Parameters {
  private readonly values = new Map<string, Text[]>();
  /** The keys whose texts come from a link: anybody may have written them. */
  private readonly linked = new Set<string>();
  private users: readonly User[] | null = null;
  /**
   * The parameters come from a link outside the application. Another application or a scanned code may have written it,
   * so the page asks the user before it acts by itself.
   */
  isFromOutside = false;
  /** The parameters come from any link, also from one in a page or a push message, or from a page that led on by itself. */
  isFromLink = false;

  /** Some servers send ids as numbers, so they are converted to texts. */
  static ofIds(...ids: (string | null | undefined)[]): Parameters {
    const parameters = new Parameters();
    parameters.values.set('id', withoutMissing(ids).map(String));
    return parameters;
  }

  static ofLink(texts: Iterable<readonly [key: string, text: string]>): Parameters {
    const parameters = new Parameters();
    for (const [key, text] of texts) {
      parameters.values.set(key, [text]);
      parameters.linked.add(key);
    }
    parameters.isFromLink = true;
    return parameters;
  }

  static of(values?: GivenParameters | null): Parameters {
    if (values instanceof Parameters) return values;
    const parameters = new Parameters();
    for (const [key, value] of Object.entries(values ?? {})) {
      if (value !== null && value !== undefined) parameters.setValue(key, value);
    }
    return parameters;
  }

  static copyOf(map: ReadonlyMap<string, Iterable<Value | null | undefined>>): Parameters {
    const parameters = new Parameters();
    for (const [key, values] of map) parameters.addAll(key, values);
    return parameters;
  }

  copy(): Parameters {
    const copy = new Parameters();
    copy.putAll(this);
    copy.users = this.users;
    copy.isFromOutside = this.isFromOutside;
    copy.isFromLink = this.isFromLink;
    return copy;
  }

  /** Replaces the texts of a key; without texts nothing changes. */
  set(key: string, ...texts: Text[]): Text[] | null {
    return texts.length > 0 ? this.replace(key, texts) : null;
  }

  setValue(key: string, value: Value | null): Text[] {
    return this.replace(key, [value === null ? null : String(value)]);
  }

  /** Stores the constants by name, as links do; null and undefined are skipped. */
  setEnums<E extends object>(
    key: string,
    type: E,
    ...constants: (ConstantOf<E> | null | undefined)[]
  ): Text[] | null {
    if (constants.length === 0) return null;
    return this.replace(key, withoutMissing(constants.map((constant) => nameOf(type, constant))));
  }

  setIds(...ids: (number | bigint | null | undefined)[]): Text[] | null {
    return ids.length > 0 ? this.replace('id', withoutMissing(ids).map(String)) : null;
  }

  /** Copies all entries of `others`, and overwrites those that have the same key. */
  putAll(others: Parameters): void {
    for (const [key, texts] of others.values) {
      this.replace(key, [...texts]);
      if (others.linked.has(key)) this.linked.add(key);
    }
  }

  /** Appends to what the key already holds. */
  addAll(key: string, values?: Iterable<Value | null | undefined> | null): Text[] | null {
    const added = [...(values ?? [])];
    if (added.length === 0) return null;
    const list = this.values.get(key) ?? this.replace(key, []);
    list.push(...withoutMissing(added).map(String));
    return list;
  }

  setUsers(users: readonly User[]): void {
    this.users = users;
  }

  /** Returns the removed texts. */
  remove(key: string): Text[] | null {
    const removed = this.values.get(key) ?? null;
    this.values.delete(key);
    return removed;
  }

  removeAll(...keys: string[]): void {
    for (const key of keys) this.remove(key);
  }

  getKeys(): string[] {
    return [...this.values.keys()];
  }

  has(key: string): boolean {
    return this.values.has(key);
  }

  /** Null if the key is missing or has no texts. */
  getList(key: string): Text[] | null {
    const list = this.values.get(key);
    return list && list.length > 0 ? list : null;
  }

  getString(key: string): string | null {
    return this.values.get(key)?.[0] ?? null;
  }

  /** The trimmed text; empty when the key is missing. */
  getText(key: string): string {
    return trimToEmpty(this.getString(key));
  }

  /**
   * If a link lacks the text, the user is told that the page isn't available. If the previous page should have passed
   * the text, that is a bug, and shown as an internal error.
   */
  getRequiredString(key: string): string {
    const value = this.getString(key);
    if (value === null && this.isFromLink) throw new PageNotAvailableException(`The link has no ${key}`);
    return Parameters.require(key, value);
  }

  /**
   * Always false for a text that comes from a link. With such flags, a page tells the next one what it has checked or
   * what to do at once, and no link may claim that.
   */
  getBoolean(key: string): boolean {
    return !this.linked.has(key) && isTrue(this.getString(key));
  }

  /** Like `getBoolean`, but for harmless choices, which links may make too. */
  getChoice(key: string): boolean {
    return isTrue(this.getString(key));
  }

  /**
   * A text that the previous page has passed, such as a user's name. Empty for a text from a link, as it may be forged.
   */
  getTextOfPage(key: string): string {
    return this.linked.has(key) ? '' : this.getText(key);
  }

  /**
   * If a link contains an unknown name, the user is told that the page isn't available. If the previous page has passed
   * an unknown name, that is a bug, and shown as an internal error.
   */
  getEnum<E extends object>(key: string, type: E): ConstantOf<E> | null {
    const name = this.getString(key);
    if (name === null) return null;
    if (this.linked.has(key) && !Object.keys(type).includes(name)) {
      throw new PageNotAvailableException(`The link has the unknown ${key} ${name}`);
    }
    return constantNamed(type, name);
  }

  getScope<E extends object>(type: E): ConstantOf<E> {
    this.getRequiredString('scope');
    return Parameters.require('scope', this.getEnum('scope', type));
  }

  getUsers(): readonly User[] | null {
    return this.users;
  }

  static require<T>(key: string, value: T | null | undefined): T {
    if (value !== null && value !== undefined) return value;
    throw new Error(`The parameter ${key} is required to complete the current action`);
  }

  /** The query string without the "?". Blank texts are left out. */
  toQueryString(): string {
    return [...this.values]
      .flatMap(([key, texts]) =>
        withoutMissing(texts).flatMap((text) => (isBlank(text) ? [] : `${key}=${encodeURIComponent(text)}`)),
      )
      .join('&');
  }

  private replace(key: string, texts: Text[]): Text[] {
    this.values.set(key, texts);
    this.linked.delete(key);
    return texts;
  }
}

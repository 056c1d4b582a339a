import { shell } from '@/client/utils/shell';
import type { KeyArguments, PlainKey } from '@/client/utils/text/KeyArguments';
import type { TranslationKey } from '@/client/utils/text/MobileKeys';
import { messageHtml } from '@/client/utils/text/TranslationHelper';
import { type ConstantOf, constantOf } from '@/rest/model/enums/serverEnum';
import type { ContextAction } from '@/rest/model/errors/ContextAction';
import type { ErrorBody } from '@/rest/model/errors/ErrorBody';
import { UnsupportedEnumValueException } from '@/rest/model/errors/exceptions';
import { JsonHelper } from '@/rest/model/json/JsonHelper';

/** Shows the error to the user. Returns false if there is no text for it. */
export type Handler<Body = ErrorBody> = (body: Body, context: ContextAction | null) => boolean;

/** What the user is shown for an error code of the server: a text, null if there is none, or what a handler shows. */
export type Rule<Body = ErrorBody> = PlainKey | null | Handler<Body>;

/** A rule for each code: the compiler reports missing ones. */
export type Rules<Code extends string | number, Body = ErrorBody> = Readonly<Record<Code, Rule<Body>>>;

/** @returns true, as handlers do when they have shown a message */
export function showError<K extends TranslationKey>(key: K, ...args: KeyArguments<K>): true {
  shell().notices.showError(messageHtml(key, ...args));
  return true;
}

/** What the user can do about a status that doesn't tell more. For all others, check what was entered. */
const STATUS_TEXTS: Readonly<Record<number, PlainKey>> = {
  403: 'GENERAL.error.permissionDenied',
  408: 'GENERAL.error.serviceUnavailable',
  413: 'GENERAL.error.tooLarge',
  429: 'GENERAL.error.serviceUnavailable',
};

/** For a response that isn't the server's own, but that of a proxy. */
export const showStatus = (status: number): true =>
  showError<PlainKey>(STATUS_TEXTS[status] ?? 'GENERAL.error.coercion');

export function follow<Body>(rule: Rule<Body>, body: Body, context: ContextAction | null): boolean {
  if (typeof rule === 'function') return rule(body, context);
  return rule !== null && showError<PlainKey>(rule);
}

/** Creates a handler that follows the rule for the code in the response body. Without a code it returns false. */
export function byCode<E extends object, Body extends object = ErrorBody>(
  type: E,
  rules: Rules<ConstantOf<E>, Body>,
  member: keyof Body & string = 'code' as keyof Body & string,
): (body: Body | null | undefined, context: ContextAction | null) => boolean {
  return (body, context) => {
    const code = readCode(body, type, member);
    return code !== null && !!body && follow(rules[code], body, context);
  };
}

/** Throws for an unknown code, which a newer server may send, so that the user is shown the code itself. */
export function readCode<E extends object, Body extends object>(
  body: Body | null | undefined,
  type: E,
  member: keyof Body & string,
): ConstantOf<E> | null {
  const text = JsonHelper.getString(body, member);
  const code = constantOf(type, text);
  if (text !== null && code === null) throw new UnsupportedEnumValueException(member, text);
  return code;
}

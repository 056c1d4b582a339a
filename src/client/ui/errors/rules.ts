import { shell } from '@/client/utils/shell';
import type { KeyArguments, PlainKey } from '@/client/utils/text/KeyArguments';
import type { TranslationKey } from '@/client/utils/text/MobileKeys';
import { messageHtml } from '@/client/utils/text/TranslationHelper';
import { type ConstantOf, constantOf } from '@/rest/model/enums/serverEnum';
import type { ContextAction } from '@/rest/model/errors/ContextAction';
import type { ErrorBody } from '@/rest/model/errors/ErrorBody';
import { UnsupportedEnumValueException } from '@/rest/model/errors/exceptions';
import { JsonHelper } from '@/rest/model/json/JsonHelper';

/** Tells the user, and answers whether there was something to tell. */
export type Handler<Body = ErrorBody> = (body: Body, context: ContextAction | null) => boolean;

/** What a code of the server says to the user: a text, nothing that fits, or what its handler finds. */
export type Rule<Body = ErrorBody> = PlainKey | null | Handler<Body>;

/** The compiler asks for a rule for each code. */
export type Rules<Code extends string | number, Body = ErrorBody> = Readonly<Record<Code, Rule<Body>>>;

/** @returns true, as handlers do once they have told something */
export function showError<K extends TranslationKey>(key: K, ...args: KeyArguments<K>): true {
  shell().notices.showError(messageHtml(key, ...args));
  return true;
}

export function follow<Body>(rule: Rule<Body>, body: Body, context: ContextAction | null): boolean {
  if (typeof rule === 'function') return rule(body, context);
  return rule !== null && showError<PlainKey>(rule);
}

/** Looks the body's code up. A body without one has nothing to tell. */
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

/** A code that only a newer server knows is told as such. */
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

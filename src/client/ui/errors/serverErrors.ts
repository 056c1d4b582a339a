/*
 * Maps a failed response to what the user is shown: the HTTP status picks a handler, which may
 * then look at the code in the body and at the context of the request. Before that, a forbidden or
 * conflict response without a code is taken for that of a proxy and explained by its status alone.
 * The result of the handler is passed up unchanged, so false still means that no text was found.
 */
import { EntityTypeNotFound } from '@/client/utils/entities/EntityTypeNotFound';
import { host } from '@/host/HostLibrary';
import { ConflictErrorCode, UnavailableErrorCode } from '@/rest/model/enums';
import { ContextAction } from '@/rest/model/errors/ContextAction';
import type { ErrorBody } from '@/rest/model/errors/ErrorBody';
import type { ServerMobileRestException } from '@/rest/model/errors/exceptions';
import type { InputError } from '@/rest/model/errors/InputError';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { handleForbiddenRestError, handleUnauthorizedRestError } from './accessErrors';
import { handleInternalServerRestError, showSmsError } from './businessRefusals';
import { handleConnectionError } from './connectionErrors';
import { handleUnprocessableEntityRestError } from './inputErrors';
import { byCode, type Handler, showError, showStatus } from './rules';

/**
 * The body may be null, which each handler in the table has to accept.
 */
type StatusHandler = Handler<ErrorBody | null>;

const handleNotFoundRestError: StatusHandler = (body, context) => {
  // Without a body there is nothing to say which entity is missing, so this is treated as a
  // connection problem.
  if (!body) return handleConnectionError();
  return context === ContextAction.READ_CARD
    ? showError('CONFIGURATION.error.cardInitializedTokenTypeNotFound')
    : showError(EntityTypeNotFound.getMessageKey(body.entityType));
};

const handleServiceUnavailableError: StatusHandler = (body) => {
  // Only the two sending failures are told apart here. A result that is neither of them ends in
  // the connection handler.
  const code = JsonHelper.getEnum(body, UnavailableErrorCode, 'code');
  if (code === 'emailSending') return showError('GENERAL.error.cannotSendEmail');
  if (code === 'smsSending') return showSmsError(body?.smsStatus);
  return handleConnectionError();
};

/** A handler for each status that a response can have: the compiler reports missing ones. */
const HANDLERS: Readonly<Record<ResponseHttpStatus, StatusHandler>> = {
  [ResponseHttpStatus.INVALID_REQUEST]: handleConnectionError,
  [ResponseHttpStatus.TIMED_OUT]: handleConnectionError,
  [ResponseHttpStatus.UNAUTHORIZED]: handleUnauthorizedRestError,
  [ResponseHttpStatus.FORBIDDEN]: handleForbiddenRestError,
  [ResponseHttpStatus.NOT_FOUND]: handleNotFoundRestError,
  [ResponseHttpStatus.CONFLICT]: byCode(ConflictErrorCode, {
    constraintViolatedOnRemove: 'GENERAL.error.cannotRemove',
    staleEntity: 'GENERAL.error.staleEntity',
  }),
  // The cast only tells the compiler which shape belongs to this status. Nothing is checked at run
  // time, so the handler has to cope with absent members.
  [ResponseHttpStatus.UNPROCESSABLE_ENTITY]: (body, context) =>
    handleUnprocessableEntityRestError(body as InputError | null, context),
  [ResponseHttpStatus.INTERNAL_SERVER_ERROR]: handleInternalServerRestError,
  [ResponseHttpStatus.SERVICE_UNAVAILABLE]: handleServiceUnavailableError,
  // On iPhones, a request gets this status when the server is unreachable.
  [ResponseHttpStatus.BAD_REQUEST]: (body, context) =>
    host.isIos() && handleServiceUnavailableError(body, context),
};

/** The server explains these by a code. */
const EXPLAINED: readonly ResponseHttpStatus[] = [ResponseHttpStatus.FORBIDDEN, ResponseHttpStatus.CONFLICT];

/** @returns false if there is no text for the error */
export function handleServerError(
  { status, errorJson }: ServerMobileRestException,
  context: ContextAction | null,
): boolean {
  // Without this check, a 409 with no code would get false from byCode and so no text. With it, a
  // 403 without a code shows the permission text, and a 409, which has no entry among the status
  // texts, the general one.
  const isOfProxy = EXPLAINED.includes(status) && JsonHelper.getString(errorJson, 'code') === null;
  return isOfProxy ? showStatus(status) : HANDLERS[status](errorJson as ErrorBody | null, context);
}

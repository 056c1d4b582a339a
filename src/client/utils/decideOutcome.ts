import {
  ErrorKind,
  ForbiddenErrorCode,
  RedeemVoucherErrorCode,
  TopUpVoucherErrorCode,
  UnavailableErrorCode,
  VoucherStatusEnum,
} from '@/rest/model/enums';
import { constantOf } from '@/rest/model/enums/serverEnum';
import type { ErrorBody } from '@/rest/model/errors/ErrorBody';
import {
  PageNotAvailableException,
  PaymentException,
  ServerMobileRestException,
  UnknownOutcomeException,
  UnknownStatusException,
  UnsendableHeaderException,
} from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { INSUFFICIENT_BALANCE, OTP } from './errorQueries';

export interface OutcomeRules<Result> {
  /** Whether the response contains what the request creates, such as a payment. If not, the outcome is unknown. */
  readonly hasResult?: (result: Result) => boolean;
  /**
   * True when the server carries the request out only once, such as the acceptance of an order. A web view may resend a
   * request by itself, and then the application receives only the refusal of the copy.
   */
  readonly isOnce?: boolean;
  /**
   * Asks the server, after such a refusal, what has become of the thing. Returns a text if this request can't have done
   * that, or null if it may have.
   */
  readonly findObstacle?: () => Promise<string | null>;
}

/**
 * The statuses of a voucher after it was topped up or redeemed. If the server refuses a request because the voucher
 * already has such a status, an earlier copy of the same request may have succeeded.
 */
const VOUCHER_RESULTS: readonly VoucherStatusEnum[] = [VoucherStatusEnum.OPEN, VoucherStatusEnum.REDEEMED];

/**
 * Decides how a request that moves money has ended. A response with the expected result means success. A refusal is
 * thrown unchanged. Anything else is thrown as an `UnknownOutcomeException`.
 */
export async function decideOutcome<Result>(
  answer: Promise<Result>,
  { hasResult = () => true, isOnce = false, findObstacle }: OutcomeRules<Result>,
): Promise<Result> {
  const result = await answer.catch(async (error: unknown) => {
    if (isUndone(error, isOnce)) throw error;
    const obstacle = isRefusal(error) ? await findObstacle?.().catch(() => null) : null;
    throw obstacle ? new PaymentException(obstacle) : new UnknownOutcomeException(String(error));
  });
  if (!hasResult(result)) throw new UnknownOutcomeException('The answer lacks what was to be made');
  return result;
}

/** Whether the request surely wasn't carried out: it was refused by the server, or by a proxy that didn't pass it on. */
export function isUndone(error: unknown, isOnce = false): boolean {
  // After a 408, the server may have got the request all the same.
  const isStopped = error instanceof UnknownStatusException && error.status !== 408;
  return isStopped || isRefusal(error, isOnce);
}

/** Whether the server refused the request, or never received it. */
export function isRefusal(error: unknown, isOnce = false): boolean {
  if (error instanceof UnsendableHeaderException || error instanceof PageNotAvailableException) return true;
  if (!(error instanceof ServerMobileRestException)) return false;
  const { status } = error;
  const body = error.errorJson as ErrorBody | null;
  // On iPhones, a 400 without a body means that the server is unreachable, not that it refused the request.
  if (status === ResponseHttpStatus.BAD_REQUEST) return body !== null;
  if (status >= 400 && status < 500) return !isOnce || !mayRefuseCopy(status, body);
  // A gateway in front of the server sends errors of its own, also as JSON, when it has waited too long for the response.
  if (status === ResponseHttpStatus.SERVICE_UNAVAILABLE) {
    return constantOf(UnavailableErrorCode, body?.code) !== null;
  }
  return status === ResponseHttpStatus.INTERNAL_SERVER_ERROR && body !== null && hasReason(body);
}

function mayRefuseCopy(status: ResponseHttpStatus, body: ErrorBody | null): boolean {
  if (status !== ResponseHttpStatus.FORBIDDEN) {
    return status === ResponseHttpStatus.NOT_FOUND || status === ResponseHttpStatus.CONFLICT;
  }
  // If the request was sent twice, the server refuses the second copy, and its response has one of the two codes below
  // or none that is known. All other codes are about the user or their credential.
  const code = constantOf(ForbiddenErrorCode, body?.code ?? null);
  return (
    code === null ||
    code === ForbiddenErrorCode.ILLEGAL_ACTION ||
    code === ForbiddenErrorCode.PERMISSION_DENIED
  );
}

/**
 * Whether the server names a rule that forbids the request. Without one the server failed, perhaps after it had moved
 * the money.
 */
function hasReason(body: ErrorBody): boolean {
  const { kind, code, exceptionType = '', paymentError, posError, voucherStatus } = body;
  if (kind === ErrorKind.GENERAL || kind === ErrorKind.NESTED) {
    return exceptionType.includes(INSUFFICIENT_BALANCE);
  }
  const codes = [code, paymentError?.code, posError?.code, paymentError?.posError?.code];
  if (codes.includes('unexpected')) return false;
  const isForStatus =
    code === RedeemVoucherErrorCode.NOT_ALLOWED_FOR_VOUCHER ||
    code === TopUpVoucherErrorCode.ALREADY_ACTIVATED;
  if (isForStatus && (!voucherStatus || VOUCHER_RESULTS.includes(voucherStatus))) return false;
  return (kind as string | undefined) === OTP || constantOf(ErrorKind, kind) !== null;
}

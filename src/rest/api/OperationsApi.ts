/*
 * Declares the calls that fetch what is needed to run a custom operation, and the one that
 * completes an operation after the user was on another site. The path depends on what the
 * operation belongs to: an advertisement, a contact, a record, a transfer, an owner or nothing.
 * The callback hands the server what the other site sent.
 */
import type { RunOperationResult } from '@/rest/model/RunOperationResult';
import { object, text } from './kinds';
import { operations } from './operations';

/** What another site handed over when it led the user back to the application. */
export interface HttpRequestData {
  /**
   * A parameter can be present without a value, hence null here; a header always has a text.
   */
  readonly parameters: Readonly<Record<string, string | null>>;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: string | null;
}

/**
 * The calls that read data are marked `extraQuery`, as their declared query holds just `fields`.
 * The callback isn't: it has a `token` in the query, and everything else travels in the optional
 * body.
 */
export const OperationsApi = operations('OperationsApi', {
  getAdOperationDataForRun: {
    send: 'GET /marketplace/{ad}/operations/{operation}/data-for-run',
    query: { fields: [text] },
    extraQuery: true,
    result: object,
  },
  getContactInfoOperationDataForRun: {
    send: 'GET /contact-infos/{id}/operations/{operation}/data-for-run',
    query: { fields: [text] },
    extraQuery: true,
    result: object,
  },
  getContactOperationDataForRun: {
    send: 'GET /contact-list/{id}/operations/{operation}/data-for-run',
    query: { fields: [text] },
    extraQuery: true,
    result: object,
  },
  getOperationDataForRun: {
    send: 'GET /operations/{operation}/data-for-run',
    query: { fields: [text] },
    extraQuery: true,
    result: object,
  },
  getOwnerOperationDataForRun: {
    send: 'GET /{owner}/operations/{operation}/data-for-run',
    query: { fields: [text] },
    extraQuery: true,
    result: object,
  },
  getRecordOperationDataForRun: {
    send: 'GET /records/{id}/operations/{operation}/data-for-run',
    query: { fields: [text] },
    extraQuery: true,
    result: object,
  },
  /** "transfer" here, though such an operation runs below "transfers". */
  getTransferOperationDataForRun: {
    send: 'GET /transfer/{key}/operations/{operation}/data-for-run',
    query: { fields: [text] },
    extraQuery: true,
    result: object,
  },
  runCustomOperationCallback: {
    send: 'POST /operations/callback/{id}',
    query: { token: text },
    optionalBody: { httpRequestData: object<HttpRequestData> },
    result: object<RunOperationResult>,
  },
});

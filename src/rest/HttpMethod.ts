/**
 * Serves one name both as an object of constants and as the union type of their texts.
 */
export const HttpMethod = { DELETE: 'DELETE', GET: 'GET', POST: 'POST', PUT: 'PUT' } as const;
export type HttpMethod = (typeof HttpMethod)[keyof typeof HttpMethod];

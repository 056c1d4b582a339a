/** The headers that are sent with requests or read from responses. */
export const RequestHeader = {
  ACCEPT: 'Accept',
  CHANNEL: 'Channel',
  CONTENT_TYPE: 'Content-Type',
  SESSION_TOKEN: 'Session-Token',
  ACCESS_CLIENT_TOKEN: 'Access-Client-Token',
  AUTHORIZATION: 'Authorization',
  CONFIRMATION_PASSWORD: 'confirmationPassword',
  PRINCIPAL_TYPE: 'Principal-Type',
  PREFERRED_LOCALE: 'Preferred-Locale',
  HAS_NEXT_PAGE: 'X-Has-Next-Page',
  PAGE_SIZE: 'X-Page-Size',
  CURRENT_PAGE: 'X-Current-Page',
  PARTIAL_DATA: 'X-Partial-Data',
} as const;

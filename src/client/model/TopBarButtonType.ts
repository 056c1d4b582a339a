/** The buttons of the top bar. `SCAN_QR` isn't one: it decides whether the login page has a button to scan. */
export const TopBarButtonType = {
  BACK: 'BACK',
  HOME: 'HOME',
  LOGOUT: 'LOGOUT',
  CONFIGURATION: 'CONFIGURATION',
  LOGIN: 'LOGIN',
  SHOPPING_CART: 'SHOPPING_CART',
  NOTIFICATIONS: 'NOTIFICATIONS',
  MESSAGES: 'MESSAGES',
  SCAN_QR: 'SCAN_QR',
} as const;

export type TopBarButtonType = (typeof TopBarButtonType)[keyof typeof TopBarButtonType];

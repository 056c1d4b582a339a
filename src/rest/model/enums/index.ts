export * from './accessEnums';
export * from './bankingEnums';
export * from './configurationEnums';
export * from './errorCodes';
export * from './notificationTypes';
export * from './userEnums';

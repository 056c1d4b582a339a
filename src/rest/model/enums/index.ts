export * from './accessEnums';
export * from './bankingEnums';
export * from './configurationEnums';
export * from './errorCodes';
export * from './userEnums';

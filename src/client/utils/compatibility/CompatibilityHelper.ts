/**
 * All functions that hide the differences between server versions, for the features. The core imports the few that it
 * needs from their own modules, so that the rest loads with the features.
 */
export * as CompatibilityHelper from './switches';

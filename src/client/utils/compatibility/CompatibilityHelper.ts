/**
 * All functions that hide the differences between server versions, for use by features. Code that loads at the start
 * imports single modules instead, so that the other functions load later, together with the features.
 */
export * as CompatibilityHelper from './switches';

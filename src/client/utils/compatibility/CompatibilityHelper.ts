/**
 * All switches between the versions of the server, as features ask for them. The core imports the few that it needs from
 * their own modules, so that the rest loads with the features.
 */
export * as CompatibilityHelper from './switches';

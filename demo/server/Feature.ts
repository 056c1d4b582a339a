import type { Bank } from './bank/Bank';
import type { Routes } from './http/Routes';

/**
 * Runs once for each new bank, after `foundTown` has created the members and their accounts. Adds the feature's initial
 * data, its routes, and its part of the responses to which several features contribute.
 */
export type Feature = (bank: Bank, routes: Routes) => void;

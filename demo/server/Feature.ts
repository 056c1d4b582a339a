import type { Bank } from './bank/Bank';
import type { Routes } from './http/Routes';

/** Runs once for each new bank, after `foundTown`: adds initial data, routes and parts of shared views. */
export type Feature = (bank: Bank, routes: Routes) => void;

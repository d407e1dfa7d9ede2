import type { Service } from '../frame/service';
import { createCredits, indexOpenCredits } from './credits';
import { createGems } from './gems';

/** What the other services pay with. */
export const coins: Service = { name: 'coins', migrations: [createCredits, createGems, indexOpenCredits] };

/*
 * Gathers the map tables into one list, whose order the jobs and the tests follow.
 */
import { BOSPHORUS } from './bosphorus/table';
import { EUROPE } from './europe/table';
import { FJORD } from './fjord/table';
import { JAPAN } from './japan/table';
import type { MapTable } from './table';
import { USA } from './usa/table';

export const MAPS: readonly MapTable[] = [FJORD, BOSPHORUS, USA, EUROPE, JAPAN];

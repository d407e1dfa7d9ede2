import type { MapTable } from '../table';

export const EUROPE: MapTable = { name: 'europe', regions: [] };

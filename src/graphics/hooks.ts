import { hook } from '../core/hook';

/** Whether freeing memory must spare "the race": one is on, or missions, rooms and leagues are about to begin one. */
export const zqMemYarista = hook((): boolean => true);

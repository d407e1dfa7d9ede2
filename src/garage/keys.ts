import { BODY, type SlotKey } from '../vehicle/fitted';
import { CARS_OWN, type LevelKey, UOWN } from './state';

// Keys arrive from saves and servers, so they are looked up as own keys only: "constructor" is no part.

export const isLevelKey = (key: string): key is LevelKey => Object.hasOwn(UOWN, key);
export const isSlotKey = (key: string | null): key is SlotKey => key !== null && Object.hasOwn(BODY, key);

export const LEVEL_KEYS = Object.keys(UOWN).filter(isLevelKey);
export const SLOT_KEYS = Object.keys(BODY).filter(isSlotKey);

export const ownsCar = (key: string): boolean => Object.hasOwn(CARS_OWN, key) && Boolean(CARS_OWN[key]);

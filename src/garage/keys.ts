import { CAR_PRICES } from '../vehicle/carTables';
import { BODY, CARS_OWN, type LevelKey, type SlotKey, UOWN } from './state';

// Keys arrive from saves and servers, so they are looked up as own keys only: "constructor" is no car.

export const isLevelKey = (key: string): key is LevelKey => Object.hasOwn(UOWN, key);
export const isSlotKey = (key: string | null): key is SlotKey => key !== null && Object.hasOwn(BODY, key);

export const LEVEL_KEYS = Object.keys(UOWN).filter(isLevelKey);
export const SLOT_KEYS = Object.keys(BODY).filter(isSlotKey);

/** The form of a car key; it says nothing about whether the car exists. */
export const CAR_KEY_FORM = /^[a-z0-9_]{1,24}$/;

/** A car without a price is unknown to the economy. */
export const isKnownCar = (key: string): boolean => Object.hasOwn(CAR_PRICES, key);

export const ownsCar = (key: string): boolean => Object.hasOwn(CARS_OWN, key) && Boolean(CARS_OWN[key]);

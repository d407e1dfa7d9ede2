/** Coins and gems. */

import { clamp } from '../core/math';

/** The most coins that a player can hold. */
export const MONEY_MAX = 9_999_999;
/** A new player's coins. */
export const START_MONEY = 25_000;
/** Coins that one gem is worth. */
export const GEM_RATE = 1000;

/** Any amount as a balance that can be held. */
export const wholeCoins = (amount: number): number => clamp(Math.round(amount) || 0, 0, MONEY_MAX);

/** Gems for a whole price in coins. */
export const gemFullFor = (price: number): number => Math.max(1, Math.ceil(price / GEM_RATE));

import { own } from '../core/json';
import { GEM_TIER, USUAL_SKIN_PRICE } from './gems.data';

/** A skin's list price, in gems. */
export const skinGemFull = (skin: string): number => own(GEM_TIER, skin) ?? USUAL_SKIN_PRICE;

/** What a skin costs now, in gems. */
export const skinGemPrice = (skin: string): number => skinGemFull(skin);

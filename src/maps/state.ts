import { emptyModuleState } from '../drive/maps/module';

/** The short ids of the 3D map modules. The id `jp` is the map `jp3d`; the map key `jp` is the base Japan map. */
export type ModuleId = 'fj' | 'b3' | 'jp' | 'us' | 'eu';

/** The fjord module. */
export const FJ = emptyModuleState();
/** The Bosphorus 3D module. `deniz`: how much of the blue light under the "sea" its tunnel has here, 0..1. */
export const B3 = { ...emptyModuleState(), deniz: 0 };
/** The Japan 3D module. */
export const JP = emptyModuleState();
/** The USA module. */
export const US = emptyModuleState();
/** The Europe module. */
export const EU = emptyModuleState();

/** The base Bosphorus route, m: its period, and where its bridge begins and how long it is. */
export const BOGAZ_LOOP = 3000;
export const BOGAZ_START = 400;
export const BOGAZ_LEN = 900;
/** The bridge's towers stand at these shares of its length. */
export const BOGAZ_TOWERS = [0.2, 0.8] as const;

/** The sea is in view this far before and after the base Bosphorus bridge, m. */
export const BOGAZ_YAKLASIM = 260;

import type { Car } from '../body/model';
import * as coupes from './coupes';
import * as hatchbacks from './hatchbacks';
import * as muscle from './muscle';
import * as saloons from './saloons';
import * as supercars from './supercars';

const { devriye, ...forSale } = { ...hatchbacks, ...saloons, ...coupes, ...muscle, ...supercars };

/** The catalogue's cars by their ids. */
export const MODELS: Record<string, Car> = forSale;
export const PATROL_CAR = devriye;

/** How the names of a car's pictures begin. */
export const prefixOf = (id: string): string => (id === 'z350' ? '350z' : id);

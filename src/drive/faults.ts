/** The faults that a level can impose: here stands all that a new one needs, besides its part in the physics. */

import { _T } from '../i18n/text';
import type { S } from '../vehicle/state';
import type { Fault } from './types/level';

interface FaultKind {
  /** On the badge. */
  name: string;
  /** Factor on the time that the level takes. */
  delay: number;
  /** The state of a car that has it. */
  car(fault: Fault): Partial<typeof S>;
}

const FAULTS: Readonly<Record<keyof Fault, FaultKind>> = {
  clutch: { name: _T('DEBRİYAJ'), delay: 1.1, car: ({ clutch }) => ({ fClutch: clutch }) },
  brake: { name: _T('FREN'), delay: 1.06, car: ({ brake }) => ({ fBrake: brake }) },
  mis: { name: _T('MOTOR'), delay: 1.12, car: () => ({ fMis: true }) },
  turbo: { name: _T('TURBO'), delay: 1.08, car: () => ({ fTurbo: true }) },
  heat: { name: _T('SOĞUTMA'), delay: 1.14, car: () => ({ fHeat: true }) },
};

const KEYS = Object.keys(FAULTS) as (keyof Fault)[];

/** The kinds of a level's faults, always in the same order. */
export const faultKinds = (fault: Fault): FaultKind[] => KEYS.filter((key) => fault[key]).map((key) => FAULTS[key]);

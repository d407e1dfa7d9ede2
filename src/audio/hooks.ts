import { hook } from '../core/hook';
import type { Peer } from '../drive/racers';
import type { SoundProfile } from './profiles/profile';
import type { EngineMemory, HeardCar, HeardUpgrades } from './state';

/**
 * One frame of the engine synthesiser; what it remembers is `audio._state`. `rpmN` is the heard speed as a share of
 * the rev ceiling, `lim` is 1 running free and 0.15 or less in a cut, and `mute` is the factor on everything.
 */
export const engineTick = hook(
  (
    _P: SoundProfile,
    _car: HeardCar,
    _upgrades: HeardUpgrades,
    _rpmN: number,
    _load: number,
    _lim: number,
    _mute: number,
  ): void => {},
);

/** Fires (at) one pop on the pop voice at audio time `t`. A `tick` is the sharper one of a gear change. */
export const pvAt = hook((_P: SoundProfile, _t: number, _level: number, _tick: boolean): void => {});

/** Plays those pops of a downshift pattern that are due. */
export const mfdTick = hook(
  (
    _P: SoundProfile,
    _car: HeardCar,
    _last: EngineMemory,
    _rpm: number,
    _gas: number,
    _clutch: number,
    _t: number,
  ): void => {},
);

/** Turns the car's state into sound, once a race frame. */
export const updateAudio = hook((): void => {});

/** The flame of one exhaust pop that the engine's sound has played; `level` is 0 to 1. Counts the tongues made. */
export const egzPopFx = hook(
  (_level: number, _kind: 'clp' | 'shp' | 'salvo' | 'pv', _peer?: string | Peer): number => 0,
);

/** Tells the graphics ladder of `count` dropouts, `seconds` long in all, at the monotonic time `at`. */
export const ogSesBildir = hook((_at: number, _count: number, _seconds: number): void => {});

/** Tells the graphics ladder that the sound's protection has risen to a level. */
export const ogSesYuksel = hook((_level: number): void => {});

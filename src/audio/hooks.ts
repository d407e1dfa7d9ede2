import { hook } from '../core/hook';
import type { SoundProfile } from './profiles/profile';
import type { HeardCar, HeardUpgrades } from './state';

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

/** Turns the car's state into sound, once a race frame. */
export const updateAudio = hook((): void => {});

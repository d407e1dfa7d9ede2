/** What the mission's steps call of rooms that open later, and what the fugitive series wraps. */

import { hook } from '../../core/hook';
import type { Triple } from '../../crash3d/gl/meshFormat';
import type { Wreck } from '../../crash3d/police/state';
import { KU_KZS } from '../../crash3d/sound/placed';
import type { Traffic } from '../../drive/types/traffic';
import type { AttackSettings } from './police.data';
import type { Group } from './radio/script.data';
import type { FugitiveRun } from './series/types';
import { KU_CFG } from './tuning.data';
import type { Controls, Difficulty, Plane, PoliceCar, PoliceTarget } from './types';

const DAYLIGHT: Triple = [1, 1, 1];
export type PoliceSetting =
  'copMax' | 'copVmax' | 'copAcc' | 'copDec' | 'copHitDmg' | 'copRamDv' | 'copHitCd' | 'copHitGlob';

// The escape's difficulty

/** The player's choice; null for the escape without a difficulty. */
export const kuZorSec = hook((): Difficulty | null => 'kolay');
/** Sets the escape up, right after the record has been made new. */
export const kuKacisKur = hook((): void => {});
/** Scales the police to the player's rating. */
export const kuZorlukKur = hook((): void => {});
/** A factor on the wait between attacks. */
export const kuAtkK = hook((): number => 1);

/** A setting of the police, as rating and difficulty change it. */
export const kuZv = hook((key: PoliceSetting): number => KU_CFG[key]);
/** The seconds of being boxed in that end the run. */
export const kuPinT = hook((): number => KU_CFG.pinT);
/** The escape may end. */
export const kuFinalOk = hook((): boolean => true);

// The police

export const kuCopMake = hook((_lane: number, _position: number, _v: number): PoliceCar => {
  throw new Error('the mission has not been loaded');
});
/** The pursuit, in every phase that has police. */
export const kuCopsTick = hook((_dt: number): void => {});
/** Brings police behind the plane as it takes off. */
export const kuKalkisPolis = hook((): void => {});
/** Crashes a police car; `atOnce` without its skid. */
export const kuPolisKaza = hook((_car: PoliceCar, _atOnce?: boolean): void => {});
/** Deals the roles out, and returns the car behind the player. */
export const kuFormasyon = hook((): PoliceCar | null => null);
/** What a car's role asks of it; `attack` takes the place of `KU_ON`. */
export const kuTipTick = hook(
  (_car: PoliceCar, _dt: number, _position: number, _attack?: AttackSettings): PoliceTarget | null => null,
);
export const kuSeritAyir = hook((_car: PoliceCar, lane: number, _position: number): number => lane);
export const kuKacinma = hook(
  (_car: PoliceCar, _position: number, vT: number, lnT: number, _dt: number): Required<PoliceTarget> => ({ vT, lnT }),
);
/** The nearest civilian ahead in a lane, but for one, and for those who are not seen. */
export const kuSivilOnde = hook(
  (
    _lane: number,
    _position: number,
    _range: number,
    _except?: Traffic | null,
    _isUnseen?: (car: Traffic) => boolean,
  ): { v: Traffic; d: number } | null => null,
);

// The escape's rules

export const kuKacisTick = hook((_dt: number): void => {});
export const kuJudo = hook((_car: PoliceCar): void => {});
export const kuEnkazCarpTick = hook((): void => {});
export const kuBarikatTick = hook((_dt: number): void => {});
export const kuFinalTick = hook((_dt: number): void => {});

/** Makes a wreck of a crashed police car whose rear end is there; null where there is no 3D. */
export const wreckPolice = hook((_car: PoliceCar, _position: number): Wreck | null => null);

// What falls beside the road in the fugitive series

/** Plans it for a run, moves it, frames and ends its slow-motion scene, and clears it away. */
export const kuYkKur = hook((_run: FugitiveRun): void => {});
export const kuYkTick = hook((_dt: number): void => {});
export const kuYkPerde = hook((): void => {});
export const kuYkBant = hook((): number => 0);
/** True when a request for a lane change has taken the player into a pocket. */
export const kuYkCepGir = hook((_dir: number): boolean => false);
export const kuYkSinBitir = hook((): void => {});
export const kuYkTemizle = hook((): void => {});

// The harpoon

export const kuEmpTick = hook((_dt: number): void => {});
export const kuEmpTakip = hook((_car: PoliceCar): PoliceTarget | null => null);
export const kuEmpBitir = hook((_why: string): void => {});
/** Lets go of the cable cutter; true for a good cut. */
export const kuEmpKesBirak = hook((): boolean => false);

// Radio, weather, picture and sound

/** Asks for a group of radio lines: `cd` seconds must have passed since the last time, `ust` interrupts what plays. */
export const kuKonus = hook((_group: Group, _options?: { cd?: number; ust?: boolean }): boolean => false);
export const kuIletisimTick = hook((_dt: number): void => {});
export const kuHavaBasla = hook((_nightBefore: boolean, _id?: string): void => {});
export const kuHavaTick = hook((_dt: number): void => {});
export const kuHavaBitir = hook((): boolean => false);
/** How bright the lightning is, 0 to 1. */
export const kuHavaEnv = hook((): number => 0);
/** City lights and haze. */
export const kuAtmSehir = hook((_horizon: number, _viewDist: number): void => {});
export const kuAtmHaze = hook((_horizon: number): void => {});
/** Paints clouds ahead for so many milliseconds, and draws those that hang over the road. */
export const kuAtmBakeTick = hook((_milliseconds: number): number => 0);
export const kuAtmCiz = hook((_horizon: number, _viewDist: number): number => 0);
/** The ridge at the end of the road, the warning lights of police cars about to attack, the harpoon, the wreck. */
export const kuRidgeCiz = hook((): void => {});
export const kuTelegraf = hook((): void => {});
export const kuEmpCiz = hook((): void => {});
export const kuEnkazCiz = hook((): void => {});
/** The weather's tint on what is drawn in 3D. */
export const kuHavaTn = hook((): Triple => DAYLIGHT);
/** The share of their size at which the plane's pictures are kept. */
export const bkdSprOlcek = hook((): number => 1);
/** Draws the plane; `scale` in design units to a metre. */
export const kuUcakCiz1 = hook(
  (_x: number, _y: number, _plane: Plane, _horizon: number, _groundY: number, _scale?: number): void => {},
);
/** The final camera. */
export const kuZcBasla = hook((): void => {});
export const kuZcTick = hook((_dt: number): void => {});
/** Takes the crashed plane apart. */
export const kuEnkazKur = hook((): void => {});
/** Moves what is only seen of the plane: propellers, flaps, rudders. */
export const kuGorselTick = hook((_plane: Plane, _dt: number, _controls: Controls): void => {});
/** Ask for the plane's pictures, a speaker's portrait, and the radio's voices. */
export const kuSpriteYukle = hook((): number => 0);
export const kuPortreHazir = hook((_who: 'drv' | 'plt', _size: number): unknown => null);
export const kuSesYukle = hook((): void => {});
/** The plane's engines, the sirens and the radio: their steps, and their ends. */
export const kuSesTick = hook((_dt: number): void => {});
export const kuSesDur = hook((): void => {});
export const kuSirenTick = hook((_dt: number): void => {});
export const kuSirenDur = hook((): void => {});
/** A factor on the sirens' level. */
export const kuSirDuck = hook((): number => 0);
export const kuRadyoDur = hook((): void => {});
/** Ends the crashes' sounds and the scraping tail. */
export const kuKzsDur = hook((): void => KU_KZS.stop());

// The HUD

/** Draw the flight's last seconds over the whole screen: over the race, or in its place. False for the usual HUD. */
export const kuZcOverlay = hook((): boolean => false);
export const kuSinCiz = hook((): boolean => false);
/** The weather over the road, and its light on the cockpit's panel. */
export const kuHavaUst = hook((): void => {});
export const kuHavaPanelAlt = hook((): void => {});
/** The title of the career level that is played. */
export const kuSpBaslik = hook((): string => '');
/** The result card; the career shows its own. */
export const kuSonucCiz = hook((): void => {});

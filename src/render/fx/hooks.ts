import type { Point } from '../../core/geometry';
import { hook } from '../../core/hook';
import type { Peer } from '../../multiplayer/state';
import type { Car } from '../../vehicle/cars';

/** One clap of thunder. */
export const thunder = hook((): void => {});

/** "Watchdog" that switches police lights and siren off once their context has ended. */
export const pfxBekci = hook((): void => {});

/** Switches police lights and siren off. */
export const pfxKapat = hook((): void => {});

/** Empties the tyre-smoke pools. */
export const smkReset = hook((): void => {});

/** The frame's rain step on every screen: the rain's sound. */
export const rainTick = hook((_dt: number): void => {});

/** Fades the rain out and ends the thunder. */
export const rainSilence = hook((): void => {});

/** Whether the police light bar may be shown. */
export const pfxAktif = hook((): boolean => false);

/** Whether the player is fleeing from the police. */
export const pfxKacak = hook((): boolean => false);

/** Puffs of black smoke from the exhaust. */
export const blackPuff = hook((_count: number): void => {});

/** Sparks and debris of a hit; from strength 0.8 it also wears the engine. */
export const impactFx = hook((_strength?: number): void => {});

/** The celebration at a won finish. */
export const cheerStart = hook((): void => {});

/** Wipes the rain drops (`DROPS`) off the glass. */
export const clearScreenDrops = hook((): void => {});

/** Removes the last drive's bolts and oil spots (`BOLTS`, `OIL`) and zeroes their timers. */
export const clearDebris = hook((): void => {});

/** Clears the road jumps. */
export const jmpReset = hook((): void => {});

/** One emission step of the tyre smoke. */
export const smkStep = hook((_dt: number, _drive: 'fwd' | 'rwd' | 'awd'): void => {});

/** Direction in which smoke drifts: −1 while the car moves backward, else 1. */
export const smkYon = hook((): number => 1);

/** Whether the budget admits one more drop of spray. */
export const suParcaIzin = hook((): boolean => false);

/** The physics step's timer of flying bolts. */
export const boltTick = hook((_dt: number): void => {});

/** The physics step's timer of oil drips. */
export const oilTick = hook((_dt: number): void => {});

/** One step of the own nitro flame. */
export const nosFlame = hook((): void => {});

/** Flies the car over road jumps, once the physics step has moved it on from `before` (m). */
export const jmpTick = hook((_dt: number, _before: number): void => {});

/** Bolts that fly from a breaking engine. */
export const boltSpawn = hook((_count: number): void => {});

/** One bang from the exhaust. */
export const exhaustPop = hook((_loud: boolean): void => {});

/** Short flames from the exhaust. */
export const exhaustFlame = hook((_count: number): void => {});

/** Whether the worn skin has this effect switched on. */
export const kfxOn = hook((_effect: string): boolean => false);

/** The front lift's angle at which the rear bumper touches the road, rad. */
export const kfxTavan = hook((): number => 0);

/** Sparks and sound of the scraping bumper. */
export const kfxScr = hook((_dt: number): void => {});

/** Moves the scraping's sound to a level; 0 fades it out. */
export const kfxSnd = hook((_dt: number, _level: number): void => {});

/** The garage's chip of a skin's special effect. */
export const kfxChipDraw = hook((): void => {});

/** The window that it opens. */
export const kfxHpDraw = hook((): void => {});

/** A press in the garage; true when that chip or window took it. */
export const kfxTap = hook((_g: Point): boolean => false);

/** Tilts the context by a skin's front lift, about the car's rear hub. */
export const kfxRot = hook((_car: Car, _scale: number): void => {});

/** The frame's one step of all particles and smoke. */
export const updateParticles = hook((): void => {});
/** Draws a section's particles; layer 0 only those of the road behind the own car. */
export const drawParticlesSec = hook((_section: 'road' | 'eng', _layer?: 0): void => {});
/** Draws the tyre smoke behind the cars (0) or in front of them (1). */
export const smkDraw = hook((_c: CanvasRenderingContext2D, _layer: 0 | 1): void => {});
/** What lies on the road under the cars. */
export const drawJumpDecks = hook((_horizon: number): void => {});
export const drawOilMarks = hook((_horizon: number): void => {});
/** Layers over the picture: the crowd's flashes, cracks, flying bolts, drops and confetti. */
export const drawCheer = hook((): void => {});
export const drawCracks = hook((): void => {});
export const drawBolts = hook((): void => {});
export const drawRainScreen = hook((): void => {});
export const drawConfetti = hook((): void => {});
/** The light and siren button of a police livery. */
export const pfxHud = hook((): void => {});

/** True when a tap has switched the police lights. */
export const pfxTap = hook((_g: Point): boolean => false);

/** The flame of one exhaust pop that the engine's sound has played; `level` is 0 to 1. Counts the tongues made. */
export const egzPopFx = hook(
  (_level: number, _kind: 'clp' | 'shp' | 'salvo' | 'pv', _peer?: string | Peer): number => 0,
);

/** Puts the front hub (x, y), moved by the front lift, into `KFX_Q`. */
export const kfxFront = hook(
  (_wheels: readonly { cx: number; cy: number }[], _car: Car, _scale: number, _x: number, _y: number): void => {},
);

/** The slipstream, in the own car's frame; the car ahead is `lead` car units away. */
export const drawDraftSec = hook(
  (
    _c: CanvasRenderingContext2D,
    _strength: number,
    _time: number,
    _kmh: number,
    _effects: number,
    _lead: number,
  ): void => {},
);

/** The next side exhaust outlet of the fitted kit in car units, if it has any. */
export const yanEgzNok = hook((): readonly number[] | null => null);

/** The police light bar, in a car's frame at scale `k`. */
export const pfxIsik = hook((_car: Car, _k: number, _time: number): void => {});

/** An opponent's police light bar, if its livery has one. */
export const pfxPeer = hook((_peer: Peer, _carKey: string, _car: Car, _k: number): void => {});

/** How high traffic flies at a road position, m. */
export const jmpNpcH = hook((_position: number): number => 0);

/** The sparks of a landing. */
export const jmpSparks = hook(
  (_x: number, _groundY: number, _scale: number, _relative: number, _lane: number): void => {},
);

/** Notes where an opponent's exhaust mouth is, for its pops. */
export const egzPeerKayit = hook(
  (
    _uid: string,
    _peer: Peer,
    _x: number,
    _y: number,
    _k: number,
    _lane: number,
    _groundY: number,
    _relative: number,
    _carKey: string,
  ): void => {},
);

/** An opponent's nitro flame. Called every frame: does nothing while it is off and no flame is left. */
export const nfxPeer = hook(
  (
    _uid: string,
    _on: boolean,
    _x: number,
    _y: number,
    _k: number,
    _lane: number,
    _groundY: number,
    _relative: number,
    _carKey: string,
    _angle: number,
    _kmh: number,
  ): void => {},
);

/** Leaves an oil mark on the road. */
export const oilDrop = hook((_distance: number, _lane: number, _halfWidth: number): void => {});

/** The warning sign over the traffic `gap` metres ahead in the own lane. */
export const drawTrfWarn = hook((_x: number, _y: number, _gap: number): void => {});

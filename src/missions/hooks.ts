import type { Point } from '../core/geometry';
import { hook } from '../core/hook';
import type { Traffic } from '../drive/types/traffic';
import type { CarEntry } from '../render/state';
import type { Car } from '../vehicle/cars';

/** Whether the cargo plane's camera, or the demolition's, drives the race camera. */
export const kuCamOn = hook((): boolean => false);
export const kuYkCam = hook((): boolean => false);
/** That camera's zoom, or null, and its shifts in design units. */
export const kuCamZ = hook((): number | null => null);
export const kuCamDX = hook((): number => 0);
export const kuCamDY = hook((): number => 0);
/** Paints the cargo mission's own sky over the map's. */
export const kuGokTam = hook((): void => {});
/** Whether the cockpit panel stands in place of the car's controls. */
export const kuPanelOn = hook((): boolean => false);
/** The cargo mission's scene: behind the cars, under them and over them. */
export const kuSceneArka = hook((_horizon: number, _viewDist: number): void => {});
export const kuSceneAlt = hook((_horizon: number, _viewDist: number): void => {});
export const kuSceneTop = hook((_horizon: number, _viewDist: number): void => {});
/** The cargo mission's HUD, and its bar of the ramp's speed window. */
export const kuDrawHud = hook((): void => {});
export const kuHizBarCiz = hook((): void => {});
/** Open and close the arrest camera around the world's drawing. */
export const msnKamBasla = hook((): void => {});
export const msnKamBitir = hook((): void => {});
/** The police chase: what lies on the road under the cars, the figures in front of them, and its HUD. */
export const msnBaseSave = hook((): void => {});
export const msnCineFront = hook((): void => {});
export const msnDrawHud = hook((): void => {});
/** The container heist: this frame's camera shake, the crew over the cars, and its HUD. */
export const msn3ShakeY = hook((): number => 0);
export const msn3SceneTop = hook((_horizon: number): void => {});
export const msn3DrawHud = hook((): void => {});

/** Ends the police chase without a result. */
export const msnLeave = hook((): void => {});

/** Starts the police chase, if the service has given permission or the career a level. */
export const msnStart = hook((): void => {});

/** Ends the chase's sirens and its radio line. */
export const silenceChase = hook((): void => {});

/** Ends the lasting sounds of the heist, and of the cargo mission. A mission that goes on brings them back. */
export const silenceHeist = hook((): void => {});
export const silenceCargo = hook((): void => {});

/** Starts the container heist, if the service has given permission. */
export const msn3Start = hook((): void => {});

/** Ends the container heist as won. */
export const msn3WinEnd = hook((): void => {});

/** Starts the cargo plane; true if it runs. */
export const kuStart = hook((): boolean => false);

/** Why the cargo mission has failed. */
export const kuFailText = hook((_why?: string): string => '');

/** Ends the container heist without a result. */
export const msn3Leave = hook((): void => {});

/** Ends the cargo plane's engine; true if it ran. */
export const kuLeave = hook((): boolean => false);

/** Draws the race while the cargo mission is on: it mends what an error has left, and shakes the picture in a crash. */
export const kuIzDraw = hook((drawRace: () => void): void => drawRace());

/** A frame of the police series, in place of the level's own. */
export const spPolisTick = hook((_dt: number): void => {});

/** Ends the police chase as won. */
export const msnWinNow = hook((): void => {});

/** True when the chase takes a lane change for itself. */
export const msnLaneBlock = hook((_dir: number): boolean => false);

/** The patrol car has scraped along a car. */
export const msnYanSiyir = hook((_car: Traffic, _gap: number): void => {});

/** True when running into a car at this closing speed has ended the chase. */
export const msnKafaKaza = hook((_car: Traffic, _closing: number): boolean => false);

/** The patrol car has crashed into a car. */
export const msnHit = hook((_car: Traffic, _closing: number): void => {});

/** The patrol car has nudged a car. */
export const msnHitSoft = hook((_car: Traffic, _closing: number): void => {});

/** Damages the heist's crew. */
export const msn3Hit = hook((_kind: string, _damage: number): void => {});

/** Damages the cargo mission's car. */
export const kuHit = hook((_kind: string, _damage?: number): void => {});

/** The police chase's step, last in the physics step. */
export const msnTick = hook((_dt: number): void => {});

/** The container heist's step. */
export const msn3Tick = hook((_dt: number): void => {});

/** The cargo mission's step. */
export const kuTick = hook((_dt: number): void => {});

/** The heist camera's next shift, from the present one towards `target` at `rate` design units a second. */
export const msn3CamTick = hook((shift: number, _target: number, _dt: number, _rate: number): number => shift);

/** True when the police chase takes the touch. */
export const msnTap = hook((_g: Point, _pointerId: number): boolean => false);

/** True when the container heist takes the touch. */
export const msn3Tap = hook((_g: Point, _pointerId: number): boolean => false);

/** True when the cargo plane takes the touch. */
export const kuTap = hook((_g: Point, _pointerId: number): boolean => false);

/** A finger has lifted in the police chase. */
export const msnRelease = hook((_event: Pick<PointerEvent, 'pointerId'> & { type?: string }): void => {});

/** A finger has lifted in the container heist. */
export const msn3Release = hook((_event: PointerEvent): void => {});

/** A finger has lifted in the cargo plane. */
export const kuRelease = hook((_event: Pick<PointerEvent, 'pointerId'>): void => {});

/** True when a finger has moved one of the plane's controls. */
export const kuMove = hook((_event: Pick<PointerEvent, 'pointerId' | 'clientX' | 'clientY'>): boolean => false);

/** True when a finger has aimed the chase's EMP. */
export const p2EmpMove = hook((_event: Pick<PointerEvent, 'pointerId' | 'clientX' | 'clientY'>): boolean => false);

/** Whether the preload should wait, because the cargo scene needs the memory. */
export const bkdBekle = hook((): boolean => false);

/** Fetches pictures again that a mission had released, `lanes` at a time. */
export const preloadAgain = hook((_names: readonly string[], _lanes: number): void => {});

/** The factor on the car's engine sound: 0.5 while the player flies the cargo plane. */
export const kuAracSesK = hook((): number => 1);

/** Draws the heist convoy's tractor or trailer. */
export const msn3TrfDraw = hook(
  (_entry: Traffic, _x: number, _position: number, _horizon: number, _viewDist: number): void => {},
);

/** True when the cargo mission has drawn this police car itself. */
export const kuPolisCiz = hook((_entry: Traffic, _x: number, _position: number): boolean => false);

/** Adds the cargo mission's wrecks to the car list; tells how many. */
export const kuPlRcEkle = hook((_list: CarEntry[]): number => 0);

/** Transforms a car of the police chase before its body is drawn. */
export const msnTrfXf = hook((_entry: Traffic, _scale: number, _car: Car): void => {});

/** Dresses that car, in its own frame. */
export const msnTrfDeco = hook((_entry: Traffic, _scale: number, _car: Car): void => {});

/** That car's effects, in camera space. */
export const msnTrfFx = hook(
  (_entry: Traffic, _x: number, _y: number, _scale: number, _car: Car, _horizon: number): void => {},
);

/** Transforms a car of the heist before its body is drawn. */
export const msn3TrfXf = hook((_entry: Traffic, _scale: number, _car: Car): void => {});

/** Dresses that car, in its own frame. */
export const msn3TrfDeco = hook((_entry: Traffic, _scale: number, _car: Car): void => {});

/** That car's effects, in camera space. */
export const msn3TrfFx = hook(
  (_entry: Traffic, _x: number, _y: number, _scale: number, _car: Car, _horizon: number): void => {},
);

/** Tilts the own car onto the cargo plane's ramp. */
export const kuAracXf = hook((_groundY: number): void => {});

/** The patrol car's rollover, in place of the own car. */
export const msnPlTaklaCiz = hook((_x: number, _y: number, _groundY: number, _scale: number): void => {});

/** The fugitive's rollover, in place of the own car. */
export const kuPkCiz = hook((_x: number, _y: number, _groundY: number, _scale: number): void => {});

/** The police chase's drawing behind the own car. */
export const msnOwnPre = hook((_x: number, _y: number): void => {});

/** The police chase's drawing over the own car. */
export const msnOwnLook = hook((_x: number, _y: number): void => {});

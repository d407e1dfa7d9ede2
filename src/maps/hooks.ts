import { hook } from '../core/hook';
import { shell } from '../shell/state';
import type { BridgeState } from './state';

// The points at which a 3D map module draws, sounds or moves cars, in the order in which a race frame reaches them.
// `px` is the camera's scroll and `horizon` the horizon's y, in design units; `viewDist` is the viewed distance in metres.
// Drawing hooks are called only on their own map. Car, sound and physics hooks are called on every map.

const layer = () => hook((_px: number, _horizon: number): void => {});
const fjordLayer = () => hook((_px: number, _horizon: number, _viewDist: number): void => {});
const step = () => hook((): void => {});
const timedStep = () => hook((_dt: number): void => {});
const petalAlpha = () => hook((_raining: boolean): number => 0);

/** The fjord's own moon, on a winter day. */
export const fjordAy = step();
/** Far layers ("uzak"); each also keeps its module's `ici` current. */
export const fjordUzak = fjordLayer();
export const b3Uzak = layer();
export const jpUzak = layer();
export const usUzak = layer();
export const euUzak = layer();
/** The far side of the Bosphorus 3D bridges. */
export const b3KopruArka = layer();
/** The fjord's middle layer, near layer, and the backs of its bridge and tunnel. */
export const fjordOrta = fjordLayer();
export const fjordYakin = fjordLayer();
export const fjordKopruArka = fjordLayer();
export const fjordTunelArka = fjordLayer();
/** Visual grade of the Bosphorus tunnel ramps at a distance, added to the run's grade. */
export const b3Egim = hook((_dist: number): number => 0);

/** Roadside, bridges and tunnels, inside the grade rotation. */
export const jpTunelArka = layer();
export const usTunelArka = layer();
export const euTunelArka = layer();
export const b3TunelArka = layer();
/** Bridge decks. */
export const b3KopruDeck = layer();
export const fjordKopruDeck = fjordLayer();
/** Clips the asphalt over an open span; the caller restores the context. */
export const fjordKopruKlip = fjordLayer();
/** The USA's double yellow line, in place of the plain centre line. */
export const usSariCizgi = hook((_y: number): void => {});
/** False leaves the roadside slot at this distance empty. */
export const b3KenarOk = hook((_dist: number): boolean => true);

/** Tunnel lamps, tunnel tints and Japan's night lights, over the night cover. */
export const fjordTunelIsik = fjordLayer();
export const b3TunelOrt = step();
export const jpIsikCiz = step();
export const jpTunelOrt = step();

/** The frame of a car's side picture, in art pixels. */
interface BodyFrame {
  ox: number;
  oy: number;
  W: number;
  H: number;
}

/** True when it has saved the context and tilted it with the road: the caller then restores it after the cars. */
export const b3AracEgim = hook((_horizon: number): boolean => false);
/** How far a car flies above its lane's ground, design units. */
export const b3ZipY = hook((_dist: number, _speed: number, _laneScale?: number): number => 0);
/** The body's offset against its wheels after a landing, design units. */
export const b3GovdeOfs = hook((_dist: number, _speed: number, _scale: number): number => 0);
/** Draws a traffic car's body. The default is the plain drawing of all traffic. */
export const b3GovdeCiz = hook(
  (sprites: { body: CanvasImageSource }, frame: BodyFrame, scale: number, _bodyOffset: number): void => {
    shell.ctx.drawImage(sprites.body, -frame.ox * scale, -frame.oy * scale, frame.W * scale, frame.H * scale);
  },
);
/** Starts another car's landing sparks, once for each landing. */
export const b3InisKontrol = hook(
  (
    _car: object,
    _dist: number,
    _speed: number,
    _wheelX: number,
    _groundY: number,
    _laneScale: number,
    _relativeSpeed: number,
  ): void => {},
);

/** The near side of the bridges, in front of the cars. */
export const b3KopruOn = layer();
export const fjordKopruOn = fjordLayer();
/** Opacity of the falling petals, 0..1. */
export const jpYaprakA = petalAlpha();
export const usYaprakA = petalAlpha();
export const euYaprakA = petalAlpha();

/** Tunnel echo and landing effects, first in every audio update and in this order. */
export const ekoTick = timedStep();
export const b3Kare = timedStep();
export const usKare = timedStep();
export const euKare = timedStep();
/** The tyre chirp of a landing, last in the audio update; the level is 0 while muted, else 1. */
export const b3Lastik = hook((_level: number): void => {});
/** Puts back the engine speed that was replaced for display while the car flew. */
export const b3DevirGeri = step();
/** Silence the tunnel echoes at once. */
export const ekoSus = step();
export const b3EkoSus = step();
export const usEkoSus = step();
export const euEkoSus = step();

/** Start loading the pictures needed where the run begins. */
export const fjordOnYukle = step();
export const b3OnYukle = step();
export const jpOnYukle = step();
export const usOnYukle = step();
export const euOnYukle = step();
/** Choose the route's start from a seed, the same on every client. */
export const usBaslat = hook((_seed: number): void => {});
export const euBaslat = hook((_seed: number): void => {});
/** The Bosphorus 3D map's answer to `bridgeAt`. */
export const b3BridgeAt = hook((_dist: number): BridgeState | null => null);
/** The Bosphorus 3D map's light: `g` day, `d` rain or overcast, `n` night; null without the module. */
export const b3Mod = hook((): 'g' | 'd' | 'n' | null => null);

export const drawBridgeNear = layer();
export const drawBridgeDeck = layer();
export const drawBridgeFront = layer();
/** Whether the fjord's moon may show: a night without rain or overcast. */
export const fjAyAcik = hook((): boolean => false);
/** A ridge of the fjord: make it ready, get its picture, get its heights. */
export const fjKat = hook((_key: 'L1' | 'L2'): void => {});
export const fjImg = hook((_key: 'L1' | 'L2'): CanvasImageSource | null => null);
export const fjProfil = hook((_key: 'L1' | 'L2'): ArrayLike<number> | null => null);
/** The y of a ridge at a camera-space x; 1e9 where there is none. */
export const fjSirt = hook(
  (
    _profile: ArrayLike<number> | null,
    _picture: CanvasImageSource | null,
    _parallax: number,
    _baseY: number,
    _px: number,
    _x: number,
  ): number => 1e9,
);
/** The fjord's cache of baked sprites; the renderer wraps it to fade the moon's reflection. */
export const fjSpr = hook(
  (_key: string, _w: number, _h: number, _paint: (c: CanvasRenderingContext2D) => void): HTMLCanvasElement | null =>
    null,
);

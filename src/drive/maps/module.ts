/** The contract between a map that brings code of its own and the rest of the game. */

import type { TunnelEcho } from './echo';
import type { Route, RouteKind } from './route';

/** The places in the race's picture at which a map may paint, back to front. All are in camera space. */
export type MapSlot =
  /** Over the sky and the farthest ranges. It also keeps `ici` of the map's state current. */
  | 'far'
  /** Over the hills, in place of the plain band of water: the sea, and a bridge's far side. */
  | 'water'
  /** Between the back rows of trees and the front row. */
  | 'middle'
  /** The last that stands level behind the road. */
  | 'near'
  /** The first that leans with the road: roadside, tunnel walls, decks. */
  | 'behindRoad'
  /** Paints nothing, but leaves a clip that holds for the road and its props. */
  | 'roadClip'
  /** Over the plain asphalt and verges, under the markings. */
  | 'verge'
  /** Level again, over the night's veil and the lamps. */
  | 'light'
  /** Over the cars. */
  | 'front';

/** `px` is the camera's scroll and `horizon` the horizon's y, in design units; `viewDist` is in metres. */
export type MapLayer = (px: number, horizon: number, viewDist: number) => void;

/** What a map shows of itself to the rest of the game while it runs. */
export interface ModuleState {
  /** How far the view is inside ("içi") a tunnel, 0..1. */
  ici: number;
  /** This frame's `grade`, written by the renderer. */
  egA: number;
  /** Where on the route the run starts, m; 0 unless the map has a seeded `start`. */
  bas: number;
  route: Route | null;
  /** Loaded pictures and baked sprites; null until the map's code has come. */
  img: Record<string, unknown> | null;
  spr: Record<string, unknown> | null;
  /** How many of its pictures are being decoded, or wait their turn. */
  bmpBek: number;
}

/** The state of a map that holds nothing yet. */
export function emptyModuleState(): ModuleState {
  return { ici: 0, egA: 0, bas: 0, route: null, img: null, spr: null, bmpBek: 0 };
}

/** Where a distance lies with respect to the Bosphorus bridge of its period. */
export interface BridgeState {
  on: 0 | 1;
  /** Position along the bridge, 0..1. */
  t: number;
  /** Distance within the period, m. */
  local: number;
  cycle: number;
  startM: number;
  endM: number;
  towerT: readonly [number, number];
  towerM: readonly [number, number];
  /** Set when the 3D module answered, with the bridge's place in its table and its design. */
  b3?: 1;
  i?: number;
  k?: number;
}

/** The frame of a car's side picture, in art pixels. */
interface BodyFrame {
  ox: number;
  oy: number;
  W: number;
  H: number;
  /** The wheels' centres, the radius of a wheel, and that of its tyre. */
  wheels: readonly (readonly [number, number])[];
  wr: number;
  tireR: number;
}

/** A crest that throws cars into the air. It is all picture and sound: physics knows nothing of it. */
export interface MapJump {
  /** How far a car flies above its lane's ground, design units. */
  height(dist: number, speed: number, laneScale?: number): number;
  /** How far its body sits below its usual place over the wheels, design units. */
  bodyOffset(dist: number, speed: number, scale: number): number;
  /** Draws a traffic car's body at that offset, with the tyres left in place. */
  drawBody(sprites: { body: HTMLCanvasElement }, frame: BodyFrame, scale: number, bodyOffset: number): void;
  /** Starts another car's sparks, once for each landing. */
  checkLanding(
    car: object,
    dist: number,
    speed: number,
    middleX: number,
    groundY: number,
    laneScale: number,
    relativeSpeed: number,
  ): void;
}

/** A map's sound. It is called on every map, so that a sound can die away; a failure is dropped. */
interface MapSound {
  /** Early in the audio update: landings. */
  step?(dt: number): void;
  /** Last in the audio update, after the tyres' voices are set; `level` is 0 while muted, else 1. */
  tyres?(level: number): void;
  /** Ends its sounds at once. */
  silence?(): void;
  /** Puts back an engine speed that `step` replaced for show: after the picture, and before physics. */
  restoreRevs?(): void;
}

/** What the plain renderer, the placement and the traffic do differently on a map. */
export interface MapTraits {
  state: ModuleState;
  routeKind?: RouteKind;
  /** It paints all its land: no plain ranges, skyline, balloons, hills, trees or roadside props. */
  ownLand?: boolean;
  /** In place of the night's veil its `lit` tunnels get a thin tint, and `bright` ones nothing. */
  tunnels?: 'dark' | 'lit' | 'bright';
  /** The x at which the metre in view stands on its road, where that is not the own car's rear. */
  roadOrigin?: number;
  americanLorries?: boolean;
}

/** A map's own drawing, sound and loading. Unless it says otherwise, a member is called only while its map is current. */
export interface MapCode {
  layers?: Partial<Record<MapSlot, MapLayer>>;
  /** The y of its sun and its moon, and the moon of its winter sky with that moon's radius. */
  sky?: { sunY: number; moonY: number; moonRadius: number; drawWinterMoon(): void };
  /** A factor on the opacity of the night's veil over the land, where that comes in its day colours. */
  nightVeil?: number;
  /** How much shows of the plain street and trees behind the road, 0..1. */
  townWeight?(viewDist: number): number;
  /** How much of the verge is pavement and not grass, 0..1. */
  paving?(viewDist: number): number;
  /** For a map that has both by turns: the x at which each stretch of pavement begins and ends, as flat pairs. */
  pavedStretches?(): readonly number[];
  /** Where its nearest structures hide a car, this leaves a clip that keeps that car's smoke and spray behind them too. */
  clipFront?(px: number): void;
  /** Whether a plain roadside prop may stand at a distance, although the map has its `ownLand`. */
  allowsProp?(dist: number): boolean;
  /** In place of the dashed centre line, or of the far lane's edge line. */
  drawRoadLine?(y: number): void;
  /** In place of a plain ship, if it answers true. */
  drawShip?(x: number, y: number, scale: number, mirrored: boolean): boolean;
  /** Opacity of the falling petals, 0..1. */
  petals?(raining: boolean): number;
  /** Props that are baked at their first drawing, which the loading screen does for them. */
  props?: readonly ((x: number, y: number) => void)[];

  /** Where a distance lies with respect to its nearest bridge. */
  bridgeAt?(dist: number): BridgeState;
  /** A slope of the picture alone, added to the run's grade. */
  grade?(dist: number): number;
  /** True when it has saved the context and leant it for the cars: the caller then restores it. */
  tiltCars?(horizon: number): boolean;
  jump?: MapJump;
  sound?: MapSound;
  echo?: TunnelEcho;

  /** Chooses where on the route the run starts: the same place on every client for the same seed. */
  start?(seed: number): void;
  /** Asks for the pictures needed where the run begins. */
  preload?(): void;
  /** Whether it still has pictures to make ready. */
  busy?(): boolean;
  /** False holds the loading screen. Every map is asked. */
  ready?(): boolean;
  /** Lets go of the queues, pools and light lists that only the map knows, once another map has been chosen. */
  releaseOwn?(): void;
}

export type MapModule = MapTraits & MapCode;

/** The race camera: its zoom with speed, its shift at a standstill, and the transforms between the two spaces. */

import { clamp, clamp01, lerp, smoothstep } from '../core/math';
import { ofMode } from '../drive/mode';
import { PEER_VIS, RACE_VIEW } from '../drive/racers';
import { GROUND_DROP, HORIZON, OWN_MID_X, PXM, ROAD_H, ROAD_Y } from '../shell/raceLayout';
import { shell } from '../shell/state';
import { lsGet, lsSet } from '../shell/storage';
import { S } from '../vehicle/state';
import { FOV, render } from './state';

/** The dynamic camera's tuning. */
export const FOV_CFG = {
  /** Zoom at a standstill, at high and at very high speed. */
  zNear: 1.13,
  zWide: 0.92,
  zFar: 0.86,
  /** Speeds, m/s: close up to `v0`, plain at `v1`, wide from `v2` to `v3`, widest from `v4`. */
  v0: 2,
  v1: 22,
  v2: 56,
  v3: 69.4,
  v4: 83.3,
  /** At a standstill the car moves this share of the way to the centre; above `panV` (m/s) not at all. */
  panK: 0.7,
  panV: 1.6,
  /** The shift's spring (rad/s, damping ratio) when pulling away, and when returning. */
  panW: 3.8,
  panZeta: 0.65,
  panBackW: 1.3,
  panBackTau: 0.4,
  /** Time constant (s) and largest change per second of the zoom when it widens, and when it closes in. */
  tau: 0.9,
  maxRate: 0.1,
  tauIn: 1.8,
  maxRateIn: 0.05,
  /** A falling speed is followed with this lag (m/s), so that a gear change does not pump the zoom. */
  hysV: 2.5,
} as const;

const SETTING_KEY = 'zq_fov';
const DIRECTED_RATE_FACTOR = 4;
const ANCHOR_TAU = 0.5;
/** Metres from the spectator's reference to a watched car that has not been seen yet. */
const WATCHED_LEAD = 26;
/** The spring takes at most `SPRING_SPAN` seconds of a frame, in steps short enough to keep it stable. */
const SPRING_SPAN = 0.1;
const SPRING_STEP = 1 / 120;

export const fovSmooth = smoothstep;

export function fovSmoother(share: number): number {
  const t = clamp01(share);
  return t * t * t * (t * (6 * t - 15) + 10);
}

const approach = (dt: number, tau: number) => 1 - Math.exp(-dt / tau);
const modeCamera = () => ofMode('camera');
const directed = () => Boolean(modeCamera()?.directs?.());
const modeShiftY = () => modeCamera()?.shiftY?.() ?? 0;

function makePlain(): void {
  FOV.z = 1;
  FOV.act = false;
  FOV.dx = FOV.vx = FOV.px = FOV.ao = 0;
}

export function loadCameraSetting(): void {
  const stored = lsGet(SETTING_KEY);
  if (stored === '0' || stored === '1') FOV.on = stored === '1';
}

/** Switches the dynamic camera on or off, and stores that. */
export function fovSet(on: boolean): void {
  FOV.on = on;
  if (!on) makePlain();
  lsSet(SETTING_KEY, on ? '1' : '0');
}

/** Whether the camera may zoom and shift just now. */
export function fovActive(): boolean {
  return shell.SCREEN === 'game' && (FOV.on || directed());
}

/** A mode may slide the picture itself, and a spectator has no car to centre. */
export function fovNoPan(): boolean {
  return Boolean(modeCamera()?.slides) || RACE_VIEW.on;
}

/** The speed that the camera follows, m/s. */
export function fovSpd(): number {
  return RACE_VIEW.on ? RACE_VIEW.speed : S.speed;
}

/** The zoom for a speed in m/s. */
export function fovTarget(speed: number): number {
  const { zNear, zWide, zFar, v0, v1, v2, v3, v4 } = FOV_CFG;
  const v = Math.abs(speed);
  if (v <= v1) return lerp(zNear, 1, fovSmooth((v - v0) / (v1 - v0)));
  if (v <= v3) return lerp(1, zWide, fovSmooth((v - v1) / (v2 - v1)));
  return lerp(zWide, zFar, fovSmooth((v - v3) / (v4 - v3)));
}

/** How far the camera wants to be shifted at a speed, design units. */
export function fovPanTarget(speed: number): number {
  if (fovNoPan()) return 0;
  return FOV_CFG.panK * Math.max(0, shell.DW / 2 - fovAX()) * (1 - fovSmoother(Math.abs(speed) / FOV_CFG.panV));
}

export function fovAoTarget(): number {
  if (!RACE_VIEW.on) return 0;
  const watched = PEER_VIS[RACE_VIEW.uid];
  const lead = watched ? watched.d - RACE_VIEW.dist : WATCHED_LEAD;
  return clamp(lead * PXM, -OWN_MID_X, shell.DW - OWN_MID_X - S.wOff);
}

function stepZoom(target: number, dt: number): void {
  const closing = target > FOV.z;
  const step = (target - FOV.z) * approach(dt, closing ? FOV_CFG.tauIn : FOV_CFG.tau);
  const most = (closing ? FOV_CFG.maxRateIn : FOV_CFG.maxRate) * dt * (directed() ? DIRECTED_RATE_FACTOR : 1);
  FOV.z += clamp(step, -most, most);
}

function stepShift(target: number, speed: number, dt: number): void {
  const moving = fovSmooth(speed / FOV_CFG.panV);
  const frequency = lerp(FOV_CFG.panBackW, FOV_CFG.panW, moving);
  const damping = lerp(1, FOV_CFG.panZeta, moving);
  // A sudden stop makes a ramp, not a step.
  FOV.px = target > FOV.px ? lerp(FOV.px, target, approach(dt, FOV_CFG.panBackTau)) : target;

  const span = Math.min(dt, SPRING_SPAN);
  const steps = Math.ceil(span / SPRING_STEP);
  const h = span / steps;
  for (let i = 0; i < steps; i++) {
    FOV.vx += (frequency * frequency * (FOV.px - FOV.dx) - 2 * damping * frequency * FOV.vx) * h;
    FOV.dx += FOV.vx * h;
  }
}

/** One step of the camera, right after physics has moved the car's slide. */
export function fovTick(seconds: number): void {
  if (!fovActive()) {
    makePlain();
    return;
  }
  const speed = Math.abs(fovSpd()) || 0;
  if (!FOV.act || speed >= FOV.vh || speed <= FOV_CFG.v0) FOV.vh = speed;
  else FOV.vh = Math.min(FOV.vh, speed + FOV_CFG.hysV);

  const usual = fovTarget(FOV.vh);
  const zoom = modeCamera()?.zoom?.(usual) ?? usual;
  const shift = fovPanTarget(speed);
  const anchor = fovAoTarget();
  if (!FOV.act) {
    FOV.act = true;
    FOV.z = zoom;
    FOV.dx = FOV.px = shift;
    FOV.vx = 0;
    FOV.ao = anchor;
    return;
  }
  const dt = Math.max(0, seconds);
  stepZoom(zoom, dt);
  FOV.ao = lerp(FOV.ao, anchor, approach(dt, ANCHOR_TAU));
  stepShift(shift, speed, dt);
}

/** Puts the camera where the drive will begin. Physics waits behind the loading screen, where pictures are painted for it. */
export function fovPlace(): void {
  FOV.act = false;
  fovTick(0);
}

const inForce = () => FOV.act && fovActive();

/** The camera's zoom. */
export function fovZ(): number {
  return inForce() ? FOV.z : 1;
}

/** The camera's shift to the side, design units. */
export function fovDX(): number {
  return inForce() ? FOV.dx + (modeCamera()?.shiftX?.() ?? 0) : 0;
}

/** The point about which the picture zooms: the middle of the own car, on the ground. */
export function fovAX(): number {
  return OWN_MID_X + S.wOff + FOV.ao;
}

/** The y about which the camera zooms. */
export function fovAY(): number {
  return HORIZON + GROUND_DROP;
}

/** From the plain screen to the zoomed one. */
export function fovX(x: number): number {
  return x + (x - fovAX()) * (fovZ() - 1) + fovDX();
}

/** Where a y of the world lies on the screen. */
export function fovY(y: number): number {
  return y + (y - fovAY()) * (fovZ() - 1);
}

/** From the zoomed screen back to the plain one. */
export function fovInvX(x: number): number {
  const unshifted = x - fovDX();
  return unshifted + (unshifted - fovAX()) * (1 / fovZ() - 1);
}

/** Where a y of the screen lies in the world. */
export function fovInvY(y: number): number {
  return y + (y - fovAY()) * (1 / fovZ() - 1);
}

/** Left edge and width of what is visible, on the plain screen. */
export function fovVL(): number {
  return fovInvX(0);
}

/** How wide the camera's view is in the world, design units. */
export function fovVW(): number {
  return shell.DW / fovZ();
}

function updateMargins(): void {
  const beyond = fovInvX(shell.DW) - shell.DW;
  const plain = fovZ() === 1 && fovDX() === 0;
  render.FOVRS = Math.max(0, Math.ceil(beyond));
  render.FOVR = plain ? 0 : Math.max(0, Math.ceil(beyond - S.wOff));
  render.FOVL = Math.max(0, Math.ceil(S.wOff - fovInvX(0)));
}

/**
 * Puts the camera on a context; true when that changed its transform. The main camera sets the world's margins;
 * a later layer passes `clip` to stay inside the road band.
 */
export function fovApply(c: CanvasRenderingContext2D, clip = false): boolean {
  if (!clip) updateMargins();
  const zoom = fovZ();
  const dx = fovDX();
  const dy = modeShiftY();
  if (zoom === 1 && dx === 0 && dy === 0) return false;
  if (clip) clipRoadBand(c);
  c.transform(zoom, 0, 0, zoom, fovAX() * (1 - zoom) + dx, fovAY() * (1 - zoom) + dy);
  return true;
}

/** Takes the camera's transform off a context. */
export function fovUndo(c: CanvasRenderingContext2D): void {
  const zoom = fovZ();
  const dx = fovDX();
  const dy = modeShiftY();
  if (zoom === 1 && dx === 0 && dy === 0) return;
  c.transform(1 / zoom, 0, 0, 1 / zoom, fovAX() - (fovAX() + dx) / zoom, fovAY() - (fovAY() + dy) / zoom);
}

/** Clips to what is seen of the road band. Its edges are put on whole pixels: a soft edge makes every drawing inside it dearer. */
export function clipRoadBand(c: CanvasRenderingContext2D): void {
  const scale = shell.RSD;
  const bar = modeCamera()?.bars?.() ?? 0;
  const top = Math.round((ROAD_Y + bar) * scale) / scale;
  c.beginPath();
  c.rect(0, top, Math.ceil(shell.DW * scale) / scale, Math.round((ROAD_Y + ROAD_H - bar) * scale) / scale - top);
  c.clip();
}

/** The arrest camera (kamera): it pans to where the cuffs go on, moves closer, and draws two black bands. */

import type { Point } from '../../../core/geometry';
import { clamp, clamp01, lerp, smoothstep } from '../../../core/math';
import { fovActive, fovX, fovY } from '../../../render/camera';
import { FOV } from '../../../render/state';
import { box } from '../../../shell/draw/shapes';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { MSN, MSN_KAM } from '../state';
import type { Phase } from '../types';
import { msnCineHud } from './scene';
import { msnCineSpot } from './script';

const AT_REST = 0.0005;
/** From the figures' wrists down to a little below their feet, in design units. */
const WRISTS_TO_GROUND = 34;

const bandHeight = (): number => (shell.EQN === 0 ? 0 : MSN_KAM.bant);
const isArrest = (phase: Phase): boolean => MSN_KAM.on && (phase === 'cine' || phase === 'hands');
const msnKamHedef = (): boolean => MSN.on && MSN.cs !== null && isArrest(MSN.ph);

/** The shift that brings a point of the world to the middle of the screen. */
function centring(x: number): number {
  const { DW } = shell;
  if (MSN_KAM.mod === 'w') return clamp(DW / 2 - x, -DW, DW / 2);
  return clamp(FOV.dx + DW / 2 - fovX(x + S.wOff), -DW, DW);
}

function panBy(share: number): void {
  const { mod, d0, w0, hT } = MSN_KAM;
  if (hT === null) return;
  if (mod === 'w') S.wOff = lerp(w0, hT, share);
  else {
    FOV.dx = lerp(d0, hT, share);
    FOV.vx = 0;
  }
}

function endPan(): void {
  panBy(0);
  MSN_KAM.mod = null;
  MSN_KAM.hT = null;
}

function pan(): void {
  if (!MSN_KAM.mod) {
    MSN_KAM.mod = fovActive() && FOV.act ? 'fov' : 'w';
    MSN_KAM.d0 = FOV.dx;
    MSN_KAM.w0 = S.wOff;
  }
  const spot = msnCineSpot();
  const target = spot ? centring((spot.xs + spot.x1) / 2) : Number.NaN;
  if (Number.isFinite(target)) MSN_KAM.hT = target;
  panBy(smoothstep(MSN_KAM.e));
}

/** It runs after the speed camera's step, so that its shift is the one that is drawn. */
export function msnKamTick(dt: number): void {
  if (!(dt > 0)) return;
  MSN_KAM.e = clamp01(MSN_KAM.e + (msnKamHedef() ? dt / MSN_KAM.inT : -dt / MSN_KAM.outT));
  if (MSN_KAM.pan && MSN_KAM.e > AT_REST) pan();
  else endPan();
}

/** Puts the view back at once. */
export function msnKamSifirla(): void {
  endPan();
  MSN_KAM.e = 0;
  MSN_KAM.act = false;
}

/** The point (nokta) of the screen at which the wrists are cuffed. */
function msnKamNokta(): Point | null {
  const spot = msnCineSpot();
  const at = spot && { x: fovX((spot.xs + spot.x1) / 2 + S.wOff), y: fovY(spot.y - 22 * spot.k) };
  return at && Number.isFinite(at.x + at.y) ? at : null;
}

function msnKamXf(): { z: number; ox: number; oy: number } | null {
  const centre = MSN_KAM.e > AT_REST && msnKamNokta();
  if (!centre) return null;
  const full = Math.min(MSN_KAM.zoom, MSN_KAM.zoomMax);
  const z = lerp(1, full, smoothstep(MSN_KAM.e));
  // About a lower point where the black band would hide the feet. What is not drawn may be uncovered only under that band.
  const bottom = ROAD_Y + ROAD_H;
  const feetClear = ((centre.y + WRISTS_TO_GROUND) * full - (bottom - bandHeight())) / (full - 1);
  const y = clamp(Math.max(centre.y, feetClear), ROAD_Y, bottom + (0.8 * bandHeight()) / (full - 1));
  return { z, ox: clamp(centre.x, 0, shell.DW) * (1 - z), oy: y * (1 - z) };
}

/** Opens the zoom around the drawing of the world. */
export function msnKamBasla(): void {
  const { ctx, DW } = shell;
  if (!MSN.on && MSN_KAM.e) msnKamSifirla();
  const zoom = msnKamXf();
  MSN_KAM.act = zoom !== null;
  if (!zoom) return;
  ctx.save();
  ctx.beginPath();
  ctx.rect(0, ROAD_Y, DW, ROAD_H);
  ctx.clip();
  ctx.transform(zoom.z, 0, 0, zoom.z, zoom.ox, zoom.oy);
}

function msnKamBant(): void {
  const height = bandHeight() * smoothstep(MSN_KAM.e);
  if (height < 0.5) return;
  box('#000', 0, ROAD_Y, shell.DW, height);
  box('#000', 0, ROAD_Y + ROAD_H - height, shell.DW, height);
}

/** The bands lie on the world alone: over the lane strip and a won level's card they would cut both in two. */
export function msnKamBitir(): void {
  if (MSN_KAM.act) shell.ctx.restore();
  MSN_KAM.act = false;
  msnKamBant();
}

/** True in an arrest, when the chase's HUD shows nothing else. */
export function msnKamHud(phase: Phase): boolean {
  if (!isArrest(phase)) return false;
  if (phase === 'cine') msnCineHud();
  return true;
}

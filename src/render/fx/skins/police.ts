/** The police livery's light bar and siren, and the race screen's button for both. */

import { inBackground } from '../../../audio/context';
import { initAudio } from '../../../audio/init';
import type { Siren } from '../../../audio/sfx/siren';
import { msnSirBuild, msnSirCycleTick, msnSirKill } from '../../../audio/sfx/siren';
import { audio } from '../../../audio/state';
import { monoNow } from '../../../core/clock';
import type { Point, Rect } from '../../../core/geometry';
import { inRect } from '../../../core/geometry';
import { guard } from '../../../core/guard';
import { mod } from '../../../core/math';
import { career, levelOver } from '../../../drive/level';
import { modeHas } from '../../../drive/mode';
import { MPR } from '../../../drive/netRace';
import type { Peer } from '../../../drive/racers';
import { skinAvail } from '../../../garage/skinOffer';
import { pfxKacak } from '../../../garage/skins';
import { box, disc, plate, radialGradient, standAt, strokePath } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { font } from '../../../shell/fonts';
import { UIM } from '../../../shell/margins';
import { CTRL_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { POLICE_BAR } from '../../../vehicle/carGeometry.data';
import type { Car } from '../../../vehicle/cars';
import { CAR_UNIT } from '../../../vehicle/cars';
import { S, vehicle } from '../../../vehicle/state';
import { keptGradient } from '../../bake';
import { PFX } from '../state';
import { ownedSkin } from './effects';

const PFX_SKIN = 'rs6c8_polis';
const PFX_CAR = 'rs6c8';
/** In picture pixels: the dark gap between the halves, the radii of their glow, of the grille lamp and of its glow. */
const PFX_BAR = { ...POLICE_BAR, gap: 8, gl: 150, grR: 7, grGlow: 46 };
const LOOK_SKIN_FIELD = 10;
/** Keeps an opponent's flashes out of step with the player's, s. */
const PEER_LAG = 0.37;

let siren: Siren | null = null;
/** Monotonic ms of the watchdog's last round. */
let watchedAt = 0;

/** Whether the livery is fitted (takılı). */
const pfxTakili = (): boolean => vehicle.CAR === PFX_CAR && ownedSkin() === PFX_SKIN && skinAvail(PFX_SKIN);

/** Whether the police light bar may be shown. */
export function pfxAktif(): boolean {
  if (shell.SCREEN !== 'game' || !pfxTakili() || inBackground()) return false;
  const raceOver = MPR.on && (MPR.elim > 0 || MPR.fin !== null || MPR.over);
  return !(pfxKacak() || modeHas('scripted') || raceOver || (career.LEVEL && levelOver()));
}

/** Switches on (aç). Without sound the bar flashes silently. */
function pfxAc(): void {
  PFX.on = true;
  if (!audio.AC) guard(initAudio);
  siren ??= guard(msnSirBuild, 'wail') ?? null;
}

/** Switches police lights and siren off. */
export function pfxKapat(): void {
  PFX.on = false;
  if (siren) guard(msnSirKill, siren);
  siren = null;
}

/** Switches a skin's police lights on or off. */
export function pfxToggle(): void {
  if (PFX.on) pfxKapat();
  else pfxAc();
}

/** "Watchdog" that switches police lights and siren off once their context has ended. */
export function pfxBekci(): void {
  const now = monoNow();
  const dt = watchedAt ? Math.min(0.1, (now - watchedAt) / 1000) : 0;
  watchedAt = now;
  if (PFX.on && !pfxAktif()) pfxKapat();
  if (siren) msnSirCycleTick(siren, dt);
}

function lamp(lit: string, unlit: string, glow: string) {
  const halo = keptGradient(`pfx${glow}`, () =>
    radialGradient(0, 0, 0, 1, [
      [0, `rgba(${glow},0.5)`],
      [1, `rgba(${glow},0)`],
    ]),
  );
  return { lit, unlit, halo };
}

const LAMPS = {
  red: lamp('#ff5050', 'rgba(255,80,80,0.28)', '255,46,46'),
  blue: lamp('#5a96ff', 'rgba(90,150,255,0.28)', '60,120,255'),
};
type LampColour = keyof typeof LAMPS;

/** The half that is lit: a red double flash, then a blue one, every 0.8 s. */
export function pfxFaz(time: number): LampColour | null {
  const phase = mod(1.25 * time, 1);
  const inHalf = phase % 0.5;
  if (inHalf >= 0.26 || (inHalf >= 0.1 && inHalf < 0.16)) return null;
  return phase < 0.5 ? 'red' : 'blue';
}

function pfxGlow(x: number, y: number, radius: number, colour: LampColour): void {
  const ctx = standAt(x, y, radius);
  ctx.globalCompositeOperation = 'lighter';
  disc(LAMPS[colour].halo(), 0, 0, 1);
  ctx.restore();
}

/** The police light bar, in a car's frame at scale `k`. */
export function pfxIsik(C: Car, k: number, time: number): void {
  const { x0, x1, y0, y1, sp, gap, gr } = PFX_BAR;
  const lit = pfxFaz(time);
  const grille = lit === 'red' ? 'blue' : 'red';
  const scale = CAR_UNIT * k;
  const ctx = standAt(-C.ox * scale, -C.oy * scale, scale);
  if (lit && shell.EQN > 0) {
    pfxGlow((sp + (lit === 'red' ? x0 : x1)) / 2, (y0 + y1) / 2, PFX_BAR.gl, lit);
    pfxGlow(gr[0], gr[1], PFX_BAR.grGlow, grille);
  }
  box(lit === 'red' ? LAMPS.red.lit : LAMPS.red.unlit, x0, y0, sp - gap / 2 - x0, y1 - y0);
  box(lit === 'blue' ? LAMPS.blue.lit : LAMPS.blue.unlit, sp + gap / 2, y0, x1 - sp - gap / 2, y1 - y0);
  if (lit) disc(LAMPS[grille].lit, gr[0], gr[1], PFX_BAR.grR);
  ctx.restore();
}

/** An opponent's police light bar, if its livery has one. */
export function pfxPeer(peer: Peer, carKey: string, C: Car, k: number): void {
  if (peer.pl !== 1 || carKey !== PFX_CAR) return;
  if (peer.k?.split('|')[LOOK_SKIN_FIELD] === PFX_SKIN && skinAvail(PFX_SKIN)) pfxIsik(C, k, S.time + PEER_LAG);
}

/** At the right end of the row of horn, high beam and air suspension. */
export const pfxRect = (): Rect => ({ x: 6 + UIM + 358, y: CTRL_Y - 42, w: 52, h: 36 });

/** The light and siren button of a police livery. */
export function pfxHud(): void {
  if (!pfxAktif()) return;
  const { ctx } = shell;
  const { x, y, w, h } = pfxRect();
  const flashing = Math.floor(5 * S.time) % 2 ? 'rgba(220,40,48,0.62)' : 'rgba(40,96,230,0.62)';
  ctx.save();
  plate(PFX.on ? flashing : 'rgba(10,13,19,0.78)', x, y, w, h, 10);
  strokePath(PFX.on ? '#e8eef7' : '#39465c', 1.5);
  if (!PFX.on) ctx.globalAlpha *= 0.8;
  label('🚨', x + w / 2, y + h / 2 + 1, font(18), '#fff');
  ctx.restore();
}

/** True when a tap has switched the police lights. */
export function pfxTap(g: Point): boolean {
  if (!pfxAktif() || !inRect(g, pfxRect())) return false;
  pfxToggle();
  return true;
}

/** The own car sinks and rises on its air suspension, and scrapes along the road at the lowest level. */

import { airkPssh } from '../../../audio/sfx/airHiss';
import { monoNow } from '../../../core/clock';
import { clamp } from '../../../core/math';
import { onlyWatching } from '../../../drive/watching';
import { airkSave } from '../../../garage/air/choices';
import { airkOwned } from '../../../garage/air/ownership';
import { AIRK_DY, GROUND_LEVEL, rideLevel } from '../../../garage/air/rideHeight';
import { AIRK } from '../../../garage/state';
import { _L } from '../../../i18n/text';
import { INK } from '../../../shell/palette';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { showMsg } from '../../../vehicle/message';
import { kmh } from '../../../vehicle/motion';
import { vehicle } from '../../../vehicle/state';
import { smkYon } from '../../fx/smoke/version';
import { particles } from '../../fx/state';
import { ownFx } from '../../lanes';

/** Seconds ("saniye") of scraping before the car rises by itself. */
export const AIRK_SCR_SN = 1.5;

/** Art pixels a second. */
const SINK_RATE = 60;

const RISE_RATE = 90;

/** The sill touches from this drop on, in art pixels, and scrapes above this speed, in km/h. */
const SCRAPE_DROP = 30;

const SCRAPE_SPEED = 3;

/** Sets the air suspension's height. */
export function airkSetLvl(wanted: number, audible = true): void {
  const level = clamp(Math.trunc(wanted) || 0, 0, GROUND_LEVEL);
  const before = rideLevel();
  if (level === before) return;
  AIRK.lvl[vehicle.CAR] = level;
  airkSave();
  if (audible) airkPssh(level > before);
}

const between = (least: number, spread: number): number => least + Math.random() * spread;

/** Throws `dt` seconds' worth of sparks from under the own car. */
export function airkScrape(dt: number): void {
  if (onlyWatching()) return;
  AIRK.scrAcc += dt * (shell.EQN === 0 ? 45 : 80) * Math.min(1.6, 0.5 + kmh() / 60);
  for (; AIRK.scrAcc >= 1; AIRK.scrAcc--) {
    const { x, y, s } = ownFx(between(140, 120), ROAD_Y + 0.58 * ROAD_H + 70);
    particles.push({
      x,
      y: y - s,
      vx: -between(160, 260) * s * smkYon(),
      vy: -between(8, 42) * s,
      life: 0,
      max: between(0.12, 0.22),
      r: between(1.6, 1.8) * s,
      col: Math.random() < 0.55 ? '255,240,170' : '255,190,80',
      sec: 'road',
      str: 1,
    });
  }
}

function scrapeTick(dt: number): void {
  if (rideLevel() < GROUND_LEVEL || kmh() <= SCRAPE_SPEED || AIRK.cur < SCRAPE_DROP) {
    AIRK.scrT = 0;
    return;
  }
  AIRK.scrT += dt;
  airkScrape(dt);
  if (AIRK.scrT < AIRK_SCR_SN) return;
  AIRK.scrT = 0;
  airkSetLvl(1);
  showMsg(_L('Yerde sürülmez — air kalktı'), INK.gold, 1.8);
}

/** Moves the body towards the chosen level. It runs on real time: slow motion does not slow the air. */
export function airkTick(): void {
  const now = monoNow();
  const dt = AIRK.lastT ? clamp((now - AIRK.lastT) / 1000, 0, 0.1) : 0;
  AIRK.lastT = now;
  if (!airkOwned()) {
    AIRK.cur = 0;
    return;
  }
  scrapeTick(dt);
  AIRK.cur = clamp(AIRK_DY[rideLevel()], AIRK.cur - RISE_RATE * dt, AIRK.cur + SINK_RATE * dt);
}

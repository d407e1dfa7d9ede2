/** Overheating wears the engine: first a piston breaks, then the block cracks. Only the garage undoes either. */

import { grind, thunk } from '../audio/sfx/chimes';
import { between, chance } from '../core/random';
import { saveDmg } from '../garage/damageStore';
import { _L } from '../i18n/text';
import { boltSpawn } from '../render/fx/debris/pieces';
import { particles } from '../render/fx/state';
import { shell } from '../shell/state';
import { MSG } from '../vehicle/constants';
import { showMsg } from '../vehicle/message';
import { RTOP } from '../vehicle/revs';
import { S } from '../vehicle/state';
import { heatRpm, OVERHEAT } from './heat';
import { step, stopEngine } from './step';

/**
 * Leaves the engine running, unlike a cracked block. `pistonBroken` keeps `damageStep` from
 * calling this again.
 */
function breakPiston(): void {
  S.pistonBroken = true;
  S.brokenCyl = Math.floor(between(0, 4));
  S.shake = 1.5;
  grind();
  thunk();
  boltSpawn(4);
  showMsg(_L('PİSTON KIRILDI! Güç düştü — garajdan tamir ettir.'), MSG.fail, 4);
  saveDmg();
}

function crackBlock(): void {
  S.blockCracked = true;
  stopEngine();
  S.shake = 2;
  S.stallFlash = 1;
  thunk();
  boltSpawn(6);
  showMsg(_L('MOTOR BLOĞU ÇATLADI! Garaj > MEKANİK sekmesinden tamir gerek.'), MSG.fail, 5);
  saveDmg();
}

export function damageStep(dt: number): void {
  if (S.running && S.waterT > OVERHEAT && !step.nosGrace) {
    // Ten degrees over the limit cost 0.04 a second at the lowest revs and 0.1 when `heatRpm()`
    // equals `RTOP`, where a fresh engine loses its piston after five seconds.
    const perDegree = 0.004 + (0.006 * heatRpm()) / RTOP(step.setup);
    S.dmg = Math.min(1, S.dmg + (S.waterT - OVERHEAT) * perDegree * dt);
  }
  // Not of the damage that a car brings to the drive: the level's task stands there then.
  if (S.dmg > Math.max(0.25, S.dmgSavedAt) && !S.dmgWarned && !S.pistonBroken) {
    S.dmgWarned = true;
    showMsg(_L('MOTOR HASAR ALIYOR! Soğutmazsan piston kırılacak.'), MSG.warn, 3);
  }
  // The gap between 0.2 and 0.25 keeps the warning from repeating while the damage hovers around
  // one value.
  if (S.dmg < 0.2) S.dmgWarned = false;
  // These checks also run with the engine off. Should one step carry the damage past both limits,
  // the piston goes first.
  if (S.dmg >= 0.5 && !S.pistonBroken) breakPiston();
  if (S.dmg >= 1 && !S.blockCracked) crackBlock();
  // Saves in steps, not every frame: after a save at 0.10 the next comes just above 0.15. A fall
  // in damage counts as well.
  if (Math.abs(S.dmg - S.dmgSavedAt) > 0.05) {
    S.dmgSavedAt = S.dmg;
    saveDmg();
  }
}

/** A cracked block steams in the engine panel. */
export function steamStep(): void {
  // With `FDT60` at 1, about three calls in ten add a puff. It rises because `vy` is negative and
  // a canvas counts y downwards.
  if (!S.blockCracked || !chance(0.3 * shell.FDT60)) return;
  particles.push({
    x: between(80, 250),
    y: between(105, 140),
    vx: between(-6, 6),
    vy: -between(26, 44),
    life: 0,
    max: between(0.8, 1.3),
    r: between(4, 9),
    col: '215,222,230',
    sec: 'eng',
  });
}

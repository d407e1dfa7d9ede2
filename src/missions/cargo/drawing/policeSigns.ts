/** What the player must see of the escape's dangers: who is about to brake, and the line that he has to cross. */

import { kuPlKk, patrolCar, policeScale } from '../../../crash3d/police/renderer';
import { inSight } from '../../../crash3d/view';
import { trfPos } from '../../../drive/traffic';
import { _L } from '../../../i18n/text';
import { laneGroundY } from '../../../render/lanes';
import { roadX } from '../../../render/world/scene';
import { disc, line, polygon } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { shell } from '../../../shell/state';
import type { Car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { blink } from '../../chase/view';
import { CARGO_COL } from '../messages';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';

/** Over the car that brakes next. */
function drawWarning(x: number, y: number, flashes: boolean): void {
  // A car about to brake flashes between red and pale; one that is braking stays red. The size is
  // in pixels and doesn't shrink with the car.
  polygon(flashes && !blink(30) ? '#ffd0cc' : '#ff3b30', [x, y - 13, x + 12, y + 8, x - 12, y + 8]);
  label('!', x, y + 1, boldFont(14), '#ffffff');
}

function drawRoadblockLight(x: number, y: number, kk: number, i: number): void {
  const { ctx } = shell;
  // The index shifts the phase, so that the cars of a roadblock don't flash in step.
  const red = Math.sin(12 * S.time + i) > 0;
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  const colour = red ? 'rgba(255,50,40,0.55)' : 'rgba(60,120,255,0.55)';
  disc(colour, x + (red ? -0.3 : 0.3) * kk, y - 0.75 * kk, 0.55 * kk);
  ctx.restore();
}

function drawCarSign({ tr, st, fst }: PoliceCar, i: number, patrol: Car): void {
  const warns = !KU.res && (fst === 'tel' || fst === 'fren');
  // A wrecked car shows nothing. A roadblock keeps its light even once KU.res is set, while the
  // brake warnings stop.
  if (st === 'kaza' || !(warns || st === 'bar')) return;
  const scale = policeScale(patrol, tr.lane);
  // The car's position belongs to the picture's ox, so half the width less ox leads to the
  // picture's middle.
  const x = roadX(trfPos(tr)) + (patrol.W / 2 - patrol.ox) * scale;
  if (!inSight(x, 120)) return;
  const y = laneGroundY(tr.lane);
  const kk = kuPlKk(patrol, scale);
  // A car in a roadblock gets the light alone, even if it is also about to brake.
  if (st === 'bar') drawRoadblockLight(x, y, kk, i);
  else drawWarning(x, y - 1.55 * kk, fst === 'tel');
}

function drawRampLine(): void {
  const { fin } = KU;
  if (!fin || fin.st === 'ok') return;
  const x = roadX(fin.x);
  if (!inSight(x, 50)) return;
  // The line spans the road from above the last lane to just below lane 0, and is red while the
  // state is 'geri'.
  const top = laneGroundY(C.lanes - 1);
  line(fin.st === 'geri' ? 'rgba(255,90,70,0.8)' : 'rgba(78,205,196,0.85)', 6, x, top - 40, x, laneGroundY(0) + 6);
  label(_L('RAMPA'), x, top - 48, boldFont(14), CARGO_COL.plain);
}

export function kuTelegraf(): void {
  const patrol = patrolCar();
  // Without a patrol picture there is no scale for the signs, and the ramp's line is left out as
  // well.
  if (!KU.zorV || !patrol) return;
  for (let i = 0; i < KU.cops.length; i++) drawCarSign(KU.cops[i], i, patrol);
  drawRampLine();
}

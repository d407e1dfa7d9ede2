/** The cargo mission in the race's picture: what lies behind the cars, the ramp under them, and all that is over them. */

import { kuFxCiz } from '../../crash3d/particles';
import { patrolCar, policeScale } from '../../crash3d/police/renderer';
import { kuPlSahne } from '../../crash3d/police/wreckDrawing';
import { inSight } from '../../crash3d/view';
import { trfPos } from '../../drive/traffic';
import { originY } from '../../render/cars/parts';
import { roadX } from '../../render/world/scene';
import { onRamp } from '../../render/world/vehicles';
import { guardDrawing } from '../../shell/draw/guardDrawing';
import { disc } from '../../shell/draw/shapes';
import { PXM } from '../../shell/raceLayout';
import { S } from '../../vehicle/state';
import { kuEmpCiz } from './drawing/harpoon/scene';
import { kuTelegraf } from './drawing/policeSigns';
import { kuRidgeCiz } from './final/ridgeDrawing';
import { kuZcOn } from './flight/final/tracks';
import { enterPlane, kuUcakCiz } from './plane/drawing';
import { kuUcakGL } from './plane/mesh';
import { kuRampaCiz, kuRampaGolge } from './plane/rampPlank';
import { kuCanliHazir } from './plane/sprites';
import { kuGlHazir, kuUcakXf } from './plane/view';
import { kuEnkazCiz } from './plane/wreck';
import { kuAtmCiz } from './sky/clouds/overRoad';
import { kuAtmHaze, kuAtmSehir } from './sky/draw';
import { KU } from './state';

/** The middle of the light bar in the patrol car's picture, and the size of its glow there. */
const LIGHT_BAR = { x: 578, y: 187, radius: 10, side: 6, scale: 0.115 };

/** Where the scene is drawn just now. */
const view = { horizon: 0, dist: 0 };

/** The night's city lights and the haze, behind the cars. Under the final camera they lie over them, and are drawn there. */
export function kuSceneArka(horizon: number, viewDist: number): void {
  if (!KU.on || kuZcOn()) return;
  guardDrawing(() => {
    kuAtmSehir(horizon, viewDist);
    kuAtmHaze(horizon);
  });
  KU.arkaVar = true;
}

function drawRamp(): void {
  const { P } = KU;
  if (!P) return;
  const { sx, sy } = kuUcakXf(P, view.horizon, view.dist);
  enterPlane(sx, sy, P, PXM);
  kuRampaGolge(P, PXM);
  if (!kuGlHazir() || !kuUcakGL(P, PXM, 'rampa')) kuRampaCiz(P, PXM);
}

/** The open ramp, over which the cars drive. */
export function kuSceneAlt(horizon: number, viewDist: number): void {
  const { on, P, wr } = KU;
  if (!on || !P || wr || P.ramp <= 0.01 || !(kuGlHazir() || kuCanliHazir())) return;
  view.horizon = horizon;
  view.dist = viewDist;
  guardDrawing(drawRamp);
}

/** Over the police cars that are drawn like any other. */
function drawRoofLights(): void {
  const C = patrolCar();
  if (!C) return;
  for (let i = 0; i < KU.cops.length; i++) {
    const { tr, st } = KU.cops[i];
    if (st === 'kaza') continue;
    if (tr.gl3) {
      tr.gl3 = 0;
      continue;
    }
    const scale = policeScale(C, tr.lane);
    const x = roadX(trfPos(tr));
    if (!inSight(x, 200)) continue;
    const k = scale / LIGHT_BAR.scale;
    const red = Math.sin(9 * S.time + i) > 0;
    const barX = x + (LIGHT_BAR.x - C.ox) * scale + (red ? -1 : 1) * LIGHT_BAR.side * k;
    const barY = originY(C, scale, tr.lane) + (LIGHT_BAR.y - C.oy) * scale;
    disc(red ? 'rgba(255,59,48,0.32)' : 'rgba(64,140,255,0.32)', barX, barY, LIGHT_BAR.radius * k);
  }
}

/** City lights and haze lie over the cars only if they were not drawn behind them. */
function drawSky(): void {
  if (!KU.arkaVar) {
    kuAtmSehir(view.horizon, view.dist);
    kuAtmHaze(view.horizon);
  }
  kuAtmCiz(view.horizon, view.dist);
}

function drawPlane(): void {
  const { P, wr } = KU;
  if (!P || wr) return;
  const { sx, sy, gy } = kuUcakXf(P, view.horizon, view.dist);
  kuUcakCiz(sx, sy, P, view.horizon, gy);
}

function drawWreck(): void {
  if (KU.wr) kuEnkazCiz();
}

/** What hangs on cars and wrecks must lean with them on a map's ramps. */
const withCars = (draw: () => void) => () => onRamp(draw);

const OVER_CARS = [
  kuRidgeCiz,
  withCars(drawRoofLights),
  drawSky,
  withCars(kuTelegraf),
  withCars(kuEmpCiz),
  withCars(kuPlSahne),
  drawPlane,
  drawWreck,
  withCars(kuFxCiz),
];

export function kuSceneTop(horizon: number, viewDist: number): void {
  if (!KU.on) return;
  view.horizon = horizon;
  view.dist = viewDist;
  for (const draw of OVER_CARS) guardDrawing(draw);
  KU.arkaVar = false;
}

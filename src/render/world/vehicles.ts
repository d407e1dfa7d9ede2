/** Everything that stands on the road. In lanes the cars are gathered, sorted by depth and drawn far to near. */

import { composeRoad, wheelGeo } from '../../carart/ownCar';
import type { Job } from '../../core/job';
import { clamp } from '../../core/math';
import { LNS } from '../../drive/lanes';
import { career, LS, levelOver } from '../../drive/level';
import { drawSlot, modeHas } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { froCtxOk } from '../../drive/plainDrive';
import { FRO, MP, type Peer } from '../../drive/racers';
import { trfPos } from '../../drive/traffic';
import { onlyWatching } from '../../drive/watching';
import { plate, standAt } from '../../shell/draw/shapes';
import { ART_SCALE, HORIZON, OWN_X } from '../../shell/raceLayout';
import { rehearse } from '../../shell/rehearse';
import { shell } from '../../shell/state';
import { car } from '../../vehicle/cars';
import { S } from '../../vehicle/state';
import { fovApply } from '../camera';
import { rcBox, rcFadeApply } from '../cars/carFade';
import { drawBadges } from '../cars/others/badges';
import { peerRcEkle } from '../cars/others/opponents';
import { trfRcEkle } from '../cars/others/traffic';
import { drawCar } from '../cars/own/car';
import { drawLit } from '../cars/own/lamps';
import { ownRcCiz } from '../cars/own/laneEntry';
import { ownSprites } from '../cars/own/spriteCar';
import { drawJumpDecks } from '../fx/debris/jumpDecks';
import { drawOilMarks, OIL } from '../fx/debris/oil';
import { drawParticlesSec } from '../fx/particles';
import { smkDraw } from '../fx/smoke/smoke';
import { fx } from '../fx/state';
import { laneGroundY, laneOwnS, laneView, ownAnchorY, rcOwnBox, rcZCmp } from '../lanes';
import { type CarEntry, RCARS, render, scene } from '../state';
import { drawDragBot } from './level/dragBot';
import { drawGates } from './level/gates';
import { leanBy, tiltWithGrade } from './road/roadway';
import { land, readScene } from './scene';
import { drawTow, towOffset } from './towTruck';
import { sceneryHeld } from './weather/change';
import { yolIslak } from './weather/wetRoad';

const WARNING_BAR = { ahead: 152, w: 92, h: 7 };

const ownEntry: CarEntry = { ln: 0, own: true, box: null, ga: 1, draw: ownRcCiz };

function gatherPeers(peers: Record<string, Peer>, ownId: string): void {
  for (const uid in peers) if (uid !== ownId && peers[uid]) peerRcEkle(uid, peers[uid]);
}

function gatherCars(): void {
  RCARS.length = 0;
  for (let i = 0; i < LNS.trf.length; i++) trfRcEkle(LNS.trf[i], i);
  if (FRO.on && froCtxOk()) gatherPeers(FRO.peers, FRO.you);
  else if (MPR.on) gatherPeers(MP.peers, MP.you);
  else if (career.LEVEL) for (const { uid } of LS.bots) if (MP.peers[uid]) peerRcEkle(uid, MP.peers[uid]);

  const ground = laneGroundY(S.laneVis);
  ownEntry.ln = S.laneVis;
  ownEntry.box = rcOwnBox(
    rcBox(car(), ART_SCALE, OWN_X + scene.towOff, ownAnchorY(ground)),
    ground,
    laneOwnS(S.laneVis),
  );
  RCARS.push(ownEntry);
  drawSlot('amongCars');
}

const byDepth = (a: CarEntry, b: CarEntry) => rcZCmp(a, b, false);
const ownOnTop = (a: CarEntry, b: CarEntry) => rcZCmp(a, b, true);

function drawEntry(entry: CarEntry): void {
  const opacity = entry.ga ?? 1;
  if (opacity >= 0.999) {
    entry.draw();
    return;
  }
  const { ctx } = shell;
  render.RC_GA = opacity;
  ctx.save();
  ctx.globalAlpha = opacity;
  try {
    entry.draw();
  } finally {
    ctx.restore();
    render.RC_GA = 1;
  }
}

/** The own car leans by itself; the others stand on the slope. */
function drawOnSlope(entry: CarEntry): void {
  const { ctx } = shell;
  ctx.save();
  leanBy(S.grade);
  drawEntry(entry);
  ctx.restore();
}

function drawEntries(): void {
  for (const entry of RCARS) {
    if (S.grade === 0 || entry.own) drawEntry(entry);
    else drawOnSlope(entry);
  }
  drawBadges();
}

/** Draws cars, and what stands or lies among them, with the lean of the map's own ramps. */
export function onRamp(drawCars: () => void): void {
  const tilted = land.module.tiltCars?.(HORIZON);
  drawCars();
  if (tilted) shell.ctx.restore();
}

/** It lies on the road, as the skid marks do. */
function drawOil(): void {
  if (!OIL.length) return;
  const { ctx } = shell;
  ctx.save();
  tiltWithGrade();
  drawOilMarks(HORIZON);
  ctx.restore();
}

const drawBackParticles = () => drawParticlesSec('road', 0);

/** Smoke and, in lanes, the particles behind the own car. Their front layers come after the camera, and don't shake. */
function drawBackSmoke(withParticles: boolean): void {
  const ctx = standAt(0, -scene.camShakeY);
  smkDraw(ctx, 0);
  if (withParticles) {
    onRamp(drawBackParticles);
    fx.PAR_BK = true;
  }
  ctx.restore();
}

/** A bar before the car's nose that grows as the traffic ahead in its lane comes nearer. */
function drawTrafficWarning(): void {
  const driving = LNS.on && !levelOver() && !modeHas('showsResult');
  const ahead = driving && LNS.trfA >= 0 ? LNS.trf[LNS.trfA] : undefined;
  if (!ahead) return;
  const range = clamp(Math.abs(scene.viewSpeed) * (3 + scene.kmhF / 100), 110, 390);
  const share = (trfPos(ahead) - scene.viewDist) / range;
  if (!(share > 0 && share < 1)) return;
  const { ctx } = shell;
  const { w, h } = WARNING_BAR;
  const x = OWN_X + WARNING_BAR.ahead * laneOwnS(S.laneVis);
  const y = laneGroundY(S.laneVis) - 4;
  const close = share < 0.28;
  plate('rgba(10,13,19,0.45)', x, y, w, h, 3);
  ctx.globalAlpha = close ? 0.6 + 0.3 * Math.sin(14 * S.time) : 0.5;
  plate(close ? '#ff4d3f' : share < 0.55 ? '#ff9f43' : '#ffd166', x, y, Math.max(6, w * (1 - share)), h, 3);
  ctx.globalAlpha = 1;
}

/** The coming rain must not wet the still of a dry road. */
function drawWetRoad(): void {
  if (!sceneryHeld()) yolIslak();
}

function drawLaneTraffic(): void {
  const ramming = modeHas('ramming');
  drawGates();
  gatherCars();
  RCARS.sort(ramming ? ownOnTop : byDepth);
  rcFadeApply(RCARS, ramming || onlyWatching(), S.time);

  drawJumpDecks(HORIZON);
  drawSlot('onRoad');
  drawOil();
  drawBackSmoke(true);
  drawSlot('underCars');
  drawWetRoad();

  onRamp(drawEntries);

  drawSlot('overCars');
  drawTrafficWarning();
  onRamp(drawDragBot);
}

function drawOwnCar(): void {
  drawCar(OWN_X + scene.towOff, ownAnchorY(laneGroundY(0)));
}

function drawOpenRoad(): void {
  drawGates();
  drawOil();
  drawBackSmoke(false);
  drawWetRoad();
  onRamp(drawDragBot);
  onRamp(drawOwnCar);
}

/** Draws the cars at the start once: their wheels, lamps and shadows are baked at their first drawing. */
export function* rehearseCars(): Job {
  readScene(shell.GQUAL);
  // Body and wheels are cut in a step of their own.
  if (composeRoad()) ownSprites(car(), wheelGeo());
  yield;
  if (laneView()) gatherCars();
  const drawings = laneView() ? RCARS.map((entry) => () => drawEntry(entry)) : [drawOwnCar];
  for (const draw of drawings) {
    yield* rehearse(() => {
      fovApply(shell.ctx);
      drawLit(draw);
    });
  }
}

export function drawVehicles(): void {
  scene.towOff = towOffset();
  if (laneView()) drawLaneTraffic();
  else drawOpenRoad();
  drawTow();
}

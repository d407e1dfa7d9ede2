/** Everything that stands on the road. In lanes the cars are gathered, sorted by depth and drawn far to near. */

import { froCtxOk } from '../../career/free/online';
import { rcBox, rcFadeApply } from '../../career/lanes/carFade';
import { trfPos } from '../../career/lanes/road';
import { career, FRO, LNS, LS, levelOver } from '../../career/state';
import { clamp } from '../../core/math';
import { kuPlRcEkle } from '../../crash3d/hooks';
import { b3AracEgim, b3ZipY } from '../../maps/hooks';
import { kuSceneAlt, kuSceneArka, kuSceneTop, msn3SceneTop, msnBaseSave, msnCineFront } from '../../missions/hooks';
import { KU, MSN, MSN3 } from '../../missions/state';
import { MP, MPR, type Peer, RACE_VIEW } from '../../multiplayer/state';
import { plate, standAt } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { car } from '../../vehicle/cars';
import { S } from '../../vehicle/state';
import { drawBadges } from '../cars/others/badges';
import { peerRcEkle } from '../cars/others/opponents';
import { trfRcEkle } from '../cars/others/traffic';
import { drawCar } from '../cars/own/car';
import { drawJumpDecks } from '../fx/debris/jumpDecks';
import { drawOilMarks } from '../fx/debris/oil';
import { drawParticlesSec } from '../fx/particles';
import { smkDraw } from '../fx/smoke/smoke';
import { fx, JMP } from '../fx/state';
import { ownRcCiz } from '../hooks';
import { laneGroundY, laneOwnS, laneView, rcOwnBox, rcZCmp } from '../lanes';
import { ANCHOR_HEIGHT, ART_SCALE, HORIZON, OWN_X, PXM } from '../layout';
import { type CarEntry, RCARS, render, scene } from '../state';
import { drawDragBot } from './level/dragBot';
import { drawGates } from './level/gates';
import { drawTow, towOffset } from './towTruck';
import { sceneryHeld } from './weather/change';
import { yolIslak } from './weather/wetRoad';

/** The own car stands this much higher inside a pocket. */
const POCKET_RISE = 57;
const WARNING_BAR = { ahead: 152, w: 92, h: 7 };

const ownEntry: CarEntry = { ln: 0, own: true, box: null, ga: 1, draw: ownRcCiz };

/** The y of the own car's anchor over a ground line. */
export function ownAnchorY(ground: number): number {
  const jump = laneView() ? PXM * JMP.h : 0;
  return ground - ANCHOR_HEIGHT - POCKET_RISE * S.dockVis - jump - b3ZipY(S.dist, S.speed);
}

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
  if (KU.on) kuPlRcEkle(RCARS, HORIZON, scene.viewDist);
}

const inChaseOrHeist = () => MSN.on || MSN3.on;
const byDepth = (a: CarEntry, b: CarEntry) => rcZCmp(a, b, inChaseOrHeist());
const eliminated = () => MPR.on && !!MPR.elim && S.time - MPR.elimT > 1;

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

function drawEntries(): void {
  for (const entry of RCARS) drawEntry(entry);
  drawBadges();
}

/** Draws cars with the lean of the Bosphorus tunnel's ramps. */
function onRamp(drawCars: () => void): void {
  const tilted = b3AracEgim(HORIZON);
  drawCars();
  if (tilted) shell.ctx.restore();
}

/** Smoke and, in lanes, the particles behind the own car. Their front layers come after the camera, and don't shake. */
function drawBackSmoke(withParticles: boolean): void {
  const ctx = standAt(0, -scene.camShakeY);
  smkDraw(ctx, 0);
  if (withParticles) {
    drawParticlesSec('road', 0);
    fx.PAR_BK = true;
  }
  ctx.restore();
}

/** A bar before the car's nose that grows as the traffic ahead in its lane comes nearer. */
function drawTrafficWarning(): void {
  const ahead = LNS.on && LNS.trfA >= 0 && !levelOver() ? LNS.trf[LNS.trfA] : undefined;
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
  const { viewDist } = scene;
  drawGates();
  gatherCars();
  RCARS.sort(byDepth);
  rcFadeApply(RCARS, inChaseOrHeist() || RACE_VIEW.on || eliminated(), S.time);

  drawJumpDecks(HORIZON);
  if (KU.on) {
    kuSceneArka(HORIZON, viewDist);
    kuSceneAlt(HORIZON, viewDist);
  }
  drawOilMarks(HORIZON);
  drawBackSmoke(true);
  if (MSN.on) msnBaseSave();
  drawWetRoad();

  onRamp(drawEntries);

  if (MSN.on) msnCineFront();
  if (MSN3.on) msn3SceneTop(HORIZON);
  if (KU.on) kuSceneTop(HORIZON, viewDist);
  drawTrafficWarning();
  onRamp(drawDragBot);
}

function drawOwnCar(): void {
  drawCar(OWN_X + scene.towOff, ownAnchorY(laneGroundY(0)));
}

function drawOpenRoad(): void {
  drawGates();
  drawOilMarks(HORIZON);
  drawBackSmoke(false);
  drawWetRoad();
  onRamp(drawDragBot);
  onRamp(drawOwnCar);
}

export function drawVehicles(): void {
  scene.towOff = towOffset();
  if (laneView()) drawLaneTraffic();
  else drawOpenRoad();
  drawTow();
}

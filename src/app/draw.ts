/** One frame of a race: every layer of the screen, back to front. */

import { drawRadarHud } from '../career/lanes/cameraArt';
import { lvlPassGosterilsin } from '../career/progress/progress';
import { drawDoneCard, drawFailCard } from '../career/result/cardDrawing';
import { LVB_R3 } from '../career/result/cards';
import { clamp01 } from '../core/math';
import { LNS } from '../drive/lanes';
import { career, levelOver } from '../drive/level';
import { curModule } from '../drive/maps/current';
import { drawSlot, MODES, modeHas } from '../drive/mode';
import { MPR } from '../drive/netRace';
import { waitingForGreen } from '../drive/standing';
import { drawCoach } from '../firstrun/training/coach';
import { drawGeriIpucu } from '../firstrun/training/reverseHint';
import { drawOnb } from '../firstrun/tutorial/overlay';
import { ligEndShown } from '../league/match/end';
import { drawLigEnd } from '../league/match/panel';
import { prizeEndActive } from '../league/prizes/end';
import { drawPrizeEnd } from '../league/prizes/endPanel';
import { drawUsta } from '../mentor/bubble';
import { boardShown, drawMpOverlay } from '../multiplayer/hud/overlay';
import { plap } from '../online/perf/log';
import { diagUiAcik, drawDiagOverlay } from '../online/perf/overlay';
import { fovApply } from '../render/camera';
import { drawControls } from '../render/controls/drawControls';
import { drawCheer, drawConfetti } from '../render/fx/celebration';
import { drawCracks } from '../render/fx/debris/impact';
import { drawBolts } from '../render/fx/debris/pieces';
import { drawParticlesSec, updateParticles } from '../render/fx/particles';
import { smkDraw } from '../render/fx/smoke/smoke';
import type { Particle } from '../render/fx/state';
import { particles } from '../render/fx/state';
import { drawRainScreen } from '../render/fx/weather/windscreen';
import { drawEngineSection } from '../render/hud/engine/panel';
import { PANEL_LAYOUT } from '../render/hud/engine/panelLayout';
import { drawKeyCaps } from '../render/hud/keyCaps';
import { drawLaneControls } from '../render/hud/laneControls';
import { laneStrip } from '../render/hud/laneStrip';
import { GEAR_BOX } from '../render/hud/speedometer';
import { drawStartLights } from '../render/hud/startPanel';
import { testAltBtnDraw } from '../render/hud/testButtons';
import { scene } from '../render/state';
import { onRamp } from '../render/world/vehicles';
import { drawRoadSection } from '../render/world/world';
import { deckOpen } from '../screens/race/tapeDeck';
import { drawMusUI } from '../screens/race/tapeDeckArt';
import { barKeysLeft, drawTopBar } from '../screens/race/topBar';
import { asmShown, relayout } from '../shell/canvas';
import { PLOG } from '../shell/diagnostics';
import { guardDrawing } from '../shell/draw/guardDrawing';
import { box, standAt } from '../shell/draw/shapes';
import { lettered } from '../shell/draw/text';
import { ENG_W, ROAD_H, ROAD_Y } from '../shell/raceLayout';
import { drawPart } from '../shell/rehearse';
import { shell } from '../shell/state';
import { ENGBOX, START_BTN } from '../vehicle/controlLayout';
import { drawMessage } from '../vehicle/message';
import { S } from '../vehicle/state';

/** The screen fades to black over the last moments of a tow, s. */
const TOW_FADE = { from: 3.1, length: 0.9 };

const MESSAGE_BELOW_CARS = ROAD_Y + ROAD_H - 42;
const MESSAGE_UNDER_LAMPS = 88;
/** The note under a lost level's pass button ends so far below it. */
const PASS_NOTE = 22;

function drawMessageLine(): void {
  if (levelOver() || boardShown()) return;
  // The end panel of an arranged match covers the usual place.
  if (ligEndShown() || prizeEndActive()) drawMessage(MESSAGE_BELOW_CARS);
  // Before the green light the rivals stand abreast, and their names where the message usually is.
  else if (!waitingForGreen()) drawMessage();
  else if (MPR.on) drawMessage(MESSAGE_UNDER_LAMPS, START_BTN.x + START_BTN.w + 8, GEAR_BOX.x - 8);
  else drawMessage(MESSAGE_BELOW_CARS, undefined, LNS.btns ? laneStrip().x - 8 : undefined);
}

function drawWorld(): void {
  for (const { camera } of MODES) camera?.open?.();
  try {
    drawRoadSection();
    // A close-up enlarges the smoke too.
    if (modeHas('closeUp')) drawFrontParticles();
  } finally {
    for (const { camera } of MODES) camera?.close?.();
  }
}

/** The clip lies on whole pixels: a soft edge makes every drawing inside it dearer. */
function inEnginePanel(drawLayer: () => void): void {
  const { ctx, RS } = shell;
  const { x, y, s } = ENGBOX;
  ctx.save();
  ctx.beginPath();
  ctx.rect(
    Math.round(x * RS) / RS,
    Math.round(y * RS) / RS,
    Math.round(ENG_W * s * RS) / RS,
    Math.round(PANEL_LAYOUT.h * s * RS) / RS,
  );
  ctx.clip();
  ctx.transform(s, 0, 0, s, x, y);
  drawLayer();
  ctx.restore();
}

const drawEngine = () => inEnginePanel(drawEngineSection);
const isInEnginePanel = ({ sec }: Particle) => sec === 'eng';
const drawEngineParticles = () => drawParticlesSec('eng');

const drawRoadParticles = () => drawParticlesSec('road');

function drawFrontParticles(): void {
  const { ctx } = shell;
  ctx.save();
  fovApply(ctx, true);
  ctx.translate(S.wOff, 0);
  curModule().clipFront?.(scene.px);
  onRamp(drawRoadParticles);
  smkDraw(ctx, 1);
  ctx.restore();
}

/** A won level's card draws the message and the confetti itself, over its veil. */
const wonCardUp = () => career.LEVEL !== null && career.lvlDoneT > 0;

function drawScreenLayers(): void {
  drawCracks();
  drawBolts();
  drawRainScreen();
  testAltBtnDraw();
  if (PLOG.on && diagUiAcik()) drawDiagOverlay();
  drawOnb();
  if (!modeHas('ownControls') && !modeHas('closeUp') && !levelOver()) drawKeyCaps();
  drawMessageLine();
  drawCoach();
  guardDrawing(drawGeriIpucu);
  drawMusUI();
}

function drawTowFade(): void {
  if (S.tow <= TOW_FADE.from) return;
  const { ctx, DW, DH } = shell;
  ctx.globalAlpha = clamp01((S.tow - TOW_FADE.from) / TOW_FADE.length);
  box('#000', 0, 0, DW, DH);
  ctx.globalAlpha = 1;
}

const drawMatchEnd = (): boolean => drawLigEnd() || drawPrizeEnd();

function drawOverlays(): void {
  const { LEVEL } = career;
  if (LEVEL && career.lvlDoneT > 0) drawDoneCard(LEVEL);
  if (LEVEL && career.lvlFailT > 0) drawFailCard(LEVEL);
  if (MPR.on) drawMpOverlay(drawMatchEnd, barKeysLeft());
  else if (LNS.on && !deckOpen()) {
    if (!modeHas('ownControls')) drawLaneControls(ROAD_Y + 22);
    drawRadarHud();
  }
  drawUsta(lvlPassGosterilsin() ? LVB_R3.y + LVB_R3.h + PASS_NOTE : 0);
  drawSlot('hud');
}

/** First in a race frame, or what the loading screen has painted ahead would go again. */
export function layOutControls(): void {
  if (shell.ASM_LAY === asmShown()) return;
  shell.ASM_LAY = asmShown();
  relayout();
}

const drawLettered = (part: () => void) => lettered(() => drawPart(part));

/** Paints one race frame. */
export function draw(): void {
  const { ctx } = shell;
  plap('pre');
  standAt(0, 0, shell.RS);
  // The top bar and the control row cover the rest.
  box('#0b0e13', 0, ROAD_Y - 1, shell.DW, ROAD_H + 2);
  plap('clr');
  updateParticles();
  drawLettered(drawTopBar);
  plap('mis');
  drawPart(drawWorld);
  plap('rd');
  drawSlot('overWorld');
  drawCheer();
  const ownControls = modeHas('ownControls');
  if (!ownControls) drawLettered(drawControls);
  plap('ctl');
  if (!ownControls) drawPart(drawEngine);
  plap('eng');
  if (particles.some(isInEnginePanel)) inEnginePanel(drawEngineParticles);
  if (!modeHas('closeUp')) drawPart(drawFrontParticles);
  plap('par');
  drawPart(drawScreenLayers);
  drawStartLights();
  drawTowFade();
  if (!wonCardUp()) drawConfetti();
  drawPart(drawOverlays);
  ctx.restore();
  plap('ovl');
}

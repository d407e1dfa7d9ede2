/** One frame of a race: every layer of the screen, back to front. */

import { drawMusUI } from '../audio/sfx/hooks';
import { drawRadarHud } from '../career/lanes/cameraArt';
import { drawHeli } from '../career/police/helicopter';
import { career, LNS, levelOver } from '../career/state';
import { clamp01 } from '../core/math';
import { drawDeskHint } from '../firstrun/deskHint';
import { drawUsta } from '../firstrun/mentor/bubble';
import { drawCoach } from '../firstrun/training/coach';
import { drawGeriIpucu } from '../firstrun/training/reverseHint';
import { drawOnb } from '../firstrun/tutorial/overlay';
import {
  kuDrawHud,
  kuHizBarCiz,
  kuPanelOn,
  msn3DrawHud,
  msnDrawHud,
  msnKamBasla,
  msnKamBitir,
} from '../missions/hooks';
import { KU, MSN, MSN3 } from '../missions/state';
import { MPR } from '../multiplayer/state';
import { diagUiAcik, drawDiagOverlay, plap } from '../online/hooks';
import { PLOG } from '../online/state';
import { asmShown, relayout } from '../shell/canvas';
import { box, standAt } from '../shell/draw/shapes';
import { drawMessage } from '../shell/message';
import { shell } from '../shell/state';
import { ENGBOX } from '../vehicle/controlLayout';
import { drawControls } from '../vehicle/controls/drawControls';
import { S } from '../vehicle/state';
import { fovApply } from './camera';
import { drawCheer, drawConfetti } from './fx/celebration';
import { drawCracks } from './fx/debris/impact';
import { drawBolts } from './fx/debris/pieces';
import { drawParticlesSec, updateParticles } from './fx/particles';
import { smkDraw } from './fx/smoke/smoke';
import type { Particle } from './fx/state';
import { particles } from './fx/state';
import { drawRainScreen } from './fx/weather/windscreen';
import { guardDrawing } from './guardDrawing';
import { draw, drawLaneControls } from './hooks';
import { drawEngineSection } from './hud/engine/panel';
import { PANEL_LAYOUT } from './hud/engine/panelLayout';
import { drawKeyCaps, drawLaneKeyCaps } from './hud/keyCaps';
import { drawMpOverlay } from './hud/multiplayer/overlay';
import { drawDoneCard, drawFailCard } from './hud/resultCards';
import { drawStartLights } from './hud/startPanel';
import { testAltBtnDraw } from './hud/testButtons';
import { drawMissionBar } from './hud/topBar';
import { ENG_W, ROAD_H, ROAD_Y } from './layout';
import { drawRoadSection } from './world/world';

/** The screen fades to black over the last moments of a tow, s. */
const TOW_FADE = { from: 3.1, length: 0.9 };

/**
 * The finally block ends the mission camera even when drawing the road throws, so that later
 * layers are not drawn through it; the error still goes on to the caller.
 */
function drawWorldInMissionCamera(): void {
  msnKamBasla();
  try {
    drawRoadSection();
  } finally {
    msnKamBitir();
  }
}

/** The clip lies on whole pixels: a soft edge makes every drawing inside it dearer. */
function inEnginePanel(drawLayer: () => void): void {
  const { ctx, RS } = shell;
  const { x, y, s } = ENGBOX;
  ctx.save();
  ctx.beginPath();
  // The clip is set in screen units, before the panel's own scale: with RS 1.5 an x of 11 is pixel
  // 16.5, which rounds to 17 and goes back as 11.33.
  ctx.rect(
    Math.round(x * RS) / RS,
    Math.round(y * RS) / RS,
    Math.round(ENG_W * s * RS) / RS,
    Math.round(PANEL_LAYOUT.h * s * RS) / RS,
  );
  ctx.clip();
  // From here drawLayer works in panel units, ENG_W wide and PANEL_LAYOUT.h high. The call
  // multiplies the current transform, so the screen scale stays in force.
  ctx.transform(s, 0, 0, s, x, y);
  drawLayer();
  ctx.restore();
}

const isInEnginePanel = ({ sec }: Particle) => sec === 'eng';
const drawEngineParticles = () => drawParticlesSec('eng');

/**
 * Road particles and this smoke pass share one camera transform and the S.wOff shift, and the
 * restore keeps both away from the screen layers that follow.
 */
function drawFrontParticles(): void {
  const { ctx } = shell;
  ctx.save();
  fovApply(ctx, true);
  ctx.translate(S.wOff, 0);
  drawParticlesSec('road');
  smkDraw(ctx, 1);
  ctx.restore();
}

/** That card draws the message and the confetti itself, over its veil. */
const wonCardUp = () => career.LEVEL !== null && career.lvlDoneT > 0;

function drawScreenLayers(): void {
  drawCracks();
  drawBolts();
  drawRainScreen();
  testAltBtnDraw();
  if (PLOG.on && diagUiAcik()) drawDiagOverlay();
  drawOnb();
  if (!kuPanelOn() && !levelOver()) {
    drawKeyCaps();
    drawDeskHint();
  }
  if (!levelOver()) drawMessage();
  drawCoach();
  guardDrawing(drawGeriIpucu);
  drawMusUI();
}

function drawTowFade(): void {
  // At a tow time of 3.55 s, (3.55 - 3.1) / 0.9 gives half black; from 4 s on the screen is fully
  // black. Without the reset to 1, drawConfetti would multiply its own alpha by the fade.
  if (S.tow <= TOW_FADE.from) return;
  const { ctx, DW, DH } = shell;
  ctx.globalAlpha = clamp01((S.tow - TOW_FADE.from) / TOW_FADE.length);
  box('#000', 0, 0, DW, DH);
  ctx.globalAlpha = 1;
}

/**
 * These come after the tow fade and so stay visible over the black. The multiplayer overlay takes
 * the place of the lane controls and the radar, even when LNS.on is set.
 */
function drawOverlays(): void {
  const { LEVEL } = career;
  if (LEVEL && career.lvlDoneT > 0) drawDoneCard(LEVEL);
  if (LEVEL && career.lvlFailT > 0) drawFailCard(LEVEL);
  if (MPR.on) drawMpOverlay();
  else if (LNS.on) {
    if (!kuPanelOn()) {
      drawLaneControls(ROAD_Y + 22);
      drawLaneKeyCaps();
    }
    drawRadarHud();
  }
  drawUsta();
  if (MSN.on) msnDrawHud();
  if (MSN3.on) msn3DrawHud();
  if (KU.on) {
    kuDrawHud();
    guardDrawing(kuHizBarCiz);
  }
}

draw.define(function draw(): void {
  const { ctx } = shell;
  ctx.resetTransform();
  plap('pre');
  // The layout is brought up to date before standAt reads the scale, so the frame is not drawn
  // with a stale one. Storing the value makes relayout run once per change.
  if (shell.ASM_LAY !== asmShown()) {
    shell.ASM_LAY = asmShown();
    relayout();
  }
  // Paired with the ctx.restore at the end of the frame; the layers between are drawn in units
  // scaled by RS.
  standAt(0, 0, shell.RS);
  // The top bar and the control row cover the rest.
  box('#0b0e13', 0, ROAD_Y - 1, shell.DW, ROAD_H + 2);
  plap('clr');
  // Runs before the test for engine particles and before both particle passes, so all three see
  // the same state.
  updateParticles();
  drawMissionBar();
  plap('mis');
  drawWorldInMissionCamera();
  plap('rd');
  drawHeli();
  drawCheer();
  drawControls();
  plap('ctl');
  inEnginePanel(drawEngineSection);
  plap('eng');
  // Engine particles lie over the panel just drawn and need its clip again; when there are none,
  // that work is skipped.
  if (particles.some(isInEnginePanel)) inEnginePanel(drawEngineParticles);
  drawFrontParticles();
  plap('par');
  drawScreenLayers();
  drawStartLights();
  drawTowFade();
  // drawConfetti also moves and ages the confetti by shell.FDT, so a second call in a frame,
  // beside the won card's own, would make it fall twice as fast.
  if (!wonCardUp()) drawConfetti();
  drawOverlays();
  ctx.restore();
  plap('ovl');
});

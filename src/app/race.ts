/** The race as a screen: the order of its step, and its keys. */

import { mp5HornTick } from '../audio/horn/peerHorns';
import { peerAudioTick } from '../audio/opponents';
import { updateAudio } from '../audio/update';
import { froTick } from '../career/free/online';
import { monoNow } from '../core/clock';
import { type Job, WAITS } from '../core/job';
import { isFirstPicture, ML } from '../drive/loading';
import { restoreRevs } from '../drive/maps/sound';
import { modeHas, ofMode } from '../drive/mode';
import { MPR } from '../drive/netRace';
import { FRO, MP } from '../drive/racers';
import { canvasPixels } from '../graphics/benchmark';
import { ligEndActive, ligEndHold } from '../league/match/end';
import { ligEndCross } from '../league/match/finish';
import { prizeEndActive, prizeEndTick } from '../league/prizes/end';
import { canBeDrawn } from '../loading/progress';
import { mlEl } from '../loading/timing';
import { mprFinCoast } from '../multiplayer/race/tick';
import { mprSpectateOther } from '../multiplayer/race/watching';
import { plap } from '../online/perf/log';
import { trySetLever } from '../physics/controls/gearChange';
import { keyboardPedals, springPedals } from '../physics/controls/pedals';
import { tryStart } from '../physics/ignition';
import { fireNitro } from '../physics/nitro';
import { physics } from '../physics/physics';
import { fovPlace } from '../render/camera';
import { drawMLoad } from '../screens/raceLoading/screen';
import { onPicturesLost } from '../shell/cache';
import { collectOnceReady, collectorIsBusy } from '../shell/headroom';
import { rehearse } from '../shell/rehearse';
import { type Screen, taking } from '../shell/screen';
import { eagerly, Jobs, workInFrame } from '../shell/spareTime';
import { shell } from '../shell/state';
import { forgetToast } from '../shell/toast';
import { S } from '../vehicle/state';
import { draw, layOutControls } from './draw';
import { backInRace, quitToMenu } from './input/raceExits';
import { raceDown } from './input/raceTaps';
import { endOpening, openingHasCar, opensInSteps, racePictureLost } from './raceOpening';
import { silenceDrive } from './silence';

function stepRace(dt: number): void {
  plap(null);
  const finished = MPR.fin !== null;
  if (MPR.on && finished) mprFinCoast();
  else if (!ligEndHold() && !prizeEndActive()) {
    keyboardPedals(dt);
    springPedals(dt);
  }
  if (finished && ligEndActive()) ligEndCross();
  if (finished && MPR.prize) prizeEndTick();
  mprSpectateOther(dt);
  if (ML.on || isFirstPicture()) fovPlace();
  else if (!modeHas('frozen')) physics(dt);
  if (MP.active) MP.tick();
  if (FRO.on) froTick();
  plap('phy');

  peerAudioTick();
  mp5HornTick();
  updateAudio();
  plap('aud');
}

function drawFrame(): void {
  const around = ofMode('aroundPicture');
  if (around) {
    around(draw);
    return;
  }
  shell.ctx.resetTransform();
  draw();
}

/** First it is drawn between frames where nobody sees it, which the browser doesn't paint. */
const unseenFirst = new Jobs();

/** A rehearsal draws in design units, and a race in pixels. */
function drawUnseen(): void {
  shell.ctx.resetTransform();
  drawFrame();
}

/** Then behind the loading screen, which covers it. What is still on its way has been waited for before. */
function* drawCovered(): Job {
  for (const step of rehearse(drawFrame, true)) {
    if (step === WAITS) return;
    yield;
  }
}

/** The loading screen's time of opening, the drawing behind it, and whether that has been whole. */
const covered = { opened: Number.NaN, drawing: drawCovered(), whole: false };
onPicturesLost(() => (covered.opened = Number.NaN));
const isWholeBehindScreen = (): boolean => covered.opened === ML.t0 && covered.whole;

/** Again and again until the loading screen goes: what has run a few times runs fast. Tells whether it has drawn. */
function drawBehindScreen(): boolean {
  if (!canBeDrawn()) return false;
  if (covered.opened !== ML.t0) {
    Object.assign(covered, { opened: ML.t0, drawing: drawCovered(), whole: false });
    unseenFirst.clear();
    unseenFirst.add('race', eagerly(rehearse(drawUnseen)));
  }
  if (covered.whole && !ML.painted) {
    // Until the collector is done, if it has been sent for, nothing is drawn.
    ML.painted = !collectorIsBusy();
    return false;
  }
  if (!ML.painted) ML.drawnAt = mlEl();
  if (unseenFirst.size > 0) return false;
  if (!workInFrame(covered.drawing)) return true;
  covered.drawing = drawCovered();
  covered.whole = true;
  return true;
}

/** Its bar moves so often. To draw it in every frame took a slow device half of the time that the loading needs, ms. */
const LOADING_MOVES_MS = 100;
/** The loading screen that was last drawn, by its time of opening; when that was, monotonic ms; and how large the canvas was. */
const loading = { opened: Number.NaN, drawn: 0, pixels: 0 };

function drawLoading(hasBeenDrawnOver: boolean): void {
  const isShown = !hasBeenDrawnOver && loading.opened === ML.t0 && loading.pixels === canvasPixels();
  if (isShown && !ML.lig5 && monoNow() - loading.drawn < LOADING_MOVES_MS) return;
  Object.assign(loading, { opened: ML.t0, drawn: monoNow(), pixels: canvasPixels() });
  const { ctx, RS } = shell;
  ctx.save();
  ctx.scale(RS, RS);
  drawMLoad();
  ctx.restore();
}

function drawRace(): void {
  layOutControls();
  const opens = !ML.on && opensInSteps(drawFrame);
  if (!ML.on) unseenFirst.clear();
  const drawsBehind = ML.on && drawBehindScreen();
  // A race between players only opens after its loading screen.
  collectOnceReady(ML.on ? ML.mode === 'sp' && isWholeBehindScreen() : !opens || openingHasCar());
  if (!ML.on && !opens) drawFrame();
  restoreRevs();
  if (ML.on || (opens && racePictureLost())) drawLoading(drawsBehind);
}

function liftBrake(): void {
  if (!modeHas('pedalsLocked')) S.brake = 0;
}

/** Not while the car is towed or out of its race, nor with other controls than its own before the player. */
const whileDriving = (act: () => unknown) => () => S.tow > 0 || MPR.elim > 0 || modeHas('ownControls') || act();

function enterRace(): void {
  forgetToast();
  collectOnceReady(false);
}

function leaveRace(): void {
  unseenFirst.clear();
  endOpening();
  silenceDrive();
}

export const raceScreen = {
  enter: enterRace,
  leave: leaveRace,
  step: stepRace,
  draw: drawRace,
  tap: raceDown,
  // The pedals' keys are held, and act through the table `keys`.
  keys: {
    escape: quitToMenu,
    enter: whileDriving(tryStart),
    q: whileDriving(() => trySetLever(S.leverPos + 1)),
    e: whileDriving(() => trySetLever(S.leverPos - 1)),
    w: whileDriving(liftBrake),
    x: whileDriving(() => (S.gas = 0)),
    b: whileDriving(fireNitro),
    shift: whileDriving(fireNitro),
  },
  back: taking(backInRace),
} satisfies Screen;

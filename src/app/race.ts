/** The race as a screen: the order of its step, and its keys. */

import { mp5HornTick } from '../audio/horn/peerHorns';
import { peerAudioTick } from '../audio/opponents';
import { updateAudio } from '../audio/update';
import { froTick } from '../career/free/online';
import { isFirstPicture, ML } from '../drive/loading';
import { restoreRevs } from '../drive/maps/sound';
import { modeHas, ofMode } from '../drive/mode';
import { MPR } from '../drive/netRace';
import { FRO, MP } from '../drive/racers';
import { ligEndActive, ligEndHold } from '../league/match/end';
import { ligEndCross } from '../league/match/finish';
import { prizeEndActive, prizeEndTick } from '../league/prizes/end';
import { carsReady } from '../loading/progress';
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
import { drawPartsHidden } from '../shell/keptPicture';
import { type Screen, taking } from '../shell/screen';
import { isHeldUp } from '../shell/spareTime';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';
import { draw, layOutControls } from './draw';
import { backInRace, quitToMenu } from './input/raceExits';
import { raceDown } from './input/raceTaps';
import { opensInSteps, racePictureLost } from './raceOpening';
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

/** What the race may spend on its new pictures in a frame behind the loading screen, ms. */
const PAINTING_MS = 10;

function drawFrame(): void {
  const around = ofMode('aroundPicture');
  if (around) {
    around(draw);
    return;
  }
  shell.ctx.resetTransform();
  draw();
}

function drawRace(): void {
  layOutControls();
  const opens = !ML.on && opensInSteps(drawFrame);
  if (opens) {
    // The last picture stays.
  } else if (!ML.on) drawFrame();
  else if (ML.racing && !isHeldUp() && drawPartsHidden(drawFrame, PAINTING_MS, ML.t0))
    Object.assign(ML, { painted: true, carsDrawn: carsReady() });
  restoreRevs();
  if (ML.on || (opens && racePictureLost())) {
    const { ctx, RS } = shell;
    ctx.save();
    ctx.scale(RS, RS);
    drawMLoad();
    ctx.restore();
  }
}

function liftBrake(): void {
  if (!modeHas('pedalsLocked')) S.brake = 0;
}

/** Not while the car is towed or out of its race, nor with other controls than its own before the player. */
const whileDriving = (act: () => unknown) => () => S.tow > 0 || MPR.elim > 0 || modeHas('ownControls') || act();

export const raceScreen = {
  leave: silenceDrive,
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

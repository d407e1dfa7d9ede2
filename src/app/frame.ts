/** The one callback that drives the game. */

import { updateAudio } from '../audio/hooks';
import { peerAudioTick } from '../audio/opponents';
import { musScreenTick } from '../audio/sfx/hooks';
import { musicLevelTick } from '../audio/sfx/music/scheduler';
import { pcdTick } from '../carart/peers/trafficPaint';
import { isitTick } from '../carart/peers/warmUp';
import { froTick } from '../career/free/online';
import { career, FRO } from '../career/state';
import { monoNow } from '../core/clock';
import { guard } from '../core/guard';
import { clamp } from '../core/math';
import { onbTick } from '../firstrun/decision';
import { ustaTick } from '../firstrun/mentor/watch';
import { ONB } from '../firstrun/state';
import { onbFrozen } from '../firstrun/tutorial/lesson';
import { mp5HornTick } from '../garage/horn/peerHorns';
import { garOnizlemeBekci } from '../garage/variants';
import { _L } from '../i18n/text';
import {
  ligEndActive,
  ligEndCross,
  ligEndHold,
  ligEndQueue,
  ligEndTick,
  prizeEndActive,
  prizeEndTick,
} from '../league/hooks';
import { league } from '../league/state';
import { b3DevirGeri } from '../maps/hooks';
import { kuIzDraw, kuLeave, msn3Leave, msnLeave, msnSevGeriAl } from '../missions/hooks';
import { KU, MSN, MSN3, missions } from '../missions/state';
import { mprFinCoast, mprSpectateOther } from '../multiplayer/hooks';
import { mlPreload } from '../multiplayer/loading/backgrounds';
import { mlTick } from '../multiplayer/loading/flow';
import { drawMLoad } from '../multiplayer/loading/screen';
import { ML, MP, MPR } from '../multiplayer/state';
import {
  bakimTick,
  ev,
  gateRelease,
  gateSor,
  gateTick,
  noteTick,
  plap,
  plogFlushIdle,
  plogFrame,
  sertKapiTick,
} from '../online/hooks';
import { EVT, GATE, PLOG } from '../online/state';
import { nickAsked } from '../profile/hooks';
import { STAT } from '../profile/state';
import { earnTick, statSave } from '../profile/stats';
import { pfxBekci } from '../render/fx/skins/police';
import { smkReset } from '../render/fx/smoke/smoke';
import { rainTick } from '../render/fx/weather/rainSound';
import { draw } from '../render/hooks';
import { menuLiteAtla } from '../screens/carPark/lightMode';
import { msesDur, msesMusK, msesTick } from '../screens/carPark/sound';
import { dynoSndWatch } from '../screens/dyno/sound';
import { frameFailed } from '../shell/errors';
import { governFrameRate } from '../shell/frameRate';
import { probeTick } from '../shell/graphics/benchmark';
import { flushIfDeferred, gpuGuard } from '../shell/graphics/gpuGuard';
import { drawGpuSoftBanner } from '../shell/graphics/gpuProbe';
import { ogTick } from '../shell/graphics/ladder';
import { gfxOtoTick, gfxTick } from '../shell/graphics/slowness';
import { perfObsKare } from '../shell/graphics/smoothness';
import { zyfTick } from '../shell/graphics/weakDevice';
import { showMsg } from '../shell/message';
import { navReset } from '../shell/navigation';
import { frameDue, resetPacer, takeFrameTime } from '../shell/pacer';
import { BOOT, CRASH, shell } from '../shell/state';
import { drawAdRetOverlay } from '../shop/hooks';
import { AD_RET } from '../shop/state';
import { hasTick } from '../vehicle/controls/lever';
import { keyboardPedals, springPedals } from '../vehicle/controls/pedals';
import { physics } from '../vehicle/physics/physics';
import { S } from '../vehicle/state';
import { drawShell } from './dispatch';
import { updateCursor } from './input/cursor';
import { leaveRoom } from './leaveRoom';
import { silenceAfterDrive, silenceDrive } from './silence';
import { turnoverTick } from './turnover';

const LONGEST_STEP = 1 / 20;
/** The first frame after a pause must not spoil the graphics guard's average. */
const LONGEST_JUDGED_MS = 200;
const MOST_FAILED_FRAMES = 3;
const SAVE_PLAY_TIME_EVERY = 60;

let playTimeSaved = 0;
let gateWasUp = false;

function reportScreen(): void {
  ev(`s_${shell.SCREEN}`);
  if (ML.on) ev('yukleme');
  if (ONB.on) ev('ogretici');
  if (!EVT.seen.has('isim_sor') && nickAsked()) ev('isim_sor');
}

/** Lets the gates rise and fall, and tells whether one now blocks the game. */
function gateRaised(): boolean {
  guard(gateSor);
  try {
    gateTick();
  } catch {
    guard(gateRelease);
  }
  guard(sertKapiTick);
  guard(bakimTick);
  // A gate can rise in mid-race, and no frame behind it would ever end the race's sounds.
  if (GATE.kapi && !gateWasUp) {
    silenceDrive();
    guard(msesDur);
  }
  gateWasUp = GATE.kapi;
  return GATE.kapi;
}

function slowMotion(): number {
  let factor = 1;
  if (MSN.on && MSN.slowK < 1) factor *= MSN.slowK;
  if (MSN3.on && MSN3.slowK < 1) factor *= MSN3.slowK;
  if (KU.on && KU.sp && KU.slowK < 1) factor *= KU.slowK;
  return factor;
}

function leaveOrphanedMissions(): void {
  const offRace = shell.SCREEN !== 'game';
  if (MSN.on && (offRace || (MSN.sp && !career.LEVEL))) guard(msnLeave);
  if (missions.MSN_SEV_YEDEK && !MSN.on) guard(msnSevGeriAl);
  if (MSN3.on && offRace) guard(msn3Leave);
  if ((KU.on || KU.loanBiz) && offRace) guard(kuLeave);
}

function countPlayTime(dt: number): void {
  STAT.play += dt;
  if (STAT.play - playTimeSaved <= SAVE_PLAY_TIME_EVERY) return;
  playTimeSaved = STAT.play;
  guard(statSave);
}

function watchGraphics(now: number, frameMs: number): void {
  guard(gfxTick, now, frameMs);
  guard(perfObsKare, now, frameMs);
  guard(gfxOtoTick, now, frameMs);
  guard(ogTick, now, frameMs);
  guard(zyfTick, now, frameMs);
}

/** What every screen needs. Each step is guarded: an error that repeats here would keep the frame from its body. */
function housekeeping(now: number, frameMs: number, dt: number): void {
  if (shell.SCREEN !== 'game') guard(smkReset);
  leaveOrphanedMissions();
  silenceAfterDrive();
  countPlayTime(dt);
  governFrameRate(now, frameMs);
  watchGraphics(now, frameMs);
  guard(msesTick);
  guard(msesMusK);
  guard(musicLevelTick);
  guard(musScreenTick);
  S.time += dt;
  guard(ligEndTick);
  BOOT.ff ||= Math.round(monoNow() - BOOT.t0);
}

function raceFrame(dt: number): void {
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
  if (!onbFrozen() && !ML.on) physics(dt);
  if (MP.active) MP.tick();
  if (FRO.on) froTick();
  plap('phy');

  peerAudioTick();
  mp5HornTick();
  updateAudio();
  plap('aud');

  kuIzDraw(draw);
  guard(b3DevirGeri);
  if (ML.on) {
    const { ctx, RS } = shell;
    ctx.save();
    ctx.scale(RS, RS);
    drawMLoad();
    ctx.restore();
  }
}

function frameBody(now: number, dt: number): void {
  CRASH.boot = true;
  noteTick();
  onbTick(dt);
  ustaTick(dt);
  guard(turnoverTick);
  probeTick();
  mlPreload();
  mlTick();
  guard(isitTick);
  guard(pcdTick);
  if (shell.SCREEN !== 'game') {
    if (PLOG.n) plogFlushIdle();
    guard(flushIfDeferred);
  }
  // On every screen, so that the rain fades out after a race.
  guard(rainTick, dt);

  if (shell.SCREEN === 'game') {
    raceFrame(dt);
    updateCursor();
  } else if (!menuLiteAtla(now)) {
    drawShell();
    if (shell.SCREEN === 'menu') drawGpuSoftBanner();
    updateCursor();
  }
  if (AD_RET.on) guard(drawAdRetOverlay);
}

function closeLeagueMatch(): void {
  const end = league.LIGE;
  if (!end || !ligEndActive()) return;
  end.leaving = true;
  ligEndQueue(end, end.localTime, 0);
  end.closed = true;
  league.LIGE = null;
}

function abandonRace(): void {
  CRASH.loopErrN = 0;
  guard(closeLeagueMatch);
  guard(leaveRoom);
  silenceDrive();
  navReset('menu');
  guard(showMsg, _L('⚠ Bir hata yakalandı — menüye dönüldü'), '#ff6b6b', 3.5);
}

/** One callback of the display. Game time comes from `now` alone, so that tests can drive it frame by frame. */
export function loopFrame(now: number): void {
  guard(pfxBekci);
  if (document.hidden) return;
  guard(garOnizlemeBekci);
  dynoSndWatch();
  if (EVT.on) guard(reportScreen);
  if (gateRaised()) {
    shell.last = now;
    drawShell();
    return;
  }
  guard(hasTick);
  guard(earnTick);
  if (!frameDue(now)) return;

  const frameMs = takeFrameTime(now);
  if (PLOG.on) plogFrame(frameMs);
  const dt = clamp(frameMs / 1000, 0, LONGEST_STEP) * slowMotion();
  shell.FDT = dt;
  shell.FDT60 = Math.min(3, dt * 60);
  housekeeping(now, frameMs, dt);

  const workBegan = monoNow();
  try {
    frameBody(now, dt);
    CRASH.loopErrN = 0;
  } catch (error) {
    frameFailed('kare: ', error);
    if (++CRASH.loopErrN >= MOST_FAILED_FRAMES && shell.SCREEN === 'game') abandonRace();
  }
  const workMs = monoNow() - workBegan;
  if (PLOG.on && shell.SCREEN !== 'game') PLOG.mjs += workMs;
  guard(gpuGuard, Math.min(frameMs, LONGEST_JUDGED_MS), workMs);
}

/** Whatever happens in a frame, the next one comes. */
function loop(now: number): void {
  try {
    loopFrame(now);
  } catch (error) {
    frameFailed('döngü: ', error);
  } finally {
    requestAnimationFrame(loop);
  }
}

export function startLoop(): void {
  resetPacer();
  requestAnimationFrame(loop);
}

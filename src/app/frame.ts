/** The one callback that drives the game. */

import { AD_RET } from '../account/ads';
import { ev } from '../account/events';
import { EVT, STAT } from '../account/state';
import { statSave } from '../account/stats';
import { msesMusK } from '../audio/sfx/music/menuDip';
import { musicLevelTick } from '../audio/sfx/music/scheduler';
import { musScreenTick } from '../audio/stereo/player';
import { rainTick } from '../audio/weather/rainSound';
import { bakeOnMenus } from '../carart/peers/idleBaking';
import { isitTick } from '../carart/peers/warmUp';
import { menuLiteAtla } from '../carpark/lightMode';
import { msesDur, msesTick } from '../carpark/sound';
import { monoNow } from '../core/clock';
import { guard } from '../core/guard';
import { clamp } from '../core/math';
import { ML } from '../drive/loading';
import { modeFactor, tidyModes } from '../drive/mode';
import { onbTick } from '../firstrun/decision';
import { ONB } from '../firstrun/state';
import { earnTick } from '../garage/earnings';
import { probeTick } from '../graphics/benchmark';
import { governFrameRate } from '../graphics/frameRate';
import { flushIfDeferred, gpuGuard } from '../graphics/gpuGuard';
import { drawGpuSoftBanner } from '../graphics/gpuProbe';
import { ogTick } from '../graphics/ladder';
import { gfxOtoTick, gfxTick } from '../graphics/slowness';
import { perfObsKare } from '../graphics/smoothness';
import { zyfTick } from '../graphics/weakDevice';
import { _L } from '../i18n/text';
import { ligEndActive } from '../league/match/end';
import { ligEndTick } from '../league/match/leave';
import { ligEndQueue } from '../league/settlement/work';
import { league } from '../league/state';
import { mlPreload } from '../loading/backgrounds';
import { mlTick } from '../loading/flow';
import { ustaTick } from '../mentor/watch';
import { stepGates } from '../online/gates/window';
import { noteTick } from '../online/inbox/intake';
import { plogFlushIdle, plogFrame } from '../online/perf/log';
import { GATE } from '../online/state';
import { leverTick } from '../physics/controls/lever';
import { nickAsked } from '../profile/namePrompt';
import { pfxBekci } from '../render/fx/skins/police';
import { smkReset } from '../render/fx/smoke/smoke';
import { sceneryHeld } from '../render/world/weather/change';
import { dynoSndStop } from '../screens/dyno/sound';
import { PLOG } from '../shell/diagnostics';
import { navReset } from '../shell/navigation';
import { frameDue, resetPacer, takeFrameTime } from '../shell/pacer';
import { leaveFrame, noteFrameBegins, noteFrameEnds } from '../shell/spareTime';
import { BOOT, CRASH, shell } from '../shell/state';
import { drawAdRetOverlay } from '../shop/ads/wait';
import { showMsg } from '../vehicle/message';
import { S } from '../vehicle/state';
import { closeShell, drawShell, isOpening, loseLastPicture } from './dispatch';
import { frameFailed } from './errors';
import { leaveRoom } from './leaveRoom';
import { memoryTick } from './memory';
import { raceScreen } from './race';
import { loseRacePicture } from './raceOpening';
import { silenceDrive } from './silence';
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
  stepGates();
  // A gate can rise in mid-race, and no frame behind it would ever end the race's sounds.
  if (GATE.kapi && !gateWasUp) {
    silenceDrive();
    guard(msesDur);
    guard(dynoSndStop);
  }
  gateWasUp = GATE.kapi;
  return GATE.kapi;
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
  guard(memoryTick);
  if (shell.SCREEN !== 'game') guard(smkReset);
  tidyModes(shell.SCREEN !== 'game');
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
  raceScreen.step(dt);
  if (shell.SCREEN === 'game') raceScreen.draw();
  // The step has left the race, as the tow does, and the rest of it has built voices anew.
  else silenceDrive();
}

function frameBody(now: number, dt: number): void {
  CRASH.boot = true;
  noteTick();
  onbTick(dt);
  ustaTick(dt);
  guard(turnoverTick);
  const probing = probeTick();
  mlPreload();
  mlTick();
  guard(bakeOnMenus);
  if (shell.SCREEN !== 'game') {
    if (PLOG.n) plogFlushIdle();
    if (guard(flushIfDeferred)) loseLastPicture();
  }
  // On every screen, so that the rain fades out after a race.
  guard(rainTick, dt, sceneryHeld() || (ML.on && !ML.scenery));

  if (shell.SCREEN === 'game') {
    if (closeShell()) loseRacePicture();
    raceFrame(dt);
    guard(isitTick);
  } else {
    // The last picture stays, with what lies over it.
    if (!isOpening() && menuLiteAtla(now)) return;
    drawShell(probing);
    if (probing || isOpening()) return;
    if (shell.SCREEN === 'menu') drawGpuSoftBanner();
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
  if (EVT.on) guard(reportScreen);
  if (gateRaised()) {
    shell.last = now;
    drawShell();
    return;
  }
  guard(leverTick);
  guard(earnTick);
  if (!frameDue(now) || leaveFrame()) return;
  noteFrameBegins();

  const frameMs = takeFrameTime(now);
  if (PLOG.on) plogFrame(frameMs);
  const dt = clamp(frameMs / 1000, 0, LONGEST_STEP) * modeFactor('timeScale');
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
  noteFrameEnds();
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

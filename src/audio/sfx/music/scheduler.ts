// The menu music, scheduled a little ahead on the audio clock, so that a stalled frame is not heard.
import { guard } from '../../../core/guard';
import { inSpareTime } from '../../../shell/spareTime';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { inBackground, resumeGameAudio } from '../../context';
import { chain, filter, gain, runningNoise, runningOscillator, type Seconds, sndTarget } from '../../nodes';
import { audio } from '../../state';
import { MUS } from '../state';
import { msesMusMk } from './menuDip';
import { loopLength, STEPS_PER_CHORD, type Track } from './track';
import { MUS_TRACKS } from './tracks';

const LOOK_AHEAD: Seconds = 0.9;
/** What sounds sooner than this can't wait until a frame has time. */
const SOON: Seconds = 0.45;
/** A step nearer than this is dropped: an envelope that starts in the past would click. */
const TOO_LATE: Seconds = 0.02;
/** Further behind than this, the music takes up again a moment from now. */
const FALLEN_BEHIND: Seconds = 0.15;
const TAKE_UP: Seconds = 0.08;
const MOST_STEPS = 24;
const LOUDEST = 0.8;

const chosenLevel = (): number => (MUS.on && !S.muted ? Math.min(audio.MUS_LVL, LOUDEST) : 0);
const onSilentScreen = (): boolean => shell.SCREEN === 'game' || shell.SCREEN === 'intro';

/** Builds the music bus, which the effects volume leaves alone, with the faint murmur of a crowd that swells and sinks. */
function musBus(ac: AudioContext): GainNode {
  const bus = gain(ac, onSilentScreen() ? 0 : chosenLevel());
  const glue = ac.createDynamicsCompressor();
  glue.threshold.value = -20;
  glue.ratio.value = 5;
  chain(bus, glue, msesMusMk(ac.destination));

  const murmur = gain(ac, 0.05);
  chain(runningNoise(ac), filter(ac, 'lowpass', 260, 0.4), murmur, bus);
  chain(runningOscillator(ac, 'sine', 0.13), gain(ac, 0.02), murmur.gain);
  return bus;
}

/** Any ready track but the one that has just ended. */
function musPickTrack(last: Track | null): Track {
  const others = MUS_TRACKS.filter((track) => track.ready && track !== last);
  const next = others[Math.floor(Math.random() * others.length)] ?? last ?? MUS_TRACKS[0];
  next.nextStep = MUS.step = 0;
  return next;
}

/** Whether the queue of notes ends before so long from now. */
const endsWithin = (ahead: Seconds): boolean => MUS.next < (audio.AC?.currentTime ?? Infinity) + ahead;

function playStep(track: Track): void {
  if (!endsWithin(TOO_LATE)) guard(track.play, MUS.next, MUS.step);
  MUS.next += track.stepDuration;
  track.nextStep = ++MUS.step;
  if (MUS.step >= loopLength(track)) MUS.T = musPickTrack(track);
}

const hasRoom = (): boolean => MUS.on && endsWithin(LOOK_AHEAD) && !endsWithin(TOO_LATE);

/** A step can build thirty nodes, which takes a slow device a third of a frame. */
function playAhead(): boolean {
  if (MUS.T && hasRoom()) playStep(MUS.T);
  return hasRoom();
}

/** Begins, or goes on after a break. A chord that has died away meanwhile is struck again. */
function takeUp(track: Track, now: Seconds): void {
  const played = MUS.step % STEPS_PER_CHORD;
  const chordEnds = MUS.next + (STEPS_PER_CHORD - played) * track.stepDuration;
  if (chordEnds < now) MUS.step -= played;
  MUS.next = now + TAKE_UP;
}

/** Fills the queue of notes. Called in every frame of the menus. */
export function musicTick(): void {
  const { AC } = audio;
  if (!AC || !MUS.on) return;
  if (!MUS.g) {
    // The first oscillator takes a slow device half a frame, and the first chord the other half: it follows in the next.
    MUS.g = guard(musBus, AC) ?? null;
    return;
  }
  MUS.T ??= musPickTrack(null);
  // The context's clock starts at 0 too, and the first steps would count as late.
  if (MUS.next === 0 || endsWithin(-FALLEN_BEHIND)) takeUp(MUS.T, AC.currentTime);
  for (let i = 0; i < MOST_STEPS && endsWithin(SOON); i++) playStep(MUS.T);
  if (hasRoom()) inSpareTime(playAhead);
}

/** Keeps the queue full while the menu draws slowly. It waits until the present screen has been drawn once. */
export function musicBackupTick(): void {
  if (inBackground() || onSilentScreen() || audio.MUS_MENU_EKRAN !== shell.SCREEN) return;
  resumeGameAudio();
  musicTick();
}

/** In every frame: brings the music to the chosen level in the menus, and to silence in a race and the intro. */
export function musicLevelTick(): void {
  const level = onSilentScreen() ? 0 : chosenLevel();
  if (!MUS.g || level === MUS.hedef) return;
  MUS.hedef = level;
  sndTarget(MUS.g.gain, level, MUS.g.context.currentTime, 0.05);
}

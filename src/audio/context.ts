// Opening the audio context, and keeping it awake.

import { ev } from '../account/events';
import { wallNow } from '../core/clock';
import { attempt } from '../core/guard';
import { lsGet } from '../shell/storage';
import { SESH, sesDusuk, sesHafif } from './lightProfile';
import { ACB, audio, POPK } from './state';

const MOST_STATE_REPORTS = 5;
const RESUME_PAUSE_MS = 1000;

let stateReports = 0;

export const inBackground = (): boolean => globalThis.document?.hidden === true;

/** Closes a context that is of no use; a platform allows only a few open ones. */
export function discard(ac: AudioContext): void {
  attempt(() => void ac.close().catch(() => {}), undefined);
}

/** A context with the wanted latency and these options. */
function open(options: AudioContextOptions): AudioContext {
  const wish = lsGet('zq_ses_lat');
  const latency = wish === 'i' || wish === 'p' ? wish : 'n';
  const latencyHint = latency === 'p' ? 'playback' : 'balanced';
  const ac = new AudioContext(latency === 'i' ? options : { ...options, latencyHint });
  audio.AC_LAT = latency;
  return ac;
}

/** A context at the light profile's rate. If the platform will not give one, the profile is off for this launch. */
function acHafifYeni(): AudioContext | null {
  if (!sesHafif()) return null;
  const ac = attempt(() => open({ sampleRate: SESH.sr }), null);
  SESH.on = ac?.sampleRate === SESH.sr;
  SESH.srOk = SESH.on ? 1 : -1;
  if (ac && !SESH.on) discard(ac);
  return SESH.on ? ac : null;
}

/** A new (yeni) context. Throws on a device without sound. */
export function acYeni(): AudioContext {
  const ac = acHafifYeni() ?? attempt(() => open({}), null);
  if (ac) return ac;
  audio.AC_LAT = 'i';
  return new AudioContext();
}

/** Wakes a context that the platform has put to sleep, trying at most once a second. */
export function resumeGameAudio(): void {
  const { AC } = audio;
  if (!AC || AC.state === 'running' || AC.state === 'closed' || inBackground()) return;
  const now = wallNow();
  if (audio.AC_RES_T && Math.abs(now - audio.AC_RES_T) < RESUME_PAUSE_MS) return;
  audio.AC_RES_T = now;
  const resumed = () => {
    audio.AC_RES_T = 0;
  };
  attempt(() => void AC.resume().then(resumed, () => {}), undefined);
}

/**
 * The same without the pause. A browser lets sound begin only within a gesture, so none may be missed: an attempt
 * made just before, as when the same finger came down, stays unanswered for ever.
 */
export function resumeAtOnce(): void {
  audio.AC_RES_T = 0;
  resumeGameAudio();
}

/** Suspends a running context, and resumes it afterwards unless the app is in the background by then. */
export function suspendGameAudio(): void {
  if (audio.AC?.state !== 'running') return;
  audio.AC_RES_T = 0;
  try {
    audio.AC.suspend().then(resumeAtOnce, resumeAtOnce);
  } catch {
    resumeAtOnce();
  }
}

function stateChanged(ac: AudioContext): void {
  if (ac !== audio.AC) return;
  // The platform may have reset its dropout counters.
  ACB.pW = POPK.gz.w = -1;
  if (ac.state === 'running' || ac.state === 'closed' || inBackground()) return;
  if (stateReports++ < MOST_STATE_REPORTS) ev(`ac_${ac.state.replace(/[^a-z]/g, '').slice(0, 13)}`);
  resumeGameAudio();
}

/** Watches a new context's state (durum) and reports what kind of context it is. */
export function acDurumBagla(ac: AudioContext): void {
  ac.addEventListener('statechange', () => stateChanged(ac));
  if (SESH.srOk) ev(`acsh_${SESH.n}${SESH.srOk > 0 ? Math.round(ac.sampleRate / 1000) : 'x'}`);
  if (Number.isFinite(ac.baseLatency) && ac.baseLatency >= 0) {
    ev(`aclat_${sesDusuk() ? 'b' : audio.AC_LAT}${Math.min(999, Math.round(ac.baseLatency * 1000))}`);
  }
}

/** Whether ended sources are unplugged (sök) from the graph, and how many have been. */
export const SES_SOK = { on: false, n: 0 };

function sesSokBitti(this: AudioScheduledSourceNode): void {
  this.disconnect();
  SES_SOK.n++;
}

/** From now on every source that this context makes leaves the graph when it ends, whoever started it. */
export function detachEndedSources(ac: AudioContext): void {
  SES_SOK.on = lsGet('zq_ses_sok') !== '0';
  if (!SES_SOK.on) return;
  const watched =
    <Source extends AudioScheduledSourceNode>(create: () => Source) =>
    (): Source => {
      const source = create.call(ac);
      source.addEventListener('ended', sesSokBitti);
      return source;
    };
  ac.createOscillator = watched(ac.createOscillator);
  ac.createBufferSource = watched(ac.createBufferSource);
  ac.createConstantSource = watched(ac.createConstantSource);
}

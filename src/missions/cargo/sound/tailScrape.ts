/** The plane's tail on the road: sparks, and one loop of scraping steel. */

import { sfxOut } from '../../../audio/buses';
import { ALMOST_SILENT, chain, gain, player, release, type Seconds, sndTarget } from '../../../audio/nodes';
import { audio } from '../../../audio/state';
import { guard } from '../../../core/guard';
import { between, chance } from '../../../core/random';
import { kuParc } from '../../../crash3d/particles';
import { KU_KZS } from '../../../crash3d/sound/placed';
import { fewEffects } from '../../../crash3d/view';
import { KU } from '../state';
import { KU_CFG } from '../tuning.data';

/** Speeds (m/s) at which it is heard at all, and fully. */
const SPEED = { least: 0.5, full: 35 };
/** Sparks a second on a weak device and on others. */
const SPARKS = { few: 14, many: 45 };
/** The recording's ends are faded, so the loop leaves them out. */
const LOOP_ENDS = { start: 0.05, end: 0.07 };
/** A loop that has fallen silent waits so long for the next contact, ms. */
const LINGER_MS = 400;

interface Scrape {
  src: AudioBufferSourceNode;
  gn: GainNode;
  /** The timer that will end it; 0 while it sounds. */
  tm: ReturnType<typeof setTimeout> | 0;
}
let scrape: Scrape | null = null;

function startLoop(ac: AudioContext, steel: AudioBuffer): Scrape {
  const [src, gn] = [player(ac, steel, true), gain(ac, ALMOST_SILENT)];
  src.loopStart = LOOP_ENDS.start;
  src.loopEnd = Math.max(0.1, steel.duration - LOOP_ENDS.end);
  chain(src, gn, sfxOut());
  src.start(0, LOOP_ENDS.start);
  return { src, gn, tm: 0 };
}

function kuKuyrukSurtKapa(loop: Scrape): void {
  clearTimeout(loop.tm);
  if (scrape === loop) scrape = null;
  release(loop.src, loop.gn);
}

/** `speed` is its share of the full one. */
function kuKuyrukSurtSes(contact: boolean, speed: number): void {
  const { AC } = audio;
  if (!AC) return;
  const t = AC.currentTime;
  if (!contact) {
    const loop = scrape;
    if (!loop || loop.tm) return;
    sndTarget(loop.gn.gain, 0, t, 0.06);
    loop.tm = setTimeout(() => kuKuyrukSurtKapa(loop), LINGER_MS);
    return;
  }
  if (!scrape) {
    KU_KZS.prepare();
    const steel = KU_KZS.buf.get('surtme');
    scrape = (steel && guard(startLoop, AC, steel)) ?? null;
  }
  if (!scrape) return;
  clearTimeout(scrape.tm);
  scrape.tm = 0;
  sndTarget(scrape.gn.gain, 0.15 + 0.4 * speed, t, 0.05);
  sndTarget(scrape.src.playbackRate, 0.85 + 0.3 * speed, t, 0.1);
}

function throwSparks(from: number, speed: number, dt: Seconds): void {
  const due = (fewEffects() ? SPARKS.few : SPARKS.many) * (0.35 + 0.65 * speed) * dt;
  const count = Math.floor(due) + (chance(due % 1) ? 1 : 0);
  for (let i = 0; i < count; i++) kuParc(from + between(0.2, 1.8), 0.12, 'kivilcim', KU_CFG.lnPl);
}

export function kuKuyrukSurtTick(dt: Seconds): void {
  const { on, P, res, wr } = KU;
  const dragging = on && !res && !wr && P?.tail && P.v > SPEED.least ? P : null;
  const speed = dragging ? Math.min(1, dragging.v / SPEED.full) : 0;
  if (dragging) throwSparks(dragging.x, speed, dt);
  kuKuyrukSurtSes(dragging !== null, speed);
}

/** Ends the crashes' sounds and the scraping tail. */
export function kuKzsDur(): void {
  if (scrape) kuKuyrukSurtKapa(scrape);
  KU_KZS.stop();
}

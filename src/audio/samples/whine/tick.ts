// Which car whines, and when.
import { vehicle } from '../../../vehicle/state';
import { jump, retarget, type Seconds } from '../../nodes';
import { hybridKey } from '../hybrid/tick';
import { oncePerPair } from '../keys';
import { addOnOf, demonVariantOf, sel } from '../modes';
import { ES, heard } from '../state';
import { __DH } from '../variants.data';
import { __ES_SC, WHINE, type WhineSettings } from './settings.data';
import { kompDur, kompKur, steerWhine, type Whine } from './voice';

/** A voice that has been off for more frames is taken down. */
const MOST_IDLE_FRAMES = 60;

/** The one voice that is decided (karar) on. */
export const KARAR = { komp: null as Whine | null };

const whineOf = oncePerPair((car, mode): WhineSettings | null => {
  const addOn = addOnOf(car, mode);
  const own = addOn?.komp ?? __ES_SC.get(car) ?? demonVariantOf(car, mode)?.komp;
  if (!own && car !== __DH.arac) return null;
  const settings = { ...WHINE, ...own };
  return { ...settings, seviye: settings.seviye + (addOn?.kompDb ?? 0) };
});

/** In a hybrid mode the production table's cars wait for their bank; the others whine unless it has failed. */
function whinesInHybrid(car: string): boolean {
  const key = hybridKey();
  if (!key) return false;
  return __ES_SC.has(car) ? ES.durum.get(key) === 'hazir' : ES.durum.get(key) !== 'hata';
}

function takeDown(): void {
  if (KARAR.komp) kompDur(KARAR.komp, heard.t);
  KARAR.komp = null;
}

/** One frame; `samplesPlay` while the sample player sounds. */
export function kompTick(ac: AudioContext, samplesPlay: boolean): void {
  const { CAR } = vehicle;
  const settings = whineOf(CAR, sel(CAR));
  if (KARAR.komp?.settings !== settings) takeDown();
  if (settings && (samplesPlay || whinesInHybrid(CAR))) {
    KARAR.komp ??= kompKur(ac, settings);
    KARAR.komp.bos = 0;
    steerWhine(KARAR.komp);
  } else if (KARAR.komp) {
    retarget(KARAR.komp.out.gain, 0, heard.t, 0.04);
    if (++KARAR.komp.bos > MOST_IDLE_FRAMES) takeDown();
  }
}

export function silenceWhine(t: Seconds): void {
  if (KARAR.komp) jump(KARAR.komp.out.gain, 0, t);
}

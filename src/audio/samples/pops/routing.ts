// pop voice → gain → high-pass → peak → limiter → its bus

import { attempt } from '../../../core/guard';
import { popVoiceRerouted } from '../../echo/popSend';
import { chain, fromDb, gain, unlink } from '../../nodes';
import { popBusFor } from '../../pops/voice';
import { audio, type PopVoice } from '../../state';
import { compressor, filtersOf, steep, telafi } from '../filters';
import { POP } from './settings.data';

/** Builds the chain (zincir): its way in (giriş) and out (çıkış), and the voice and the bus that these are linked to. */
function popZincir(ac: AudioContext) {
  const { pre, hp, pk, lim } = POP;
  const [gir, cik] = [gain(ac, fromDb(pre)), gain(ac, telafi(lim))];
  chain(gir, ...filtersOf(ac, [...steep('highpass', hp), ['peaking', pk.hz, pk.q, pk.db]]), compressor(ac, lim), cik);
  return { gir, cik, voice: null as PopVoice | null, bus: null as AudioNode | null };
}

/** Undefined until it is needed; null where it cannot be built, and the voice plays straight into its bus. */
let popZ: ReturnType<typeof popZincir> | null | undefined;

/** Routes (yönlendir) the pop voice through the chain, whenever it is new or has moved to the other bus. */
export function popYonlendir(): void {
  const voice = audio.PV;
  if (!voice) return;
  if (popZ === undefined) popZ = attempt(() => popZincir(voice.ctx), null);
  const bus = popBusFor(voice.pv);
  if (!popZ || !bus || (popZ.voice === voice && popZ.bus === bus)) return;
  popZ.cik.disconnect();
  unlink(voice.out, bus);
  chain(voice.out, popZ.gir);
  popVoiceRerouted();
  chain(popZ.cik, bus);
  popZ.voice = voice;
  popZ.bus = bus;
}

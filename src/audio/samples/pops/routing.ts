// pop voice → gain → high-pass → peak → limiter → its bus

import { attempt } from '../../../core/guard';
import { sfxOut } from '../../buses';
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

/**
 * Routes (yönlendir) the pop voice through the chain, whenever it is new or has moved to the other bus. The chain is
 * there before the first pop: the platform's compressor swallows what it hears first.
 */
export function popYonlendir(): void {
  const { AC, PV: voice } = audio;
  if (popZ === undefined && AC) {
    popZ = attempt(() => popZincir(AC), null);
    if (popZ) chain(popZ.cik, sfxOut());
  }
  const bus = voice && popBusFor(voice.pv);
  if (!popZ || !bus || (popZ.voice === voice && popZ.bus === bus)) return;
  popZ.cik.disconnect();
  unlink(voice.out, bus);
  chain(voice.out, popZ.gir);
  popVoiceRerouted();
  chain(popZ.cik, bus);
  popZ.voice = voice;
  popZ.bus = bus;
}

/** The radio's recorded voices. On a weak device the radio is only read, and none is kept. */

import { decode } from '../../../audio/decoding';
import type { Seconds } from '../../../audio/nodes';
import { Recordings } from '../../../audio/recordings';
import { attempt } from '../../../core/guard';
import { own } from '../../../core/json';
import { shell } from '../../../shell/state';
import { lsGet } from '../../../shell/storage';
import type { LineId } from './script.data';
import { KU_SES_AGIZ, KU_SES_SURE } from './voices.data';

type VoicedId = keyof typeof KU_SES_SURE;

/** The radio's key. */
export const CLICK = 'tik';
export const CLICK_SECONDS: Seconds = 0.275;
/** A voice begins so long after its line has opened (gecikme). */
export const KU_SES_GEC: Seconds = 0.2;
/** Speech needs no more, and takes a third of the memory, Hz. */
const RATE = 16000;

/** A developer may switch to the older, rougher radio. */
export const kuThAcik = (): boolean => lsGet('zq_telsiz_hafif') !== '0';
/** The radio is only read (sessiz). */
export const kuThSessiz = (): boolean => kuThAcik() && shell.GQUAL === 'lo';

async function decodeSpeech(ac: AudioContext, bytes: ArrayBuffer): Promise<AudioBuffer> {
  const small = kuThAcik() ? attempt(() => new OfflineAudioContext(1, 1, RATE), null) : null;
  // Decoding takes the bytes away, and some platforms refuse that rate.
  return (small && (await decode(small, () => bytes.slice(0)).catch(() => null))) ?? decode(ac, () => bytes);
}

const ids = Object.keys(KU_SES_SURE) as VoicedId[];
const files = Object.fromEntries([...ids, CLICK].map((id) => [id, `cargo/radio/${id}.ogg`]));
export const KU_SES_SLOT = new Recordings<VoicedId | typeof CLICK>(
  files as Record<VoicedId | typeof CLICK, string>,
  decodeSpeech,
);

export function prepareVoices(): void {
  if (kuThSessiz()) KU_SES_SLOT.forget();
  else KU_SES_SLOT.prepare();
}

/** Whether there is a recording (ses var) of this line. */
export const kuSesVar = (id: LineId): id is VoicedId => own(KU_SES_SURE, id) !== undefined;

export const recordingOf = (id: LineId): AudioBuffer | null => (kuSesVar(id) ? KU_SES_SLOT.get(id) : null);

/** How far the speaker's mouth (ağız) is open, 0 to 1, at this time of the line; null without a recording. */
export function kuSesAgiz(id: LineId, t: Seconds): number | null {
  if (!kuSesVar(id)) return null;
  return Number(KU_SES_AGIZ[id][Math.floor((t - KU_SES_GEC) * 50)] ?? 0) / 9;
}

/** When the heist's music plays, how loud, and how tense. */

import { sfxOut } from '../../../../audio/buses';
import { fromDb } from '../../../../audio/nodes';
import { MUS } from '../../../../audio/sfx/state';
import { audio } from '../../../../audio/state';
import { musSt } from '../../../../audio/stereo/player';
import { guard } from '../../../../core/guard';
import { trfPos } from '../../../../drive/traffic';
import { shell } from '../../../../shell/state';
import { S } from '../../../../vehicle/state';
import { msn3DorseRear } from '../../geometry';
import { MSN3 } from '../../state';
import { MSN3_CFG as C } from '../../tuning.data';
import { notesFor } from './buffers';
import { ActionMusic, type Mood } from './player';

/** The police are close when a nose is less than so many metres behind the load, and a catch counts from so many seconds. */
const CLOSE = { metres: 3, caught: 0.3 };
/** A smaller change of the music's level is not worth a ramp. */
const LEVEL_STEP = 0.001;

/** The music that is playing, and the level that it was last given. */
let MSN3_MUZ: ActionMusic | null = null;
let level = 0;

/** It follows the music's level of the settings, and makes way for the player's own songs. */
export function msn3MuzikSeviye(): number {
  return MUS.on && !musSt().p ? audio.MUS_LVL * fromDb(C.muzikDb) : 0;
}

function policeClose(): boolean {
  const rear = msn3DorseRear();
  for (const { crashed, tr } of MSN3.cops) {
    if (!crashed && rear - trfPos(tr) - C.carLen < CLOSE.metres) return true;
  }
  return false;
}

export function msn3MuzikEvre(): Mood {
  const { on, ph, winCine, res, catchOn, catchT } = MSN3;
  if (!on) return 'off';
  if (winCine) return 'win';
  if (ph === 'result') return res?.ok ? 'win' : 'lose';
  if (ph === 'kanca' || ph === 'fren' || ph === 'drop') return 1;
  if (ph !== 'pull' && ph !== 'release') return 0;
  return catchOn || catchT > CLOSE.caught || policeClose() ? 3 : 2;
}

/** As a heist begins. */
export function prepareMusic(): void {
  if (audio.AC && msn3MuzikSeviye() > 0) notesFor(audio.AC);
}

/** Whether it may begin: once the player nears the trailer. Switched off and on again, it needs no new approach. */
export function msn3MuzikBaslasin(): boolean {
  if (!(C.muzikStartM > 0) || MSN3.muzN > 0) return true;
  if (MSN3.ph !== 'yetis') return MSN3.ph !== 'radio';
  return msn3DorseRear() - S.dist - C.carLen <= C.muzikStartM;
}

/** Fades the music out. Its next frame may begin it anew. */
export function msn3MuzikDur(): void {
  const music = MSN3_MUZ;
  MSN3_MUZ = null;
  if (music) guard(() => music.stop());
}

function begin(ac: AudioContext, mood: Mood): void {
  if (typeof mood !== 'number' || level <= 0 || MSN3.muzBitti || !msn3MuzikBaslasin()) return;
  const out = sfxOut();
  if (!out) return;
  MSN3_MUZ = guard(() => new ActionMusic(ac, out, level)) ?? null;
  if (MSN3_MUZ) MSN3.muzN++;
  else MSN3.muzBitti = true;
}

/** In every frame of the heist. After its ending, or an error, the music is over for this heist. */
export function msn3MuzikTick(): void {
  const { AC } = audio;
  const wanted = C.muzik && shell.SCREEN === 'game' ? msn3MuzikSeviye() : 0;
  if (!AC || wanted <= 0) {
    msn3MuzikDur();
    return;
  }
  const mood = msn3MuzikEvre();
  if (Math.abs(wanted - level) > LEVEL_STEP) {
    level = wanted;
    MSN3_MUZ?.setMaster(level);
  }
  if (!MSN3_MUZ) begin(AC, mood);
  const music = MSN3_MUZ;
  if (!music) return;
  const played = guard(() => {
    music.tick(mood);
    return true;
  });
  if (played && !music.done) return;
  msn3MuzikDur();
  MSN3.muzBitti = true;
}

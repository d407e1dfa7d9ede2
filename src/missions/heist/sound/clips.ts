/** The container's recorded sounds: dragged slowly, dragged fast, and falling onto the road. */

import { audibleContext, sfxOut } from '../../../audio/buses';
import { chain, gain, player } from '../../../audio/nodes';
import { Recordings } from '../../../audio/recordings';
import { guard } from '../../../core/guard';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';

export const MSN3_SES = { surD: 'heist/surD.ogg', surY: 'heist/surY.ogg', dusme: 'heist/dusme.ogg' };
export const MSN3_SESB = new Recordings(MSN3_SES);

/** Fetches and decodes the clips. */
export function msn3SesInit(): void {
  if (C.sesDosya) MSN3_SESB.prepare();
}

/** Whether the container can be heard on the road from its recordings. */
export const msn3SesHazir = (): boolean => Boolean(C.sesDosya && MSN3_SESB.get('surD') && MSN3_SESB.get('surY'));

function playFall(ac: AudioContext, fall: AudioBuffer): true {
  const source = player(ac, fall);
  chain(source, gain(ac, C.sesDusmeGain), sfxOut());
  source.start();
  if (MSN3.drag?.file) MSN3.drag.duck = ac.currentTime + C.sesDuckT;
  MSN3.sesN++;
  return true;
}

/** The container hits the road; false if the recording is missing. */
export function msn3SesDusme(): boolean {
  const ac = audibleContext();
  const fall = C.sesDosya ? MSN3_SESB.get('dusme') : undefined;
  return Boolean(ac && fall && guard(playFall, ac, fall));
}

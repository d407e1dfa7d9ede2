// The hiss and whistle of a turbo's pressure being let go.

import { finite, own } from '../../core/json';
import { RTOP } from '../../vehicle/revs';
import { S, vehicle } from '../../vehicle/state';
import { audibleContext, sfxOut } from '../buses';
import { carFades } from '../carFade';
import { sndLfaSelected } from '../engine/activeProfile';
import { chain, gain, glide } from '../nodes';
import { audio } from '../state';
import { BLOW_OFF_VARIANTS } from './blowOffVariants';
import { sfx } from './state';
import { BOV_ARAC, BOV_KIS } from './turbo.data';

/** The active car's variant. The two rally cars have a fuller one. */
const bovAltV = (): number => sfx.blowOffOverride ?? (vehicle.CAR === 'impreza' || vehicle.CAR === 'evo8' ? 11 : 9);

/** Plays (çal) the active car's blow-off. */
function bovAltCal(shift: boolean): void {
  const ac = audibleContext();
  if (!ac || sndLfaSelected()) return;
  const [size, twin] = own(BOV_ARAC, vehicle.CAR) ?? ['orta', 0];
  const release = { boost: finite(S.boost), shift, speed: finite(S.rpm / RTOP(), 0.75), size, twin: twin === 1 };
  BLOW_OFF_VARIANTS[bovAltV()]?.(ac, ac.currentTime, release);
}

/** The blow-off of a lift. It does not ask whether the car has a turbo: `turboVarMu` tells. */
export function blowOff(): void {
  bovAltCal(false);
}

/** The shorter one of a gear change. */
export function blowOffShift(): void {
  bovAltCal(true);
}

/** Plays a blow-off at the stock turbo's lower level, with the preset of a gear change or of a lift. */
export function bovKis(shift: boolean, play: () => void): void {
  if (carFades()) return;
  const { AC } = audio;
  if (AC) {
    const [level, hold, decay] = shift ? BOV_KIS.vites : BOV_KIS.birak;
    const attenuation = gain(AC, level);
    glide(attenuation.gain, AC.currentTime + hold, level, 0.0005, 5 * decay);
    chain(attenuation, sfxOut());
    audio.BOV_KIS_OUT = attenuation;
  }
  try {
    play();
  } finally {
    audio.BOV_KIS_OUT = null;
  }
}

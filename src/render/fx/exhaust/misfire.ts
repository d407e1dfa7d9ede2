/** What a coughing or misfiring engine blows out of its exhaust, and the bang that goes with it. */

import { audibleContext, sfxOut } from '../../../audio/buses';
import { sndLfaSelected } from '../../../audio/engine/activeProfile';
import type { Seconds } from '../../../audio/nodes';
import { chain, filter, noise, play, strike } from '../../../audio/nodes';
import { popkCarpan, popkIzin } from '../../../audio/pops/protection';
import { tpsAc } from '../../../audio/sfx/hooks';
import { audio } from '../../../audio/state';
import { guard } from '../../../core/guard';
import { between } from '../../../core/random';
import { car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { ownFx } from '../../lanes';
import { OWN_X } from '../../layout';
import { emitPuff, spread } from '../emit';
import { exhaustPop } from '../hooks';
import { OWN_Y, yanEgzNok } from './mouths';

type Range = readonly [from: number, to: number];

/** How particles leave a mouth: scatter about it, and velocity in units/s. */
interface Jet {
  dx: Range;
  dy: number;
  vx: Range;
  vy: Range;
}

interface Discharge {
  side: Jet;
  rear: Jet;
  life: Range;
  radius: Range;
  /** Taken in turn. */
  colours: readonly string[];
}

const SOOT: Discharge = {
  side: { dx: [-2, 2], dy: 1.5, vx: [-3, -10], vy: [22, 40] },
  rear: { dx: [-4, 4], dy: 2.5, vx: [-18, -46], vy: [-6, -18] },
  life: [0.8, 1.3],
  radius: [3.5, 8],
  colours: ['42,44,50'],
};

const FIRE: Discharge = {
  side: { dx: [-1.5, 1.5], dy: 1.5, vx: [-6, -16], vy: [45, 80] },
  rear: { dx: [-2, 3], dy: 2.5, vx: [-70, -150], vy: [-4, -12] },
  life: [0.12, 0.22],
  radius: [3, 6.5],
  colours: ['255,140,50', '255,214,120'],
};

function discharge({ side, rear, life, radius, colours }: Discharge, count: number): void {
  for (let i = 0; i < count; i++) {
    const exit = yanEgzNok();
    const mouth = exit ?? car().exhP;
    const { dx, dy, vx, vy } = exit ? side : rear;
    const { x, y, s } = ownFx(OWN_X + mouth[0] + between(...dx), OWN_Y + mouth[1] + spread(dy));
    emitPuff(
      x,
      y,
      between(...vx) * s,
      between(...vy) * s,
      between(...life),
      between(...radius) * s,
      colours[i % colours.length],
    );
  }
}

/** Puffs of black smoke from the exhaust. */
export function blackPuff(count: number): void {
  discharge(SOOT, count);
}

/** Short flames from the exhaust. */
export function exhaustFlame(count: number): void {
  discharge(FIRE, count);
}

function burst(
  ac: AudioContext,
  band: BiquadFilterNode,
  level: number,
  decay: Seconds,
  length: Seconds,
  offset = 0,
): void {
  const t = ac.currentTime;
  const source = noise(ac);
  const envelope = strike(ac, t, level, 0.001, decay);
  chain(source, band, envelope, sfxOut());
  chain(envelope, tpsAc());
  play(source, t, t + length, offset);
}

function bang(ac: AudioContext, level: number): void {
  burst(ac, filter(ac, 'bandpass', between(150, 320), 1.1), level, between(0.09, 0.14), 0.16, between(0, 0.7));
  burst(ac, filter(ac, 'highpass', 2200), 0.35 * level, 0.018, 0.025);
}

exhaustPop.define(function exhaustPop(loud: boolean): void {
  if (sndLfaSelected() && !S.pistonBroken && !S.fMis) return;
  const ac = audibleContext();
  if (ac && audio.noiseBuf && popkIzin()) guard(bang, ac, (loud ? 0.55 : 0.4) * popkCarpan());
});

/** The police cars that a structure has hit explode one after another, and burn. */

import { guard } from '../../../core/guard';
import { spread } from '../../../core/random';
import { kuParc } from '../../../crash3d/particles';
import { YK_EZ } from '../../../crash3d/police/settings.data';
import { Wreck } from '../../../crash3d/police/state';
import { kuKzs } from '../../../crash3d/sound/placed';
import { type ParticleKind, shakeStage } from '../../../crash3d/state';
import { fewEffects } from '../../../crash3d/view';
import { kuEnkazX } from '../police/sight';
import type { PoliceCar } from '../types';
import { YK_PAT } from './tuning.data';
import type { Demolition, Explosion, StandingStructure } from './types';

/** The middle of the blast from the wreck's rear end, m; what it throws, how high and how far to each side. */
const BLAST = { ahead: 2, shake: 0.7 };
const BLAST_PARTS: readonly [kind: ParticleKind, count: number, reach: number, height: number][] = [
  ['ates', 6, 1.5, 0.5],
  ['duman', 6, 1.5, 0.9],
  ['kivilcim', 5, 0, 0.5],
];

/** A car that was crushed doesn't explode. */
const isCrushed = ({ w3, w3id }: PoliceCar): boolean =>
  YK_EZ.on && w3 instanceof Wreck && w3.on && w3.tip === 'ez' && w3.id === w3id;

export function kuYkPatlatKuyruk({ pat }: Demolition, c: PoliceCar, { T, bos, hit }: StandingStructure): void {
  const crushed = isCrushed(c);
  if (!crushed && (!T.patla || bos || c.ykPat)) return;
  c.ykPat = true;
  if (crushed) return;
  pat.push({ c, t: 0, g: YK_PAT.gecik + YK_PAT.sonraki * Math.max(0, hit - 1), boom: false, yt: 0, ya: 0 });
}

function throwBlast(x: number, lane: number): void {
  const share = fewEffects() ? 0.5 : 1;
  for (const [kind, count, reach, height] of BLAST_PARTS)
    for (let i = Math.round(count * share); i > 0; i--) kuParc(x + spread(reach), height, kind, lane);
}

function explode({ fb }: Demolition, blast: Explosion): void {
  blast.boom = true;
  const { x: rear, l: ln } = kuEnkazX(blast.c);
  const x = rear + BLAST.ahead;
  fb.push({ x, ln, t: 0 });
  if (fb.length > YK_PAT.most) fb.shift();
  guard(throwBlast, x, ln);
  guard(kuKzs, 'patlama', x, ln, 1);
  shakeStage(0, BLAST.shake);
}

function burn(blast: Explosion, dt: number): void {
  blast.yt += dt;
  blast.ya -= dt;
  if (blast.ya > 0) return;
  blast.ya = YK_PAT.yanginAra;
  const { x, l } = kuEnkazX(blast.c);
  const flame = x + 0.5 + 3 * Math.random();
  kuParc(flame, 0.3, 'ates', l);
  if (Math.random() < 0.5) kuParc(flame, 0.8, 'duman', l);
}

export function kuYkPatlaTick(yk: Demolition, dt: number): void {
  const { pat, fb } = yk;
  for (let i = pat.length - 1; i >= 0; i--) {
    const blast = pat[i];
    blast.t += dt;
    if (!blast.boom && blast.t >= blast.g) explode(yk, blast);
    if (blast.boom) guard(burn, blast, dt);
    if (blast.yt >= YK_PAT.yanginSn) pat.splice(i, 1);
  }
  for (const fire of fb) fire.t += dt;
  while (fb.length && fb[0].t >= YK_PAT.fbSn) fb.shift();
}

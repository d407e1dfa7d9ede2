/** The clouds of a sky: which there are, where their pictures come from, and their painting between the frames. */

import { monoNow } from '../../../../core/clock';
import { guard } from '../../../../core/guard';
import { type Job, WAITS } from '../../../../core/job';
import { STAGE_JOBS } from '../../../../crash3d/gl/context';
import { pictureComes } from '../../../../crash3d/gl/objects';
import { drawable } from '../../../../shell/decoded';
import { img, imgOk } from '../../../../shell/images';
import { inSpareTime } from '../../../../shell/spareTime';
import { shell } from '../../../../shell/state';
import { KU } from '../../state';
import { KU_CFG } from '../../tuning.data';
import { kuAtmHv } from '../current';
import { KU_ATM, type SkySet } from '../state';
import { kuAtmKanvas } from '../textures';
import type { Atmosphere, WeatherId } from '../weathers.data';
import { type BakeJob, kuAtmBakeGen } from './bake';
import { CELLS, CLOUD_KINDS, type CloudKind, cellSeed, cellSize } from './kinds.data';
import { KU_BULUT_VERI } from './pictures.data';

/** Added to a cloud's seed in a storm. */
const STORM_SEED = 100;
/** Pictures that take longer are painted instead, ms. */
const PATIENCE = 6000;
/** The widths of clouds that take the place of missing pictures. */
const SPARE_WIDTH = 256;

/** Some kinds are seen only over the road, where clouds can be switched off. */
function isSeen(kind: CloudKind, { yag }: Atmosphere): boolean {
  if (kind === 'b') return true;
  if (kind === 's') return !yag;
  return KU_CFG.dunyaBulut !== 0 || (kind === 'c' && yag);
}

function cellCount(kind: CloudKind, id: WeatherId, sky: Atmosphere): number {
  if (!isSeen(kind, sky)) return 0;
  return Math.min(CELLS[shell.EQN][kind], KU_BULUT_VERI[id]?.[kind]?.length ?? Number.POSITIVE_INFINITY);
}

function listJobs(id: WeatherId, sky: Atmosphere): BakeJob[] {
  const { w: width } = CELLS[shell.EQN];
  const jobs: BakeJob[] = [];
  for (let i = 0; i < 8; i++)
    for (const t of CLOUD_KINDS) {
      if (i >= cellCount(t, id, sky)) continue;
      const [w, h] = cellSize(t, width);
      const stormy = sky.yag && (t === 'k' || t === 'c');
      jobs.push({ t, i, w, h, seed: cellSeed(t, i) + (stormy ? STORM_SEED : 0) });
    }
  return jobs;
}

function* takePicture(set: SkySet, { t, i }: BakeJob, file: string): Job {
  yield* pictureComes(file);
  if (KU_ATM.spr !== set) return;
  const { naturalWidth: w, naturalHeight: h } = img(file);
  const c = kuAtmKanvas(w, h);
  c.drawImage(drawable(file), 0, 0);
  set.bulut[t][i] = { c: c.canvas, w, h, a: 1 };
  KU_ATM.say.bakeN++;
}

/** Asks for the clouds that are there as pictures, and leaves the others on the list. */
export function kuAtmAtlas(set: SkySet, jobs: readonly BakeJob[]): void {
  const pictures = KU_BULUT_VERI[set.id];
  if (!pictures) return;
  const atlas = { t0: monoNow(), hata: 0, yedek: false };
  set.atlas = atlas;
  KU_ATM.q = jobs.filter(({ t, i }) => !pictures[t]?.[i]);
  for (const job of jobs) {
    const file = pictures[job.t]?.[job.i];
    if (!file) continue;
    if (!imgOk(file))
      img(file).addEventListener('error', () => {
        atlas.hata++;
      });
    STAGE_JOBS.cancel(file);
    STAGE_JOBS.add(file, takePicture(set, job, file));
  }
}

/** Puts the clouds of a new sky on the list. */
export function listClouds(set: SkySet, sky: Atmosphere): void {
  KU_ATM.q = [];
  KU_ATM.is = null;
  const jobs = listJobs(set.id, sky);
  for (const { t } of jobs) set.bulut[t].push(null);
  // A flight from the police without a plane looks at the road.
  if (KU.variant.noPlane) return;
  KU_ATM.q = jobs;
  guard(kuAtmAtlas, set, jobs);
  inSpareTime(kuAtmBakeTick);
}

/** Once a picture has failed, or they take too long, whatever is missing is painted. */
export function kuAtmAtlasYedek(force: boolean): void {
  const set = KU_ATM.spr;
  if (!set?.atlas || set.atlas.yedek) return;
  if (!force && !set.atlas.hata && monoNow() - set.atlas.t0 < PATIENCE) return;
  set.atlas.yedek = true;
  for (const t of CLOUD_KINDS)
    set.bulut[t].forEach((cell, i) => {
      if (cell) return;
      const [w, h] = cellSize(t, SPARE_WIDTH);
      KU_ATM.q.push({ t, i, w, h, seed: cellSeed(t, i) + (set.id === 'firtina' ? STORM_SEED : 0) });
    });
}

/** The next piece of work; false when there is none. */
function bakeStep({ bulut }: SkySet): boolean {
  while (!KU_ATM.is) {
    const sp = KU_ATM.q.shift();
    if (!sp) return false;
    if (!bulut[sp.t][sp.i]?.a) KU_ATM.is = { sp, g: kuAtmBakeGen(sp, kuAtmHv()) };
  }
  const { sp, g } = KU_ATM.is;
  const { done, value } = g.next();
  if (!done) return true;
  KU_ATM.is = null;
  if (!bulut[sp.t][sp.i]?.a) bulut[sp.t][sp.i] = value;
  KU_ATM.say.bakeN++;
  return true;
}

/** Whether pictures are on their way, which would be painted if they failed. */
const isComing = ({ atlas, bulut }: SkySet): boolean =>
  atlas !== null && !atlas.yedek && CLOUD_KINDS.some((kind) => bulut[kind].includes(null));

/** Paints a piece of a cloud. */
export function kuAtmBakeTick(): boolean | typeof WAITS {
  const set = KU_ATM.spr;
  if (!set) return false;
  guard(kuAtmAtlasYedek, false);
  return bakeStep(set) || (isComing(set) && WAITS);
}

/** The crash simulator: make a body with `kur`, hit it once with `darbe`, and call `adim` every frame until `bitti`. */

import { flatScale, type Pose } from '../pose';
import { Body, type BodyOptions, euler } from './body';
import { darbe, enerji, kama, sinif } from './impact';
import { CFG } from './settings.data';
import { bitir } from './settle';
import { adim } from './step';
import { setVec, vec } from './vectors';

const DEGREE = Math.PI / 180;

function poz2D(body: Body, pose: Pose): Pose {
  pose.roll = body.kilit2D ? 0 : body.roll;
  pose.yaw = body.kilit2D ? body.psi : body.yaw;
  pose.rot = body.kilit2D ? 0 : -body.pitch;
  pose.h = body.hAlt;
  pose.bitti = body.bitti;
  pose.faz = body.faz === 'ucus' ? 'fizik' : body.faz;
  pose.duman = body.bitti ? 0.6 : 1;
  pose.dik = pose.flash = pose.ileri = 0;
  flatScale(pose);
  return pose;
}

/** A word for how the crash went. */
function altTur(body: Body) {
  if (body.devir >= 1 || (body.bitti && !body.ustte)) return 'yan_devrilme';
  if (body.bordurN >= 1) return 'bariyer_surtunme';
  if (body.tiltTop > 0.3) return 'iki_teker_geri';
  if (body.psiTop >= 300 * DEGREE) return 'spin360';
  if (body.psiTop >= 50 * DEGREE) return Math.abs(body.psi) < 40 * DEGREE ? 'spin_geri_donus' : 'kismi_spin';
  return body.noseDn > 0.05 && body.dalis > 0 ? 'burun_dalisi' : 'duz_kayma';
}

/** The kerbs of a body that starts in `lane0` and must stay between two lanes. */
export const kerbsOf = (lane0: number, laneMin: number, laneMax: number) => ({
  zMin: (lane0 - laneMax) * CFG.seritM,
  zMax: (lane0 - laneMin) * CFG.seritM,
});

/** The tyres' slip speed, as long as the body moves freely. */
export const skidOf = (body: Body): number => (body.faz === 'ucus' ? body.kayma : 0);

export const KZF = {
  CFG,
  kur: (options?: BodyOptions) => new Body(options),
  darbe,
  adim,
  bitir,
  poz2D,
  euler,
  sinif,
  kama,
  altTur,
  enerji,
  lane: (body: Body, lane0: number) => lane0 - body.z / CFG.seritM,
  /** The middle of the box. */
  pivot: ({ x, y, z, R, pivY }: Body, out = vec()) => setVec(out, x + R[1] * pivY, y + R[4] * pivY, z + R[7] * pivY),
};

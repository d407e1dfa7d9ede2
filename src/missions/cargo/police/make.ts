import { newTraffic } from '../../../drive/lanes';
import { placeOnRoad } from '../../../drive/traffic';
import { PATROL } from '../../chase/patrolCar';
import { KU_ISI } from '../police.data';
import { KU } from '../state';
import type { PoliceCar } from '../types';

/** The role of the i-th car. A level may have an order of its own. */
function kindOf(i: number): PoliceCar['kind'] {
  const { tipler } = KU_ISI;
  const own = KU.variant.kinds;
  return own?.length ? (tipler.find((kind) => kind === own[i % own.length]) ?? 0) : tipler[i % tipler.length];
}

/** A police car of the mission, on the road and in pursuit. */
export function kuCopMake(lane: number, position: number, v: number): PoliceCar {
  const i = KU.cops.length;
  const marks = { ku: 1, ci: i, msn3: 'cop', siren: 1, noHit: 1, conv: 1, vc: 0 } as const;
  const tr = Object.assign(newTraffic(position, lane, v, PATROL, 0), marks);
  const car: PoliceCar = {
    ...{ tr, i, st: 'kov', kind: kindOf(i), tgt: lane, lcCd: 0 },
    ...{ vur: 0, vurCd: 0, sal: 0, fhit: false, hitCd: 0, geri: 0, blok: false, latP: null, latV: 0 },
    ...{ crT: 0, kay: 0, kayTop: 0, kayT: 0, kayL0: lane, kayLast: 0, kayS: 0, kayN: 0, kazaOk: false },
    ...{ fst: 'bekle', ft: 0, bw: null, hz: 0, fb: 0, sn: 0, bhit: false },
    ...{ judoT: 0, kac: null, gizV: [], enkGiz: false },
    ...{ vPre: 0, arkaTms: false, arkaT: Number.NEGATIVE_INFINITY, kzfGeo: null, tk2: null },
    ...{ sdl: null, sdlN: 0, vur0: 0, fkil: false, fkT: 0 },
    ...{ ykHit: 0, ykK: null, ykPat: false, ykKay: null },
  };
  KU.cops.push(car);
  placeOnRoad(tr, position, v);
  return car;
}

import { laneOwnS } from '../../../render/lanes';
import { OWN_X, PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { kuRampaY } from '../flight/rampGeometry';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';

/** Tilts the boarding car so that both axles stand on the ramp. The frame is scaled to its lane. */
export function kuAracXf(groundY: number): void {
  if (!KU.on || KU.car.st !== 'binis' || !KU.P || KU.P.ramp < 0.99) return;
  const { ctx } = shell;
  const metre = PXM / laneOwnS(S.laneVis);
  const rear = kuRampaY(S.dist + C.aksPay);
  const front = kuRampaY(S.dist + C.carLen - C.aksPay);
  const axle = OWN_X + C.aksPay * metre;
  ctx.translate(axle, groundY - rear * metre);
  ctx.rotate(-Math.atan2(front - rear, C.carLen - 2 * C.aksPay));
  ctx.translate(-axle, -groundY);
}

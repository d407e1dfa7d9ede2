/** The end of a crash: the body eases onto the nearest of its faces. */

import { type Body, euler } from './body';
import { measureHeights } from './contacts';
import { CFG } from './settings.data';
import { fromAngles, orthonormalise } from './vectors';

const QUARTER_TURN = Math.PI / 2;
const nearestFace = (angle: number): number => Math.round(angle / QUARTER_TURN) * QUARTER_TURN;

export function halt(body: Body): void {
  body.vx = body.vy = body.vz = 0;
  body.w.fill(0);
}

export function finish(body: Body): void {
  body.bitti = true;
  body.faz = 'bitti';
}

/** Unless `forced`, a body that balances on an edge is left to fall by itself. */
export function beginSettling(body: Body, forced: boolean): void {
  euler(body);
  const roll = nearestFace(body.roll);
  const pitch = nearestFace(body.pitch);
  if (!forced && Math.max(Math.abs(body.roll - roll), Math.abs(body.pitch - pitch)) > CFG.oturAci) {
    body.uykuT = 0;
    return;
  }
  if (body.kilit2D) fromAngles(body.Rt, 0, body.psi, 0);
  else fromAngles(body.Rt, roll, body.yaw, pitch);
  halt(body);
  body.faz = 'otur';
  body.oturK = 0;
}

export function settle(body: Body, h: number): void {
  const { R, Rt } = body;
  const share = Math.min(1, h / Math.max(0.001, CFG.oturT - body.oturK));
  body.oturK += h;
  for (let i = 0; i < R.length; i++) R[i] += (Rt[i] - R[i]) * share;
  orthonormalise(R);
  body.y -= measureHeights(body);
  body.hAlt = 0;
  body.temasN = 4;
  if (body.oturK < CFG.oturT) return;
  R.set(Rt);
  finish(body);
}

/** Ends the crash at once. */
export function bitir(body: Body): Body {
  if (body.bitti) return body;
  beginSettling(body, true);
  body.R.set(body.Rt);
  body.hAlt = 0;
  finish(body);
  return euler(body);
}

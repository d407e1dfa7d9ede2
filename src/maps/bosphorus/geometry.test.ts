/*
 * Checks the bridge's x positions and the cable's height at both ends, both towers and mid-span.
 */
import { expect, test } from 'vitest';
import { OWN_X, PXM } from '../../shell/raceLayout';
import { S } from '../../vehicle/state';
import { bogazCableY, bogazGeo } from './geometry';

test('the cable runs from saddle to saddle over both towers of the bridge that the player is at', () => {
  S.dist = 3580;
  const bridge = bogazGeo(S.dist * PXM);
  const { x0, tx0, tx1, x1 } = bridge;
  expect([bridge.on, tx0, (x1 - x0) / PXM]).toEqual([true, OWN_X, 900]);
  // The saddles lie at 200 + 82 - 112 = 170, mid-span at 200 - 40 = 160.
  expect([x0, tx0, (tx0 + tx1) / 2, tx1, x1].map((x) => bogazCableY(x, bridge, 200))).toEqual([170, 10, 160, 10, 170]);
});

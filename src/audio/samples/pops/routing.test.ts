/*
 * Runs a race on a fake audio context and picks the limiter out of its nodes by threshold.
 */
import { expect, test } from 'vitest';
import { audio } from '../../state';
import { FakeContext, fake, targetOf } from '../../testing/fakeContext';
import { race, startLayers } from '../testKit';
import { POP } from './settings.data';

startLayers();

test('the pop chain runs before the first pop, which its compressor would swallow', async () => {
  await race('honda', { rpm: 6000, gas: 1 });
  const { nodes } = fake(audio.AC, FakeContext);
  const limiter = nodes.find(
    (node) => node.kind === 'compressor' && targetOf(Reflect.get(node, 'threshold')) === POP.lim[0],
  );
  // While `PV` is null no voice can have been rerouted, so this link must date from the chain's
  // building.
  expect([audio.PV, limiter?.reaches(audio.SFX_BUS!)]).toEqual([null, true]);
});

import { afterAll, expect, test } from 'vitest';
import { closeGames, openGame } from './bench';

afterAll(closeGames);

test("a page reaches its server through the bench's network, and takes the server's clock along", async () => {
  const game = await openGame();
  const { network, clock } = game.server;
  const register = () => game.eval<{ status: number }>("askServer('/register', { json: { ref: 'BYTEST' } })");
  const arrivals = () => network.to('register').filter(({ body }) => Object(body).ref === 'BYTEST');
  await game.wait(30);
  expect((await register()).status).toBe(200);
  expect(clock.now()).toBe(await game.get('Date.now()'));

  network.next('register', 'lose request');
  network.next('register', 'lose answer');
  expect([(await register()).status, (await register()).status]).toEqual([0, 0]);
  expect(arrivals().map(({ status }) => status)).toEqual([200, undefined, 200]);

  const before = clock.now();
  await game.reload();
  await register();
  await game.wait(5);
  await register();
  expect(clock.now()).toBeGreaterThanOrEqual(before + 5000);
});

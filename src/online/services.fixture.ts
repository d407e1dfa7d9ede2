import { vi } from 'vitest';
import { testServer } from '../../server/testing/kit';
import { type Device, type DeviceOptions, World } from '../../tests/bench/devices/world';
import { middleOf, type Rect } from '../core/geometry';

type Game = typeof import('../../tests/bench/devices/services');
export type Player = Device<Game>;

export const MANIFEST = '/torvessa/upd/version.json';

/** A real server for the running test, and devices that use all its services. */
export async function servicesWorld(env: Record<string, string> = {}) {
  const server = await testServer({ env });
  const world = new World<Game>(server, 'services');
  return {
    server,
    world,
    network: server.network,
    /** A named player with 10,000 coins, 21 s after his launch. */
    player: (name = 'Ada1', { storage, ...options }: DeviceOptions = {}) =>
      world.player(10_000, { ...options, storage: { zq_nick: { n: name }, ...storage } }),
    /** Lets a heartbeat go at once, and waits for what it brings. */
    heartbeat({ game }: Player) {
      game.PRES.t = -Infinity;
      game.presencePing();
      return world.pass(0);
    },
  };
}

/** The updater of an installed app. */
export const appOfBuild = (build: number) => ({
  apkVc: () => build,
  state: vi.fn(() => '{"p":"none"}'),
  store: vi.fn(),
  restart: vi.fn(),
  apply: vi.fn(),
});

export const tapGate = ({ game }: Player, button: Rect): boolean => game.gateTap(middleOf(button));

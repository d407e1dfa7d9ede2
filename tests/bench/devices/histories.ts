/** Random histories of one to three devices of one account, over a network that loses, doubles and delays. */
import { deepEqual, equal, ok } from 'node:assert/strict';
import fc from 'fast-check';
import { CARSHOP_ALL } from '../../../src/rules/carTables';
import { faultsInTurn, paidCredits } from '../histories';
import type { Fate } from '../network';
import type { TestServer } from '../server';
import { type Device, World } from './world';

/** So many that no spend is ever cut off at 0. */
const START_COINS = 100_000;
const LEVELS = 20;
/** A spend is named by its millisecond, so a clock that stood still would give one name to two. */
const ACT_SECONDS = 0.02;

/** What has really happened, whatever any device believes. */
interface Truth {
  coins: number;
  gifts: number;
  cars: Set<string>;
  levels: Set<number>;
}

interface Scene {
  world: World;
  device: Device;
  truth: Truth;
  /** From 1 to 900. */
  n: number;
}

function earn({ device, truth, n }: Scene): void {
  device.earn(n);
  truth.coins += n;
}

function spend({ device, truth, n }: Scene): void {
  device.spend(n);
  truth.coins -= n;
}

function gift({ world, device, truth, n }: Scene): Promise<void> {
  truth.gifts += n;
  return world.gift(device, n);
}

function getCar({ device, truth, n }: Scene): void {
  const car = CARSHOP_ALL[n % CARSHOP_ALL.length];
  device.getCar(car);
  truth.cars.add(car);
}

function winLevel({ device, truth, n }: Scene): void {
  device.game.markDone('sehir', n % LEVELS);
  truth.levels.add(n % LEVELS);
}

function reopen({ device }: Scene): void {
  device.game.gencEylem();
  device.close();
  device.launch();
}

/** Each act, and how likely it is. */
const ACTS: Record<string, [weight: number, act: (scene: Scene) => unknown]> = {
  earn: [8, earn],
  spend: [8, spend],
  gift: [6, gift],
  push: [16, ({ device }) => device.push()],
  wait: [14, ({ world, n }) => world.pass(n / 20)],
  release: [6, ({ world, n }) => world.release(n % Math.max(1, world.server.network.held))],
  kill: [4, ({ device }) => device.launch()],
  reopen: [4, reopen],
  race: [4, ({ device }) => device.game.go(device.game.onScreen('game') ? 'menu' : 'game')],
  car: [3, getCar],
  level: [3, winLevel],
  outage: [1, ({ world }) => world.server.restart()],
};

const steps = fc.array(
  fc.record({
    act: fc.oneof(...Object.entries(ACTS).map(([name, [weight]]) => ({ weight, arbitrary: fc.constant(name) }))),
    on: fc.nat(2),
    n: fc.integer({ min: 1, max: 900 }),
  }),
  { maxLength: 60, size: 'max' },
);

/** The network recovers, and each device in turn is opened once more. */
export async function comeToRest(world: World, devices: Device[]): Promise<void> {
  world.server.network.fate = () => 'pass';
  await world.release();
  for (const device of devices) device.close();
  for (const device of devices.length > 1 ? [...devices, ...devices] : devices) {
    device.launch();
    await world.pass(100);
    device.close();
    await world.pass(0);
  }
}

export const holdings = ({ game, money }: Device) => ({
  money,
  cars: Object.keys(game.CARS_OWN).sort(),
  levels: [...game.DONE.sehir].sort((a, b) => a - b),
});

async function check(world: World, devices: Device[], truth: Truth): Promise<void> {
  const [first] = devices;
  const money = Number((await world.askAs(first, 'GET', 'purchases')).money);
  const exact = truth.coins + truth.gifts;
  const expected = { money, cars: [...truth.cars].sort(), levels: [...truth.levels].sort((a, b) => a - b) };
  for (const device of devices) deepEqual(holdings(device), expected);
  equal(await paidCredits(world.server, first.game.CLOUD.uid), truth.gifts);
  // Where two devices play at once, the one that is refused gives up what it has earned since its last save.
  if (devices.length > 1) ok(money <= exact, `${money - exact} coins too many`);
  else deepEqual({ money, restarts: first.restarts }, { money: exact, restarts: 0 });
}

/** The property, for this many devices and this share of faults. */
export function histories(server: TestServer, count: number, faults = 0.2) {
  return fc.asyncProperty(steps, faultsInTurn(faults), async (history, fates) => {
    const { network } = server;
    const world = new World(server);
    const devices = [await world.player(START_COINS)];
    while (devices.length < count) devices.push(await world.secondDevice(devices[0]));
    const truth: Truth = { coins: START_COINS, gifts: 0, cars: new Set(['hatch']), levels: new Set() };

    const nextFate = fates();
    // The faults are not wasted on requests that move no coin.
    network.fate = ({ path }): Fate => (['save', 'load', 'purchases'].includes(path) ? nextFate() : 'pass');
    for (const { act, on, n } of history) {
      await ACTS[act][1]({ world, device: devices[on % count], truth, n });
      await world.pass(ACT_SECONDS);
    }
    await comeToRest(world, devices);
    network.requests.length = 0;
    await check(world, devices, truth);
  });
}

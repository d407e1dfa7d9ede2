/** Random histories of one to three devices of one account, over a network that loses, doubles and delays. */
import { deepEqual, equal, ok } from 'node:assert/strict';
import fc from 'fast-check';
import { MOST_COLLECTED } from '../../../server/coins/credits';
import { CARSHOP_ALL } from '../../../src/rules/carTables';
import { faultsInTurn, paidCredits } from '../histories';
import type { Exchange, Fate, Network } from '../network';
import type { TestServer } from '../server';
import { Books } from './books';
import { type Device, World } from './world';

/** So many that no spend is ever cut off at 0. */
const START_COINS = 1_000_000;
const LEVELS = 20;
/** What a car costs for each coin that an act's `n` stands for. */
const CAR_PRICE = 10;
/** A spend is named by its millisecond, so a clock that stood still would give one name to two. */
const ACT_SECONDS = 0.02;
/** The most of its storage that a browser loses with the battery, seconds. */
const LONGEST_LOSS = 31;
const DAY = 86_400_000;
const STAGES = 3;
/** Its parts can be changed without driving it, and take any figure. */
const SPARE_CAR = 'm2';

export interface Setting {
  devices: number;
  /** The share of requests that the network spoils. */
  faults?: number;
  /** The devices are played all at once, not one at a time. */
  atOnce?: boolean;
  /** The server keeps no sums, so that the devices must guess: then coins that were won may be lost, but none is made. */
  guessing?: boolean;
}

interface Scene {
  world: World;
  /** The one that acts. */
  device: Device;
  books: Books;
  /** What the network does to the next saves. */
  plan: Fate[];
  /** From 1 to 900. */
  n: number;
}

function earn({ device, books, n }: Scene): void {
  device.earn(n);
  books.note(device, { coins: n });
}

function spend({ device, books, n }: Scene): void {
  device.spend(n);
  books.note(device, { coins: -n });
}

function buyCar({ device, books, n }: Scene): void {
  const car = CARSHOP_ALL[n % CARSHOP_ALL.length];
  if (device.game.CARS_OWN[car]) return;
  device.getCar(car, n * CAR_PRICE);
  books.note(device, { coins: -n * CAR_PRICE, car });
}

/** Most devices buy the first stages, so they buy the same. */
function buyStage({ device, books, n }: Scene): void {
  const { LOAN } = device.game.vehicle;
  const stage = device.game.UOWN.motor + 1;
  if (LOAN || stage > STAGES) return;
  device.buyStage(n);
  books.note(device, { coins: -n, stage });
}

function wear({ device, books }: Scene): void {
  if (device.game.onLoan()) return;
  const wear = books.newWear();
  device.wear(wear);
  books.note(device, { coins: 0, wear });
}

function repair({ device, books, n }: Scene): void {
  const { dmg } = device.game.S;
  if (device.game.onLoan() || dmg === 0) return;
  device.repair(n);
  books.note(device, { coins: -n, repaired: dmg });
}

function paint({ world, device, books }: Scene): void {
  const colour = world.now;
  device.game.gemGarKaydi(SPARE_CAR).u.paint = colour;
  device.game.saveUpg();
  books.note(device, { coins: 0, paint: colour });
}

function winLevel({ device, books, n }: Scene): void {
  device.game.markDone('sehir', n % LEVELS);
  device.earn(n);
  books.note(device, { coins: n, level: n % LEVELS });
}

function gift({ world, device, books, n }: Scene): Promise<void> {
  books.gifts += n;
  return world.gift(device, n);
}

/** Coins that several saves have to collect. Once: the devices are at rest for no longer. */
async function manyGifts({ world, device, books, n }: Scene): Promise<void> {
  if (books.hadMany) return;
  books.hadMany = true;
  const amounts = Array.from({ length: 3 * MOST_COLLECTED }, (_, i) => (i % 2 ? n : -1));
  books.gifts += amounts.reduce((total, amount) => total + amount);
  await world.owe(device, amounts);
}

/** Begins a mission in a lent car, or ends it. All that is won and bought meanwhile belongs to the own profile. */
function mission({ device: { game } }: Scene): void {
  if (game.vehicle.LOAN) {
    game.returnCar();
    game.go('menu');
    game.cloudHizli();
  } else {
    game.lendCar('devriye');
    game.go('game');
  }
}

/** The player enters a transfer code of the account that the device has already. The server gives only ten a minute. */
async function enterOwnCode({ world, device }: Scene): Promise<void> {
  const profile = await world.profileOf(device);
  if (profile.token && !device.game.onScreen('game')) device.game.mergeOwnSave(profile);
}

/** The answer that brings a reward comes only after the next save, whose conflict has brought it already. */
async function lateReward(scene: Scene): Promise<void> {
  const { world, device, plan } = scene;
  await gift(scene);
  plan.push('hold answer', 'pass');
  await device.push();
  await world.pass(21);
  await device.push();
  await world.release();
}

function start(device: Device): void {
  device.launch();
  // A page that nobody has touched closes without a push.
  device.game.gencEylem();
}

function reopen({ device }: Scene): void {
  device.close();
  start(device);
}

function losePower({ device, books, n }: Scene): void {
  const seconds = n % LONGEST_LOSS;
  device.losePower(seconds);
  books.goBack(device, seconds);
  start(device);
}

/** The clock is set wrong, or right again, while the game runs. */
function setClock({ device, n }: Scene): void {
  device.clockError = n % 2 ? 0 : Math.round((n / 450 - 1) * DAY);
}

/** Each act, and how likely it is. */
const ACTS: Record<string, [weight: number, act: (scene: Scene) => unknown]> = {
  earn: [8, earn],
  spend: [8, spend],
  gift: [5, gift],
  gifts: [1, manyGifts],
  push: [14, ({ device }) => device.push()],
  wait: [14, ({ world, n }) => world.pass(n / 20)],
  release: [6, ({ world, n }) => world.release(n % Math.max(1, world.server.network.held))],
  kill: [3, ({ device }) => start(device)],
  reopen: [4, reopen],
  battery: [3, losePower],
  clock: [2, setClock],
  race: [4, ({ device }) => device.game.go(device.game.onScreen('game') ? 'menu' : 'game')],
  car: [3, buyCar],
  stage: [3, buyStage],
  level: [3, winLevel],
  wear: [5, wear],
  repair: [4, repair],
  paint: [4, paint],
  mission: [6, mission],
  late: [2, lateReward],
  code: [2, enterOwnCode],
  outage: [1, ({ world }) => world.server.restart()],
};
/** What a device that must guess is no match for. */
const BEYOND_GUESSING = ['battery', 'clock'];

const steps = fc.array(
  fc.record({
    act: fc.oneof(...Object.entries(ACTS).map(([name, [weight]]) => ({ weight, arbitrary: fc.constant(name) }))),
    /** Whether the player takes up another device for it; 0 and 1 keep the one in hand. */
    on: fc.nat(8),
    n: fc.integer({ min: 1, max: 900 }),
  }),
  { maxLength: 60, size: 'max' },
);

/** The network recovers, and each device in turn is opened once more. */
export async function comeToRest(world: World, devices: Device[], fate: Network['fate'] = () => 'pass') {
  world.server.network.fate = fate;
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
const choices = ({ game }: Device) => ({
  stage: game.UOWN.motor,
  wear: game.S.dmg,
  paint: game.GAR_ALL[SPARE_CAR]?.u.paint ?? 0,
});

async function check(world: World, devices: Device[], books: Books): Promise<void> {
  const [first] = devices;
  const money = Number((await world.askAs(first, 'GET', 'purchases')).money);
  const exact = books.holdings(START_COINS);
  const mayLose = !world.keepsSums && devices.length > 1;
  for (const device of devices) {
    const found = { ...holdings(device), ...choices(device) };
    // Without sums nobody knows which of two devices' choices came later.
    const guessed = { money, wear: found.wear, paint: found.paint };
    deepEqual(found, mayLose ? { ...exact, ...guessed } : exact);
  }
  ok(mayLose ? money <= exact.money : money === exact.money, `the server has ${money - exact.money} coins too many`);
  equal(await paidCredits(world.server, first.game.CLOUD.uid), books.gifts);
  deepEqual(books.unsent(), []);
}

/** Notes every save. The faults are not wasted on requests that move no coin. */
function watching(books: Books, plan: Fate[], nextFate: () => Fate) {
  return (request: Exchange): Fate => {
    books.watch(request);
    if (request.path === 'save' && plan.length) return plan.shift() ?? 'pass';
    return ['save', 'load', 'purchases'].includes(request.path) ? nextFate() : 'pass';
  };
}

/** The account's devices, all running, and past the time in which a flat battery would take the account itself. */
async function openDevices(world: World, count: number): Promise<Device[]> {
  const devices = [await world.player(START_COINS)];
  while (devices.length < count) devices.push(await world.secondDevice(devices[0]));
  await world.pass(LONGEST_LOSS);
  return devices;
}

/** The player puts one device away, and takes up the next. */
function changeHands(from: Device, to: Device): void {
  from.close();
  start(to);
}

/** The property that every coin, car and level is there in the end. */
export function histories(server: TestServer, { devices: count, faults = 0.2, atOnce, guessing }: Setting) {
  return fc.asyncProperty(steps, faultsInTurn(faults), async (history, fates) => {
    const { network } = server;
    network.fate = () => 'pass';
    const world = new World(server);
    world.keepsSums = !guessing;
    const devices = await openDevices(world, count);
    const [books, plan]: [Books, Fate[]] = [new Books(devices), []];
    network.fate = watching(books, plan, fates());

    let [device] = devices;
    if (!atOnce) for (const other of devices.slice(1)) other.close();
    await world.pass(0);
    for (const { act, on, n } of history) {
      if (guessing && BEYOND_GUESSING.includes(act)) continue;
      const next = on > 1 ? devices[on % count] : device;
      if (next !== device && !atOnce) changeHands(device, next);
      device = next;
      await ACTS[act][1]({ world, device, books, plan, n });
      await world.pass(ACT_SECONDS);
    }
    const calm = watching(books, [], () => 'pass');
    await comeToRest(world, devices, calm);
    await check(world, devices, books);
    // What the network does to a device's own saves never costs it a restart, as a code may.
    const codes = history.filter(({ act }) => act === 'code').length;
    if (count === 1 && !history.some(({ act }) => act === 'battery')) ok(device.restarts <= codes);
    network.requests.length = 0;
  });
}

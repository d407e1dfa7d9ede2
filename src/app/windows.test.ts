import { beforeEach, expect, test } from 'vitest';
import { AD_RET } from '../account/ads';
import { CLOUD } from '../account/state';
import { DYSND } from '../audio/state';
import { ML } from '../drive/loading';
import { MPR, newRace } from '../drive/netRace';
import { garage, VIEW } from '../garage/state';
import { league } from '../league/state';
import { loadGame } from '../load';
import { GATE } from '../online/state';
import { loadingWindow } from '../screens/raceLoading/screen';
import { go, navPush, navReset } from '../shell/navigation';
import { shell } from '../shell/state';
import { askBuy, purchaseWindow } from '../shop/buy/dialog';
import { SHOPF } from '../shop/cars/state';
import { asKartAc } from '../shop/showroom/motion';
import { ASEC } from '../shop/showroom/state';
import { vehicle } from '../vehicle/state';
import { zqBack } from './input/back';
import { opensInSteps } from './raceOpening';
import { loadScreenCode } from './screens';
import { isOpen, WINDOWS } from './windows';

loadGame();
await loadScreenCode();

const question = () => askBuy(() => {}, 1, '');
const damageQuestion = () => ({ car: vehicle.CAR, ...CLOUD, screen: shell.SCREEN, damage: 1 });

beforeEach(() => navReset('menu'));

test('each press of the back button closes one layer, by its own order and not by the drawing’s', () => {
  navPush('cars');
  asKartAc();
  SHOPF.panel = 'f';
  question();
  league.LIG_DAMAGE = damageQuestion();
  const layers = () => [league.LIG_DAMAGE, garage.BUY_CONF, SHOPF.panel, ASEC.kart, shell.SCREEN === 'cars'];
  for (let closed = 1; closed <= layers().length; closed++) {
    expect(zqBack()).toBe(true);
    expect(layers().map(Boolean)).toEqual(layers().map((_, layer) => layer >= closed));
  }
  expect(zqBack(), 'the menu hands it to the native shell').toBe(false);
});

test('a gate hands the back button to the native shell, once the warning that ranks above it is closed', () => {
  navPush('garage');
  league.LIG_DAMAGE = damageQuestion();
  GATE.kapi = true;
  expect([zqBack(), zqBack(), shell.SCREEN]).toEqual([true, false, 'garage']);
  GATE.kapi = false;
});

test('a gate that rises over a race which still opens hands it over too', () => {
  go('game');
  Object.assign(MPR, newRace(), { on: true });
  opensInSteps(() => {});
  expect(zqBack()).toBe(true);
  GATE.kapi = true;
  expect(zqBack()).toBe(false);
  GATE.kapi = MPR.on = false;
});

test('the back button ends the wait for an ad, and goes on to the screen', () => {
  navPush('garage');
  AD_RET.on = true;
  expect([zqBack(), AD_RET.on, shell.SCREEN]).toEqual([true, false, 'menu']);
});

test('a touch stops at the topmost window that lies over the screen on show', () => {
  const taker = () => WINDOWS.find((window) => isOpen(window) && window.tap?.({ x: 0, y: 0 }));
  question();
  expect(taker(), 'the question belongs to garage and car shop').toBe(undefined);
  navPush('garage');
  ML.on = true;
  expect(taker()).toBe(loadingWindow);
  ML.on = false;
  expect(taker()).toBe(purchaseWindow);
  garage.BUY_CONF = null;
});

test.each([
  ['the back button', zqBack],
  ['a reset', () => navReset('levels')],
  ['a race that begins', () => go('game')],
])('%s ends what the screen had begun', (_, leave) => {
  navPush('garage');
  VIEW.wheels = 2;
  leave();
  navReset('dyno');
  DYSND.on = 1;
  leave();
  expect([VIEW.wheels, DYSND.on]).toEqual([0, 0]);
});

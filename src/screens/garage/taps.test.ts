/*
 * Plays the garage through its tap handler: each test launches a player with given coins or stored
 * values, taps the middle of real layout rectangles, and checks money, ownership and view. Because
 * the rectangles come from the layout functions, most taps follow a moved button by themselves.
 * Tests that call relaunch() check what has been saved rather than what is in memory.
 */
import { expect, test, vi } from 'vitest';
import { GEMS } from '../../account/state';
import type { Rect } from '../../core/geometry';
import { middleOf } from '../../core/geometry';
import { GFX } from '../../garage/feedback';
import { answer, launchPlayer, relaunch, serverReplies, settle } from '../../garage/launch.fixture';
import { fixCost } from '../../garage/repairPrice';
import { grantSkin, skinEqNow } from '../../garage/skins';
import { garage, NEON, SKIN, VIEW } from '../../garage/state';
import { bodyVar } from '../../garage/variants';
import { setBalance } from '../../garage/wallet';
import { go, navBack, navPush } from '../../shell/navigation';
import { NAV, shell } from '../../shell/state';
import { getS } from '../../shell/storage';
import { BODY } from '../../vehicle/fitted';
import { S, UPG } from '../../vehicle/state';
import { ygPairRects } from './buttons';
import {
  SIDE_VIEW,
  TAB_CARS,
  YG,
  ygCarRects,
  ygGridRect,
  ygNeonRects,
  ygPaintSw,
  ygRects,
  ygTabRect,
  ygUpgPairLx,
} from './layout';
import { fixBtnRects } from './repairCard';
import { garageScreen } from './screen';
import { garageTapY } from './taps';

vi.mock('../../shell/rehearse', () => ({ rehearse: () => [].values(), drawPart() {} }));

const tap = (r: Rect): void => garageTapY(middleOf(r));
const openTab = (index: number): void => tap(ygTabRect(index));
const selectMotor = (): void => tap(ygGridRect(0, 10));

test.each([
  ['r34', 'r34', 340],
  ['leon', 'leon_ks_a', 370],
])('on %s the skin just bought stays on show, and a second tap buys no other', async (car, skin, gemsLeft) => {
  launchPlayer(0, { zq_car: car, zq_gems: 500 });
  const requests = serverReplies({ ok: true, gems: gemsLeft });
  openTab(1);
  tap(ygCarRects().left);
  for (let i = 0; i < 2; i++) {
    tap(ygCarRects().act);
    await settle();
  }
  // One request for two taps: the second finds the skin owned. The price is what the balance lost,
  // 160 gems in the first row and 130 in the second.
  expect(requests).toEqual([{ skin, skinv: 2, gem: 500 - gemsLeft }]);
  expect([skinEqNow(), SKIN.eq[car], GEMS.bal]).toEqual([skin, skin, gemsLeft]);
});

test('browsing changes nothing but the view, and stops at the ends', () => {
  launchPlayer(0);
  openTab(2);
  tap(ygCarRects().prev);
  expect(VIEW.wheels).toBe(0);
  // Twenty steps are more than there are rims, so the view halts at the last index, 14, while the
  // fitted rim stays 0.
  for (let i = 0; i < 20; i++) tap(ygCarRects().next);
  expect([bodyVar('wheels'), BODY.wheels.eq]).toEqual([14, 0]);
  // Entering the tab anew puts the view back on the fitted rim.
  openTab(2);
  expect(bodyVar('wheels')).toBe(0);
});

test('when coins fall short, only the gem half asks; the coin half tells what is missing', () => {
  launchPlayer(150);
  selectMotor();
  const { gem, coin } = ygPairRects(ygRects().act, ygUpgPairLx());
  // Four units left of the coin half lies outside it, and a tap there must stay silent.
  garageTapY({ x: coin.x - 4, y: coin.y + 20 });
  expect(GFX.toast).toBeNull();
  tap(coin);
  // The first level costs 600, so 150 coins leave 450 missing.
  expect([GFX.toast?.msg, garage.BUY_CONF]).toEqual(['🪙 450 eksik', null]);
  tap(gem);
  expect(garage.BUY_CONF).toMatchObject({ price: 600, meta: { kind: 'upg', id: 'motor', lvl: 1 } });
});

test('the level bar fits any owned level and no other; a tap on the car clears the selection', () => {
  launchPlayer(0, { zq_gar: { hatch: { u: {}, o: { motor: 2 } } } });
  selectMotor();
  // The two taps land at 94 and 146 from the panel's edge, on levels 2 and 3. Only 2 is owned, so
  // the later tap on 3 must not replace it.
  for (const level of [2, 3]) garageTapY({ x: YG.px + 52 * level - 10, y: 436 });
  relaunch();
  expect(UPG.motor).toBe(2);
  selectMotor();
  tap(SIDE_VIEW);
  expect(garage.GARAGE_SEL).toBeNull();
});

// The price is 6800. At exactly that sum the purchase goes through and leaves 0; one coin less
// leaves the money alone and opens the dialog.
test.each([
  [6800, 0, 1, false],
  [6799, 6799, 0, true],
])('with %i coins the underglow is bought at once, or the dialog offers gems', (coins, left, owned, asks) => {
  launchPlayer(coins);
  openTab(3);
  tap(ygPairRects(ygNeonRects().act).gem);
  expect([garage.MONEY, NEON.own, garage.BUY_CONF !== null]).toEqual([left, owned, asks]);
});

test('paint is free, but locked under a skin', () => {
  launchPlayer(0);
  openTab(3);
  garageTapY(ygPaintSw(9));
  grantSkin('hatch');
  garageTapY(ygPaintSw(2));
  relaunch();
  expect(UPG.paint).toBe(9);
});

test('a repair is paid once, and only when the coins suffice', () => {
  launchPlayer(0);
  // fixBtnRects() measures the ad button's text, so even a test that draws nothing needs a context
  // with measureText().
  shell.ctx = Object.create({ save() {}, restore() {}, measureText: () => ({ width: 80 }) });
  Object.assign(S, { dmg: 0.6, pistonBroken: true });
  const { para } = fixBtnRects();
  const cost = fixCost();
  tap(para);
  expect([garage.MONEY, S.pistonBroken, GFX.toast]).toEqual([0, true, null]);
  // Enough for two repairs, so the one cost left over shows that the second tap was turned away
  // for want of damage, not of coins.
  setBalance(2 * cost);
  tap(para);
  tap(para);
  expect([getS('zq_money'), S.dmg]).toEqual([cost, 0]);
});

test('going to and fro between shop and garage leaves one step back to the menu', () => {
  launchPlayer(0);
  go('menu');
  navPush('cars');
  // Each round would leave a "cars" entry behind if the way back to the shop did not take it off;
  // after two rounds a single step back must still reach the menu.
  for (let i = 0; i < 2; i++) {
    navPush('garage');
    tap(TAB_CARS);
  }
  navBack();
  expect([shell.SCREEN, NAV]).toEqual(['menu', []]);
});

test.each([
  ['led to the garage', () => garageScreen.enter?.()],
  ['refused a purchase', () => answer('cancel')],
])('the second half of a double tap that %s pays for no repair', (_, firstHalf) => {
  // Far more than a repair costs, so an unchanged balance means that the tap was ignored.
  launchPlayer(50_000);
  shell.ctx = Object.create({ save() {}, restore() {}, measureText: () => ({ width: 80 }) });
  S.dmg = 0.6;
  selectMotor();
  tap(ygRects().act);
  firstHalf();
  tap(fixBtnRects().para);
  expect([garage.MONEY, S.dmg]).toEqual([50_000, 0.6]);
  // The block is brief: 400 ms later the same tap repairs.
  vi.advanceTimersByTime(400);
  tap(fixBtnRects().para);
  expect(S.dmg).toBe(0);
});

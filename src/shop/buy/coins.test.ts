/*
 * Plays purchases through the dialog and compares money, fitted parts and dialog state afterwards.
 * launchPlayer sets up a balance and saved values, upgAct or bodyAct opens the dialog, and answer
 * or buyConfirmTap responds to it. Where relaunch follows, the figures must have come through the
 * save. Several tests expect no purchase, so there an unchanged balance is the point.
 */
import { expect, test, vi } from 'vitest';
import { GEMS } from '../../account/state';
import { middleOf } from '../../core/geometry';
import { setCar } from '../../garage/activeCar';
import { GFX } from '../../garage/feedback';
import { answer, launchPlayer, relaunch, serverReplies } from '../../garage/launch.fixture';
import { bodyPart, upgCost, upgradePart } from '../../garage/levels';
import { bodyImgAdi } from '../../garage/parts';
import { garEkAl } from '../../garage/reconcile';
import { garage, SKIN, VIEW } from '../../garage/state';
import { garOnizlemeBitir } from '../../garage/variants';
import { setBalance } from '../../garage/wallet';
import { img } from '../../shell/images';
import { BODY } from '../../vehicle/fitted';
import { myZQR } from '../../vehicle/rating';
import { UPG } from '../../vehicle/state';
import { buyConfirmTap, confirmRects, gemAllOk } from './dialog';
import { bodyAct, buyBody, equipUpgrade, removeUpgrade, upgAct } from './parts';
import { gemNeedFor } from './price';

const motor = upgradePart('motor')!;
const kit = bodyPart('kit')!;

function buyStage(): void {
  upgAct(motor);
  answer('coin');
}

test('stages are paid once, refitted for free, and belong to their car', () => {
  launchPlayer(5000);
  expect(myZQR()).toBe(370);
  for (let i = 0; i < 4; i++) buyStage();
  // Three stages cost 4600 together; the fourth attempt leaves the motor at 3.
  expect([garage.MONEY, UPG.motor, myZQR()]).toEqual([400, 3, 450]);
  removeUpgrade(motor);
  expect(GFX.toast?.msg).toBe('DÜŞÜRÜLDÜ: MOTOR — STAGE 2');
  equipUpgrade(motor);
  // Fitting once more at the highest owned stage must neither raise it nor cost anything.
  equipUpgrade(motor);
  setCar('m2');
  expect([UPG.motor, upgCost(motor)]).toEqual([0, 4700]);
  relaunch();
  // UPG follows the active car, so the first car has to be active again before its stage is read.
  setCar('hatch');
  expect([garage.MONEY, UPG.motor]).toEqual([400, 3]);
});

test('the dialog splits a price, and only its inactive buttons leave it open', () => {
  launchPlayer(1800, { zq_gems: 2, zq_gar: { hatch: { u: { motor: 2 } } } });
  upgAct(motor);
  // The price is 2600: with 1800 coins, the missing 800 take one gem, but two gems cannot pay for
  // all of it. With 200 coins, 2400 are missing and take three.
  expect([gemNeedFor(2600).need, gemAllOk()]).toEqual([1, false]);
  setBalance(200);
  answer('allGems');
  buyConfirmTap({ x: 620, y: 345 });
  GEMS.bal = 3;
  expect([gemNeedFor(2600).need, gemAllOk()]).toEqual([3, true]);
  buyConfirmTap({ x: 300, y: 200 });
  expect([garage.BUY_CONF, garage.MONEY]).toEqual([null, 200]);
});

test('the second half of a double tap buys nothing', () => {
  launchPlayer(5000);
  upgAct(motor);
  // Just after opening, a tap in the middle of the coin button is still ignored, and the dialog
  // stays open at its price.
  vi.advanceTimersByTime(390);
  buyConfirmTap(middleOf(confirmRects().coin));
  expect([garage.MONEY, garage.BUY_CONF?.price]).toEqual([5000, 600]);
});

test.each([
  ['another car', () => setCar('m2')],
  ['the stage owned meanwhile', () => garEkAl({ hatch: { o: { motor: 1 } } })],
])('a dialog left open closes without buying after %s', (_, change) => {
  for (const button of ['coin', 'gem'] as const) {
    launchPlayer(9000, { zq_gems: 9 });
    // Recording starts before the dialog opens, so the empty list at the end shows that the gem
    // button sent no request either.
    const requests = serverReplies();
    upgAct(motor);
    // The change has to fall between opening and answering, since the dialog's conditions held
    // when it opened.
    change();
    answer(button);
    expect([garage.MONEY, UPG.motor, garage.BUY_CONF, requests]).toEqual([9000, 0, null, []]);
  }
});

test('the kit that was asked for is bought, although its preview has ended, and it takes the skin off', () => {
  launchPlayer(5000, { zq_skin: { own: { hatch: 1 }, eq: { hatch: 'hatch' } } });
  VIEW.kit = 2;
  bodyAct(kit);
  // Ending the preview before the answer shows that the dialog remembers kit 2 by itself: 2200
  // coins go, and kit 2 is fitted.
  garOnizlemeBitir();
  answer('coin');
  relaunch();
  expect([garage.MONEY, BODY.kit, SKIN.eq]).toEqual([2800, { eq: 2, own: [0, 2] }, {}]);
});

test('a kit whose picture is missing is not sold', () => {
  launchPlayer(5000);
  img(bodyImgAdi(kit, 3)).failed = true;
  VIEW.kit = 3;
  bodyAct(kit);
  // Buying is also called directly, so the refusal must hold without the dialog.
  buyBody(kit);
  expect([garage.BUY_CONF, garage.MONEY]).toEqual([null, 5000]);
  expect(GFX.toast?.msg).toContain('görseli cihazında yok');
});

/** Spending what was earned. Every errand begins and ends on the menu. */
import type { Sitting } from './sitting';

const IN_SHOWROOM = "SCREEN === 'cars' && !GYK.kat";
const TAB = { parts: 0, kits: 1, rims: 2, paint: 3 };
const RED = 5;
const SECOND_CAR = 'golf';

async function enterShowroom(player: Sitting): Promise<void> {
  await player.press('MENU_GARAGE', IN_SHOWROOM);
  await player.watch(1);
}

/**
 * The parts tab is pressed each time, so that an errand does not depend on the tab that was open
 * before.
 */
async function enterGarage(player: Sitting): Promise<void> {
  await enterShowroom(player);
  await player.press('TAB_MECH', "SCREEN === 'garage'");
  await player.press(`ygTabRect(${TAB.parts})`);
}

/**
 * From the garage the way back takes two presses of `GARAGE_BACK`, by way of the showroom; from
 * the showroom it takes one. Both kinds of errand can therefore end here.
 */
async function leave(player: Sitting): Promise<void> {
  if (await player.sees("SCREEN === 'garage'")) await player.press('GARAGE_BACK', IN_SHOWROOM);
  await player.press('GARAGE_BACK', "SCREEN === 'menu'");
}

/** Presses a buy button, and the coins in its dialog if one comes. */
async function buy(player: Sitting, what: string, button: string, owned: string): Promise<void> {
  await player.note(`offer of ${what}`);
  await player.press(button);
  if (await player.sees('BUY_CONF !== null')) {
    await player.picture(`dialog of ${what}`);
    await player.press('confirmRects().coin');
  }
  // This condition alone proves the purchase, with or without a dialog; if it does not come true
  // within about 30 s of play, the run ends as a dead end.
  await player.until(owned);
  await player.note(`bought ${what}`);
}

async function measurePower(player: Sitting): Promise<void> {
  await player.press('DYNO_BTN', "SCREEN === 'dyno'");
  // `press` lets 0.7 s pass before it looks at the outcome, so the measurement must still be
  // running by then.
  await player.press('dyL().tests[0]', 'DY.phase === RUNNING');
  await player.watch(2);
  await player.picture('dynamometer running');
  await player.until('DY.phase === FINISHED');
  await player.note('dynamometer', await player.sees<string>('dynoResult()'));
  await player.press('dyL().back', "SCREEN === 'garage'");
}

/**
 * Moves one variant on from the one shown, and takes it as bought once the part on the car equals
 * the one on view.
 */
async function buyVariant(player: Sitting, what: string, tab: number): Promise<void> {
  await player.press(`ygTabRect(${tab})`);
  await player.press('ygCarRects().next');
  await buy(player, what, 'ygCarRects().act', 'partEq(bodyPart(GARAGE_SEL), VIEW[GARAGE_SEL])');
}

async function tuneGearbox(player: Sitting): Promise<void> {
  await player.press('TUNE_BTN', "SCREEN === 'geartune'");
  await player.press('gtLayout().rows[1].plus', 'gearTuned()');
  await player.note('gearbox tuned');
  await player.press('gtLayout().back', "SCREEN === 'garage'");
}

export async function improveCar(player: Sitting): Promise<void> {
  await enterGarage(player);
  await player.note('garage');
  await measurePower(player);
  await player.press('ygGridRect(0, airkMechCnt(mechList().length))');
  await buy(player, 'an engine stage', 'ygRects().act', 'UPG.motor > 0');
  await measurePower(player);
  await buyVariant(player, 'a kit', TAB.kits);
  await buyVariant(player, 'rims', TAB.rims);
  await player.press(`ygTabRect(${TAB.paint})`);
  await player.press(`ygPaintSw(${RED})`, `UPG.paint === ${RED}`);
  await player.note('painted');
  await tuneGearbox(player);
  await leave(player);
}

/**
 * Called from the menu between two levels, when the damage is 0.25 or more; it has to bring the
 * damage to exactly 0.
 */
export async function repairEngine(player: Sitting): Promise<void> {
  await enterGarage(player);
  await buy(player, 'a repair', 'fixBtnRects().para', 'S.dmg === 0');
  await leave(player);
}

export async function buySecondCar(player: Sitting): Promise<void> {
  await enterShowroom(player);
  await player.note('showroom');
  // A signed distance along the visible cars: with the selection at 1 and the wanted car at 4 it
  // is 3, which makes three presses of `asOk(1)`; from 6 it is -2, which makes two of `asOk(-1)`.
  const away = `shopVisKeys().indexOf('${SECOND_CAR}') - shopVisKeys().indexOf(SHOP.sel)`;
  for (let left = await player.sees<number>(away); left !== 0; left -= Math.sign(left)) {
    await player.press(`asOk(${Math.sign(left)})`);
  }
  await buy(player, 'a second car', 'shopBtn()', `CAR === '${SECOND_CAR}'`);
  await leave(player);
}

export async function buyAirSuspension(player: Sitting): Promise<void> {
  await enterGarage(player);
  await player.press('airkMechRect(mechList().length)');
  await buy(player, 'air suspension', 'ygRects().act', 'airkOwned()');
  await leave(player);
}

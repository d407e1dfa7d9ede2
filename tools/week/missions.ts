/** The day's mission, from the menu's card to the coins, and once more with an ad. */
import type { MissionKind } from '../../src/rules/wire/missions';
import type { Player } from './world';

/** How each is begun, its result, and the button of its card. */
const WAYS: Record<MissionKind, { begin: string; ended: string; back: string }> = {
  polis: { begin: 'gorevGeo().sevB[0]', ended: "MSN.ph === 'result'", back: 'msnCardBtn(0)' },
  konteyner: { begin: 'gorevGeo().tek', ended: "MSN3.ph === 'result'", back: 'msn3CardBtn(0)' },
  kargo: { begin: 'gorevGeo().sevB[0]', ended: "KU.ph === 'sonuc'", back: "kuBtn('kart')" },
};
const MOST_ATTEMPTS = 4;

/**
 * Does nothing when no scene is on, or when it has not got past 2 on its own clock. `attempt` then
 * waits for the result anyway, so the scene may also play to its end.
 */
async function skipScene(player: Player): Promise<void> {
  if (await player.sees("MSN.on && MSN.ph === 'cine' && MSN.ct > 2")) await player.press('msnCineSkipRect()');
}

/**
 * Starts from the mission's card and ends on the result screen, which stays up for the caller.
 * Tells whether there was a reward.
 */
async function attempt(player: Player, mission: MissionKind): Promise<boolean> {
  const { begin, ended, back } = WAYS[mission];
  await player.press(begin, "SCREEN === 'game' && !ML.on");
  await player.note(`${mission} begins`);
  // The drive also stops at a scene, which comes before the result. That is why `ended` is awaited
  // once more below.
  await player.drive(mission, `${ended} || MSN.ph === 'cine'`);
  await player.letGo();
  await player.note(`${mission} decided`);
  await skipScene(player);
  await player.until(ended);
  await player.watch(1);
  await player.note(`${mission} over`);
  await player.press(back, "SCREEN === 'gorev' && GOREV.sonuc?.durum === 'tamam'");
  const reward = await player.sees<number>('GOREV.sonuc.y.odul');
  // Announced before the purse settles, so that the change has its reason. A lost mission
  // announces 0.
  player.expect(reward);
  await player.settled();
  await player.note(`result of ${mission}`, reward ? 'won' : 'lost');
  return reward > 0;
}

async function doubleByAd(player: Player): Promise<void> {
  // The plain reward was already expected in `attempt`, so this is what the ad adds: with a reward
  // of 1000 and a factor of 3, another 2000.
  const reward = await player.sees<number>('GOREV.sonuc.y.odul * (GOREV.sonuc.y.carpan - 1)');
  await player.watch(2);
  await player.press('gorevSonucGeo().sag');
  await player.note('an ad');
  player.expect(reward);
  await player.watch(8);
  await player.settled();
  await player.note('reward multiplied');
}

export async function playMission(player: Player): Promise<void> {
  await player.press('MENU_GOREV', "SCREEN === 'gorev' && GOREV.d !== null");
  const mission = await player.sees<MissionKind>('GOREV.d.gorev');
  await player.note(`mission of the day`, mission);
  // The attempt is made in the condition, and the body runs after a loss. It clears the result so
  // that the card can be pressed again; the fourth loss throws instead.
  for (let tried = 1; !(await attempt(player, mission)); tried++) {
    if (tried === MOST_ATTEMPTS) throw new Error(`${mission} cannot be won`);
    await player.press('gorevSonucGeo().devam', 'GOREV.sonuc === null');
  }
  // Needs the result still on the screen, so it comes before the button that closes it.
  await doubleByAd(player);
  await player.press('gorevSonucGeo().devam', 'GOREV.sonuc === null');
  await player.press('gorevGeo().back', "SCREEN === 'menu'");
}

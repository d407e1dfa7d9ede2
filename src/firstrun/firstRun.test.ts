/*
 * Plays the first run from the outside: the tutorial in a lent car, the choice of the first car,
 * and the training lessons with their hint and skip button. The tests act on the shared game state
 * and let time pass frame by frame through play, which drives onbTick and physics, or through roll
 * for the training. State lives in modules and in localStorage, so before each test the storage is
 * emptied and the game loaded anew. Calling relaunch within a test stands for closing and
 * reopening the game with the storage kept.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { startFreeRide } from '../career/free/freeDrive';
import { RGI, rgiTick } from '../career/run/reverseHint';
import { PROG } from '../career/state';
import { enter, FRAME, roll } from '../career/testKit';
import { middleOf } from '../core/geometry';
import { LNS } from '../drive/lanes';
import { career } from '../drive/level';
import { weather } from '../drive/weather/state';
import { saveDmg } from '../garage/damageStore';
import { CARS_OWN, DMGS, garage } from '../garage/state';
import { setBalance } from '../garage/wallet';
import { loadGame } from '../load';
import { trySetGear } from '../physics/controls/gearChange';
import { grabPedal, keyboardPedals, springPedals } from '../physics/controls/pedals';
import { towOffered, tryStart } from '../physics/ignition';
import { physics } from '../physics/physics';
import { go, navBack } from '../shell/navigation';
import { ACILIS_YUK, keys, pointerMap, shell } from '../shell/state';
import { putS } from '../shell/storage';
import { showToast, TOAST } from '../shell/toast';
import { PED_Y } from '../vehicle/controlLayout';
import { kmh } from '../vehicle/motion';
import { S, vehicle } from '../vehicle/state';
import { onbTick } from './decision';
import { onbFlag, onbSet, starterPending } from './flags';
import { STARTER_BTN, starterCard, starterKeys, starterParaGaranti, starterTap } from './pickers/starter';
import { firstrun, ONB } from './state';
import { retryBtn, skipBtnOn, skipTraining } from './training/shortcuts';
import { onbFrozen, onbSkip, onbStart } from './tutorial/lesson';
import { LAST, LAUNCH, SUB } from './tutorial/steps';

/** Frames of the race as the main loop runs them, with the pedals held where `pedals` puts them. */
function play(seconds: number, pedals: (t: number) => Partial<typeof S> = () => ({})): void {
  // At least one frame runs, so play(0) means a single frame.
  for (let frame = 0; frame < Math.max(1, Math.round(seconds / FRAME)); frame++) {
    S.time += FRAME;
    onbTick(FRAME);
    // onbTick may have left the race in this very frame; pedals and physics belong to the game
    // screen.
    if (shell.SCREEN !== 'game') continue;
    springPedals(FRAME);
    // Set after the springs have acted, so a held pedal keeps its value for this frame's physics.
    // A pedal that is not named goes on springing back.
    Object.assign(S, pedals(frame * FRAME));
    // While the lesson holds time still the physics is skipped, but S.time and onbTick carry on.
    if (!onbFrozen()) physics(FRAME);
  }
}

const clutchDown = () => ({ clutch: 1 });

/**
 * Leads through the first steps up to the launch: wait, start the engine, hold the clutch, put in
 * first. The order matters, as the gear goes in with the clutch already down.
 */
function driveToLaunch(): void {
  play(1);
  tryStart();
  play(6, clutchDown);
  trySetGear('1');
  play(0.1, clutchDown);
}

function stallWithFinger(): void {
  // The finger takes hold before the engine dies, so the test can see whether the throttle
  // survives the new start of the launch.
  grabPedal('gas', PED_Y + 40, 1);
  S.running = false;
}

function relaunch(): void {
  // A real start finds these flags down. They live in modules and would otherwise carry over from
  // the session before.
  ONB.on = firstrun.SECICI_OTURUMU = firstrun.TEKRAR_OTURUMU = false;
  loadGame();
  go('menu');
}

// The storage has to be cleared before relaunch, which loads the game from it.
beforeEach(() => {
  localStorage.clear();
  pointerMap.clear();
  putS('zq_nick', { n: 'PILOT' });
  relaunch();
});

describe('the first run', () => {
  it('leads from the tutorial to the first car, and offers neither twice', () => {
    play(0);
    expect([ONB.on, shell.SCREEN, vehicle.CAR]).toEqual([true, 'game', 'evo8']);
    onbSkip();
    expect([shell.SCREEN, starterPending()]).toEqual(['starter', true]);
    // Going back without choosing counts as an answer: the offer is no longer pending and does not
    // return after a new start.
    navBack();
    play(0.1);
    expect([shell.SCREEN, starterPending()]).toEqual(['menu', false]);
    relaunch();
    play(0.1);
    expect(shell.SCREEN).toBe('menu');
  });

  it('waits for the loading screen, and leaves a player with a history alone', () => {
    ACILIS_YUK.on = true;
    play(0.1);
    ACILIS_YUK.on = false;
    // Progress in the city marks a player who is not new: the tutorial stays off, and its flag is
    // set all the same so that it is not considered again.
    PROG.sehir = 1;
    play(0.1);
    expect([ONB.on, shell.SCREEN, onbFlag('zq_onb')]).toEqual([false, 'menu', true]);
  });

  it('sells the first car for money that is always there, and stores the purchase at once', () => {
    onbSet('zq_onbt');
    play(0);
    expect(starterKeys()).toEqual(['sahin', 'hatch', 'golf']);
    setBalance(14_999);
    // Tops the 14,999 up to 25,000. The tap that follows comes before a card has been chosen, so
    // screen and money must stay as they are.
    starterParaGaranti();
    starterTap(middleOf(STARTER_BTN));
    expect([shell.SCREEN, garage.MONEY]).toEqual(['starter', 25_000]);
    showToast('ilk aracını seç');
    // The third of three cards is the golf. Buying it takes 20,000, which leaves the 5000 expected
    // after the new start.
    starterTap(middleOf(starterCard(2, 3)));
    starterTap(middleOf(STARTER_BTN));
    expect([shell.SCREEN, TOAST.ttl]).toEqual(['shiftsel', 0]);
    relaunch();
    // Called again to show that a player who owns a car gets no second top-up.
    starterParaGaranti();
    expect([vehicle.CAR, garage.MONEY, Object.keys(CARS_OWN)]).toEqual(['golf', 5000, ['golf']]);
  });
});

describe('the tutorial', () => {
  it('holds time still in the launch until the clutch is down', () => {
    driveToLaunch();
    // Ten seconds of gas with the clutch let go would stall a car in gear; as time is held, the
    // engine must still run at sub-step 0.
    play(10, () => ({ gas: 0.3 }));
    expect([ONB.step, ONB.sub, S.running, onbFrozen()]).toEqual([LAUNCH, 0, true, true]);
    play(0.1, clutchDown);
    expect(onbFrozen()).toBe(false);
  });

  it('takes place by day, whatever the toss for night says', () => {
    // The low value applies to the one frame in which the tutorial starts, and is taken back
    // before the check so that a failure cannot leak it into other tests.
    const chance = vi.spyOn(Math, 'random').mockReturnValue(0.1);
    play(0);
    chance.mockRestore();
    expect([ONB.on, weather.NIGHT]).toEqual([true, false]);
  });

  it('pulls away when driven as told', () => {
    driveToLaunch();
    play(3, () => ({ clutch: 1, gas: 0.35 }));
    expect(ONB.sub).toBe(SUB.findBite);
    // The pedal comes up from 1 by 1.2 a second and stops at 0.7 after 0.25 s, where the clutch
    // begins to bite.
    play(0.7, (t) => ({ gas: 0.35, clutch: Math.max(0.7, 1 - 1.2 * t) }));
    expect(kmh()).toBeGreaterThan(3);
    expect(ONB.fix).toBe('');
    play(0.8, () => ({ gas: 0.35, clutch: 0.7 }));
    expect(ONB.ok).toBeGreaterThan(0);
  });

  it('is finished by keys alone, without a stall, and blames no gear change that it has asked for', () => {
    const said = new Set<string>();
    const hold = (...held: string[]) => {
      // Sets all three keys each time, so keys that are not named are let go.
      for (const key of 'asd') keys[key] = held.includes(key);
    };
    // What a player would do in each step, found by ONB.step. Within a step the entry looks at the
    // state again in every frame, for example clutch first and then second gear.
    const exercises = [
      () => S.running || S.cranking > 0 || tryStart(),
      () => hold('a'),
      () => trySetGear('1'),
      () => (ONB.held ? hold('a') : ONB.sub === SUB.throttle ? hold('a', 'd') : hold('d')),
      () => (S.gear === '2' ? hold('d') : S.clutch < 1 ? hold('a') : trySetGear('2')),
      () => hold('d'),
      () => hold('a', 's'),
    ];
    // One frame to start the tutorial; without it ONB.on would be false and the loop would not run
    // at all.
    play(0);
    // The limit of 60 s makes a lesson that gets stuck fail at the checks below instead of looping
    // for ever.
    for (let frames = 0; ONB.on && frames < 60 / FRAME; frames++) {
      // While the lesson pauses or praises, the keys stay as they were.
      if (ONB.wait <= 0 && ONB.ok <= 0) exercises[ONB.step]();
      keyboardPedals(FRAME);
      play(0);
      // Messages replace one another, so each frame's text is collected for the check at the end.
      said.add(S.msg);
    }
    hold();
    expect(TOAST.note).toContain('Öğretici tamam');
    expect([...said].join()).not.toMatch(/ERKEN|STOP|durdu/);
  });

  it('lends a car that takes no harm, however long it is held in the red', () => {
    const said = new Set<string>();
    play(1);
    tryStart();
    play(1.3);
    // Jumps straight to the launch, as what matters here is a minute of high revs and not the way
    // there.
    ONB.step = LAUNCH;
    play(60, () => {
      said.add(S.msg);
      // Forces at least 7000 rpm in every frame, whatever physics made of the engine in the frame
      // before.
      return { clutch: 1, gas: 1, rpm: Math.max(S.rpm, 7000) };
    });
    expect([S.running, S.dmg, towOffered()]).toEqual([true, 0, false]);
    expect([...said].join()).not.toMatch(/KAYNIYOR|HARARET|ISINIYOR/);
  });

  // Each row holds the name of a mistake, the act itself, what is looked at afterwards and the
  // value it must have. Neutral and reverse lead back to the step before the launch; the other two
  // are put right within it.
  it.each<[string, () => void, () => unknown, unknown]>([
    ['a brake that was left on', () => Object.assign(S, { brake: 0.3 }), () => S.brake, 0],
    ['neutral', () => trySetGear('N'), () => ONB.step, LAUNCH - 1],
    ['reverse', () => trySetGear('R'), () => ONB.step, LAUNCH - 1],
    ['a stall, through which a still finger holds the throttle', stallWithFinger, () => S.gas > 0, true],
  ])('does not leave a player alone in the launch with %s', (_, err, outcome, expected) => {
    driveToLaunch();
    play(2, clutchDown);
    err();
    play(0.1, clutchDown);
    expect(outcome()).toBe(expected);
  });

  it('counts a stop in which the engine has stalled before', () => {
    driveToLaunch();
    play(2, clutchDown);
    // Jumps to the last step in second gear at a low speed, so that braking with the clutch up is
    // sure to stall the engine.
    Object.assign(ONB, { step: LAST, held: false });
    Object.assign(S, { gear: '2', speed: 6 });
    play(4, () => ({ clutch: 0, brake: 0.8 }));
    // The second value is false when the tutorial is over or still at its last step; it would be
    // true if the stall had thrown the player back.
    expect([S.running, ONB.on && ONB.step < LAST]).toEqual([false, false]);
  });

  it('starts the engine although the lever has been played with', () => {
    play(1);
    // Third gear is in before the engine has ever run, and the start must work in spite of it.
    trySetGear('3');
    play(0.1);
    tryStart();
    play(2);
    expect(S.running).toBe(true);
  });

  it('explains a stall and starts the launch again, once', () => {
    driveToLaunch();
    play(2, clutchDown);
    // With no pedal held the clutch springs up by itself, and that stalls the engine.
    play(2);
    expect(S.msg).toBe('Motor durdu — debriyajı biraz hızlı bıraktın. Kalkışı tekrar deneyelim.');
    expect([ONB.step, S.running, S.gear, onbFrozen()]).toEqual([LAUNCH, true, '1', true]);
    // Nobody is to blame for an engine that was switched off.
    play(2, clutchDown);
    // The engine is running again by now, so the same call switches it off, and the message must
    // not speak of a stall.
    tryStart();
    play(0.1, clutchDown);
    expect(S.msg).toBe('Kontak kapatıldı · Kalkışı tekrar deneyelim.');
  });

  it('suggests skipping after 30 s without progress, until the next step', () => {
    play(1);
    tryStart();
    play(30);
    expect([ONB.step, ONB.atlaGor]).toEqual([1, false]);
    // Four seconds more take the wait past the limit, with a margin for the step's own beginning.
    play(4);
    expect(ONB.atlaGor).toBe(true);
    play(1.2, clutchDown);
    expect(ONB.atlaGor).toBe(false);
  });

  it('keeps the road empty after the quick retry', () => {
    play(1);
    // A free ride brings traffic, and the next line adds rain; a single frame of the tutorial has
    // to clear both away.
    startFreeRide();
    weather.RAINY = true;
    play(0);
    expect([LNS.on, weather.RAINY]).toEqual([false, false]);
  });

  it('keeps the damage of the own car and of the lent one apart', () => {
    const ownCar = vehicle.CAR;
    Object.assign(S, { dmg: 1, blockCracked: true });
    onbStart(true);
    expect([S.dmg, S.blockCracked]).toEqual([0, false]);
    S.dmg = 0.3;
    // Saved in the middle of the tutorial, the lent car's damage must not reach the store, hence
    // the check that evo8 has no entry.
    saveDmg();
    onbSkip();
    expect([shell.SCREEN, vehicle.CAR, S.dmg, S.blockCracked]).toEqual(['menu', ownCar, 1, true]);
    expect(DMGS.evo8).toBeUndefined();
  });
});

describe('the training', () => {
  // Lists the moments, in whole seconds of RGI.t, at which the hint appears or disappears. 0, 8,
  // 15 means shown from 0 to 8 and again from 15.
  function hintChanges(seconds: number): number[] {
    const changes: number[] = [];
    let shown = false;
    roll(seconds, (dt) => {
      rgiTick(dt);
      if (RGI.show !== shown) changes.push(Math.round(RGI.t));
      shown = RGI.show;
    });
    return changes;
  }

  it('repeats the hint to reverse until reverse is found, and anew in the next run', () => {
    PROG.egitim = 6;
    enter('egitim', 7);
    expect(hintChanges(34.5)).toEqual([0, 8, 15, 21, 28, 34]);
    S.gear = 'R';
    // Gives the hint the chance to notice reverse before the lever goes back to neutral; the
    // result does not matter.
    hintChanges(0);
    S.gear = 'N';
    expect(hintChanges(20)).toEqual([]);
    enter('egitim', 7);
    // With the car moving, the hint comes back at 10 s and not at 15 as it did at a standstill.
    S.speed = 1;
    expect(hintChanges(11)).toEqual([0, 8, 10]);
  });

  it('can be skipped while fewer than eight lessons are done', () => {
    enter('egitim', 1);
    // The retry button stands 92 units further left while the skip button needs the room beside
    // it.
    expect([skipBtnOn(), retryBtn().x]).toEqual([true, shell.DW - 282]);
    skipTraining();
    expect([shell.SCREEN, PROG.egitim, career.LEVEL]).toEqual(['levels', 8, null]);
    expect(S.msg).toContain('Şehri açmak için 5 ders daha kazan.');
    // Entering the same lesson again shows that eight finished lessons take the skip button away
    // and let the retry button move back.
    enter('egitim', 1);
    expect([skipBtnOn(), retryBtn().x]).toEqual([false, shell.DW - 190]);
  });
});

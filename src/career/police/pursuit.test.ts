/*
 * Runs a made-up six-lane level with two patrol cars through levelTick and checks escape, arrest
 * and the dirt shoulder. The setup holds the cars 20 m behind for a second, which starts the
 * pursuit and makes the contact that an escape requires. holdGap places the cars anew before each
 * tick, so the timers see a known distance.
 */
import { beforeEach, expect, it } from 'vitest';
import { career, LS } from '../../drive/level';
import { S } from '../../vehicle/state';
import { levelTick } from '../run/tick';
import { enterMadeUp, newCareer, roll } from '../testKit';

beforeEach(() => {
  newCareer();
  enterMadeUp({ goalDist: 6000, lanes: 6, polis: { pack: 2 } });
  LS.trfD = 1e9;
  S.speed = 20;
  holdGap(20, 1);
});

/** Keeps every patrol car at a distance. */
function holdGap(gap: number, seconds: number): void {
  roll(seconds, (dt) => {
    // Set back by one frame's travel, because the tick moves the car forward again before it
    // measures the gap.
    for (const cop of LS.pol?.cops ?? []) Object.assign(cop, { d: S.dist - gap - S.speed * dt, v: S.speed });
    levelTick(dt);
  });
}

it('counts the escape from 90 m, pauses it at 80 m and starts it anew at 74 m', () => {
  holdGap(91, 3);
  holdGap(80, 3);
  expect(LS.pol?.escT).toBeCloseTo(3, 1);
  holdGap(74, 0.1);
  // Had the count not started anew, 3 s + 4.9 s would already have finished the level.
  holdGap(91, 4.9);
  expect(career.lvlDoneT).toBe(0);
  holdGap(91, 0.2);
  expect(career.lvlDoneT).toBe(1);
});

it('arrests a player who stops', () => {
  S.speed = 0;
  roll(4);
  expect(LS.reason).toBe('Araç durdu, ekip yetişti — YAKALANDIN!');
});

it('sends one car after the player onto the dirt, which slows both', () => {
  S.lane = 0;
  roll(3);
  expect(S.speed).toBeLessThan(18);
  expect(LS.pol?.cops.filter(({ lane }) => lane < 0.5)).toHaveLength(1);
});

/*
 * Pins the shades of factory paints and the colours of rivals, and what becomes of a previewed kit
 * or livery when the garage is left.
 */
import { expect, test } from 'vitest';
import { go } from '../shell/navigation';
import { launchPlayer } from './launch.fixture';
import { fabBot, fabH, fabP } from './paint';
import { skinEqNow } from './skins';
import { garage, VIEW } from './state';
import { garEnterTab } from './tabs';
import { bodyVar, garOnizlemeBekci } from './variants';

test('factory paints are shaded from one colour, and a rival always has the same one', () => {
  // Traced on red: 4d is 77, and 28% of the way from there to 255 is 127, or 7f; three quarters of
  // 77 is 58, or 3a.
  expect(fabP(0, 'hatch')).toEqual({ c: ['#7fab8a', '#4d8a5c', '#3a6845', '#27452e'], line: '#17291c' });
  expect(fabP(3, 'hatch')).toBeNull();
  expect([fabH('bot1', 'supra'), fabH('sb2', 'hatch')]).toEqual([2, 1]);
  expect(['bot12', 'sb3', 'bot', 'abot1', 'sb1x'].filter(fabBot)).toEqual(['bot12', 'sb3']);
});

test('a preview shows only in the garage, and leaving remakes the pictures only if it differed', () => {
  launchPlayer(0, { zq_car: 'r34', zq_skin: { own: { r34: 1 }, eq: { r34: 'r34' } } });
  const visit = (kit: number): string | null => {
    go('garage');
    garEnterTab('body');
    VIEW.kit = kit;
    const shown = skinEqNow();
    // A marker: it turns null only if leaving drops the picture, as after -2. Variant -1 is the
    // livery already worn.
    garage.COMP_KEY = 'made';
    go('menu');
    garOnizlemeBekci();
    return shown;
  };
  expect([visit(-1), garage.COMP_KEY]).toEqual(['r34', 'made']);
  expect([visit(-2), garage.COMP_KEY]).toEqual(['r34_bay', null]);
  expect([visit(3), skinEqNow(), bodyVar('kit')]).toEqual([null, 'r34', 0]);
});

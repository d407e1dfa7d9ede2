/*
 * Draws a person from plain shapes in a frame whose origin lies between the feet, in the order
 * shadow, legs, torso, arms and head, so that later parts cover the joints of earlier ones.
 */
import { box, disc, fillPath, line, oval, plate, standAt } from '../../shell/draw/shapes';

/** Jacket colours. */
export const PED_JK = ['#e05548', '#4ea3cd', '#d99e2b'];
const SKIN = '#e8b98f';
const TROUSERS = '#2c3648';

/** A person about 28 units tall with the feet on (x, y). Phase 0 stands; any other is the walk's phase in radians. */
export function drawPedestrian(x: number, y: number, phase: number, scale: number, jacketIndex: number): void {
  // Wraps a negative or large whole number into the list: -4 gives 4 % 3 = 1.
  const jacket = PED_JK[Math.abs(jacketIndex) % PED_JK.length];
  const swing = 3.5 * Math.sin(phase);
  const ctx = standAt(x, y, scale);
  oval('rgba(0,0,0,0.3)', 0, 0.8, 6, 1.6);
  if (phase !== 0) ctx.translate(0, -1.2 * Math.abs(Math.cos(phase)));
  ctx.lineCap = 'round';

  for (let side = -1; side <= 1; side += 2) {
    // Both feet spread and close together, between 3 and 0.2 units from the middle, while the
    // hands below move the opposite way.
    const foot = side * (1.6 + 0.4 * swing);
    line(TROUSERS, 3.4, side * 1.6, -8, foot, -1.2);
    oval('#14181f', foot + 0.5, -0.3, 2.4, 1.3);
  }
  plate(jacket, -4.6, -19, 9.2, 12, 3);
  box('rgba(0,0,0,0.18)', -0.4, -18, 0.8, 10.5);
  for (let side = -1; side <= 1; side += 2) {
    const hand = side * (4.8 - 0.3 * swing);
    line(jacket, 2.6, side * 4.2, -17, hand, -9.5);
    disc(SKIN, hand, -8.8, 1.3);
  }
  disc(SKIN, 0, -23, 4.2);
  ctx.beginPath();
  ctx.arc(0, -23.4, 4.3, Math.PI, 0);
  fillPath('#33281f');
  ctx.restore();
}

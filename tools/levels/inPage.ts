/**
 * Puts the driver in scope of the bench's scripts:
 *
 *     await game.eval('winLevel(1, 0)');           // plays it in an instant; its result card is up
 *     await game.frames(600, 60, 'driveStep()');   // drives the running level in view
 */
import * as driver from './driver';
import * as play from './play';

globalThis.gameModules ??= {};
globalThis.gameModules['tools/levels'] = { ...driver, ...play };

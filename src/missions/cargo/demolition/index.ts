/** Fuel stations and a water tower beside the road of the fugitive series, which come down on the police. */

import { guardDrawing } from '../../../render/guardDrawing';
import { kuDrawHud, kuSceneArka, kuSceneTop } from '../../hooks';
import { drawHudLayer } from '../../hudLayer';
import { KU } from '../state';
import { kuYkCiz, kuYkCizArka } from './drawing';
import { holdLockedPolice } from './forecast';
import { kuYkHud } from './hud';
import './plan';
import { openPockets } from './pocket';
import { drawPocketHint } from './pocketDrawing';
import { openSlowMotion } from './slowMotion';
import './step';
import { kuYkYk } from './structure';
import type { Demolition } from './types';

function withDemolition(draw: (yk: Demolition) => void): void {
  const yk = KU.on ? kuYkYk() : null;
  if (yk) guardDrawing(() => draw(yk));
}

function openPicture(): void {
  kuSceneArka.wrap((drawUsual) => (horizon, viewDist) => {
    drawUsual(horizon, viewDist);
    withDemolition((yk) => kuYkCizArka(yk, horizon));
  });
  kuSceneTop.wrap((drawUsual) => (horizon, viewDist) => {
    withDemolition((yk) => kuYkCiz(yk, horizon));
    drawUsual(horizon, viewDist);
  });
  kuDrawHud.wrap((drawUsual) => () => {
    drawUsual();
    withDemolition((yk) => {
      const shown = KU.sp?.bitti === false;
      drawHudLayer(shown, () => kuYkHud(yk));
      drawHudLayer(shown, drawPocketHint);
    });
  });
}

export function openDemolition(): void {
  openSlowMotion();
  openPockets();
  holdLockedPolice();
  openPicture();
}

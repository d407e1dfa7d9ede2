/*
 * Paints a car in layers on one Body, which is both the sheet and the record of its landmarks.
 * Dark hollows and wheels go down before the paint of the shell, so the shell overlaps them;
 * glass, shut lines, the car's own details and the mirror follow. The window outline must be
 * stored before the mirror is fitted, since the mirror trims its base to it. The levels are taken
 * last, from the finished sheet.
 */
import { bounds, box, lerp, oval } from '../draw/curves';
import { levels } from '../draw/levels';
import type { Rim } from '../wheels/rims';
import { type WheelUse, wheel } from '../wheels/wheel';
import { Body } from './body';
import { screens, sideWindows, windowOutline } from './cabin';
import { doors, lids, mirror } from './doors';
import { fitter } from './fitter';
import type { Car } from './model';
import { sculpt } from './sculpt';
import { INK, lowerEdge } from './trim';

/** The car without the two things that kits replace: its wing and its tail pipe. */
export function assemble(car: Car, rim: Rim, wheels: WheelUse['kind'] = 'searched'): Body {
  const body = new Body(car);
  const [rear, front] = body.hubs;
  sculpt(body);
  body.flat(body.area(box(0, car.sill - 30, front.x, car.sill + 60)), INK);
  body.flat(body.full.shrunk(2).not(body.shell.shrunk(3)), INK);
  for (const hub of body.hubs) wheel(body, hub, rim, { kind: wheels, caliperAt: hub === rear ? 25 : 155 });
  if (car.spat) {
    // The game finds the overhanging body only if the dark of the tyre reaches the rim's gaps.
    body.flat(
      body.area(box(-4 * body.pixel, rear.h - rear.tyre * 0.85, 4 * body.pixel, rear.h - rear.tyre * 0.45)),
      INK,
    );
    body.flat(
      body.area(oval(rear.x, rear.h, rear.tyre + 6)).not(body.area(oval(rear.x, rear.h, rear.tyre * 0.765))),
      '#18181a',
    );
  }
  body.lit(body.shell, 'paint');
  body.shade(
    body.shell.fade((_, row) => Math.max(0, 1 - body.hOf(row) / 900) ** 2),
    0.7,
  );
  // Subtracting a softened copy, stretched from 0..1 to -1..1, leaves a dark band just inside the
  // edge: a soft value of 0.5 removes nothing, while 1, deep inside, removes everything. The fade
  // then drops the band above the rear arch.
  body.shade(
    body.shell
      .not(body.shell.soft(3 * body.k).map((v) => lerp(-1, 1, v)))
      .fade((_, row) => (body.hOf(row) < rear.h + rear.arch + 20 ? 1 : 0)),
    0.7,
  );
  body.glassLine = windowOutline(body);
  screens(body);
  body.glass = sideWindows(body, body.glassLine);
  lids(body);
  doors(body);
  if (car.lower !== 'none') lowerEdge(body, car.lower);
  car.details(fitter(body));
  mirror(body, bounds(body.glassLine).x1);
  body.level = levels(body);
  return body;
}

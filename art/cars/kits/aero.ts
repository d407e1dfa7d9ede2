// Add-on bodywork. Every module finds its own place on any car.
import type { Body } from '../body/body';
import { wing } from '../body/fittings';
import { roundLamp } from '../body/lamps';
import type { Wing } from '../body/model';
import { CHROME, gap, INK, inlay, panel, piece, scoop, slots, vent } from '../body/trim';
import { box, lerp, oval, type Point, place, steps } from '../draw/curves';
import { WIDTH } from '../draw/develop';
import type { Finish } from '../draw/studio';

/** Nothing may come nearer to the picture's edge than this many pixels. */
const MARGIN = 15;

/**
 * The margins turned into the car's millimetres. left and right are positions along the car and
 * top is a height, so callers use Math.max against left and Math.min against the other two.
 */
function limits(body: Body): { left: number; right: number; top: number } {
  const [left, top] = body.fromPicture([MARGIN, MARGIN]);
  return { left, top, right: body.fromPicture([WIDTH - MARGIN, 0])[0] };
}

/** The rear edge of the boot lid, or of the roof where there is no boot. */
const deck = (body: Body): Point =>
  body.outline.reduce((best, p) => (p[1] - 0.9 * p[0] > best[1] - 0.9 * best[0] ? p : best));

/** Wider arches: blended, or bolted on; `square` boxes them. */
export function flares(body: Body, width: number, finish: Finish, style?: 'bolted' | 'square'): void {
  for (const hub of body.hubs) {
    // The flare may not climb closer than 14 mm to the body's upper edge. With that edge at 900,
    // the hub at 310 and an arch of 350, a width of 300 is cut to 226. The minimum of 44 wins
    // where even less room is left.
    const wide = Math.max(44, Math.min(width, body.top(hub.x) - hub.h - hub.arch - 14));
    const [reach, high] = [hub.arch + wide, hub.h + hub.arch + wide * 0.8];
    const outer =
      style === 'square'
        ? body.points(
            `${hub.x - reach - 130},0 ${hub.x - reach + 30},${high},150 ${hub.x + reach - 60},${high},150 ${hub.x + reach + 70},0`,
          )
        : body.archLine(hub, wide, -60, 240);
    const band = body.area(outer).and(body.shell).not(body.glass);
    // Blurring the band and then removing the band itself leaves a soft shadow just outside the
    // flare. It goes down before the flare is painted.
    body.shade(band.soft(12 * body.k).not(band), 0.6);
    const tilt = (column: number, row: number): Point => {
      const [x, h] = [body.xOf(column), body.hOf(row)];
      const past = body.pastArch(hub, x, h);
      // Dividing by the distance from the hub makes the tilt point straight outwards with a chosen
      // strength. That is 0.06 up to 20 mm past the arch, then climbs with the distance: for a 100
      // mm flare it is 0.33 at 50 mm and 0.46 from 100 mm on.
      const slope = (past < 20 ? 0.06 : 0.2 + (0.26 * Math.min(past, wide)) / wide) / Math.hypot(x - hub.x, h - hub.h);
      return [(x - hub.x) * slope, Math.max(-60, h - hub.h) * slope + 0.03];
    };
    body.lit(band, finish, { follow: 0, tilt, onPaint: finish === 'paint' });
    // Both named styles get a visible joint round the edge; without a style the flare blends into
    // the body.
    if (style) gap(body, outer);
    if (style !== 'bolted') continue;
    // The bolts follow the arch 20 mm inside the flare's outer edge, each a bright dot on a larger
    // dark one.
    for (const [x, h] of body.archLine(hub, wide - 20, -14, 194, 13)) {
      body.flat(body.area(oval(x, h, 14)).and(body.shell), '#060607');
      body.flat(body.area(oval(x, h, 8)).and(body.shell), CHROME);
    }
  }
}

/** An air dam down to a blade that juts `reach` mm past the nose; `fence` stands on the blade's end. */
export function splitter(
  body: Body,
  reach: number,
  lip: number,
  finish: Finish,
  blade: Finish = finish,
  fence = 0,
): void {
  const front = body.hubs[1];
  const from = front.x + front.arch + 6;
  // Hangs 14 mm below the lower of the body's underside and sill + 20, but never under 104. An
  // underside of 190 with a sill of 200 gives 176.
  const low = Math.max(104, Math.min(body.bottom(from + 120), body.car.sill + 20) - 14);
  // Leaves at least `lip` of height for the dam, and more where the front end's underside is
  // higher.
  const high = Math.max(low + lip, body.bottom(body.size.x1) + 20);
  // Under the tucked-in nose of an older car the dam stands further forward than the metal.
  const nose = Math.min(Math.max(body.nose(high + 30), body.size.x1 - 90), from + 640);
  // The blade is shortened at the picture's margin, and `end` is then held to the tip, so the dam
  // cannot stand out beyond its own blade.
  const tip = Math.min(nose + reach, limits(body).right);
  const end = Math.min(nose + 8, tip);
  // The dam's upper edge reaches at least 24 mm above the body's underside, so it overlaps the
  // metal and no background shows between them.
  const joint = Math.max(high + 26, body.underside(end - 20) + 24);
  const middle = lerp(from, end, 0.55);
  const dam = `${from},${low} ${from},${high - lip * 0.2},10 ${middle},${Math.max(high, body.underside(middle) + 30)},120 ${end},${joint},10 ${end - 10},${lerp(low, joint, 0.4)},30 ${end + 4},${low}`;
  piece(body, dam, finish, {
    // The cube keeps the side nearly flat and turns it sharply at the nose: halfway along, the
    // sideways tilt is only 0.075 of the final 0.6.
    tilt: (column, row) => [
      ((body.xOf(column) - from) / (end - from)) ** 3 * 0.6,
      lerp(0.42, -0.1, (body.hOf(row) - low) / (joint - low)),
    ],
  });
  // Drawn after the dam, so that it covers the dam's lower edge from 18 mm below to 8 mm above.
  piece(
    body,
    `${from},${low - 18},4 ${from},${low + 8},4 ${tip - 30},${low + 8} ${tip},${low - 2},6 ${tip},${low - 18},4`,
    blade,
    { rise: 5 },
  );
  if (fence)
    piece(
      body,
      `${from},${low} ${from},${low + fence},10 ${from + 90},${low + fence * 0.9},30 ${from + 260},${low}`,
      blade,
      { rise: 4 },
    );
}

export function skirts(body: Body, lip: number, finish: Finish, blade: Finish = finish, fin = 0): void {
  const [rear, front] = body.hubs;
  // Lengths are counted from the rear hub, which stands at x = 0; that is why the rear arch's
  // radius alone gives its front edge, while the front one needs front.x.
  const [from, to] = [rear.arch + 4, front.x - front.arch - 4];
  const { sill } = body.car;
  const low = Math.max(84, sill - 42);
  const shape = `${from},${low} ${from},${sill + lip + 40},10 ${from + 330},${sill + lip},160 ${to - 200},${sill + lip - 6},120 ${to},${sill + lip + 14},10 ${to},${low}`;
  piece(body, shape, finish, { tilt: (_, row) => [0, lerp(0.46, -0.12, (body.hOf(row) - low) / (sill + lip - low))] });
  piece(body, box(from, low - 10, to, low + 14, 5), blade, { rise: 5 });
  if (fin)
    piece(
      body,
      `${from},${low} ${from},${low + fin},10 ${from + 70},${low + fin * 0.92},30 ${from + 280},${low}`,
      blade,
      { rise: 4 },
    );
}

export function diffuser(body: Body, tall: number, finish: Finish): void {
  const from = -body.hubs[0].arch - 6;
  const low = body.bottom(from) - 34;
  const high = body.outline[0][1] + tall;
  // The tail lies towards smaller x, so taking 14 off pushes the diffuser out behind the body, and
  // the maximum holds it inside the picture's left margin.
  const end = Math.max(body.tail(high - 30) - 14, limits(body).left);
  const shape = `${from},${low},6 ${lerp(from, end, 0.75)},${low + 20},20 ${end},${low + 60},10 ${end},${high},10 ${lerp(from, end, 0.55)},${high - 30},90 ${from},${low + 80},10`;
  const mask = piece(body, shape, finish, { tilt: [-0.1, 0.05] });
  // Dark upright lines over the rear part, masked by the diffuser's own area so that none spills
  // onto the road or the bumper.
  for (const x of steps(lerp(from, end, 0.35), end + 50, 4))
    body.shade(body.line(`${x + 30},${low} ${x},${low + 120}`, 12).and(mask), 1.7);
}

export function canards(body: Body, count: number, finish: Finish): void {
  const front = body.hubs[1];
  const from = front.x + front.arch + 70;
  for (let i = 0; i < count; i++) {
    const h = body.car.sill + 150 + i * 84;
    // Each blade finds the nose at its own height, so a stack follows the car's profile. It stops
    // 16 mm past the nose, at 420 mm in length or at the picture's margin, whichever comes first.
    const tip = Math.min(body.nose(h) + 16, from + 420, limits(body).right);
    piece(body, `${from},${h + 60},3 ${from},${h + 82},3 ~-16 ${tip},${h + 8},3 ${tip},${h - 12},3 ~16`, finish, {
      rise: 5,
    });
  }
}

export function ducktail(body: Body, tall: number, finish: Finish): void {
  if (body.car.ownWing) return;
  // The deck is the outline point with the largest h - 0.9x, a balance of high and far back. A
  // boot edge at -700, 900 scores 1530 and beats a roof point at 0, 1400, which scores 1400.
  const [x, h] = deck(body);
  const tip = Math.max(x - tall * 0.7, limits(body).left);
  const foot = x + 150 + tall * 1.3;
  const shape = `${x + 14},${h - 34},4 ${tip},${h + tall - 16},5 ${tip + 8},${h + tall},5 ~${-tall * 0.2} ${foot},u+2,0 ${foot - 30},u-26,4`;
  piece(body, shape, finish, { tilt: [-0.05, 0.24], rise: 8, round: 18 });
}

/** A wing `lift` mm above the deck, lower on a roof. */
export function racingWing(
  body: Body,
  lift: number,
  chord: number,
  plate: number,
  finish: Finish,
  more: Pick<Wing, 'post' | 'postFinish' | 'edge'> = {},
): void {
  if (body.car.ownWing) return;
  const [x, h] = deck(body);
  const { left, top } = limits(body);
  // About a third of the chord overhangs the deck's edge, unless the left margin pushes the wing
  // forwards.
  const rear = Math.max(x - chord * 0.34, left + 12);
  // A deck within 200 mm of the car's highest point is taken for a roof, and the lift shrinks to
  // 0.7: 300 becomes 210.
  const onRoof = h > body.size.h1 - 200;
  // The least height that clears the body under the wing's front edge, with room for the lower
  // part of the end plate: a plate of 200 needs 116 mm.
  const clear = body.top(rear + chord) + 46 + plate * 0.35;
  // The picture's top margin is applied last and so overrides both the lift and the clearance.
  const blade = Math.min(Math.max(h + lift * (onRoof ? 0.7 : 1), clear), top - plate * 0.65 - 30);
  // `more` is spread last, so a caller's post and postFinish replace the defaults given here.
  wing(body, { x: rear, h: blade, chord, plate, finish, thickness: 26, post: 62, postFinish: 'satin', ...more });
}

/** A fin along the spine, from the roof back. */
export function sharkFin(body: Body, finish: Finish): void {
  const [from] = deck(body);
  const to = Math.min(body.car.windscreen[0] - 520, from + 1500);
  // A hatchback's roof leaves no room for one.
  if (body.car.ownWing || body.size.h1 - body.top(from + 240) < 150) return;
  // The lower edge runs from front to rear, sunk 12 mm into the body to leave no gap. The two
  // upper points are appended from rear to front, which closes the fin without crossing itself.
  const spine = steps(to, from + 240, 24).map((x): Point => [x, body.top(x) - 12]);
  // Aims 30 mm above the roof but at most 250 above the body at the fin's rear; the shape itself
  // insists on at least 90 there.
  const high = Math.min(body.top(to) + 30, body.top(from + 240) + 250);
  piece(
    body,
    [...spine, [from + 190, Math.max(high, body.top(from + 240) + 90)], [lerp(from, to, 0.8), body.top(to) + 16]],
    finish,
    { rise: 4 },
  );
}

export const roofScoop = (body: Body, finish: Finish): void =>
  scoop(body, body.car.windscreen[0] - 330, 400, 66, finish);

/**
 * Takes whichever place is further forward, so the scoop clears the foot of the windscreen by 330
 * mm on a car whose screen reaches far ahead.
 */
export const bonnetScoop = (body: Body, finish: Finish): void =>
  scoop(body, Math.max(body.car.windscreen[1] + 330, body.car.wheelbase - 60), 440, 52, finish);

export function bonnet(body: Body, finish: Finish): void {
  inlay(
    body,
    body.rim(
      body.car.windscreen[1] - 30,
      body.size.x1 - 200,
      () => 200,
      (x) => Math.min(body.belt(x) + 4, body.top(x) - 34),
    ),
    finish,
  );
}

/** Roof and windscreen pillars. */
export function roof(body: Body, finish: Finish): void {
  const [from, to] = [Math.min(...body.glassLine.map(([x]) => x)), body.car.windscreen[1]];
  const glass = body.glassLine.filter(([x, h]) => h > body.belt(x) + 30);
  // Weighs height against distance back, as deck does, but over the side glass and with a smaller
  // factor, to find its upper rear corner.
  const rearTop = glass.reduce((best, p) => (p[1] - 0.45 * p[0] > best[1] - 0.45 * best[0] ? p : best));
  // Begins 400 mm behind the rearmost glass, or behind the rear window's second value if that lies
  // further back. A car without a rear window falls back to the side glass.
  const start = Math.min(from, body.car.backlight?.[1] ?? from) - 400;
  inlay(
    body,
    `${start},${rearTop[1] + 10} ${rearTop[0] + 20},${rearTop[1] - 14} ${rearTop[0] + 200},b+20 ${to},b+20 ${to},${body.size.h1 + 20} ${start},${body.size.h1 + 20}`,
    finish,
  );
}

/** Outlets behind the front wheel, unless the car has something there already. */
export function gills(body: Body, count: number): void {
  const front = body.hubs[1];
  const [x, h] = [front.x - front.arch - 210, Math.min(front.h + 250, body.belt(front.x - 500) - 150)];
  // The tested box must cover every outlet: three of them reach 112 mm below the first. The 56
  // here has to match the step given to slots.
  if (!body.isBare(body.area(box(x - 30, h - 56 * (count - 1), x + 140, h + 50)))) return;
  slots(body, place(x, h, '0,0,5 10,28,5 150,44,5 134,14,5'), count, -10, -56);
}

/** Louvres on top of the front wing. */
export function archLouvres(body: Body, finish: Finish): void {
  for (const x of steps(body.car.wheelbase - 220, body.car.wheelbase + 180, 6)) {
    piece(body, `${x},u-16,0 ${x - 6},u+30,3 ${x + 80},u-2,0 ${x + 80},u-16,0`, finish, { rise: 4 });
  }
}

/** Slats over the rear window. */
export function windowLouvres(body: Body, finish: Finish): void {
  const [from, to] = body.car.backlight ?? [0, 0];
  // A car without a rear window has the range 0 to 0 and leaves here too, as does one whose window
  // is too short for slats.
  if (to - from < 420) return;
  // The number handed to steps grows with the window, one for about every 110 mm: 660 mm gives 6.
  for (const x of steps(from + 30, to - 130, Math.round((to - from) / 110))) {
    piece(body, `${x + 10},u-26,0 ${x - 14},u+42,3 ${x + 130},u+6,0 ${x + 130},u-26,0`, finish, { rise: 4 });
  }
}

export function mudFlaps(body: Body, finish: Finish): void {
  for (const hub of body.hubs) {
    const x = hub.x - hub.arch - 2;
    piece(body, `${x - 36},${hub.h + 20},4 ${x},${hub.h + 20},4 ${x - 8},64,6 ${x - 62},72,6`, finish, { rise: 4 });
  }
}

const SPOT = '0:#fff08a 0.5:#f0c020 0.85:#a87408 1:#f4d860';

/** Rally lamps: one on the bumper, a pod on the bonnet. */
export function spotLamps(body: Body): void {
  const h = body.car.sill + 250;
  const x = Math.min(body.nose(h) + 20, limits(body).right - 44);
  // On the bonnet, 420 mm ahead of the front hub, but at least 330 mm short of the car's front
  // end.
  const pod = Math.min(body.size.x1 - 330, body.car.wheelbase + 420);
  for (const [u, v] of [
    [x, h],
    [pod, body.top(pod) + 58],
  ]) {
    // The housing comes first, since the lamp is centred on the same point and has to lie on top
    // of it.
    piece(body, place(u, v, '0,-76,10 -170,-50,40 -150,20,60 0,76,10'), 'satin', { rise: 22, round: 40 });
    roundLamp(body, `${u},${v}`, 76, 0, SPOT);
  }
}

export function towStrap(body: Body, finish: Finish): void {
  const h = body.car.sill + 200;
  // The strap reaches 104 mm ahead of x, so it ends 34 mm past the nose. At the picture's limit it
  // still stops 6 mm inside.
  const x = Math.min(body.nose(h), limits(body).right - 40) - 70;
  piece(body, place(x, h, '0,20,6 90,6,20 104,-70,20 66,-74,14 56,-24,10 0,-16,6'), finish);
}

/** A roof rack with a box or a surfboard. The rack is closed, or background would stay under the load. */
export function roofLoad(body: Body, load: 'box' | 'board', accent: Finish): void {
  const x = Math.max(body.car.windscreen[0] - 700, 420);
  const h = body.size.h1 + 34;
  // Half the rack's length, trimmed so that its front end stays 60 mm behind the windscreen's
  // upper edge. With that edge at 900, x is 420 and half is 420 instead of 430.
  const half = Math.min(430, body.car.windscreen[0] - x - 60);
  const feet = steps(x + half, x - half, 14).map((u): Point => [u, body.top(u) - 10]);
  piece(body, [[x - half + 40, h + 20], [x + half - 40, h + 20], ...feet], 'black', { rise: 4 });
  for (const u of [x - half + 60, x + half - 60])
    piece(body, `${u - 44},u-30 ${u - 24},${h + 10} ${u + 24},${h + 10} ${u + 44},u-30`, 'steel');
  if (load === 'box') {
    const shell = piece(body, place(x, h, '-740,10,40 -800,200,50 ~44 420,200,300 860,50,40 760,0,30'), 'gloss', {
      rise: 44,
      round: 90,
      tilt: [0, 0.12],
    });
    body.lit(body.line(`${x - 800},${h + 96} ${x + 860},${h + 52}`, 20).and(shell), accent, {
      follow: 0,
      tilt: [0, 0.1],
    });
  } else {
    piece(body, place(x, h, '-800,60 -880,210,14 ~24 -640,60'), 'satin');
    const board = piece(body, place(x, h, '-960,30,14 -960,60,14 ~26 1000,96,20 700,6,200'), accent, {
      rise: 14,
      round: 30,
      tilt: [0, 0.12],
    });
    // The straps stand at the same two positions as the rack's posts and are masked to the board,
    // so they seem to tie it down there.
    for (const u of [x - half + 60, x + half - 60])
      body.flat(body.area(box(u - 14, h - 20, u + 14, h + 140)).and(board), INK);
  }
}

/** A cooling duct ahead of the rear wheel, unless the car has one already. */
export function duct(body: Body, finish: Finish): void {
  const x = body.hubs[0].arch + 130;
  const h = body.car.sill + 150;
  const surround = place(x, h, '-20,-20,10 -10,240,14 ~-20 420,0,10');
  // Checked on the whole surround before anything is drawn, so that a car with something in that
  // place is left unchanged. The vent goes on after the panel and lies within it.
  if (!body.isBare(body.area(surround))) return;
  panel(body, surround, finish);
  vent(body, place(x, h, '0,0,8 10,196,10 ~-12 250,14,8'));
}

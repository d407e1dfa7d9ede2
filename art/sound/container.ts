// A steel container on the road: dragged slowly and fast, and falling onto it. Its corner chatters over the asphalt,
// the corrugated walls boom and ring, and steel that sticks and slips screeches.
import { filtered, RATE } from './measure';
import { after, hiss, mastered, modes, snaps, thump } from './metal';
import { settled, wanderingAngle, whiteLoop } from './seamless';
import { drift, gauss, random } from './simulator/pipes';
import { highPass, lowPass, mixed, samplesIn, scaled, throughBody, toPeak, toRms } from './waves';

/** Both loops, since their seams must never meet. */
export const LOOP_SECONDS = 2.7;

interface Drag {
  /** Hops of the dragged edge a second, and how much of the contact is lost between them. */
  chatter: number;
  hop: number;
  /** Grains torn off a second. */
  grains: number;
  /** Loudness of the parts: booming walls, ringing steel, grinding, screeching. */
  boom: number;
  ring: number;
  grind: number;
  screech: number;
  /** Pitches that the steel screeches at, and the top of the grinding, Hz. */
  tones: readonly number[];
  top: number;
}

const SLOW: Drag = {
  chatter: 17,
  hop: 0.8,
  grains: 1500,
  boom: 0.75,
  ring: 0.55,
  grind: 0.5,
  screech: 0.1,
  tones: [590, 1130],
  top: 3800,
};
const FAST: Drag = {
  chatter: 43,
  hop: 0.45,
  grains: 5200,
  boom: 0.5,
  ring: 0.6,
  grind: 0.9,
  screech: 0.13,
  tones: [870, 1610, 2380],
  top: 7000,
};

function dragged(drag: Drag, seed: number): Float32Array {
  const chance = random(seed);
  const length = samplesIn(LOOP_SECONDS);
  const [pace, load, grip] = [1, 2, 3].map((n) => drift(length, seed + n));
  const hops = wanderingAngle(drag.chatter, length, (i) => 0.22 * pace(i));
  // An edge comes down hard and lifts off slowly.
  const contact = hops.map((angle, i) => {
    const pressed = Math.exp(-2.2 * (angle / 6.283)) * (1 + 0.35 * load(i));
    return Math.max(0.05, 1 - drag.hop + drag.hop * 1.6 * pressed);
  });
  const grains = contact.map((force) =>
    chance() < (drag.grains * force) / RATE ? gauss(chance) * chance() ** 2 * force : 0,
  );
  const rub = whiteLoop(length, chance).map((x, i) => x * contact[i]);
  const walls = modes(13, 52, 620, 24, chance);
  const steel = modes(15, 560, 4300, 120, chance);
  const screech = mixed(
    new Float32Array(length),
    ...drag.tones.map((hz, n) => {
      const wander = drift(length, seed + 20 + n);
      const angle = wanderingAngle(hz, length, (i) => 0.03 * wander(i));
      return angle.map((turn, i) => {
        const level = Math.max(0, grip((i + n * 31000) % length)) ** 1.5 * contact[i];
        return level * (Math.sin(turn) + 0.5 * Math.sin(2 * turn) + 0.3 * Math.sin(3 * turn));
      });
    }),
  );
  const part = (input: Float32Array, through: (input: Float32Array) => Float32Array, level: number) =>
    scaled(toRms(settled(input, through), 1), level);
  const sum = mixed(
    part(grains, (x) => throughBody(x, walls), drag.boom),
    part(grains, (x) => throughBody(x, steel), drag.ring),
    part(rub, (x) => filtered(x, highPass(240), lowPass(drag.top)), drag.grind),
    part(screech, (x) => filtered(x, highPass(300)), drag.screech),
  );
  const full = toRms(
    settled(sum, (x) => filtered(x, highPass(45))),
    0.8,
  );
  return toRms(full.map(Math.tanh), 0.3);
}

/** Ten tonnes from the height of a trailer: the first edge, the other, and a last small hop. */
function dropped(): Float32Array {
  const chance = random(41);
  const length = 1.4;
  const blows = [
    [0, 1, 0.05],
    [0.13, 0.8, 0.07],
    [0.42, 0.3, 0.06],
  ];
  const force = (t: number) => blows.reduce((sum, [at, size, decay]) => sum + size * after(t, at, decay), 0);
  const rattle = snaps(
    length,
    (t) => 25 + 1800 * force(t) + 260 * after(t, 0.1, 0.35),
    (t) => force(t) + 0.45 * after(t, 0, 0.4),
    chance,
  );
  return mastered(
    2.4,
    [mixed(thump(length, 0, 92, 34, 0.2), scaled(thump(length, 0.13, 78, 31, 0.24), 0.8)), 0.9],
    [throughBody(hiss(length, force, chance), modes(16, 62, 560, 80, chance)), 1],
    [throughBody(rattle, modes(26, 420, 4200, 90, chance)), 0.9],
    [
      filtered(
        hiss(length, (t) => after(t, 0, 0.03) + 0.6 * after(t, 0.13, 0.04), chance),
        lowPass(5000),
      ),
      0.6,
    ],
  );
}

export const CONTAINER = {
  surD: () => dragged(SLOW, 210),
  surY: () => dragged(FAST, 340),
  dusme: () => toPeak(dropped(), 0.85),
};

// Crashes: buckling metal, and glass, rubber and burning fuel, which each have their own.
import { filtered } from './measure';
import { after, hiss, mastered, modes, snaps, thump } from './metal';
import { type Chance, random } from './simulator/pipes';
import { highPass, lowPass, mixed, rotor, scaled, throughBody, toPeak, wave } from './waves';

/**
 * The first blow, a second at 75 ms and a weak third at 230 ms share one `force`, which drives the
 * buckling and the noise in the body, so these swell together.
 */
function impact(chance: Chance): Float32Array {
  const length = 1.2;
  const force = (t: number) => after(t, 0, 0.07) + 0.7 * after(t, 0.075, 0.09) + 0.25 * after(t, 0.23, 0.12);
  const buckling = snaps(
    length,
    (t) => 30 + 2600 * force(t),
    (t) => force(t) + 0.1 * after(t, 0, 0.5),
    chance,
  );
  // Litter falls only after the main blows, from 0.15 s on, while its loudness is already sinking
  // from the start.
  const litter = snaps(
    length,
    (t) => 90 * after(t, 0.15, 0.4),
    (t) => after(t, 0, 0.6),
    chance,
  );
  // The layers draw from the same `chance` in the order they stand in, so moving one changes the
  // random numbers of those after it.
  return mastered(
    2.2,
    [thump(length, 0, 130, 46, 0.13), 0.55],
    [throughBody(buckling, modes(26, 140, 3400, 22, chance)), 1],
    [throughBody(hiss(length, force, chance), modes(7, 110, 900, 7, chance)), 0.75],
    [
      filtered(
        hiss(length, (t) => after(t, 0, 0.025), chance),
        lowPass(6000),
      ),
      0.7,
    ],
    [throughBody(litter, modes(12, 1500, 6500, 90, chance)), 0.14],
  );
}

/**
 * A duller blow than `impact`: one bounce at 110 ms, fewer snaps, and the noise in the body
 * outweighs the buckling.
 */
function landing(chance: Chance): Float32Array {
  const length = 0.7;
  const force = (t: number) => after(t, 0, 0.045) + 0.45 * after(t, 0.11, 0.06);
  const buckling = snaps(
    length,
    (t) => 40 + 1100 * force(t),
    (t) => force(t) + 0.08 * after(t, 0, 0.25),
    chance,
  );
  return mastered(
    1.8,
    [thump(length, 0, 110, 52, 0.09), 0.65],
    [throughBody(hiss(length, force, chance), modes(9, 130, 1000, 20, chance)), 1],
    [throughBody(buckling, modes(16, 400, 3000, 35, chance)), 0.6],
  );
}

function glass(chance: Chance): Float32Array {
  const length = 1;
  const shards = Array.from({ length: 70 }, () => {
    // The power crowds the shards towards the start: a draw of 0.5 gives 0.17 s, not 0.4 s.
    const start = 0.8 * chance() ** 2.2;
    // Pitches spread evenly by ratio from 2400 to 9120 Hz, and later shards are fainter.
    const [hz, decay, level] = [
      2400 * 3.8 ** chance(),
      0.012 + 0.05 * chance(),
      (0.2 + chance()) * after(start, 0, 0.35),
    ];
    // The second partial lies at about 1.57 times the first, no whole multiple, so a shard clinks
    // instead of singing a note.
    return wave(
      length,
      (t) =>
        level * after(t, start, decay) * (Math.sin(6.283 * hz * (t - start)) + 0.5 * Math.sin(9.87 * hz * (t - start))),
    );
  });
  return mastered(
    1.5,
    [mixed(shards[0], ...shards.slice(1)), 1],
    [
      filtered(
        hiss(length, (t) => after(t, 0, 0.03) + 0.15 * after(t, 0, 0.15), chance),
        highPass(1800),
      ),
      0.9,
    ],
    [thump(length, 0, 420, 210, 0.02), 0.4],
  );
}

/** Rubber sticks and slips at a pitch that wavers, and sinks as the car slows; two tyres never agree. */
function squeal(chance: Chance): Float32Array {
  const length = 1.6;
  // Rises within 60 ms and falls to zero over the last 0.45 s, so neither end clicks.
  const level = (t: number) => Math.min(1, t / 0.06) * Math.min(1, (length - t) / 0.45);
  // Noise slowed to below about `hz` and brought to a peak of 1, so that the factors in `tyre` are
  // the largest swings.
  const wander = (hz: number) =>
    toPeak(
      filtered(
        hiss(length, () => 1, chance),
        lowPass(hz),
        lowPass(hz),
      ),
      1,
    );
  // Each call draws wanders of its own, which keeps the two tyres apart. Without them the 1040 Hz
  // tyre would sink to about 890 Hz by the end, as 0.09 times 1.6 s takes off 14 percent.
  const tyre = (hz: number) => {
    const [turn, drift, jitter, grip] = [rotor(), wander(7), wander(160), wander(24)];
    return wave(length, (t, i) => {
      const angle = turn(hz * (1 - 0.09 * t + 0.05 * drift[i] + 0.06 * jitter[i]));
      return (
        level(t) * (1 + 0.8 * grip[i]) * (Math.sin(angle) + 0.45 * Math.sin(2 * angle) + 0.2 * Math.sin(3 * angle))
      );
    });
  };
  return mastered(
    1,
    [tyre(1040), 1],
    [tyre(870), 0.7],
    [throughBody(hiss(length, level, chance), modes(5, 300, 3200, 2, chance)), 0.45],
  );
}

/** Even from end to end, so that it can be looped. */
function scrape(chance: Chance): Float32Array {
  const length = 1;
  const grit = snaps(
    length,
    (t) => 2600 + 1500 * Math.sin(69 * t + 3 * Math.sin(17 * t)),
    () => 1,
    chance,
  );
  // The same grit is heard twice, ringing in the metal and as plain noise, so both layers flutter
  // together between 1100 and 4100 grains a second.
  return mastered(
    1.6,
    [throughBody(grit, modes(14, 900, 5200, 70, chance)), 1],
    [filtered(grit, highPass(500), lowPass(6000)), 0.55],
    [
      throughBody(
        hiss(length, () => 1, chance),
        modes(4, 90, 420, 4, chance),
      ),
      0.45,
    ],
  );
}

/**
 * The lower a roar, the longer it lasts. The factor `1 - t / length` brings each to zero at the
 * end, however slow its decay.
 */
function explosion(chance: Chance): Float32Array {
  const length = 2;
  const roar = (hz: number, decay: number) =>
    filtered(
      hiss(length, (t) => after(t, 0, decay) * (1 - t / length), chance),
      lowPass(hz),
    );
  const crackle = snaps(
    length,
    (t) => 160 * after(t, 0.05, 0.7),
    (t) => after(t, 0, 0.8),
    chance,
  );
  return mastered(
    2.6,
    [thump(length, 0, 95, 34, 0.3), 0.6],
    [roar(170, 0.7), 1],
    [roar(800, 0.28), 0.9],
    [roar(5000, 0.04), 0.8],
    [throughBody(crackle, modes(10, 700, 4500, 18, chance)), 0.16],
  );
}

/** A roof on pillars gives way and comes down. It begins softly, since it is played twice in quick succession. */
function collapse(chance: Chance): Float32Array {
  const length = 1.6;
  // Squared, so that the start is softer still: halfway up, at 0.08 s, it has reached a quarter.
  const swell = (t: number) => Math.min(1, t / 0.16) ** 2;
  // A steady groan of 0.35 carries two blows, at 0.35 and 0.62 s, and the last factor fades them
  // all. The thump below falls together with the second blow, so their times must change together.
  const force = (t: number) => swell(t) * (0.35 + after(t, 0.35, 0.12) + 0.8 * after(t, 0.62, 0.2)) * after(t, 0, 1.1);
  const buckling = snaps(length, (t) => 20 + 1900 * force(t), force, chance);
  const litter = snaps(
    length,
    (t) => 130 * after(t, 0.6, 0.5),
    (t) => after(t, 0.5, 0.7),
    chance,
  );
  return mastered(
    2.2,
    [thump(length, 0.62, 100, 36, 0.24), 0.7],
    [throughBody(hiss(length, force, chance), modes(14, 60, 640, 18, chance)), 1],
    [throughBody(buckling, modes(24, 260, 3600, 35, chance)), 0.8],
    [throughBody(litter, modes(12, 1300, 6000, 80, chance)), 0.16],
  );
}

export const CRASHES = {
  carpma: impact,
  takla: landing,
  cam: glass,
  lastik: squeal,
  surtme: scrape,
  patlama: explosion,
  yikim: collapse,
};

/** What is steady or shrill would drown the blows at the same peak. */
const LEVELS = new Map([
  [squeal, 0.45],
  [scrape, 0.7],
  [glass, 0.75],
]);

/**
 * Every recording starts from a fresh seed, so it doesn't depend on which were made before. Levels
 * are looked up by the function itself: a wrapped model would miss its entry and play at full
 * level.
 */
export const crashRecording = (model: (chance: Chance) => Float32Array): Float32Array =>
  scaled(model(random(77)), LEVELS.get(model) ?? 1);

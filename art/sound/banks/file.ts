// Writes the bank file that `src/audio/samples/bankFile.ts` reads.
import { roundTo } from '../../../src/core/math';
import { RATE } from '../measure';
import { engine } from '../simulator/engines.data';
import { samplesIn } from '../waves';
import { closedLevels, corrections } from './corrections';
import { cycleStarts, inStep } from './phase';
import { around, IDLE, levelOf, mastered, type Recipe, record, type Take } from './takes';
import { fromVorbis, toVorbis } from './vorbis';

/** Samples before and after a loop, which spare it the codec's edges and let the game mend its seam. */
const LEAD_IN = samplesIn(0.04);
const TAIL = samplesIn(0.02);
/** Up to this speed, rpm, open loops are stored at most so far below their level, dB. */
const SLOW = 1000;
const MOST_MISSING = 1.25;
/** The level at which the loudest loop counts as recorded, dB. */
const LOUDEST_RECORDED = -8;

const seconds = (samples: number): number => roundTo(samples / RATE, 6);

/** A take as the game will hear it, with its stream and its level at the microphone. */
function coded(take: Take, { level, quality }: Recipe) {
  const { length } = take.wave;
  // The knocks of a slow diesel would leave no room for the rest.
  const slow = take.name === IDLE || (take.gas === 1 && take.rpm <= SLOW);
  const stream = toVorbis(
    around(mastered(take.wave, level, slow ? level - MOST_MISSING : undefined), -LEAD_IN, LEAD_IN + length + TAIL),
    quality,
  );
  return { ...take, stream, recorded: levelOf(take.wave), wave: fromVorbis(stream).slice(LEAD_IN, LEAD_IN + length) };
}

function commonStart([first, ...others]: Buffer[]): Buffer {
  return first.subarray(
    0,
    first.findIndex((byte, i) => others.some((stream) => stream[i] !== byte)),
  );
}

export function bankFile(recipe: Recipe): Buffer {
  const takes = record(recipe);
  const loops = (recipe.inPhase ? inStep(takes) : takes).map((take) => coded(take, recipe));
  const shared = commonStart(loops.map(({ stream }) => stream));
  const loudest = Math.max(...loops.map(({ recorded }) => recorded));

  const cylinders = engine(recipe.car).fire.length;
  const kor = recipe.versions.includes('a6a') ? corrections(loops, cylinders) : undefined;
  const closed = loops.filter(({ name, gas }) => kor && !recipe.presence && !gas && name !== IDLE);
  const evened = closedLevels(closed, cylinders, kor ?? {});
  const starts = recipe.inPhase ? [] : cycleStarts(loops);

  const dongu = loops.map((take, i) => {
    const { name, rpm, gas, cycles, wave, stream, recorded } = take;
    const span = { sure: seconds(wave.length), ls: seconds(LEAD_IN), le: seconds(LEAD_IN + wave.length) };
    const level = evened[closed.indexOf(take)] ?? levelOf(wave);
    const [rms, sdb] = [level, recorded - loudest + LOUDEST_RECORDED].map((db) => roundTo(db, 2));
    const levels = recipe.inPhase ? { rms, cev: cycles, sdb, gdb: roundTo(rms - sdb, 2) } : { rms };
    const bas = starts[i] && roundTo(starts[i], 6);
    return { ad: name, rpm, gaz: gas, ...span, ...levels, bas, bytes: stream.length - shared.length };
  });
  const { versions, engine: id } = recipe;
  const head = Buffer.from(JSON.stringify({ versions, engine: id, sr: RATE, shared: shared.length, kor, dongu }));
  const headLength = Buffer.alloc(4);
  headLength.writeUInt32LE(head.length);
  return Buffer.concat([headLength, head, shared, ...loops.map(({ stream }) => stream.subarray(shared.length))]);
}

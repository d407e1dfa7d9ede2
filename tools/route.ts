/** `npm run route`: drives a 3D map's route and lays pictures of the road out on contact sheets. */
import { mkdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { closeGames, type Game, openGame } from '../tests/bench';
import { arriveAt, driveOn, holdAt, LIGHTS, type Light, MAP_KEYS, type MapKey } from '../tests/bench/routes';
import { known, readArguments } from './usage';

const USAGE = `npm run route -- MAP… [options]      MAP: ${MAP_KEYS.join(' ')}

  --light day,rain,night,winter   (also overcast, storm, polar)      --width 960   the design width, 900 to 1600
  --every 100 --from 0 --to END   or   --at 690,700,1800       metres of the route
  --speed 25   --grade 0   --tier hi      --columns 3 --rows 8 --scale 0.66   the sheet, and its pixels to the unit
  --accelerated   drawn by a graphics driver      --out FOLDER`;

const text = (usual: string) => ({ type: 'string', default: usual }) as const;
const { values, positionals } = readArguments(USAGE, {
  light: text('day,rain,night,winter'),
  width: text('960'),
  every: text('100'),
  from: text('0'),
  to: text(''),
  at: text(''),
  speed: text('25'),
  grade: text('0'),
  tier: text('hi'),
  columns: text('3'),
  rows: text('8'),
  scale: text('0.66'),
  out: text(join(tmpdir(), 'routes')),
  accelerated: { type: 'boolean' },
});
const [speed, grade, columns, scale] = [values.speed, values.grade, values.columns, values.scale].map(Number);
const onASheet = columns * Number(values.rows);

/** In the page: a sheet for so many pictures, and the function that adds the road band as it is now. */
const beginSheet = (count: number) => `{
  const [w, h] = [Math.round(DW * ${scale}), Math.round(ROAD_H * ${scale})];
  const sheet = newSurface(${columns} * (w + 4), ${Math.ceil(count / columns)} * (h + 4));
  sheet.imageSmoothingQuality = 'high';
  sheet.font = 'bold 14px sans-serif';
  globalThis.sheet = sheet;
  globalThis.addToSheet = (index, caption) => {
    const [x, y] = [(index % ${columns}) * (w + 4), Math.floor(index / ${columns}) * (h + 4)];
    sheet.drawImage(cv, 0, ROAD_Y * RS, cv.width, ROAD_H * RS, x, y, w, h);
    sheet.fillStyle = '#000';
    sheet.fillRect(x, y + h - 18, 70, 18);
    sheet.fillStyle = '#fff';
    sheet.fillText(caption, x + 4, y + h - 4);
  };
  0;
}`;

async function stopsOf(game: Game): Promise<number[]> {
  if (values.at) return values.at.split(',').map(Number);
  const [from, every] = [Number(values.from), Number(values.every)];
  const to = values.to ? Number(values.to) : await game.get<number>('currentRoute().period');
  return Array.from({ length: Math.ceil((to - from) / every) }, (_, i) => from + i * every);
}

async function drive(game: Game, map: MapKey, light: Light): Promise<void> {
  await game.eval(driveOn(map, light));
  await game.loaded(true);
  const stops = await stopsOf(game);
  // The camera takes its time to widen.
  await game.frames(100, 20, holdAt(stops[0], speed, grade));
  for (let first = 0; first < stops.length; first += onASheet) {
    const some = stops.slice(first, first + onASheet);
    await game.eval(beginSheet(some.length));
    for (const [index, metre] of some.entries()) {
      await arriveAt(game, metre, speed, grade);
      await game.eval(`addToSheet(${index}, '${metre} m')`);
    }
    const picture = await game.eval<string>('sheet.canvas.toDataURL()');
    const file = join(values.out, `${map}-${light}-${values.width}-${1 + first / onASheet}.png`);
    writeFileSync(file, Buffer.from(picture.split(',')[1], 'base64'));
    console.log(file);
  }
}

if (positionals.length === 0) {
  console.log(USAGE);
  process.exit(0);
}
const mapKeys = known(USAGE, positionals, MAP_KEYS);
const lights = known(USAGE, values.light.split(','), Object.keys(LIGHTS) as Light[]);

mkdirSync(values.out, { recursive: true });
try {
  const window = { width: Number(values.width), height: 540, ratio: Math.max(1, scale) };
  const game = await openGame({
    ...window,
    maps: true,
    accelerated: values.accelerated,
    storage: { zq_gfx2: values.tier },
  });
  for (const map of mapKeys) for (const light of lights) await drive(game, map, light);
  for (const error of game.errors) console.error(`In the page: ${error}`);
  if (game.errors.length > 0) process.exitCode = 1;
} finally {
  await closeGames();
}

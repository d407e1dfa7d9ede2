/** `npm run look`: plays a few steps in the headless game and takes pictures. */
import { existsSync, readFileSync } from 'node:fs';
import { isRecord, parseJson } from '../src/core/json';
import { closeGames, type Game, openGame, openServer } from '../tests/bench';
import { readArguments, refuse } from './usage';

const USAGE = `npm run look -- "tap 480 362; frames 120; shot garage.png" [options]

The steps, or a file of them; a new line or "; " before a step's name parts them.
  frames N [HZ]      wait SECONDS       tap X Y | tap RECT     down|move|up X Y [FINGER]
  press KEY [SECS]   keydown KEY        keyup KEY              hide | show | reload
  eval SCRIPT        get NAME           each N SCRIPT          texts | shot FILE
  click SELECTOR     (an element of the page: terms, name)
  operate COMMAND …  (of the game's server)
  loaded [patiently]  (gets past the loading screen of a drive just started)

  --size 1600x900   --ratio 2   --storage '{"zq_money":5000,"zq_lang":"en"}'   --query '?air=1'
  --first  (empty storage)      --launch  (begin with the splash)      --maps  (with the 3D maps)
  --stand-ins  (with store and ads)                             --accelerated  (drawn by a graphics driver)`;

/**
 * `rest` is the step's text after its name with inner spacing intact, for scripts and selectors;
 * `words` is the same text split at whitespace, for numbers and keys.
 */
type Step = (game: Game, rest: string, words: string[]) => Promise<unknown>;

const keyName = (word: string) => (word === 'Space' ? ' ' : word);
const pointer =
  (action: 'down' | 'move' | 'up'): Step =>
  (game, _, [x, y, finger = '1']) =>
    game[action](+x, +y, +finger);
/**
 * A script that yields undefined prints nothing.
 */
const print: Step = async (game, script) => {
  const value = await game.eval(script);
  if (value !== undefined) console.dir(value, { depth: 4, breakLength: 160 });
};

/**
 * The keys are also the names that the splitter and the check below recognise, so a new step needs
 * only an entry here.
 */
const STEPS: Record<string, Step> = {
  operate: async (game, _, words) => console.log(await game.server.operate(...words)),
  click: (game, selector) => game.page.click(selector),
  frames: (game, _, [count, hz = '60']) => game.frames(+count, +hz),
  // Cuts the count off the front: "each 10 f(1, 2)" runs 10 frames at 60 Hz with " f(1, 2)".
  each: (game, rest, [count]) => game.frames(+count, 60, rest.slice(count.length)),
  loaded: (game, how) => game.loaded(how === 'patiently'),
  wait: (game, seconds) => game.wait(+seconds),
  // A first word that is no number makes the whole rest the name of a rectangle.
  tap: (game, rect, [x, y]) => (Number.isNaN(+x) ? game.tapOn(rect) : game.tap(+x, +y)),
  down: pointer('down'),
  move: pointer('move'),
  up: pointer('up'),
  press: (game, _, [key, seconds = '0']) => game.press(keyName(key), +seconds),
  keydown: (game, key) => game.keyDown(keyName(key)),
  keyup: (game, key) => game.keyUp(keyName(key)),
  hide: (game) => game.setHidden(true),
  show: (game) => game.setHidden(false),
  reload: (game) => game.reload(),
  // The added `undefined` keeps the script's own value from being the result; the line break
  // before it ends a trailing `//` comment.
  eval: (game, script) => game.eval(`${script}\n;undefined`),
  get: print,
  texts: async (game) => console.log((await game.texts()).join(' | ')),
  shot: (game, file) => game.shot(file),
};
/**
 * Parts only where a whole step name follows, so semicolons inside a script survive: "eval a = 1;
 * b = 2; frames 3" gives two steps. A statement that begins with a step name and a space would be
 * cut off as a step.
 */
const BETWEEN_STEPS = new RegExp(String.raw`[;\n]\s*(?=(?:${Object.keys(STEPS).join('|')})(?:[\s;]|$))`);

const text = { type: 'string' } as const;
const flag = { type: 'boolean' } as const;
const { values, positionals } = readArguments(USAGE, {
  size: text,
  ratio: text,
  storage: text,
  query: text,
  first: flag,
  launch: flag,
  maps: flag,
  'stand-ins': flag,
  accelerated: flag,
});
if (!positionals.length) {
  console.log(USAGE);
  process.exit(0);
}

const script =
  positionals[0].length < 200 && existsSync(positionals[0])
    ? readFileSync(positionals[0], 'utf8')
    : positionals.join(' ');
/**
 * A final semicolon has no step after it to part from, and would stick to the last one: "reload;"
 * is no known name.
 */
const steps = script
  .trim()
  .replace(/;$/, '')
  .split(BETWEEN_STEPS)
  .map((step) => step.trim());
// Every name is checked before the game opens, so a typo in the last step stops the run before the
// first. `hasOwn` keeps out inherited names such as "toString".
for (const step of steps) {
  const [name] = step.split(/\s/);
  if (!Object.hasOwn(STEPS, name)) refuse(USAGE, `No step is called ${name}.`);
}
const storage = parseJson(values.storage ?? '{}');
if (!isRecord(storage)) refuse(USAGE, `--storage is no record: ${values.storage}`);
const [width, height] = (values.size ?? '960x540').split('x').map(Number);
/**
 * Declared outside the `try` so that `finally` can read its errors; it stays undefined when
 * opening fails.
 */
let game: Game | undefined;
try {
  game = await openGame({
    width,
    height,
    ratio: Number(values.ratio ?? 1),
    storage,
    query: values.query,
    firstLaunch: values.first,
    launch: values.launch,
    maps: values.maps,
    accelerated: values.accelerated,
    server: values['stand-ins'] ? await openServer({ env: { STAND_INS: '1' } }) : undefined,
  });
  // Steps run one after another, and one that throws ends the run.
  for (const step of steps) {
    const [name, ...words] = step.split(/\s+/);
    await STEPS[name](game, step.slice(name.length).trim(), words);
  }
} finally {
  // The page's errors are printed even after a failed step, and before the games are closed.
  for (const error of game?.errors ?? []) console.error(`In the page: ${error}`);
  await closeGames();
}

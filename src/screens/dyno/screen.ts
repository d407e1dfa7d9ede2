/*
 * Draws the screen of the test stand and turns taps into test runs. One layout serves both
 * painting and hit-testing, so a button is tapped where it is seen. The replay's DY is the shared
 * state: a tap starts or stops a run, each step moves the replay and then the wheels, and the next
 * drawing reads phase and mode from it. The still frame and the panel go through drawSteady, with
 * the car drawn between them.
 */
import { prepareEngineSound } from '../../audio/samples';
import { hexA } from '../../core/color';
import { grown, inRect, type Point, type Rect } from '../../core/geometry';
import { _L, _T } from '../../i18n/text';
import { R, WHOLE_SCREEN } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { write, writeCentred, writeFitted } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { navBack, navPush, navReset } from '../../shell/navigation';
import { INK, UI } from '../../shell/palette';
import { drawPart } from '../../shell/rehearse';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { drawSteady } from '../../shell/steady';
import { backButton, screenBg } from '../../shell/widgets/buttons';
import { car } from '../../vehicle/cars';
import { drawDynoPanel } from './panel';
import { DY, type DynoMode, dynoStart, dynoStop, dynoTick, FINISHED, RUNNING } from './replay';
import { DYNO_SCENE, drawDynoCar, drawEmptyStand, turnWheels } from './scene';
import { dynoSndStop } from './sound';

/**
 * The order is that of the buttons from left to right. A test's index also finds its rectangle in
 * LAYOUT.tests, for drawing and for tapping alike.
 */
const TESTS: readonly { mode: DynoMode; label: string; colour: string }[] = [
  { mode: 'hp', label: _T('🐎 GÜÇ TESTİ'), colour: INK.gold },
  { mode: 'acc', label: _T('⏱ 0-100 TESTİ'), colour: INK.blue },
  { mode: 'vmax', label: _T('🚀 HIZ TESTİ'), colour: INK.copper },
];

/** On a narrow screen the panel gives way. */
const LAYOUT = R(() => {
  const { DW, DH } = shell;
  const scene = DYNO_SCENE;
  const panelX = scene.x + scene.w + 16;
  const panel = { ...scene, x: panelX, w: DW - 24 - panelX };
  // Three buttons and two gaps of 12 fill the panel's width. At DW 960 the scene is 440 wide, the
  // panel starts at 480 and is 456 wide, so each button gets 144.
  const testW = (panel.w - 24) / 3;
  return {
    scene,
    panel,
    back: { x: 24, y: 16, w: 80, h: 34 },
    menu: { x: 116, y: 16, w: 80, h: 34 },
    settings: { x: DW - 136, y: 16, w: 112, h: 34 },
    tests: TESTS.map((_, i): Rect => ({ x: panelX + i * (testW + 12), y: DH - 72, w: testW, h: 44 })),
  };
});

/** The dynamometer's layout. */
export const dyL = (): Readonly<typeof LAYOUT> => LAYOUT;

/** `colour` is null for a button that is out; `marked` is the test on show. */
function drawButton(r: Rect, label: string, colour: string | null, marked = false): void {
  // The wide, faint halo goes first so that the border drawn next lies over it. A button that is
  // out has none.
  if (colour) framed(r, 12, '', hexA(colour, 0.16), 7);
  framed(r, 12, marked ? '#2b2518' : INK.plate, colour ?? INK.faintLine, marked ? 2.5 : 1.5);
  writeCentred(label, r, 13, colour ?? INK.dim);
}

function drawStatus({ x, y, h }: Rect): void {
  const line = (text: string, colour: string): void => write(text, x + 4, y + h + 38, boldFont(14), colour);
  if (DY.phase === RUNNING) line(_L('Test sürüyor…'), INK.gold);
  else if (DY.phase === FINISHED) line(_L('Test tamamlandı'), INK.green);
  else line(_L('Hazır — sağdan bir test seç'), INK.grey);
}

/** What stands still while a test runs. */
function drawFrame(): void {
  const { scene, back, menu, settings, tests } = LAYOUT;
  screenBg();
  // The title is centred, so the left side limits it: the menu button ends at 196, and 208 kept
  // free on either side leaves a gap of 12.
  writeFitted(_L('📈 ARAÇ TESTİ — ') + car().label, shell.DW / 2, 34, 16, INK.gold, 'center', shell.DW - 416);
  drawEmptyStand();
  drawStatus(scene);

  const running = DY.phase === RUNNING;
  // During a run the other tests go out and the current one keeps its colour. Only the speed test
  // becomes a stop button, which matches what dynoTap accepts.
  TESTS.forEach(({ mode, label, colour }, i) => {
    const current = mode === DY.mode;
    if (running && current && mode === 'vmax') drawButton(tests[i], _L('⏹ DURDUR'), INK.red, true);
    else drawButton(tests[i], _L(label), running && !current ? null : colour, current);
  });
  drawButton(settings, _L('⚙ AYARLAR (araç)'), UI.text2);
  backButton(back, _L('← GERİ'));
  drawButton(menu, _L('🏠 MENÜ'), UI.text2);
}

/** Back to front. */
const PARTS = [
  () => drawSteady(WHOLE_SCREEN, WHOLE_SCREEN, drawFrame),
  drawDynoCar,
  () => drawSteady(drawDynoPanel, grown(LAYOUT.panel, 2), () => drawDynoPanel(LAYOUT.panel)),
];

/** The dynamometer. */
export function drawDyno(): void {
  for (const part of PARTS) drawPart(part);
}

export function dynoTap(g: Point): void {
  const { back, menu, settings, tests } = LAYOUT;
  // A test is looked up first, but the three navigation buttons are asked before it. While a run
  // is on, a tap on a test counts only if it is the speed test and that is the one running; the
  // last branch then stops it.
  const tapped = TESTS.find((_, i) => inRect(g, tests[i]))?.mode;
  if (inRect(g, back)) navBack();
  else if (inRect(g, menu)) navReset('menu');
  else if (inRect(g, settings)) navPush('geartune');
  else if (tapped && DY.phase !== RUNNING) dynoStart(tapped);
  else if (tapped === 'vmax' && DY.mode === 'vmax') dynoStop();
}

export const dynoScreen: Screen = {
  // Or the car's recorded loops would come in the middle of the first run.
  enter: prepareEngineSound,
  leave: dynoSndStop,
  step(dt) {
    // The replay moves before the wheels, because turnWheels eases towards the speed at the
    // replay's current position.
    dynoTick(dt);
    turnWheels(dt);
  },
  draw: drawDyno,
  tap: dynoTap,
  keys: { escape: () => navBack() },
};

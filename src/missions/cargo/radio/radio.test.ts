import { existsSync } from 'node:fs';
import { beforeEach, expect, it, vi } from 'vitest';
import { startRig } from '../../../audio/testing/rig';
import { I18N, i18n } from '../../../i18n/state';
import { EN_CARGO_RADIO } from '../../../i18n/tables/en/cargoRadio';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { kuUcakYeni } from '../flight/plane';
import { stepWarnings } from '../flight/warnings';
import { kuAltyazi } from '../hud/radio/subtitles';
import { KU, kuYeni } from '../state';
import { kuIletisimTick, kuKonus } from './dialogue';
import { KU_DLG } from './script.data';
import { kuRadyoDur, kuThKipDegisti } from './transmission';
import { KU_SES_SLOT, kuSesAgiz, prepareVoices } from './voices';
import { KU_SES_AGIZ, KU_SES_SURE } from './voices.data';

const files = vi.hoisted(() => ({ come: true }));

vi.mock('../../../shell/assets', async (original) => ({
  ...(await original<object>()),
  loadAsset: (_: string, use: (bytes: ArrayBuffer) => void) => {
    if (files.come) use(new ArrayBuffer(1));
    return { failed: false };
  },
}));

const { ac } = startRig();
I18N.en = EN_CARGO_RADIO;
const FRAME = 0.01;

/** The lines as they open, with the mission's time. */
function listen(seconds: number): [id: string, t: number][] {
  const opened: [string, number][] = [];
  let last = KU.dlg;
  for (let i = 0; i < Math.round(seconds / FRAME); i++) {
    ac.currentTime += FRAME;
    KU.t += FRAME;
    S.time += FRAME;
    kuIletisimTick(FRAME);
    stepWarnings();
    if (KU.dlg && KU.dlg !== last) opened.push([KU.dlg.id, KU.t]);
    last = KU.dlg;
  }
  return opened;
}

beforeEach(async () => {
  kuRadyoDur();
  kuYeni();
  KU.on = true;
  shell.GQUAL = 'mid';
  files.come = true;
  KU_SES_SLOT.forget();
  prepareVoices();
  await expect.poll(() => KU_SES_SLOT.get('tik')).toBeTruthy();
  ac.currentTime += 10;
  ac.nodes.length = 0;
});

it('every line has its recording, and a mouth for every fiftieth of a second', () => {
  const lines = Object.values(KU_DLG).flat();
  expect(lines.filter(({ id }) => !existsSync(`public/assets/cargo/radio/${id}.ogg`))).toEqual([]);
  for (const [id, seconds] of Object.entries(KU_SES_SURE)) {
    expect(Math.abs(KU_SES_AGIZ[id as keyof typeof KU_SES_SURE].length - 50 * seconds)).toBeLessThan(1.5);
  }
  expect([kuSesAgiz('radio1', 0.1), kuSesAgiz('radio1', 99), kuSesAgiz('yak1b', 1)]).toEqual([0, 0, null]);
});

it('a line lasts its recording, and the next opens once the key has clicked', () => {
  kuKonus('radio');
  const [[first, start], [second, next]] = listen(8);
  expect([first, second]).toEqual(['radio1', 'radio2']);
  expect(next - start).toBeCloseTo(KU_SES_SURE.radio1 + 0.2 + 0.395, 1);
});

it('a warning cuts in, once in nine seconds, and a full queue takes no more', () => {
  KU.P = kuUcakYeni(0, 100, 40);
  kuKonus('radio');
  listen(1);
  KU.P.stall = true;
  expect(listen(1)).toEqual([['stl1', expect.closeTo(1.4, 1)]]);
  KU.P.stall = false;
  listen(4);
  KU.P.stall = true;
  expect([listen(2), KU.msg?.text]).toEqual([[], expect.any(String)]);

  for (let i = 0; i < 5; i++) kuKonus('radio');
  expect(KU.dlgQ).toHaveLength(6);
});

it('one tail strike is told once, and leaves its mark to the damage', () => {
  const plane = Object.assign(kuUcakYeni(0, 0, 60), { tailNew: true });
  KU.P = plane;
  stepWarnings();
  expect([KU.st.kuyruk, KU.dlgQ.map(({ id }) => id), plane.tailNew]).toEqual([1, ['kuy1'], true]);
});

it('a line waits half a second for its voice, and then goes without', async () => {
  KU_SES_SLOT.forget();
  files.come = false;
  prepareVoices();
  kuKonus('icerde');
  expect(listen(1)).toEqual([['ice1', expect.closeTo(0.5, 1)]]);
  expect(ac.playing('player').filter((node) => !Reflect.get(node, 'loop'))).toEqual([]);
});

it('with the lowest graphics the radio is only read, and leaving silences it at once', () => {
  kuKonus('radio');
  listen(1);
  expect(ac.playing('player').length).toBeGreaterThan(0);
  shell.GQUAL = 'lo';
  kuThKipDegisti();
  expect([ac.playing(), KU.dlg?.id, KU_SES_SLOT.get('tik')]).toEqual([[], 'radio1', null]);
  expect(listen(6)).toEqual([['radio2', expect.any(Number)]]);
  expect(ac.playing()).toEqual([]);

  // The older radio is heard with any graphics.
  localStorage.setItem('zq_telsiz_hafif', '0');
  kuKonus('stall', { ust: true });
  expect(listen(1)).toHaveLength(1);
  expect(ac.playing().length).toBeGreaterThan(0);
  localStorage.removeItem('zq_telsiz_hafif');
});

it('a subtitle is in the language of the player, or missing', () => {
  const [line] = KU_DLG.icerde;
  const shown = (['tr', 'en', 'de'] as const).map((language) => {
    i18n.LANG = language;
    return kuAltyazi(line);
  });
  i18n.LANG = 'tr';
  expect(shown).toEqual([line.tr, line.en, '']);
});

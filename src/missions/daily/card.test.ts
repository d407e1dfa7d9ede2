import { expect, test } from 'vitest';
import { shell } from '../../shell/state';
import { failureLines, gorevKartCiz } from './card';
import { outcomeCard } from './outcomeCard';

test.each([
  ['with blanks', 'Kaza yaptın — devriye hizmet dışı', ['Kaza yaptın — devriye', 'hizmet dışı']],
  ['without blanks', '警察にコンテナを追い越された', ['警察にコンテナを', '追い越された']],
])('a failure %s loses no letter between its lines', (_, text, lines) => {
  const ctx = { save() {}, restore() {}, measureText: (line: string) => ({ width: 10 * line.length }) };
  Object.assign(shell, { ctx });
  const width = 10 * lines[0].length + 10;
  expect(failureLines(text, undefined, { x: 0, y: 0, w: width + 40, h: 0 }, '')).toEqual(lines);
});

test("a title's second line pushes the figures down", () => {
  const written: Record<string, number> = {};
  const calls = {
    measureText: (line: string) => ({ width: 10 * line.length }),
    fillText: (line: string, _: number, y: number) => (written[line] = y),
  };
  Object.assign(shell, { ctx: new Proxy(calls, { get: (known, name) => Reflect.get(known, name) ?? (() => {}) }) });
  gorevKartCiz({ baslik: 'Kaza yaptın — devriye hizmet dışı', satirlar: [['Süre: ', '9 s']], satirY: 50, cw: 260 });
  expect(written['Süre: 9 s'] - written['hizmet dışı']).toBe(22);
});

test('only a mission that was won speaks of its reward', () => {
  const footnotes = ([1, 0] as const).map((ok) => outcomeCard({ ok, t: 20, hp: 50, rank: 'B' }, '', () => '').not);
  expect(footnotes).toEqual(['Ödül GÜNLÜK GÖREV ekranında · Oyun profilin etkilenmez.', 'Oyun profilin etkilenmez.']);
});

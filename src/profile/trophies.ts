/** The trophies. Whether one is complete is worked out anew each time; only its announcement is remembered. */

import { trophyCheck } from '../account/hooks';
import { STAT } from '../account/state';
import { statSave } from '../account/stats';
import { upgradeBlip } from '../audio/sfx/chimes';
import type { Progress } from '../career/progress/tallies';
import { careerProgress, chDoneCount, isComplete } from '../career/progress/tallies';
import { guard } from '../core/guard';
import { showOverCard } from '../drive/cardMessage';
import { _L, _T } from '../i18n/text';
import type { ChapterKey } from '../rules/rewards';
import { INK } from '../shell/palette';
import { isKept, kc30KupaGoc, p2KupaGoc, tk15KupaGoc } from './keptTrophies';
import { carsOwned, carsOwnedKupa } from './tallies';

/** Cars needed for the full garage. */
export const KUPA_GARAJ_HEDEF = 21;

/**
 * The cap keeps a surplus out of the figures: 9 days towards 7 give [7, 7].
 */
const upTo = (value: number, target: number): Progress => [Math.min(value, target), target];
/**
 * Adding is only fair because `upTo` caps its part: for `dragimp`, 40 wins count as 25 and cannot
 * make up for unfinished drag levels.
 */
const together = (a: Progress, b: Progress): Progress => [a[0] + b[0], a[1] + b[1]];

/** A chapter that may be switched off still shows a target. */
function optionalChapter(key: ChapterKey): Progress {
  // With a total of 0 the result is [0, 1], which reads as unfinished, where 0 of 0 could pass for
  // complete.
  const [done, total] = chDoneCount(key);
  return [done, total || 1];
}

/**
 * The type parameter keeps each id as a literal type, which a plain `string` would lose.
 * `progress` is a function so that every call reads the current figures.
 */
const trophy = <Id extends string>(id: Id, ic: string, n: string, d: string, progress: () => Progress) => ({
  id,
  ic,
  n,
  d,
  progress,
});

/** Id, emoji, name, description, progress. */
// biome-ignore format: a table
export const TROPHIES = [
  trophy('gun1', '🔑', _T('İlk Kontak'), _T('Oyunu ilk gün aç'), () => upTo(STAT.days, 1)),
  trophy('gun7', '📅', _T('Sadık Pilot'), _T('7 farklı gün oyna'), () => upTo(STAT.days, 7)),
  trophy('gun30', '🗓', _T('Müdavim'), _T('30 farklı gün oyna'), () => upTo(STAT.days, 30)),
  trophy('egitim', '🎓', _T('Akademi Mezunu'), _T('EĞİTİM bölümünü tümüyle bitir'), () => chDoneCount('egitim')),
  trophy('sehir', '🏙', _T('Şehir Efsanesi'), _T('ŞEHİR bölümünü tümüyle bitir'), () => chDoneCount('sehir')),
  trophy('manevra', '🎯', _T('Direksiyon Ustası'), _T('MANEVRA ve ŞERİT bölümlerini bitir'), () => together(chDoneCount('manevra'), chDoneCount('serit'))),
  trophy('drag', '🚦', _T('Drag Kralı'), _T('DRAG bölümünü tümüyle bitir'), () => chDoneCount('drag')),
  trophy('polis', '🚨', _T('Kaçak'), _T('POLİS TAKİBİ bölümünü tümüyle bitir'), () => optionalChapter('polis')),
  trophy('takip', '🚓', _T('Devriye Şefi'), _T('POLİS: KAÇAĞI DURDUR bölümünü tümüyle bitir'), () => optionalChapter('takip')),
  trophy('kacak', '🏎', _T('Kaçış Ustası'), _T('KAÇAK: POLİSTEN KAÇ bölümünü tümüyle bitir'), () => optionalChapter('kacak')),
  trophy('kariyer', '🏁', _T('Kariyer %100'), _T('Bütün kariyer bölümlerini bitir'), careerProgress),
  trophy('win1', '🥇', _T('İlk Galibiyet'), _T('Çevrimiçi bir yarış kazan'), () => upTo(STAT.wins, 1)),
  trophy('win25', '🏅', _T('Çeyrek Yüz'), _T('Çevrimiçi 25 yarış kazan'), () => upTo(STAT.wins, 25)),
  trophy('win100', '👑', _T('Yüzbaşı'), _T('Çevrimiçi 100 yarış kazan'), () => upTo(STAT.wins, 100)),
  trophy('race100', '🛣', _T('Maratoncu'), _T('Çevrimiçi 100 yarış tamamla'), () => upTo(STAT.races, 100)),
  trophy('dragimp', '🔥', _T('Drag İmparatoru'), _T('DRAG bölümü tam + çevrimiçi 25 galibiyet'), () => together(chDoneCount('drag'), upTo(STAT.wins, 25))),
  trophy('car10', '🚗', _T('Koleksiyoncu'), _T('10 araca sahip ol'), () => upTo(carsOwned(), 10)),
  trophy('carall', '🏎', _T('Garaj Dolu'), _T('Bütün araçlara sahip ol'), () => upTo(carsOwnedKupa(), KUPA_GARAJ_HEDEF)),
];

export type Trophy = (typeof TROPHIES)[number];
/**
 * A union of the ids in the table, so a new row extends it by itself.
 */
export type TrophyId = Trophy['id'];

/**
 * Takes undefined as well, so that an optional lock can be passed straight in; that finds nothing.
 */
export const trophyById = (id: string | undefined): Trophy | undefined => TROPHIES.find((entry) => entry.id === id);

/** Whether a trophy is complete, or was kept from an older target. */
export const trophyDone = ({ id, progress }: Trophy): boolean => isKept(id) || isComplete(progress());

/** Whether the trophy with this id is won. */
export const trophyHas = (id: string): boolean => TROPHIES.some((entry) => entry.id === id && trophyDone(entry));

/**
 * Counts by completion and not by the flags in `STAT.tr`, so a flag that came with a merged save
 * adds nothing here.
 */
export const trophyCount = (): number => TROPHIES.filter(trophyDone).length;

/** There is one message line, so trophies that come together share it, by their names alone. */
function announce(won: readonly Trophy[]): void {
  // Expects at least one trophy. A single one is followed by a dash and its description; two give
  // only "A · B".
  const names = won.map(({ n }) => _L(n)).join(' · ');
  const feat = won.length === 1 ? ` — ${_L(won[0].d)}` : '';
  showOverCard(_L('🏆 KUPA: ') + names + feat, INK.gold, 3.2);
  upgradeBlip();
}

// The body is supplied through a hook because the statistics call this check, while this module
// needs their `statSave`. It returns how many trophies were newly flagged.
trophyCheck.define(function trophyCheck(quiet?: boolean): number {
  // These three come before the filter, since `trophyDone` asks `isKept`, and what they keep from
  // older targets must be settled by then.
  guard(tk15KupaGoc);
  guard(kc30KupaGoc);
  guard(p2KupaGoc);
  // A flag only silences a trophy, it does not complete it. One that is flagged but unfinished is
  // left out here, and will also pass unannounced when it is finished later.
  const fresh = TROPHIES.filter((entry) => !STAT.tr[entry.id] && trophyDone(entry));
  // Leaving here spares a write to storage, and does not mark the cloud save as changed.
  if (fresh.length === 0) return 0;
  // The flags are set even when `quiet`, so a trophy found by a quiet check is not announced by a
  // later one. They must be set before `statSave`, which stores them.
  for (const { id } of fresh) STAT.tr[id] = 1;
  if (!quiet) announce(fresh);
  statSave();
  return fresh.length;
});

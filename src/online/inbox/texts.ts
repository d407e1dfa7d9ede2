/** What an item of the inbox says, in the player's language. */

import type { InboxItem, InboxNotice } from '../../account/inbox';
import { nickName } from '../../account/name';
import { oyunSimdi } from '../../account/serverDay';
import { isRecord, own, parseJson, textOf } from '../../core/json';
import { withCount } from '../../i18n/figures';
import { i18n, type Language } from '../../i18n/state';
import { _L, _T } from '../../i18n/text';
import { lettersOf } from '../../shell/draw/lineBreaks';
import { outcomeOf } from './store';

/**
 * A notice whose tr begins with this mark carries no text of its own: what follows the mark is the
 * key handed to _L().
 */
const FROM_TABLES = '@L:';
/**
 * Counted in the letters lettersOf() gives, not in code units.
 */
const TITLE = { shortest: 4, longest: 110, leastBeforeBlank: 60 };

// biome-ignore format: a table
const INBOX_TITLES: Record<Language, string> = {
  tr: 'Posta Kutusu', en: 'Inbox', de: 'Posteingang', fr: 'Boîte de réception', es: 'Bandeja de entrada',
  pt: 'Caixa de entrada', it: 'Posta in arrivo', ru: 'Входящие', pl: 'Skrzynka odbiorcza', id: 'Kotak Masuk',
  hi: 'इनबॉक्स', ja: '受信トレイ', ko: '받은편지함', zh: '收件箱',
};

const REQUEST_TEXTS = {
  open: _T('sana arkadaşlık isteği gönderdi.'),
  accepted: _T('Arkadaş listene eklendi ✓'),
  declined: _T('Reddedildi'),
  gone: _T('Bu istek artık geçerli değil.'),
};

export const noteInboxTitle = (): string => INBOX_TITLES[i18n.LANG];

/** A notice's raw ("ham") text ("metin"). */
function noteMetinHam({ room, frm, tr, en }: InboxNotice): string {
  // An invitation ignores tr and en; an empty frm is replaced by the word for a player.
  if (room) return (frm || _L('Oyuncu')) + _L(' seni odasına davet ediyor.');
  const byLanguage = tr.trimStart().startsWith('{') && parseJson(tr);
  // The player's language comes first, then the English entry, with the notice's own en as the
  // last resort. A text that begins with a brace but yields no record falls through and is treated
  // like any other.
  if (isRecord(byLanguage)) return textOf(own(byLanguage, i18n.LANG)) || textOf(byLanguage.en, en);
  if (tr.startsWith(FROM_TABLES)) return _L(tr.slice(FROM_TABLES.length));
  return i18n.LANG === 'tr' || !en ? tr : en;
}

/**
 * The placeholder is filled after the text has been chosen, so {NICK} works alike in a table text,
 * a per-language text and a plain one.
 */
export const noteMetin = (m: InboxNotice): string => noteMetinHam(m).replaceAll('{NICK}', nickName);

/** A point after a digit belongs to a number or a date. */
function endsSentence(letter: string, place: number, letters: readonly string[]): boolean {
  // Places count from 0, so a sentence may end at places 3 to 109, which gives titles of 4 to 110
  // letters.
  if (place < TITLE.shortest - 1 || place >= TITLE.longest) return false;
  if ('。！？'.includes(letter)) return true;
  // In "20.30" the point follows a digit and closes nothing. Other marks need a blank or the end
  // of the text after them, unlike the full-width ones above.
  const closes = '!?…'.includes(letter) || (letter === '.' && !/\d/.test(letters[place - 1]));
  return closes && (letters[place + 1] ?? ' ') === ' ';
}

/** The title is the first line, else the first sentence, else the beginning. */
function splitTitle(text: string): { title: string; body: string } {
  const lineEnd = text.indexOf('\n');
  // The first line becomes the title however long it is; the blank lines after it are dropped.
  if (lineEnd > 0) return { title: text.slice(0, lineEnd), body: text.slice(lineEnd).replace(/^\n+/, '') };
  const letters = lettersOf(text);
  // Without a sentence end findIndex() gives -1, the slice is empty, and the length decides below.
  const sentence = letters.slice(0, letters.findIndex(endsSentence) + 1).join('');
  if (sentence) return { title: sentence, body: text.slice(sentence.length).trim() };
  if (letters.length <= TITLE.longest) return { title: text, body: '' };
  // A last blank at place 97 cuts the title there; one at place 60 or earlier would leave too
  // little, so 110 letters are taken instead. The body then repeats the whole text, so nothing is
  // lost.
  const blank = letters.lastIndexOf(' ', TITLE.longest - 1);
  return { title: `${letters.slice(0, blank > TITLE.leastBeforeBlank ? blank : TITLE.longest).join('')}…`, body: text };
}

export function noteParts(item: InboxItem): { title: string; body: string } {
  // Line ends are unified before splitTitle() looks for them, and trimming keeps a leading line
  // break from hiding the first line.
  if (!item.kind) return splitTitle(noteMetin(item).replace(/\r\n?/g, '\n').trim());
  return { title: item.nick || _L('Oyuncu'), body: _L(REQUEST_TEXTS[outcomeOf(item)?.state ?? 'open']) };
}

/** How long ago a time ("zaman") of the server was. */
export function noteZaman(ts: number): string {
  const minutes = Math.floor((oyunSimdi() - ts) / 60_000);
  const hours = Math.floor(minutes / 60);
  // A time slightly ahead of the clock gives negative minutes and also lands here, so the smallest
  // number shown is 2.
  if (minutes <= 1) return _L('az önce');
  if (minutes < 60) return withCount(_L('{n} dakika önce'), minutes);
  // Both steps round down: 1500 minutes are 25 hours, shown as 1 day.
  return hours < 24 ? withCount(_L('{n} saat önce'), hours) : withCount(_L('{n} gün önce'), Math.floor(hours / 24));
}

/** The server no longer knows this device's account: asks whether to go on with a new one, which takes over all that is here. */

import { askServer } from '../../account/server';
import { account, CLOUD } from '../../account/state';
import { monoNow } from '../../core/clock';
import { inRect, type Point } from '../../core/geometry';
import { textOf } from '../../core/json';
import { _L } from '../../i18n/text';
import { framed, veil } from '../../shell/draw/panels';
import { label } from '../../shell/draw/text';
import { wrapText } from '../../shell/draw/textBlocks';
import { font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { always, taking, type Window } from '../../shell/screen';
import { shell } from '../../shell/state';
import { lsRemove, removeS } from '../../shell/storage';
import { showToast } from '../../shell/toast';
import { menuButton } from '../../shell/widgets/buttons';
import { hasEarlierAccounts, keepPresentAccount, noneIsKnown, restartAs } from './earlierAccounts';
import { across, GPG_NO, GPG_YES } from './windows';

const BOX = across(-280, 216, 560, 178);
const TEXT_SIZE = 14;
const LINE_PITCH = 22;

const SEARCH_PAUSE_MS = 45_000;

const LOST = {
  /** The question is put off until the next launch, or until a transfer code is asked for. */
  later: false,
  busy: false,
  /** The server knows no earlier account either; and the monotonic time from which on it is asked again. */
  searched: false,
  searchFrom: 0,
};

export function askForNewAccount(): void {
  LOST.later = false;
}

function decline(): void {
  if (!LOST.busy) LOST.later = true;
}

/** An earlier account may be known again, and is better than a new one. */
const mayReturn = (): boolean => account.lost === 'auth' && !LOST.searched && hasEarlierAccounts();

async function search(): Promise<void> {
  LOST.searchFrom = Number.POSITIVE_INFINITY;
  LOST.searched = await noneIsKnown();
  LOST.searchFrom = monoNow() + SEARCH_PAUSE_MS;
}

function step(): void {
  if (!account.lost) LOST.searched = false;
  else if (mayReturn() && monoNow() >= LOST.searchFrom) void search();
}

/** The new account's first save brings the server all that this device has. */
async function goOnAnew(): Promise<void> {
  if (LOST.busy) return;
  LOST.busy = true;
  // While the player was thinking, the server's records may have come back.
  const anew = account.lost === 'gone' || (await noneIsKnown());
  // Without the installation's anchor, which may lead to yet another account. The first save brings it along.
  const { body } = anew ? await askServer('/register', { json: {}, anonymous: true }) : { body: null };
  LOST.busy = false;
  const [uid, token] = [textOf(body?.uid), textOf(body?.token)];
  if (uid && token) {
    restartAs({ uid, token }, () => {
      if (account.lost === 'gone') removeS('zq_earlier');
      else keepPresentAccount(uid);
      // What is unanswered, and the revision, were the old account's.
      for (const key of ['zq_pend', 'zq_cap'] as const) removeS(key);
      for (const key of ['zq_rev', 'zq_pend_due', 'zq_gone'] as const) lsRemove(key);
    });
  } else if (account.lost && !CLOUD.kilit) showToast(_L('Sunucuya bağlanılamadı — interneti kontrol et.'), INK.red);
}

function draw(): void {
  veil('rgba(6,8,12,0.82)');
  framed(BOX, 14, INK.plate, INK.gold, 2);
  const question = _L(
    'Sunucu bu hesabı artık tanımıyor. Bu cihazdaki her şeyi devralan yeni bir hesapla devam edilsin mi?',
  );
  const price = _L('Gemlerin ve arkadaşların geride kalır.');
  const lines = wrapText(`${question}\n${price}`, BOX.w - 48, TEXT_SIZE);
  const top = BOX.y + 60 - ((lines.length - 1) * LINE_PITCH) / 2;
  for (const [i, line] of lines.entries()) label(line, shell.DW / 2, top + i * LINE_PITCH, font(TEXT_SIZE), INK.white);
  menuButton(GPG_YES, LOST.busy ? '⏳ …' : _L('DEVAM ET'), INK.green, 13);
  menuButton(GPG_NO, _L('ŞİMDİ DEĞİL'), INK.grey, 13);
}

function answer(at: Point): void {
  if (inRect(at, GPG_NO)) decline();
  else if (inRect(at, GPG_YES)) void goOnAnew();
}

export const lostAccountWindow: Window = {
  over: ['menu', 'account'],
  open: () => account.lost !== '' && !LOST.later && !mayReturn(),
  step,
  draw,
  tap: taking(answer),
  back: taking(decline),
  covers: always,
};

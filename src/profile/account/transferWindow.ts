/** Asks before a transfer code is spent: the account that it brings takes the place of this device's own. */

import { inRect, type Point } from '../../core/geometry';
import { across, drawSwitch, GPG_NO, GPG_YES } from '../../online/signin/windows';
import { always, taking, type Window } from '../../shell/screen';
import { ACC } from '../state';
import { confirmTransfer } from './transfer';

const BOX = across(-280, 216, 560, 178);

function keepAccount(): void {
  ACC.take = '';
}

function answer(at: Point): void {
  if (inRect(at, GPG_NO)) keepAccount();
  else if (inRect(at, GPG_YES)) confirmTransfer();
}

export const transferWindow: Window = {
  over: ['account'],
  open: () => ACC.take !== '',
  draw: () => void drawSwitch(BOX),
  tap: taking(answer),
  back: taking(keepAccount),
  covers: always,
};

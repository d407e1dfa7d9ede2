/** A reward is a credit on the server, which the reply to the next save brings. */

import { cloudHizli } from '../../account/hooks';
import { markUnsaved } from '../../account/unsaved';
import { gorevKalkan } from '../shield';
import { GOREV } from '../state';

export function saveSoon(): void {
  markUnsaved();
  cloudHizli();
}

/** Collects (tahsil) a credit that waits, unless a mission is under way: its end tries again. */
export function gorevTahsilDene(): void {
  if (!GOREV.tahsil || gorevKalkan()) return;
  GOREV.tahsil = 0;
  saveSoon();
}

export function collectCredit(): void {
  GOREV.tahsil = 1;
  gorevTahsilDene();
}

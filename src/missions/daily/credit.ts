/** A reward is a credit on the server, which the reply to the next save brings. */

import { cloudHizli } from '../../account/hooks';
import { CLOUD } from '../../account/state';
import { gorevKalkan } from '../../shell/shield';
import { GOREV } from '../state';

export function saveSoon(): void {
  CLOUD.dirty = true;
  cloudHizli();
}

/** Collects (tahsil) a credit that waits, unless a car is lent: the shield's fall tries again. */
export function gorevTahsilDene(): void {
  if (!GOREV.tahsil || gorevKalkan()) return;
  GOREV.tahsil = 0;
  saveSoon();
}

export function collectCredit(): void {
  GOREV.tahsil = 1;
  gorevTahsilDene();
}

/** An app too old for the eight new cars is asked to update ("güncelle"), once a launch. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { inRect, type Point } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { taking, type Window } from '../../shell/screen';
import { yeni8Acik } from '../../vehicle/carGates';
import { measured } from '../layout';
import { G428 } from '../state';
import { updOpenStore } from '../updates/store';
import { actionButton, buttonPair, dismissButton, drawUpdateNotice, updateNoticeLayout } from './style';
import { anyNoticeFirst } from './turns';

/** The build's switch. */
const GUNCEL428_ON = true;

const g428Eski = (): boolean => !yeni8Acik();

export const g428Geo = measured(() => {
  const text = _L('8 yeni araç ve yakında gelecek 2 özel görev için uygulamayı Google Play’den güncelle!');
  // No cross stands beside this title, so no width is kept free for one.
  const layout = updateNoticeLayout(560, `🚀 ${_L('GÜNCELLEME HAZIR')}`, 0, text, 5);
  // The 64 is the button's height of 46 and the margin of 18 that updateNoticeLayout reserves at
  // the bottom of the box.
  const [sonra, git] = buttonPair(layout.box, 64);
  return { ...layout, sonra, git };
});

function guncel428Check(): void {
  // This turns the notice on but not off. Once it is up, anyNoticeFirst is true through
  // menuIsBusy, which looks at G428.on too, so the check rests until a tap clears the flag.
  if (GUNCEL428_ON && !G428.gos && g428Eski() && !anyNoticeFirst()) G428.on = true;
}

function g428Mark(): void {
  G428.on = false;
  G428.gos = true;
}

function drawGuncel428(): void {
  const layout = g428Geo();
  drawUpdateNotice(layout);
  dismissButton(layout.sonra, _L('SONRA'));
  actionButton(layout.git, _L('GÜNCELLE'));
}

function guncel428Tap(g: Point): void {
  // Marked before the tap's place is looked at: a tap anywhere, even beside the box, ends the
  // notice, and gos stops the check from raising it again.
  g428Mark();
  if (!inRect(g, g428Geo().git)) return;
  upgradeBlip();
  updOpenStore();
}

export const updateNoticeWindow: Window = {
  over: ['menu'],
  open: () => G428.on,
  step: guncel428Check,
  draw: drawGuncel428,
  tap: taking(guncel428Tap),
};

/** The tutorial as a drive. Its lessons advance in `onbTick`, which runs also while time stands still. */

import { inRect } from '../../core/geometry';
import { LNS } from '../../drive/lanes';
import type { DriveMode } from '../../drive/mode';
import { _L } from '../../i18n/text';
import { laneTick } from '../../physics/lanes/laneChange';
import { trafficTick } from '../../physics/lanes/traffic';
import { ONB_SKIP } from '../buttons';
import { ONB } from '../state';
import { KEY_THROTTLE } from './launch';
import { onbFrozen, onbSkip, startDriving } from './lesson';
import { LAUNCH } from './steps';

export const tutorial: DriveMode = {
  on: () => ONB.on,
  // Nothing is spawned: the lesson places its one car itself.
  step(dt) {
    if (!LNS.on) return;
    laneTick(dt);
    trafficTick(dt);
  },
  retry: startDriving,
  caption: () => ({ title: _L('ÖĞRETİCİ'), subtitle: '' }),
  tap(at) {
    if (!inRect(at, ONB_SKIP)) return false;
    onbSkip();
    return true;
  },

  scripted: true,
  lesson: true,
  sparesEngine: true,
  ownCast: true,
  frozen: onbFrozen,
  keyThrottle: () => (ONB.step === LAUNCH ? KEY_THROTTLE : 1),
};

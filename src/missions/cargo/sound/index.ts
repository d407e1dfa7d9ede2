/** The cargo mission's lasting sounds. */

import { guard } from '../../../core/guard';
import { kuSesHidStop } from '../flight/sound';
import { kuRadyoDur } from '../radio/transmission';
import { prepareVoices } from '../radio/voices';
import { KU_MOTOR_KAYIT, kuSesDur } from './engine/engine';
import { kuSirenDur } from './sirens';
import { stopHorn } from './stallHorn';
import { kuKzsDur } from './tailScrape';

/** The first line is spoken at once, the engines are heard a minute later. */
export function kuSesYukle(): void {
  prepareVoices();
  KU_MOTOR_KAYIT.prepare();
}

/** Ends them all. In a mission that goes on they return with its next frame, and the radio with its next line. */
export function silence(): void {
  for (const stop of [kuSesDur, kuKzsDur, kuSirenDur, kuSesHidStop, kuRadyoDur, stopHorn]) guard(stop);
}

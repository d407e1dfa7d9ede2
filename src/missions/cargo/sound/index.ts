/** The cargo mission's lasting sounds. */

import { guard } from '../../../core/guard';
import { kuKzsDur, kuRadyoDur, kuSesDur, kuSesYukle, kuSirenDur } from '../hooks';
import { prepareVoices } from '../radio/voices';
import { KU_MOTOR_KAYIT } from './engine/engine';
import './sirens';
import { kuSesHidStop } from './switches';
import './tailScrape';

/** The first line is spoken at once, the engines are heard a minute later. */
kuSesYukle.define(function kuSesYukle(): void {
  prepareVoices();
  KU_MOTOR_KAYIT.prepare();
});

/** Ends them all. In a mission that goes on they return with its next frame, and the radio with its next line. */
export function silence(): void {
  for (const stop of [kuSesDur, kuKzsDur, kuSirenDur, kuSesHidStop, kuRadyoDur]) guard(stop);
}

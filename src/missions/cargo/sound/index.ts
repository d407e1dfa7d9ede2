/** The cargo mission's lasting sounds. */

import { guard } from '../../../core/guard';
import { kuKzsDur, kuRadyoDur, kuSesDur, kuSirenDur } from '../hooks';
import './engine/engine';
import './sirens';
import { kuSesHidStop } from './switches';
import './tailScrape';

/** Ends them all. In a mission that goes on they return with its next frame, and the radio with its next line. */
export function silence(): void {
  for (const stop of [kuSesDur, kuKzsDur, kuSirenDur, kuSesHidStop, kuRadyoDur]) guard(stop);
}

import { shell } from '../shell/state';
import { showToast } from '../shell/toast';
import { showMsg } from '../vehicle/message';
import { LS } from './level';
import { TONE } from './tone';

/** A message that stays in view when a result card is up. The car's own messages are hidden behind it. */
export function showOverCard(text: string, colour: string, seconds: number): void {
  showMsg(text, colour, seconds);
  LS.cardMsg = text;
}

/** Tells of the connection, on every screen. */
export function playNetNote(text: string): void {
  showToast(text, TONE.info);
  if (shell.SCREEN === 'game') showOverCard(text, TONE.info, 4);
}

import { showMsg } from '../vehicle/message';
import { LS } from './level';

/** A message that stays in view when the won card is up. The car's own messages are hidden behind it. */
export function showOverCard(text: string, colour: string, seconds: number): void {
  showMsg(text, colour, seconds);
  LS.cardMsg = text;
}

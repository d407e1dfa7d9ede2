import { MSN } from '../state';
import { MSN_CFG } from '../tuning';

export function msnClipsInit(): void {}
export const msnClipLength = (_id: string): number | null => null;
export function msnClick(): void {}
export function msnRadioPlay(_text: string, _clip: string): void {}
export function msnAnnStart(_key: 'pit'): void {
  MSN.ann = { t: 0, dur: MSN_CFG.annDur };
}
export function msnAnnCancel(_silent = false): void {
  MSN.ann = null;
}
export function msnApproachTick(_dt: number, _near: boolean): void {}
export function msnPmTick(_dt: number): void {}
export function msnChatTick(_dt: number): void {}
export function msnChatCancel(): void {}

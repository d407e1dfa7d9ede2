/*
 * Has one task: startScreens sets the room's idle watch going.
 */
import { startIdleWatch } from './room/idle';

export function startScreens(): void {
  startIdleWatch();
}

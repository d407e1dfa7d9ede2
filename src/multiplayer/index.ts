import { loadBestRuns } from './ghosts/bests';
import { loadQueueLink } from './link/queue';
import { loadRoomLink, startRoomLink } from './link/room';

export function loadMultiplayer(): void {
  loadRoomLink();
  loadQueueLink();
  loadBestRuns();
}

export function startMultiplayer(): void {
  startRoomLink();
}

import './prizeEntry';
import { loadLeagueTop } from './strip/cache';

export function loadLeague(): void {
  loadLeagueTop();
}

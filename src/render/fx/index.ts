import './celebration';
import './debris/impact';
import './debris/jumpDecks';
import './debris/jumps';
import './exhaust/misfire';
import './exhaust/nitroHiss';
import './exhaust/popFlames';
import './particles';
import './skins/garageWindow';
import './skins/lift';
import './skins/police';
import './slipstream/slipstream';
import './weather/thunder';
import './weather/windscreen';
import { loadSkinEffects } from './skins/effects';
import { pfxKapat } from './skins/police';
import { loadRainSwitches } from './weather/rainSound';

export function loadEffects(): void {
  loadSkinEffects();
  loadRainSwitches();
}

export function startEffects(): void {
  addEventListener('pagehide', () => pfxKapat());
}

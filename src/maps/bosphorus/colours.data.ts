/** The colours of the Bosphorus and its bridge. */

import { weather } from '../../drive/weather/state';
import { dulled } from '../pictures/mode';

/**
 * This table also sets the type, so a part added here must be given a night colour too.
 */
const DAY = {
  sea: '#408ca8',
  near: { body: '#c4c2be', belt: '#dcdad4' },
  far: { body: '#9fb0b8', belt: '#b3c1c8' },
  portal: 'rgba(190,200,206,0.9)',
  saddle: '#5f6d75',
  capLight: 'rgba(255,255,255,0.42)',
  farCable: 'rgba(80,96,110,0.55)',
  farHanger: 'rgba(80,96,110,0.32)',
  cable: '#3e4c58',
  cableLight: 'rgba(255,255,255,0.35)',
  hanger: 'rgba(60,74,86,0.55)',
  kerb: '#d1d9d9',
  kerbPost: '#9aaeb8',
  waterLine: '#286078',
  girder: '#657d8a',
  girderLight: '#b4c3c8',
  truss: '#92a5af',
  topRail: '#e8eef0',
  lowerRail: '#c4ced3',
  railPost: 'rgba(210,222,228,0.95)',
};

export type BridgeColours = typeof DAY;

const NIGHT: BridgeColours = {
  sea: '#123346',
  near: { body: '#465478', belt: '#56648a' },
  far: { body: '#3a4652', belt: '#46525e' },
  portal: 'rgba(90,102,114,0.85)',
  saddle: '#232a33',
  capLight: 'rgba(255,233,176,0.7)',
  farCable: 'rgba(40,40,64,0.8)',
  farHanger: 'rgba(170,156,150,0.2)',
  cable: '#4a3e48',
  cableLight: 'rgba(255,206,140,0.9)',
  hanger: 'rgba(200,176,160,0.36)',
  kerb: '#89949d',
  kerbPost: '#687c8a',
  waterLine: '#0b2535',
  girder: '#324554',
  girderLight: '#82939b',
  truss: '#506879',
  topRail: '#9aa6b0',
  lowerRail: '#6f7c88',
  railPost: 'rgba(160,175,190,0.9)',
};

/**
 * Only hex colours are passed to `dulled`; the translucent rgba ones keep their daytime value.
 */
const dull = (colour: string) => (colour.startsWith('#') ? dulled(colour) : colour);
/**
 * Worked out once, as the module loads. An entry is either a string or a pair of body and belt;
 * any further field in a pair would be dropped, and the cast would hide that from the type check.
 */
const DULL = Object.fromEntries(Object.entries(DAY).map(([part, colour]) => [part, typeof colour === 'string' ? dull(colour) : { body: dull(colour.body), belt: dull(colour.belt) }])) as BridgeColours;

/** By day, in rain and overcast, and by night. */
export const BRIDGE_COLOURS: readonly BridgeColours[] = [DAY, DULL, NIGHT];

export function bridgeColours(night: boolean): BridgeColours {
  // Night is tested first, so a rainy night has the plain night colours. Callers get the shared
  // table itself and must not change it.
  if (night) return NIGHT;
  return weather.RAINY || weather.KAPALI ? DULL : DAY;
}

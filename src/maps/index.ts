import './bosphorus/bridge';
import './bosphorus/shore';

export { loadMaps } from './registry';

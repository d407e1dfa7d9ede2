export { loadMaps } from './registry';

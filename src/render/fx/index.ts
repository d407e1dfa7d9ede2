export { loadDamage } from './damageStore';

/** The container heist's code, which comes behind the first menu. */

export { heist } from './mode';
export { msn3WinEnd } from './outcome';
export { msn3Start } from './start';

import { hook } from '../core/hook';

/** A picture has loaded: stock rims are refreshed, and a composite that uses it is marked for rebuilding. */
export const imgArrived = hook((_name: string): void => {});

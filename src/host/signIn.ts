import { type Bridges, bridges } from './bridges';

/**
 * A sign-in for trying the game out, with `?signin=1` in the address. It believes any name, and so only a server that
 * has its stand-ins switched on takes its codes.
 */
export function signInStandIn(): Bridges['ZQPGS'] {
  if (new URLSearchParams(globalThis.location?.search).get('signin') !== '1') return undefined;
  return {
    ready: () => true,
    signIn() {
      const name = prompt('Stand-in sign-in. Your name:')?.replace(/[^A-Za-z0-9]/g, '');
      const once = crypto.getRandomValues(new BigUint64Array(1))[0].toString(36);
      setTimeout(() => (name ? bridges.__zqpgs?.(`${name}.${once}`) : bridges.__zqpgs?.(null, 'signin')));
    },
  };
}

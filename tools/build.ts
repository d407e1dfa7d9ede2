/** `npm run build`: a release in `dist/`. */
import { build } from 'vite';
import { ROOT } from './root';
import { keepSigningKey } from './signingKey';

keepSigningKey(ROOT);
await build({ root: ROOT });

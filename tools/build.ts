/** `npm run build`: a release in `dist/`. */
import { build } from 'vite';
import { ROOT } from './root';
import { keepSigningKey } from './signingKey';
import { expectNoArguments } from './usage';

expectNoArguments('npm run build');
keepSigningKey(ROOT);
await build({ root: ROOT });

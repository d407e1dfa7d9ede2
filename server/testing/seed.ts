/** A test that passes once passes always. */
import { mulberry32 } from '../../src/core/random';

Math.random = mulberry32(1);

/** `npm run texts`: what the English table lacks, holds in vain or gets wrong. */
import { EN, EN_TOPICS } from '../../src/i18n/tables/en';
import { audit } from './audit';
import { collectTexts } from './collect';

const faults = audit(collectTexts(), EN_TOPICS);
for (const fault of faults) console.log(fault);
if (faults.length) console.log('\nGlossary and style: src/i18n/tables/en/index.ts');
console.log(`${Object.keys(EN).length} rows, ${faults.length} to mend`);
process.exitCode = faults.length ? 1 : 0;

/** `npm run texts`: what the tables lack, hold in vain or get wrong. */
import { readFileSync } from 'node:fs';
import { languageOf } from '../../src/i18n/language';
import { EN, EN_TOPICS } from '../../src/i18n/tables/en';
import { readArguments, refuse } from '../usage';
import { auditCode, auditEnglish, auditTranslation } from './audit';
import { collectTexts } from './collect';
import { missingRows, TRANSLATED, tableOf, takeRows } from './tables';

const USAGE = `npm run texts                    every fault of every table
npm run texts -- missing de      the rows that the German table lacks, as JSON with the English texts
npm run texts -- take de FILE    takes such rows, translated, into the table
npm run texts -- check de        the German table's faults alone`;

/**
 * Absent arguments become empty strings, so a bare `npm run texts` has a falsy command and runs
 * the full audit below.
 */
const [command, code = '', file = ''] = readArguments(USAGE, {}).positionals;
const language = languageOf(code);

/**
 * `rows` only feeds the summary line. The faults alone set the exit code, 1 if there are any, so a
 * calling script can stop on it.
 */
function list(faults: string[], rows: number): void {
  for (const fault of faults) console.log(fault);
  if (faults.length) console.log('\nGlossary and style: src/i18n/tables/en/index.ts');
  console.log(`${rows} rows, ${faults.length} to mend`);
  process.exitCode = faults.length ? 1 : 0;
}

// The order of the branches matters. The full audit needs no language, so it comes before the test
// for one. Past that test `language` is set, `take` without a file falls through to the refusal,
// and only `check` reaches the last branch.
if (!command) {
  const found = collectTexts();
  const translations = TRANSLATED.flatMap((each) => auditTranslation(tableOf(each), each, EN_TOPICS));
  list([...auditCode(found), ...auditEnglish(found, EN_TOPICS), ...translations], Object.keys(EN).length);
} else if (!language) refuse(USAGE, `No table is called "${code}".`);
else if (command === 'missing') console.log(JSON.stringify(missingRows(language), null, 2));
else if (command === 'take' && file) takeRows(language, JSON.parse(readFileSync(file, 'utf8')));
else if (command !== 'check') refuse(USAGE, `"${command}${file}" is unknown.`);
else list(auditTranslation(tableOf(language), language, EN_TOPICS), Object.keys(EN).length);

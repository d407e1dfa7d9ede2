/** `npm test`: types, lint, unit tests, the server's tests and browser tests, summed up in one last line. */
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { finite, parseRecord } from '../src/core/json';
import { ROOT } from './root';
import { missingServerPackages } from './serverPrograms.mjs';
import { expectNoArguments } from './usage';

expectNoArguments('npm test      (for some of the tests: npx vitest run FILE …)');

const RESULTS = '.cache/test-results.json';
const resultsFile = join(ROOT, RESULTS);

const passes = (command: string) => spawnSync(command, { cwd: ROOT, shell: true, stdio: 'inherit' }).status === 0;

const failedChecks = ['tsc --noEmit', 'tsc -p src/rules', 'biome check --error-on-warnings'].filter(
  (check) => !passes(check),
);
rmSync(resultsFile, { force: true });
const testsPass = passes(`vitest run --reporter=default --reporter=json --outputFile=${RESULTS}`);
const results = parseRecord(existsSync(resultsFile) && readFileSync(resultsFile, 'utf8'));

// A file that does not even load has no failed test to its name.
const failed = failedChecks.length + Math.max(finite(results.numFailedTests), testsPass ? 0 : 1);
const missing = missingServerPackages();
if (missing.length) console.log(`Skipped the server's tests on several machines, for want of ${missing.join(', ')}.`);
for (const check of failedChecks) console.log(`Failed: ${check}`);
console.log(`${finite(results.numPassedTests)} passed, ${failed} failed`);
process.exitCode = failed ? 1 : 0;

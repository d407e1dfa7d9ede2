// Installs what is missing. Plain JavaScript, since it runs before anything is installed.
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { findChromium, NO_CHROMIUM } from './chromium.mjs';

const STAMP = 'node_modules/.installed';
/** The browser, and fonts for the emoji and scripts that the game's own font lacks. */
const DEBIAN_PACKAGES = ['chromium', 'fonts-noto-color-emoji', 'fonts-dejavu-core'];

/** @param {string} command */
const run = (command) => spawnSync(command, { shell: true, stdio: 'inherit' }).status === 0;
/** @param {string} command */
const succeeds = (command) => spawnSync(command, { shell: true, stdio: 'ignore' }).status === 0;

/** @param {string} message */
function giveUp(message) {
  console.error(message);
  process.exit(1);
}

function installPackages() {
  const wanted = createHash('sha1').update(readFileSync('package-lock.json')).digest('hex');
  if (existsSync(STAMP) && readFileSync(STAMP, 'utf8') === wanted) return;
  if (!run('npm install --include=dev --no-save --no-audit --no-fund'))
    giveUp('The npm packages could not be installed.');
  writeFileSync(STAMP, wanted);
}

function installBrowser() {
  const missing = DEBIAN_PACKAGES.filter((name) =>
    name === 'chromium' ? !findChromium() : !succeeds(`dpkg -s ${name}`),
  );
  const asRoot = process.getuid?.() === 0 ? 'env' : 'sudo -n';
  if (missing.length && succeeds(`${asRoot} apt-get --version`)) {
    const apt = `${asRoot} DEBIAN_FRONTEND=noninteractive apt-get -qq`;
    run(`${apt} update; ${apt} install -y --no-install-recommends ${missing.join(' ')} >/dev/null`);
  }
  if (!findChromium()) giveUp(NO_CHROMIUM);
}

installPackages();
if (process.argv.includes('--browser')) installBrowser();

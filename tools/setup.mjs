// Installs what is missing. Plain JavaScript, since it runs before anything is installed.
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { findChromium, NO_CHROMIUM } from './chromium.mjs';
import { missingServerPackages } from './serverPrograms.mjs';

const PACKAGES = 'node_modules';
const STAMP = `${PACKAGES}/.installed`;
/** Is there only while npm runs. */
const UNDER_WAY = `${PACKAGES}/.under-way`;
const BROWSERS = ['chromium-headless-shell', 'chromium'];
/** For the emoji and the scripts that the game's own font lacks. */
const FONTS = ['fonts-noto-color-emoji', 'fonts-dejavu-core', 'fonts-noto-core', 'fonts-noto-cjk'];
const apt = `${process.getuid?.() === 0 ? 'env' : 'sudo -n'} DEBIAN_FRONTEND=noninteractive apt-get -qq`;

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
  // npm would take for whole what an installation that was killed has left half unpacked, or never built.
  if (existsSync(UNDER_WAY)) rmSync(PACKAGES, { recursive: true });
  if (existsSync(STAMP) && readFileSync(STAMP, 'utf8') === wanted) return;
  mkdirSync(PACKAGES, { recursive: true });
  writeFileSync(UNDER_WAY, '');
  const installed = run('npm install --include=dev --no-save --no-audit --no-fund');
  rmSync(UNDER_WAY);
  if (!installed) giveUp('The npm packages could not be installed.');
  writeFileSync(STAMP, wanted);
}

function installBrowser() {
  const fonts = FONTS.filter((name) => !succeeds(`dpkg -s ${name}`));
  if ((fonts.length || !findChromium()) && succeeds(`${apt} --version`)) {
    console.log('Installing a browser and fonts for the tests…');
    run(`${apt} update`);
    for (const name of [...fonts, ...BROWSERS]) {
      if (!BROWSERS.includes(name) || !findChromium()) succeeds(`${apt} install -y --no-install-recommends ${name}`);
    }
  }
  if (!findChromium()) giveUp(NO_CHROMIUM);
}

/** Only when asked, since Debian also sets them up as services. */
function installServerPrograms() {
  if (!missingServerPackages().length) return;
  console.log(`Installing ${missingServerPackages().join(', ')} for the server's tests…`);
  run(`${apt} update`);
  run(`${apt} install -y --no-install-recommends ${missingServerPackages().join(' ')}`);
  if (missingServerPackages().length) giveUp(`${missingServerPackages().join(', ')} could not be installed.`);
}

const USAGE = 'node tools/setup.mjs [--browser] [--server-programs]';
const asked = process.argv.slice(2);
if (asked.includes('--help')) {
  console.log(USAGE);
  process.exit(0);
}
if (asked.some((option) => !USAGE.includes(`[${option}]`))) giveUp(USAGE);
installPackages();
if (asked.includes('--server-programs')) installServerPrograms();
if (asked.includes('--browser')) installBrowser();

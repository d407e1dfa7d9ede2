// Installs what is missing. Plain JavaScript, since it runs before anything is installed.
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { findChromium, NO_CHROMIUM } from './chromium.mjs';
import { isRunning } from './isRunning.mjs';
import { missingServerPackages } from './serverPrograms.mjs';

const PACKAGES = 'node_modules';
const STAMP = `${PACKAGES}/.installed`;
/** Is there only while npm runs, and holds the id of the process that started it. */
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

/** 23 gets no more fixes, so nobody is told to take it; but the game runs on it. */
function checkNode() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major > 22 || (major === 22 && minor >= 12) || (major === 20 && minor >= 19)) return;
  giveUp(`This is Node ${process.versions.node}. The game needs 24, 22 (22.12 at least) or 20 (20.19 at least).`);
}

function installPackages() {
  const wanted = createHash('sha1').update(readFileSync('package-lock.json')).digest('hex');
  const installer = existsSync(UNDER_WAY) ? readFileSync(UNDER_WAY, 'utf8') : '';
  // In a container that was restarted, the id can be this process's own.
  if (installer !== String(process.pid) && isRunning(Number(installer)))
    giveUp(`Process ${installer} is just installing the npm packages. Wait for it, or delete ${PACKAGES}.`);
  // npm would take for whole what an installation that was killed has left half unpacked, or never built.
  if (existsSync(UNDER_WAY)) rmSync(PACKAGES, { recursive: true });
  if (existsSync(STAMP) && readFileSync(STAMP, 'utf8') === wanted) return;
  mkdirSync(PACKAGES, { recursive: true });
  writeFileSync(UNDER_WAY, String(process.pid), { flag: 'wx' });
  // After Ctrl-C npm goes on tidying up for a while. A new start must not meet it.
  process.on('SIGINT', () => {});
  const { status } = spawnSync('npm install --include=dev --no-save --no-audit --no-fund', {
    shell: true,
    stdio: 'inherit',
  });
  process.removeAllListeners('SIGINT');
  // What fails by itself, such as without a network, leaves the packages as they were; what is killed does not.
  const killed = status === null || status > 128;
  if (!killed) rmSync(UNDER_WAY);
  if (status !== 0) giveUp('The npm packages could not be installed.');
  writeFileSync(STAMP, wanted);
}

const databaseOpens = () =>
  spawnSync(process.execPath, ['-e', 'new (require("better-sqlite3"))(":memory:")'], { stdio: 'ignore' }).status === 0;

/** Its package is compiled for one version of Node. npm notices neither that another runs, nor that it was never built. */
function buildDatabase() {
  if (databaseOpens() || (run('npm rebuild better-sqlite3') && databaseOpens())) return;
  giveUp('The package better-sqlite3 could not be built.');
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
checkNode();
try {
  installPackages();
} catch (error) {
  giveUp(`The npm packages could not be installed. ${error}`);
}
buildDatabase();
if (asked.includes('--server-programs')) installServerPrograms();
if (asked.includes('--browser')) installBrowser();

// Import this first: older versions fail while the other scripts load. It must itself run on any version with modules.
import { readFileSync } from 'node:fs';

const { engines } = JSON.parse(readFileSync(new URL('../package.json', import.meta.url), 'utf8'));
const needed = engines.node.replace('>=', '');
const [major, minor] = process.versions.node.split('.').map(Number);
const [neededMajor, neededMinor] = needed.split('.').map(Number);

if (major < neededMajor || (major === neededMajor && minor < neededMinor)) {
  console.error(
    `Velmo needs Node ${needed} or newer, and this is ${process.versions.node}. Install it from https://nodejs.org`,
  );
  process.exit(1);
}

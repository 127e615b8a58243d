import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';

function run(command, parameters) {
  spawnSync(command, parameters, { stdio: ['ignore', 'ignore', 'inherit'] });
}

/** Does nothing unless this process runs as root on Debian. */
export function installDebianPackages(subject, packages) {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) return;
  console.log(`Installing ${subject} …`);
  process.env.DEBIAN_FRONTEND = 'noninteractive';
  run('apt-get', ['update', '-qq']);
  run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...packages]);
}

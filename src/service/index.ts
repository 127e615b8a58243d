import { formatMail } from './mail/formatMail';
import { ServiceStartError } from './ServiceStartError';
import { startService } from './startService';

/** With VELMO_SERVICE_QUIET=1, e-mails are not printed to the terminal. */
const { VELMO_DATA_DIR: dataFolder, VELMO_SERVICE_PORT: port, VELMO_SERVICE_QUIET: quiet } = process.env;

/** Exits when the parent process does, so that the service is never left running on its own. */
function exitWithParent(): void {
  const end = () => process.exit();
  if (process.send) {
    process.on('disconnect', end);
    // The parent may have exited while this process was still loading.
    if (!process.connected) end();
  } else {
    process.stdin.on('close', end).resume();
  }
}

try {
  exitWithParent();
  const { origin } = await startService({
    dataFolder,
    port: port ? Number(port) : undefined,
    ...(quiet !== '1' && { onMail: (mail) => console.log(formatMail(mail)) }),
  });
  if (process.send) process.send({ type: 'ready', origin });
  else console.log(`The service listens on ${origin}`);
} catch (error) {
  console.error(error instanceof ServiceStartError ? error.message : error);
  process.exit(1);
}

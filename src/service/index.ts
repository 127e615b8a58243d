import type { Mail } from './mail/Mailbox';
import { ServiceStartError } from './ServiceStartError';
import { startService } from './startService';

/** VELMO_DATA_DIR, VELMO_SERVICE_PORT; with VELMO_SERVICE_QUIET=1 mails aren't printed. */
const { VELMO_DATA_DIR: dataFolder, VELMO_SERVICE_PORT: port, VELMO_SERVICE_QUIET: quiet } = process.env;

function printMail({ to, subject, text }: Mail): void {
  console.log(`\n✉ Mail to ${to}: ${subject}\n${text.replace(/^/gm, '  ')}\n`);
}

/** The service never outlives the program that started it. */
function endWithParent(): void {
  const end = () => process.exit();
  if (process.send) {
    process.on('disconnect', end);
    // It may have gone while this program was loading.
    if (!process.connected) end();
  } else {
    process.stdin.on('close', end).resume();
  }
}

try {
  endWithParent();
  const { origin } = await startService({
    dataFolder,
    port: port ? Number(port) : undefined,
    ...(quiet !== '1' && { onMail: printMail }),
  });
  if (process.send) process.send({ type: 'ready', origin });
  else console.log(`The service listens on ${origin}`);
} catch (error) {
  console.error(error instanceof ServiceStartError ? error.message : error);
  process.exit(1);
}

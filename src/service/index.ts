import { formatMail } from './mail/formatMail';
import { ServiceStartError } from './ServiceStartError';
import { startService } from './startService';

const {
  VELMO_DATA_DIR: dataFolder,
  VELMO_SERVICE_PORT: port,
  /** With 1, e-mails are not printed to the terminal. */
  VELMO_SERVICE_QUIET: quiet,
  /** Replaces iCloud as the server behind Apple calendar accounts. */
  VELMO_CALDAV_URL: calDavUrl,
} = process.env;

/** Resolves on a signal or when the parent process exits, so that the service is never left running on its own. */
function waitForQuit(): Promise<unknown> {
  return new Promise((quit) => {
    process.on('SIGTERM', quit);
    // The terminal sends these to the launcher too, which stops the service after the application has exited.
    for (const signal of ['SIGINT', 'SIGHUP']) process.on(signal, process.send ? () => {} : quit);
    if (process.send) {
      process.on('disconnect', quit);
      // The parent may have exited while this process was still loading.
      if (!process.connected) process.exit();
    } else {
      process.stdin.on('close', quit).resume();
    }
  });
}

try {
  if (calDavUrl && !URL.canParse(calDavUrl)) throw new ServiceStartError('VELMO_CALDAV_URL is not a URL');
  const quitting = waitForQuit();
  const service = await startService({
    dataFolder,
    port: port ? Number(port) : undefined,
    ...(calDavUrl && { settings: { calDavUrl } }),
    onNotice: (text) => console.log(text),
    ...(quiet !== '1' && { onMail: (mail) => console.log(formatMail(mail)) }),
  });
  // With a callback, a channel that has just closed doesn't raise an error event.
  if (process.send) process.send({ type: 'ready', origin: service.origin }, () => {});
  else console.log(`The service listens on ${service.origin}`);
  await quitting;
  await service.close();
  process.exit();
} catch (error) {
  console.error(error instanceof ServiceStartError ? error.message : error);
  process.exit(1);
}

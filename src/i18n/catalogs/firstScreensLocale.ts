import { authMessages } from './en/auth';
import { firstScreensMessages } from './en/firstScreens';
import { myDayMessages } from './en/myDay';
import { shellMessages } from './en/shell';
import { mergeMessages } from './mergeMessages';

/** The English messages that a page needs at its start. The others load with the first lazily loaded screen or dialog. */
export const firstScreensLocale = mergeMessages(
  authMessages,
  firstScreensMessages,
  myDayMessages,
  shellMessages,
);

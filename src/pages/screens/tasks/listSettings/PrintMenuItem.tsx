/*
 * A click loads the print document on demand, collects the tasks of the view, renders them to
 * static markup and hands that to a hidden frame for printing. `isPrinting` disables the entry
 * from the click until this chain has settled.
 */
import { Printer } from 'lucide-react';
import { useState } from 'react';
import { logErrorBound } from '../../../../base/logError';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { isAlarmOn } from '../../../data/reminders/TaskReminder';
import type { TaskGroupsView } from '../../../data/taskGroups/createAnyTaskGroupsGrouper';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { printHtml } from '../../../kit/utils/printHtml';
import { useTasksGetSyncPrintVersionInfo } from './print/useTasksGetSyncPrintVersionInfo';

/** Prints the unchecked tasks of a view. `onPrinted` is called when the system's print dialog has closed. */
export function PrintMenuItem({ view, onPrinted }: { view: TaskGroupsView; onPrinted: () => void }) {
  const { formatMessage, formatDateAs, momentParams } = useI18n();
  const [isPrinting, setIsPrinting] = useState(false);
  const getPrintVersionInfo = useTasksGetSyncPrintVersionInfo();

  // Paper outlives the day, so it needs the date as well as the weekday.
  const { weekdayShort, date, time } = momentParams;
  // Only a task with a due date and an active alarm gets a text, such as "Fri Jan 04, 2030,
  // 3:30PM". For others, null makes the document leave the reminder out.
  const formatReminder = (task: TaskRecord) =>
    task.dueDate && isAlarmOn(task) ? formatDateAs(task.dueDate, `${weekdayShort} ${date}, ${time}`) : null;

  const print = async () => {
    // The catch turns a failed download into an empty `module`, so the user gets an alert instead
    // of a rejected promise.
    const module = await import('./print/TaskGroupsPrintDocument').catch(logErrorBound('PrintMenuItem'));
    if (!module) return window.alert(formatMessage('PrintMenuItem.noConnection'));
    const { TaskGroupsPrintDocument, renderToStaticMarkup } = module;
    // Read after the await, so changes that reach the store during the download are still printed.
    const { pageTitle, groups, subTasks } = getPrintVersionInfo(view);
    const page = (
      <TaskGroupsPrintDocument
        listTitle={pageTitle}
        activeGroups={groups}
        allSubTasks={subTasks}
        formatReminder={formatReminder}
      />
    );
    printHtml(renderToStaticMarkup(page), 'My Velmo tasks');
  };

  return (
    <DropdownMenuItem
      itemClassName="TasksToolBarSettings__Item"
      icon={<Printer aria-hidden />}
      disabled={isPrinting}
      isClickable
      onClick={() => {
        setIsPrinting(true);
        // `finally` also covers the alert and a thrown error, so the entry can't stay disabled and
        // the menu closes in those cases too.
        void print().finally(() => {
          setIsPrinting(false);
          onPrinted();
        });
      }}
    >
      <FormattedMessage id="TasksToolBarSettings.print" />
    </DropdownMenuItem>
  );
}

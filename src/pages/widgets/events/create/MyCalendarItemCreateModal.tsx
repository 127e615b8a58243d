/*
 * Shows a dialog with tabs for an event, a task and a card, and renders the form of the active
 * tab. Title, notes and times are held above the forms, because a switch mounts a new form that
 * has to continue with them. Each form reports its date changes back, so the next one starts from
 * the latest time. Closing by the user first asks the active form through its handle, while the
 * forms themselves close the dialog directly.
 */
import { useAtomValue } from 'jotai';
import { Calendar, Lock, Users } from 'lucide-react';
import { type ReactNode, type Ref, useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import type { EventFormPayload } from '../../../data/calendar/records/EventFormPayload';
import { useKeptState } from '../../../data/settings/useKeptState';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { BackdropCardModal, type BackdropCardModalProps } from '../../../kit/modals/BackdropCardModal';
import { useBackdropModalHeaderId } from '../../../kit/modals/BackdropModalContext';
import { type ClosableFormHandle, closeUnlessRefused } from '../../../kit/modals/DiscardConfirmation';
import { TabsNavigationButtonsBar } from '../../../kit/navigation/TabsNavigationButtonsBar';
import { ErrorBoundary } from '../../../kit/placeholders/ErrorBoundary';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { classNames } from '../../../kit/utils/classNames';
import { type AllDayTimes, setEventAllDay, setEventStart } from '../dates/eventTimes';
import { ExternalFlow, type ExternalFlowProps } from '../form/ExternalFlow';
import { type CardCreateValues, CardFlow } from './CardFlow';
import { TaskFlow } from './TaskFlow';
import './MyCalendarItemCreateModal.css';

/**
 * The keys define the kinds of item. Which tabs are shown, and in what order, is decided by
 * `offered`.
 */
const TABS = {
  task: { Icon: Lock, text: '_.calendar.modalFlow.internal' },
  event: { Icon: Calendar, text: '_.calendar.modalFlow.external' },
  card: { Icon: Users, text: '_.calendar.modalFlow.shared' },
} as const;

type EntityType = keyof typeof TABS;

interface CreateItemProps extends Pick<ExternalFlowProps, 'contacts'> {
  /** The event form's values, from which the other forms take their date. */
  initialValues: EventFormPayload;
  /**
   * The date is left out because the card form takes it from the times that all forms share.
   */
  initialCardValues?: Omit<CardCreateValues, 'dueDate'> | undefined;
  /** Offers only this kind. */
  exclusiveEntityType?: EntityType | undefined;
  /** The owner creates the event, and closes the dialog once that has succeeded. */
  onSaveExternal: ExternalFlowProps['onSave'];
  /** Called when a task or a card has been created. The pane of a new card stays open. */
  onCreated: (record: TaskRecord | CardRecord) => void;
  /**
   * Closes at once. The question about unsaved input is asked before this is called.
   */
  onClose: () => void;
  /** Set while the event is being created. */
  loading?: boolean | undefined;
}

interface MyCalendarItemCreateModalProps extends CreateItemProps {
  isVisible?: boolean | undefined;
  /** The element from which the dialog opens. */
  fromRef?: BackdropCardModalProps['fromRef'];
}

/** Creates an event, a task or a card at a time chosen in a calendar. */
export function MyCalendarItemCreateModal({
  isVisible = true,
  fromRef,
  onClose,
  ...itemProps
}: MyCalendarItemCreateModalProps) {
  // Filled by whichever form is mounted, through the `ref` in `shared`.
  const form = useRef<ClosableFormHandle>(null);
  // Used by the backdrop and the close button, so a form with unsaved input can refuse. The forms
  // get the plain `onClose`, as they call it when nothing is left to ask.
  const close = () => closeUnlessRefused(form.current, onClose);
  return (
    <BackdropCardModal frameLess position="top" isVisible={isVisible} fromRef={fromRef} onClose={close}>
      <CreateItem {...itemProps} formRef={form} onClose={onClose} onCloseButtonClick={close} />
    </BackdropCardModal>
  );
}

/**
 * A component of its own because the header id comes from the modal's context, which is available
 * only below `BackdropCardModal`.
 */
function CreateItem({
  formRef,
  initialValues,
  initialCardValues,
  exclusiveEntityType,
  onSaveExternal,
  onCreated,
  onClose,
  onCloseButtonClick,
  loading = false,
  contacts,
}: CreateItemProps & { formRef: Ref<ClosableFormHandle>; onCloseButtonClick: () => void }) {
  const { formatMessage } = useI18n();
  const headerId = useBackdropModalHeaderId();
  const toasts = useMiniToastNotifications();
  const hasAccount = thirdPartyCalendarsApi.useProviderRecords().length > 0;
  const hasWorkspace = useAtomValue(spaceSelectors.activeAsList).length > 0;
  // The accounts may still be loading when the dialog opens. Its title stays the same in any form.
  const [chosenType, setChosenType] = useState(exclusiveEntityType);
  // While nothing is chosen, the type follows the accounts: 'task' without one, 'event' as soon as
  // one arrives. A click on a tab, or moving the focus on within the form, fixes the type so that
  // a late account cannot replace a form in use.
  const type = chosenType ?? (hasAccount ? 'event' : 'task');
  // Stays false until a tab is clicked, so the first form appears without the entering style.
  const [isSwitched, setIsSwitched] = useState(false);
  // Locks the tabs once a card exists, because a switch would unmount its pane and offer to create
  // another item.
  const [hasCreatedCard, setHasCreatedCard] = useState(false);
  const [summary, setSummary] = useKeptState('event title', initialValues.summary);
  const [description, setDescription] = useKeptState('event description', initialValues.description);
  // A task needs nothing else, an event needs a connected account and a card needs an active
  // workspace.
  const offered: readonly EntityType[] = [
    'task',
    ...(hasAccount ? (['event'] as const) : []),
    ...(hasWorkspace ? (['card'] as const) : []),
  ];

  // A form that the user switches to begins with the time that was chosen in the one before.
  const [times, setTimes] = useState<AllDayTimes>(initialValues);
  const { startDateTime, endDateTime, isAllDay } = times;
  // Moves the shared times to a date reported by the task or card form. If the choice between
  // all-day and timed changes, the times are converted before the start is set. For a timed slot
  // and a card date without a time, `last.isAllDay` is false and `!hasTime` is true, so the slot
  // first becomes an all-day one.
  const moveTo = (date: number, hasTime: boolean) =>
    setTimes((last) => {
      const isSameKind = last.isAllDay === !hasTime;
      return setEventStart(isSameKind ? last : setEventAllDay(last, !hasTime, Date.now()), date);
    });
  // Props that all three forms receive alike.
  const shared = {
    ref: formRef,
    summary,
    onSummaryChange: setSummary,
    description,
    onDescriptionChange: setDescription,
    renderContent: (content: ReactNode) => (
      <div
        className={classNames(
          'MyCalendarItemCreateModal__content',
          isSwitched && 'MyCalendarItemCreateModal__content--isEntering',
        )}
      >
        {content}
      </div>
    ),
    onClose,
  };
  // Functions, so that only the active form's element is built. They are called and not used as
  // components, because a component type created anew on each render would make React remount the
  // form and lose its state.
  const forms: Record<EntityType, () => ReactNode> = {
    // The current times override those in `initialValues`, which still hold the slot from which
    // the dialog was opened.
    event: () => (
      <ExternalFlow
        {...shared}
        mode="create"
        initialValues={{ ...initialValues, startDateTime, endDateTime, isAllDay }}
        onTimesChange={setTimes}
        contacts={contacts}
        loading={loading}
        onSave={onSaveExternal}
      />
    ),
    // This form reports a date alone, which is taken as one with a time. An all-day slot therefore
    // becomes timed when the date changes here.
    task: () => (
      <TaskFlow
        {...shared}
        initialDueDate={startDateTime}
        hasTime={!isAllDay}
        onDueDateChange={(date) => moveTo(date, true)}
        onCreated={onCreated}
      />
    ),
    // The form reads these values only when it mounts. The new objects that follow each date
    // change do not reset it.
    card: () => (
      <CardFlow
        {...shared}
        initialValues={{ ...initialCardValues, dueDate: { date: startDateTime, hasTime: !isAllDay } }}
        onDueDateChange={({ date, hasTime }) => moveTo(date, hasTime)}
        onCardCreated={(card) => {
          // The dialog is not closed here, since the form has just turned into the pane of the new
          // card.
          setHasCreatedCard(true);
          const message = <FormattedMessage id="MyCalendarItemCreateModal.message.cardCreated" />;
          toasts.set(briefNotification('ACTION', message));
          onCreated(card);
        }}
      />
    ),
  };

  // The error boundary is keyed by the type. A switch thus mounts a fresh form and also clears the
  // error message of a form that has crashed.
  return (
    <div className="MyCalendarItemCreateModal">
      <div className="MyCalendarItemCreateModal__header">
        <h2 id={headerId} className="u-visually-hidden">
          <FormattedMessage id={TABS[type].text} />
        </h2>
        {!exclusiveEntityType && (
          <TabsNavigationButtonsBar
            label={formatMessage('_.buttons.create')}
            theme="switch"
            ids={offered}
            activeId={type}
            disabled={hasCreatedCard || loading}
            onSelect={(next) => {
              // Title, notes and times survive this, but fields that only the previous form holds,
              // such as a card's tags, are lost.
              setChosenType(next);
              setIsSwitched(true);
            }}
            renderButton={(id) => {
              const { Icon, text } = TABS[id];
              return (
                <>
                  <Icon className="u-small-icon" aria-hidden />
                  <FormattedMessage id={text} />
                </>
              );
            }}
          />
        )}
        <CloseButton onClick={onCloseButtonClick} />
      </div>
      <ErrorBoundary
        key={type}
        fallback={
          <p className="MyCalendarItemCreateModal__form">
            <FormattedMessage id="_.errors.unknown.please-try-again" />
          </p>
        }
      >
        {/* biome-ignore lint/a11y/noStaticElementInteractions: only observes the focus */}
        <div
          className={classNames(type !== 'event' && 'MyCalendarItemCreateModal__form')}
          // Whoever goes on from the title has seen which form it is, and fills in its other fields.
          onBlur={({ relatedTarget }) => relatedTarget && setChosenType(type)}
        >
          {forms[type]()}
        </div>
      </ErrorBoundary>
    </div>
  );
}

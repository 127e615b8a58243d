import { Lock, Users } from 'lucide-react';
import { useLayoutEffect, useRef } from 'react';
import { capitalize } from '../../../../base/capitalize';
import { useI18n } from '../../../../i18n/useI18n';
import { TabsNavigationButtonsBar } from '../../../kit/navigation/TabsNavigationButtonsBar';
import './EntityTypeSwitch.css';

const ENTITY_TYPES = ['task', 'card'] as const;
export type EntityType = (typeof ENTITY_TYPES)[number];

interface EntityTypeSwitchProps {
  /** The names of the user's workspaces, by ID. */
  spaceNames: ReadonlyMap<string, string>;
  value: EntityType;
  /** Set after a choice, which replaces the whole view and with it the switch that had the focus. */
  takesFocus: boolean;
  onChange: (value: EntityType) => void;
}

/** Switches a view between the tasks of the user's lists and their cards in workspaces. */
export function EntityTypeSwitch({ spaceNames, value, takesFocus, onChange }: EntityTypeSwitchProps) {
  const { formatMessage } = useI18n();
  const root = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (takesFocus) root.current?.querySelector<HTMLElement>(':checked')?.focus();
  }, [takesFocus]);

  const [firstName] = spaceNames.values();
  const captions = {
    task: formatMessage('TasksToolBar.multicolumn.title.private'),
    card:
      firstName !== undefined && spaceNames.size === 1
        ? capitalize(firstName)
        : formatMessage('TasksToolBar.multicolumn.title.workspaces'),
  };
  return (
    <div ref={root} className="EntityTypeSwitch">
      <TabsNavigationButtonsBar
        label={formatMessage('_.show')}
        theme="switch"
        ids={ENTITY_TYPES}
        activeId={value}
        onSelect={onChange}
        renderButton={(type) => {
          const Icon = type === 'task' ? Lock : Users;
          return (
            <>
              <Icon className="u-small-icon" aria-hidden />
              <span className="EntityTypeSwitch__caption u-cut" dir="auto" data-private="lipsum">
                {captions[type]}
              </span>
            </>
          );
        }}
      />
    </div>
  );
}

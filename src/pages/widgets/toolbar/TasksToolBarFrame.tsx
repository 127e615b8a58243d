import type { CSSProperties, ReactNode, Ref } from 'react';
import { classNames } from '../../kit/utils/classNames';
import { TasksToolBarTitle, type TasksToolBarTitleProps } from './TasksToolBarTitle';
import type { ToolbarSize } from './useObserveToolbarSize';
import './TasksToolBarFrame.css';

interface TasksToolBarFrameProps extends TasksToolBarTitleProps {
  /** The result of `useObserveToolbarSize`. */
  size: ToolbarSize;
  /** Shown before the title. */
  icon?: ReactNode;
  /** Tints the title, for example with the colour of a label. */
  titleColor?: string | null | undefined;
  /** Shown after the title, such as a lock or a badge. */
  titleAccessory?: ReactNode;
  /** Puts the buttons and extras in a row of their own below the title. */
  hasSecondRow?: boolean | undefined;
  /** `TasksToolBarExtra` elements, aligned to the end of the buttons' row. */
  extras?: ReactNode;
  /** The buttons and menus. */
  children?: ReactNode;
}

/** Lays out the toolbar of a view: its title, its buttons and the extras at the far end. */
export function TasksToolBarFrame({
  size: { contentRef, titleRef },
  icon,
  titleColor,
  titleAccessory,
  hasSecondRow = false,
  extras,
  children,
  ...titleProps
}: TasksToolBarFrameProps) {
  const heading = (
    <>
      {icon && <span className="TasksToolBar__icon">{icon}</span>}
      <h1
        className={classNames('TasksToolBar__title', !!titleColor && 'TasksToolBar__title--isLabel')}
        style={{ '--label': titleColor } as CSSProperties}
      >
        <TasksToolBarTitle {...titleProps} ref={hasSecondRow ? undefined : titleRef} />
      </h1>
      {titleAccessory}
    </>
  );
  const controls = (
    <>
      <div className="TasksToolBar__nav">{children}</div>
      {extras}
    </>
  );
  return (
    <div className="TasksToolBar u-on-image">
      {hasSecondRow ? (
        <>
          <div className="TasksToolBar__content">{heading}</div>
          <div ref={contentRef} className="TasksToolBar__secondRow">
            {controls}
          </div>
        </>
      ) : (
        <div ref={contentRef} className="TasksToolBar__content">
          {heading}
          {children && <TasksToolBarSeparator />}
          {controls}
        </div>
      )}
    </div>
  );
}

export function TasksToolBarSeparator() {
  return <span className="TasksToolBar__separator" />;
}

/** Holds a floating button, such as "Clear completed". `ref` comes from `registerExtraElement`. */
export function TasksToolBarExtra({ ref, children }: { ref: Ref<HTMLDivElement>; children: ReactNode }) {
  return (
    <div ref={ref} className="TasksToolBar__resetButtonContainer">
      {children}
    </div>
  );
}

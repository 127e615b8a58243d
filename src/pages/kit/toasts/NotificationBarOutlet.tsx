import { type MouseEvent, type ReactNode, useContext, useLayoutEffect, useState } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { useStableCallback } from '../hooks/useStableCallback';
import { NotificationBarContext, NotificationBarTheme } from './NotificationBarContext';

export interface NotificationBarOutletProps {
  children?: ReactNode;
  isVisible: boolean;
  onClick?: ((event: MouseEvent) => void) | undefined;
  /** Gives the bar a button that calls it. */
  onClose?: ((event: MouseEvent) => void) | undefined;
  priority?: 'normal' | 'high' | undefined;
  theme?: NotificationBarTheme | undefined;
}

/** Draws nothing in its place: its children stand in the notification bar when their turn comes. */
export function NotificationBarOutlet({
  children,
  isVisible,
  onClick,
  onClose,
  priority = 'normal',
  theme = NotificationBarTheme.DEFAULT,
}: NotificationBarOutletProps): null {
  const service = useContext(NotificationBarContext);
  if (!service) throw new Error('NotificationBarOutlet: there is no NotificationBarProvider above');
  const [id] = useState(() => createGlobalModelId());
  const close = useStableCallback((event: MouseEvent) => {
    event.preventDefault();
    onClose?.(event);
  });
  const isClosable = !!onClose;

  useLayoutEffect(() => {
    service.setOutlet({
      id,
      theme,
      element: children,
      isVisible,
      priority,
      onClick,
      onClose: isClosable ? close : undefined,
    });
    return () => service.deleteOutlet(id);
  }, [service, id, theme, children, isVisible, priority, onClick, isClosable, close]);

  return null;
}

import { type MouseEvent, type ReactNode, useContext, useLayoutEffect, useState } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { useStableCallback } from '../hooks/useStableCallback';
import { NotificationBarContext, NotificationBarTheme } from './NotificationBarContext';

export interface NotificationBarOutletProps {
  children?: ReactNode;
  isVisible: boolean;
  onClick?: ((event: MouseEvent) => void) | undefined;
  /** If set, the bar shows a dismiss button that calls this. */
  onClose?: ((event: MouseEvent) => void) | undefined;
  priority?: 'normal' | 'high' | undefined;
  theme?: NotificationBarTheme | undefined;
}

/**
 * Shows its children in the notification bar and renders nothing in place. The bar shows one outlet at a
 * time; see `getFirstOutlet`.
 */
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

import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { useIsPainted } from '../../../kit/hooks/useIsPainted';
import './MyDayCalendar.css';

const calendarModule = new LazyModule(() => import('./MyDayRouteCalendar'), { isOnFirstScreen: true });

/** The place of today's events, which load after the rest of My Day. */
export function MyDayCalendar() {
  const module = useLazyModule(calendarModule, useIsPainted());
  return <section className="MyDayCalendar BaseCard">{module && <module.MyDayRouteCalendar />}</section>;
}

// A card's row needs these only once it is used, so they are loaded together on demand.
export { TimeTrackerIndicator } from '../../../widgets/timeTracking/TimeTrackerIndicator';
export { MyDayCardFollowUp } from './MyDayCardFollowUp';
export { MyDayCardMenu } from './MyDayCardMenu';
export { MyDayEntryCardIndicators } from './MyDayEntryCardIndicators';

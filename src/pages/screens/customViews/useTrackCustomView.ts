/*
 * Sends a 'custom_view_entered' analytics event when the calling component mounts, and again when
 * the record or the analytics object changes.
 */
import { useEffect } from 'react';
import type { CustomViewRecord } from '../../../model/records/CustomViewRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { getCustomViewMetadata } from '../../data/customViews/CustomViewMetadata';

export function useTrackCustomView(customView: CustomViewRecord): void {
  const analytics = useAnalytics();
  useEffect(() => {
    const { id, spaceId } = customView;
    // The type is optional: without metadata for the view, extra_str3 is left out of the event.
    const type = getCustomViewMetadata(customView)?.type;
    analytics?.track('custom_view_entered', {
      extra_str1: id,
      extra_str2: spaceId,
      ...(type && { extra_str3: type }),
    });
  }, [analytics, customView]);
}

import { HttpError } from '../../../model/errors/HttpError';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { ERROR_ZOOM_NOT_CONNECTED } from '../rest/serviceErrorCodes';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpCreateZoomMeeting, type ZoomMeeting } from './integrationRequests';
import { useConnectZoom } from './zoomConnection';

/** Returns a function that creates a Zoom meeting. It first lets the user connect their account if necessary. */
export function useCreateZoomMeeting(): (topic: string) => Promise<ZoomMeeting> {
  const create = useServiceRequest(fetchSyncHttpCreateZoomMeeting);
  const connect = useConnectZoom();
  return useStableCallback(async (topic) => {
    try {
      return await create({ topic });
    } catch (error) {
      if (!(error instanceof HttpError) || error.errorCode !== ERROR_ZOOM_NOT_CONNECTED) throw error;
    }
    await connect();
    return create({ topic });
  });
}

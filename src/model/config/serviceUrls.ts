import { getServiceOrigin } from './getServiceOrigin';
import { SERVICE_PATHS } from './servicePaths';

/** These are getters because the service's origin is only known at run time. */
export const serviceUrls = {
  get SETTINGS_API_ORIGIN_URL() {
    return getServiceOrigin();
  },
  get SETTINGS_THUMBNAIL_SERVER_URL() {
    return getServiceOrigin();
  },
  get SETTINGS_AUTH_CHANGE_EMAIL_URL() {
    return getServiceOrigin() + SERVICE_PATHS.changeEmail;
  },
  get SETTINGS_S3_PRESIGNED_POST_URL() {
    return getServiceOrigin() + SERVICE_PATHS.requestS3PresignedPost;
  },
  get TEAMS_INTEGRATION_API_URL() {
    return getServiceOrigin();
  },
  /** The public site that hosts board forms. */
  get EXTERNAL_BOARD_APP_ORIGIN() {
    return `${getServiceOrigin()}/forms`;
  },
  get SMART_CARDS_URL() {
    return `${getServiceOrigin()}/content/smart_cards`;
  },
  /** The product's website. Links to it also work outside the application. */
  get SETTINGS_WEB_ORIGIN_URL() {
    return `${getServiceOrigin()}/web`;
  },
  get SETTINGS_PRODUCT_WHATS_NEW_URL() {
    return `${getServiceOrigin()}/web/web-whats-new/`;
  },
  /** The page for booking a 20-minute onboarding session. */
  get CALENDLY_LINK() {
    return `${getServiceOrigin()}/web/booking`;
  },
};

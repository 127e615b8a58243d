/** Every path that the client asks for, below the service's origin: the only place that knows them. */
export const SERVICE_PATHS = Object.freeze({
  ping: '/ping',

  // Synchronisation
  sync: '/sync',
  syncJob: '/sync/job',
  syncJobResult: '/sync/job/result',
  syncSocket: '/sync/socket',

  // Session and account
  checkEmail: '/user/check-email',
  preLogin2fa: '/user/login/pre-2fa',
  login2fa: '/user/login/2fa',
  login: '/user/login',
  user: '/user',
  loginFacebook: '/user/login/facebook',
  loginGoogle: '/user/login/google',
  loginApple: '/user/login/apple',
  me: '/me',
  startTrackingCompleted: '/me/start_tracking_completed',
  logout: '/user/logout',
  onboardingComplete: '/me/onboarding_complete',
  forgotPassword: '/user/forgot-password',
  sendPhoneCode: '/me/phone/send_code',
  verifyPhoneCode: '/me/phone/verify',
  removePhone: '/me/phone/remove',
  enableWhatsApp: '/me/whatsapp/enable',
  enableWhatsAppWorkspace: '/me/whatsapp_workspace/enable',
  disableWhatsApp: '/me/whatsapp/disable',
  disableWhatsAppWorkspace: '/me/whatsapp_workspace/disable',
  updateWhatsApp: '/me/whatsapp/update',
  updateWhatsAppWorkspace: '/me/whatsapp_workspace/update',
  changeEmail: '/user/change-email',
  experiments: '/ab/experiments',

  // Files
  requestS3PresignedPost: '/me/request_s3_presigned_post',
});

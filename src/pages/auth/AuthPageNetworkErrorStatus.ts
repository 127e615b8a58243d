/** The reason why a request to change the account failed. */
export enum AuthPageNetworkErrorStatus {
  NONE = 0,
  NETWORK_UNAVAILABLE = 1,
  BAD_REQUEST = 2,
  UNAUTHORIZED = 3,
  FORBIDDEN = 4,
  INTERNAL_SERVER_ERROR = 5,
  UNKNOWN = 6,
}

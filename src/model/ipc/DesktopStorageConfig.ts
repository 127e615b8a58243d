/** The names of the settings store's IPC messages. */
export const DesktopStorageConfig = Object.freeze({
  GET: 'electron-storage-config:get',
  GET_ALL: 'electron-storage-config:get-all',
  SET: 'electron-storage-config:set',
  DELETE: 'electron-storage-config:delete',
  GET_ASYNC: 'electron-storage-config:get-async',
  SET_ASYNC: 'electron-storage-config:set-async',
  SIZE: 'electron-storage-config:size',
  KEY_INDEX: 'electron-storage-config:key-index',
});

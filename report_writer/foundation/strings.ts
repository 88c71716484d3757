/** The report writer's keys in the key-value store, and its status words. */
export const Strings = {
  ONLINE_STATUS: 'ONLINE_STATUS',
  IS_ONLINE: 'IS_ONLINE',
  RWSwitchNetwork: 'RWSwitchNetwork',
  CAM_FLASH_MODE: 'CAM_FLASH_MODE',
  USER_DATA_ID: 'USER_DATA_ID',
  WORKING_GUID: 'WORKING_GUID',
  /** The sealed token of the report writer's service. */
  ACCESS_TOKEN: 'accessToken',
  /** The company whose data the report writer holds: the last token exchange's input, without its tokens. */
  USER_DATA: 'rwQAVuserData',

  Scheduled: 'Scheduled',
  Draft: 'Draft',
  ASSIGNED_ROLES: 'ASSIGNED ROLES',
} as const;

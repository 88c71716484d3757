/** Fixed settings of the report writer. */
export const rwEnvironment = {
  /** The product's name at the service. */
  api_key: 'QAV',
  ALTER_TABLE_VERSION: 7,
  RW_VERSION: 'V1.35.16',
  THEME: {
    HEADER_BG: '#0F75BC',
    HEADER_TINT: '#fff',
    BREADCURMB_BG: '#F5F5F5',
    BREADCURMB_TINT: '#424242',
    PRIMARY: '#0F75BC',
  },
} as const;

/** The service's paths, relative to its base address. */
export const rwEndpoints = {
  GET_QAV_ACCESS_TOKEN: 'get-access-token',
  UPLOAD_ERROR_LOG_FILE: 'upload-error-log-file',

  GET_INSPECTION_TEMPLATES_DATA: 'V3/get_inspection_templates_data',
  UPDATE_INSPECTION_TEMPLATES_DATA: 'V3/update_inspection_templates_data',
  UPDATE_INSPECTION_DATA: 'update_inspection_data',
  CHECK_INSPECTION_EXIST: 'check-inspections-exist',
  CHECK_MASTER_TEMPLATE: 'check_inspection_exists',
  GET_MATSER_TEMPLATES: 'V1/get_master_templates',
  SETUP_MASTER_TEMPLATES: 'V3/setup_inspection_template',
  UPDATE_QAV_MARK_COMPLETED: 'mark-qav-complete',
  SEND_REPAIR_REQUEST_LIST: 'send-repair-request-list',
  FETCH_ORDERS: 'company-order',

  UPLOAD_MEIDA_QUE: 'V1/upload_media_for_inspection_template',
  UPLOAD_ATTACHEMENT: 'upload_attachments',
  UPLOAD_RML_MEDIA: 'media-lib-file-upload',

  GET_TEMPLATE_LIST_FOR_OFFLINE: 'V2/get_template_list_for_offline',
  GET_PDF_TEMPLATE_LIST_OFFLINE: 'get_pdf_template_list_for_offline',
  DOWNLOAD_COMMENT_LIBRARY: 'get-comment-library-list',
  DOWNLOAD_COMMENT_TAGS: 'V1/get-cl-tag-list',
  DOWNLOAD_SUMMARY_RATINGS: 'V1/get-cl-summary-list',
  DOWNLOAD_USER_LIST: 'get-users-list',
  ADD_TO_COMMENT_LIBRARY: 'add-new-cl-comment',
  GENERATE_AI_COMMENT: 'generate-comment',
} as const;

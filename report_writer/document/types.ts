/*
 * The report as the service and the device store it. Fields that are not listed here are kept as they came, so
 * a node is always changed by spreading it. Time stamps are UTC, "YYYY-MM-DD HH:mm:ss", and compare as texts.
 */

/** 0 or 1. */
type Flag = number;
/** An id that the service gives; null on a node made on the device. */
type ServiceId = number | string | null;

export interface ReportNode {
  /** Nodes are never taken out of a report. */
  is_deleted?: Flag;
  created_at?: string;
  updated_at?: string;
}

interface InspectionTemplateData {
  /** The order's UUID. The only key by which a report is looked up. */
  guid: string;
  inspection_id?: number | string;
  order_id?: number | string;
  company_id?: number | string;
  /** 3 in progress (also when missing), 6 complete, above 6 published. */
  status?: number;
  qav_report_published_on?: string | null;
  publish_date?: string | null;
  cover_photo?: MediaItem | null;
  attachments?: ReportAttachment[];
  report_media_library_files?: ReportMediaLibraryFile[];
  inspectorFlagList?: InspectorFlag[];
  inspectiontemplates: InspectionTemplate[];
  /** Templates that the service removed for good. */
  deletedInspectionTemplates?: { template_guid?: string }[];
  completed_line_input_controls?: number;
  incomplete_line_input_controls?: number;
  /** The address in front of the path of every online media item. */
  bucket_url?: string | null;
  bucket_url_2?: string | null;
  /** Generated comments left, and granted. */
  limitLeft?: number;
  quotaLimit?: number;
  show_cl_dropdown?: boolean | Flag;
  is_comment_helper_enable?: Flag;
  is_cl_narrative_company?: Flag;
  user_displayname?: string;
  user_email?: string;
  company?: null;
  updated_at?: string;
}

export type Report = InspectionTemplateData;

/** A standard or narrative template has `categories`; a PDF form has `pdf_categories` and `pdf_data`. */
export interface InspectionTemplate extends ReportNode {
  template_guid: string;
  /** Replaced by the service's id during a sync: find a template by `templateKey`. */
  template_id?: number | string;
  template_uuid?: string;
  master_template_guid?: string;
  inspection_id?: number | string;
  name: string;
  /** The service takes a name only with this flag. */
  isTemplateNameChanged?: boolean;
  /** From 1. */
  order?: number;
  is_pdf_template?: Flag;
  is_narrative_template?: Flag;
  is_texas?: Flag;
  is_hip_template?: Flag;
  location_data?: LocationEntry[];
  rating_data?: ReportRating[];
  categories?: ReportCategory[];
  pdf_categories?: PDFCategory[];
  pdf_data?: PDFDataEntry[];
}

export interface ReportCategory extends ReportNode {
  uuid: string;
  category_id?: ServiceId;
  template_id?: number | string;
  /** The master's category that this one was copied from. */
  parent_uuid?: string | null;
  prompt: string;
  /** From 0. */
  order?: number;
  /** 0 ordinary, 1 "Inspection Details", 2 additional information. */
  is_inspection_details?: number;
  optional?: Flag;
  is_completed?: boolean;
  /** True when missing. */
  is_printable?: boolean;
  is_selected?: Flag | boolean;
  inspector_flagging_guids?: string[];
  introductory_text?: InlineFieldMarkup | null;
  introductory_text_dropdowns?: NarrativeDropdown[];
  introductory_text_media?: MediaItem[];
  category_tags?: { tag_id: number }[];
  lines?: ReportLine[];
}

export interface ReportLine extends ReportNode {
  uuid: string;
  line_id?: ServiceId;
  parent_uuid?: string | null;
  prompt: string;
  /** The answer format of an "Inspection Details" line: "CheckBox", "TextBox" or "Temperature". */
  type?: string;
  /** From 0. */
  order?: number;
  defaultRating_id?: number;
  default_location?: string | null;
  optional?: Flag;
  is_completed?: boolean;
  /** True when missing. */
  is_printable?: boolean;
  inspector_flagging_guids?: string[];
  line_input_controls?: InputControl[];
  comments?: LineComment[];
}

export interface InputControl extends ReportNode {
  uuid: string;
  line_input_control_id?: ServiceId;
  comment_input_control_id?: ServiceId;
  /** A `ControlType`, or one that the app does not know. */
  type: string;
  prompt?: string;
  /** The options of a choice. An "Information" control keeps its first text here, without a uuid. */
  values?: ControlOption[];
  /**
   * The answer. "Media": `MediaItem[]`. "Nameplate": `NameplateData`. "Rating": `ReportRating[]`. "Temperature":
   * `TemperatureData`. "TextBox": a text, or a list of one. All others: a list of texts.
   */
  data?: unknown;
  is_disabled?: Flag;
  /** The place of an "Additional Input" on the card of its line. */
  order?: number;
}

export interface ControlOption extends ReportNode {
  uuid: string;
  value: string;
  is_selected?: boolean | 'true';
  /** A text from "1" once it was reordered on a device. */
  order?: number | string;
}

/** Null was never entered. A number that was emptied is "", and a deleted photo has `is_deleted` 1. */
export interface NameplateData {
  modelNumber?: string | null;
  serialNumber?: string | null;
  image?: MediaItem | null;
}

export interface TemperatureData {
  value: string | number | null;
  /** "°F" (also when missing) or "°C". */
  type?: string | null;
}

interface Comment extends ReportNode {
  uuid: string;
  is_selected?: Flag | boolean;
  add_to_template?: boolean;
  comment_input_controls?: InputControl[];
}

/** A comment of a standard template. */
export interface ReportComment extends Comment {
  comment_id?: ServiceId;
  /** The title. */
  prompt?: string;
  /** The body, as HTML. */
  recommendation?: string;
  is_mannual_prompt?: Flag;
  defaultRating_id?: number;
  default_location?: string | null;
  /** From 1. */
  order?: number;
}

/** A comment of a narrative template. */
export interface NarrativeComment extends Comment {
  title?: string;
  comment_text?: InlineFieldMarkup;
  /** Short names of the two texts. Read and write a text through `narrative/texts.ts`. */
  comment?: unknown;
  summary?: unknown;
  comment_dropdowns?: NarrativeDropdown[];
  summary_comment_text?: InlineFieldMarkup;
  summary_comment_dropdowns?: NarrativeDropdown[];
  tags?: NarrativeTag[];
  summaries?: NarrativeSummary[];
  is_selected_updated_at?: string;
  is_expanded?: Flag;
  is_checked?: Flag;
}

/** The template's kind says which of the two sets of fields a comment has. */
export type LineComment = ReportComment & NarrativeComment;

/** HTML with the placeholders "[dropdown <uuid>]" and "[textbox id:<uuid>;value:…]". */
type InlineFieldMarkup = string;

export interface NarrativeDropdown {
  dropdown_uuid: string;
  name?: string;
  selected_value: string | null;
  dropdowns_values: string[];
}

export interface NarrativeTag {
  id: number;
  name: string;
  color: string;
}

export interface NarrativeSummary extends NarrativeTag {
  definition?: string | null;
  include_in_summary?: Flag;
}

export interface ReportRating {
  Id: number | string;
  Name: string;
  Color: string;
  include_in_summary?: Flag | string;
  name?: string;
  color?: string;
}

/** A colour indicator. */
export interface InspectorFlag extends ReportNode {
  guid: string;
  inspection_id?: number | string;
  name: string;
  color_code: string;
  /** From 1. */
  order?: number;
}

export interface LocationEntry {
  value: string;
  /** "1", "2" or "3". */
  col: string;
  /** The place in its column, from "0". */
  order: string;
  /** Set by a move or a removal in its column. */
  updated_at?: string;
}

export interface MediaItem extends ReportNode {
  /** Identity of this use of the file. */
  id: string;
  /** Identity of the file, shared by all its uses. */
  uuid?: string;
  /** Another name is another version of the photo. */
  name?: string;
  orginName?: string;
  /** MIME type. */
  type?: string | null;
  /** "image" or "video". */
  filetype?: string;
  /** "online" once the service has the file; `onlineUrl` and `thumbnail` are then paths below `bucket_url`. */
  online?: string;
  url?: string;
  /** The file that is uploaded. */
  newUrl?: string | null;
  localUrl?: string | null;
  onlineUrl?: string;
  online_url?: string;
  thumbnail?: string | null;
  thumbnail_url?: string;
  OriginlocalUrl?: string | null;
  OriginUrl?: string;
  OriginThumbnail?: string | null;
  isOriginUploaded?: boolean;
  /** The caption; an attachment's title. */
  description?: string | null;
  edited?: boolean;
  editCount?: number;
  /** It was restored; `revertUrl` is the service's path of the edit that this replaced. */
  revert?: boolean;
  revertUrl?: string;
  order?: number;
  size?: number;
  uploaded_by?: number | string | null;
  edited_by?: number | string | null;
  is_report_media_library_file?: boolean;
  isUserMade?: boolean;
  /** 0 no version, 1 the unedited one, 2 the edited one, 3 both. */
  is_deleted_from_rml?: number;
  /** Of a signature: "touchPad", "keyboard" or "photo". */
  typeOfSign?: string;
}

/** Its `filetype` is a MIME type. */
export type ReportAttachment = MediaItem;

/** An entry that comes from the service has no `id`. */
export interface ReportMediaLibraryFile extends Omit<MediaItem, 'id'> {
  id?: string;
  uuid: string;
  media_type?: string;
  times_used?: number;
}

export interface PDFCategory extends Omit<ReportCategory, 'category_tags'> {
  /** 0 unspecified, 1 default, 2 reduced, 3 information. */
  type?: number;
  information_text?: string | null;
  elements?: PDFElementSpec[];
}

export interface PDFElementSpec {
  uuid?: string;
  /** A number in a table's cell. */
  type: string | number;
  label?: string;
  /** The key of its value in `pdf_data`. */
  merge_id?: string;
  value?: unknown;
  order?: number;
  /** The children; of a "Radio", the texts of its options. */
  elements?: (PDFElementSpec | string)[];
  is_deleted?: Flag;
  row?: number;
  col?: number;
  title?: string;
  onHove?: string;
  input_type?: string;
  val?: Flag;
}

export interface PDFDataEntry extends ReportNode {
  merge_id: string;
  type?: string;
  /** Of a "MediaUploader": `MediaItem[]`. */
  value?: unknown;
  template_id?: number | string;
  category_id?: ServiceId;
  element_label?: string;
  order?: string | number;
  show_in_pdf?: boolean | Flag;
}

/** A template of the company's library. */
export interface MasterTemplate {
  guid: string;
  uuid?: string;
  template_id?: number | string;
  id?: number | string;
  name: string;
  updated_at?: string;
  deleted_at?: string | null;
  is_active?: Flag;
  is_texas?: Flag;
  is_pdf_template?: Flag;
  is_narrative_template?: Flag;
  is_hip_template?: Flag;
  location_data?: LocationEntry[];
  rating_data?: ReportRating[];
  inspector_flag_list?: InspectorFlag[];
  categories?: ReportCategory[];
  pdf_categories?: PDFCategory[];
}

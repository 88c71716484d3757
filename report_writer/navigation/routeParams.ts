import type { Place, WhichControl } from '../document/find';
import type { FormTarget, MediaTarget } from '../document/media/targets';
import type { LibraryFilter } from '../document/mediaLibrary/filters';

type Nothing = undefined;
type Camera = { target: MediaTarget; mode?: 'photo' | 'video' };
/** "recent" lists only what was added since the camera opened. */
type Gallery = { target: MediaTarget; title?: string; mode?: 'recent' };

/** The report writer's routes and what each is opened with: places, targets and ids, never a node or a callback. */
export type RouteParams = {
  Reportwriter: Nothing;
  OrderSearch: Nothing;
  /** `page` names the screen that failed. */
  ErrorPage: { err: unknown; page?: string };
  ManageTemplates: Nothing;

  Intermediary: Nothing;
  /** `info` is the screen's first line. */
  Media_Intermediary: { info: string } | Nothing;
  /** `group` is the `key` of a `MediaOverviewGroup`, `index` the place in it of the item that shows first. */
  Media_perview: { group: string; index: number };
  Comments_Intermediary: Nothing;
  Comments_Summery: Nothing;
  Comments_Incomplete: Nothing;

  CategoryList: Nothing;
  ReOrderCategory: Nothing;
  ReOrderLineItem: { at: Place };
  EditCategory: Nothing;
  EditLines: { at: Place };
  ColorIndicator: Nothing;

  LineItem: { at: Place };
  /** `action` "new" opens the sheet for a new comment, once. */
  LineItemDetails: { at: Place; initRoute?: 'Comments'; action?: 'new' };

  InformationEditor: { at: Place };
  AddRating: { at: Place };
  LocationSelection: { at: Place };
  LocationEdit: { at: Place };
  EditMaterial: { at: Place; which: WhichControl };
  Nameplate: { at: Place };
  CommentDetails: { at: Place };

  /** The view's pencil adds the flag, which offers new fields. */
  IntroductoryText: { at: Place; is_narrative_template?: 1 };
  IntroductoryTextView: { at: Place };
  AdditionalInfo: { at: Place };

  Media: Camera;
  PDFCamera: Camera;
  Gallary: Gallery;
  PDFGallary: Gallery;
  ReorderMedia: { target: MediaTarget };
  PDFReorderMedia: { target: MediaTarget };
  DeleteMedia: Omit<Gallery, 'title'>;
  PDFDeleteMedia: Omit<Gallery, 'title'>;
  PreviewMedia: { target: MediaTarget; id: string };
  /** `file` is the item's copy on the device. */
  EditMedia: { target: MediaTarget; id: string; file: string };

  PDFLineItem: { at: Place };
  PDFSignatureScreen: { target: FormTarget };
  ClearSignatureScreen: { target: FormTarget };

  Attachments: Nothing;
  ReportMediaLibrary: Nothing;
  DeleteRMLMedia: Nothing;
  /** The grid's filter, and the key of the entry that shows first. */
  RML_Preview: { filter: LibraryFilter; entry: string };
};

export type RouteName = keyof RouteParams;

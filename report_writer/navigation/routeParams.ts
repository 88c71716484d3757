import type { Place } from '../document/find';

type Nothing = undefined;

/** The report writer's routes and what each is opened with: places, targets and ids, never a node or a callback. */
export type RouteParams = {
  Reportwriter: Nothing;
  OrderSearch: Nothing;
  ManageTemplates: Nothing;

  Intermediary: Nothing;
  Media_Intermediary: Nothing;
  Media_perview: Nothing;
  Comments_Intermediary: Nothing;
  Comments_Summery: Nothing;
  Comments_Incomplete: Nothing;

  CategoryList: Nothing;
  ReOrderCategory: { at: Place };
  ReOrderLineItem: { at: Place };
  EditCategory: { at: Place };
  EditLines: { at: Place };
  ColorIndicator: Nothing;

  LineItem: { at: Place };
  LineItemDetails: { at: Place };

  InformationEditor: { at: Place };
  AddRating: { at: Place };
  LocationSelection: { at: Place };
  LocationEdit: { at: Place };
  EditMaterial: { at: Place };
  Nameplate: { at: Place };
  CommentDetails: { at: Place };

  IntroductoryText: { at: Place };
  IntroductoryTextView: { at: Place };
  AdditionalInfo: { at: Place };

  Media: Nothing;
  PDFCamera: Nothing;
  Gallary: Nothing;
  PDFGallary: Nothing;
  ReorderMedia: Nothing;
  PDFReorderMedia: Nothing;
  DeleteMedia: Nothing;
  PDFDeleteMedia: Nothing;
  EditMedia: Nothing;
  PreviewMedia: Nothing;

  PDFLineItem: { at: Place };
  PDFSignatureScreen: Nothing;
  ClearSignatureScreen: Nothing;

  Attachments: Nothing;
  ReportMediaLibrary: Nothing;
  DeleteRMLMedia: Nothing;
  RML_Preview: Nothing;

  /** `page` names the screen and the step that failed: "LocationEdit, initData". */
  ErrorPage: { err: string; page?: string };
};

export type RouteName = keyof RouteParams;

/*
 * Maps every route name to its component and its native stack options. `RootNavigation` walks
 * through the table and registers one `Screen` per entry, in the order written here; it names no
 * initial route, so moving another entry to the top changes the start screen. The `Record` type
 * makes the compiler demand an entry for each `RouteName` and reject unknown names, so a new route
 * needs both. Some components stand under two names, such as `Gallary` and `PDFGallary`, which
 * differ here in their options.
 */
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ComponentType } from 'react';
import { loadable } from '@/components/display/loadable';
import type { RouteName } from '../navigation/routeParams';
import { Attachments } from '../Screens/Attachments/Attachments';
import { CategoryList } from '../Screens/Categories/CategoryList';
import { EditCategory } from '../Screens/Categories/EditCategory';
import { EditLines } from '../Screens/Categories/EditLines';
import { ReOrderCategory } from '../Screens/Categories/ReOrderCategory';
import { ReOrderLineItem } from '../Screens/Categories/ReOrderLineItem';
import { PDFLineItem } from '../Screens/Form/PDFLineItem';
import { OrderSearch } from '../Screens/Import/OrderSearch';
import { AdditionalInfo } from '../Screens/Introduction/AdditionalInfo';
import { IntroductoryText } from '../Screens/Introduction/IntroductoryText';
import { IntroductoryTextView } from '../Screens/Introduction/IntroductoryTextView';
import { LineItemDetails } from '../Screens/LineDetails/LineItemDetails';
import { AddRating } from '../Screens/LineEditors/AddRating';
import { CommentDetails } from '../Screens/LineEditors/CommentDetails';
import { EditMaterial } from '../Screens/LineEditors/EditMaterial';
import { InformationEditor } from '../Screens/LineEditors/InformationEditor';
import { LocationEdit } from '../Screens/LineEditors/LocationEdit';
import { LocationSelection } from '../Screens/LineEditors/LocationSelection';
import { Nameplate } from '../Screens/LineEditors/Nameplate';
import { LineItem } from '../Screens/Lines/LineItem';
import { ManageTemplates } from '../Screens/ManageTemplates/ManageTemplates';
import { Media } from '../Screens/Media/Camera/Media';
import { DeleteMedia } from '../Screens/Media/DeleteMedia';
import { EditMedia } from '../Screens/Media/EditMedia';
import { Gallary } from '../Screens/Media/Gallary';
import { PreviewMedia } from '../Screens/Media/PreviewMedia';
import { ReorderMedia } from '../Screens/Media/ReorderMedia';
import { DeleteRMLMedia } from '../Screens/MediaLibrary/DeleteRMLMedia';
import { ReportMediaLibrary } from '../Screens/MediaLibrary/ReportMediaLibrary';
import { RML_Preview } from '../Screens/MediaLibrary/RML_Preview';
import { Intermediary } from '../Screens/Overview/Intermediary';
import { Comments_Incomplete } from '../Screens/Review/Comments_Incomplete';
import { Media_Intermediary } from '../Screens/Review/Media_Intermediary';
import { Media_perview } from '../Screens/Review/Media_perview';
import { Comments_Intermediary, Comments_Summery } from '../Screens/Review/RatedComments';
import { ClearSignatureScreen } from '../Screens/Signature/ClearSignatureScreen';
import { PDFSignatureScreen } from '../Screens/Signature/PDFSignatureScreen';
import { TemplatesScreen } from '../Screens/Templates/TemplatesScreen';
import { ErrorPage } from './ErrorPage';

/**
 * One entry of the table. Its key becomes the route name, so renaming a key also means changing
 * the calls that navigate to it.
 */
interface Route {
  /**
   * The navigator creates the component, so it must not require properties of its own. A screen
   * can read its parameters through the navigation hooks instead, as `ErrorPage` does with
   * `useParams`.
   */
  screen: ComponentType;
  /**
   * Laid over the navigator's `screenOptions`. A route without options still has no native header
   * and a white background, and `slide` changes nothing but the animation.
   */
  options?: NativeStackNavigationOptions;
}

/**
 * Created once, at module level: a call during render would give a new component type each time,
 * and React would mount the screen anew and lose its state. The dynamic import runs when
 * `loadable` calls the function, whereas the other screens are imported together with this table.
 */
const ColorIndicator = loadable(() => import('../Screens/ColorIndicator/ColorIndicator'), 'ColorIndicator', {
  hasOwnHeader: true,
});

/**
 * Used by the four routes that reorder or edit categories and lines. The other routes set no
 * animation and get the default of the native stack.
 */
const slide: NativeStackNavigationOptions = { animation: 'slide_from_right' };
/**
 * Keeps the screen upright while such a route is shown. `noSwipe` spreads this object, so a change
 * here also reaches both camera routes, `EditMedia` and `PDFSignatureScreen`. `PDFGallary`,
 * `PDFReorderMedia` and `PDFDeleteMedia` use it directly, while the same components under their
 * plain names are not locked.
 */
const portrait: NativeStackNavigationOptions = { orientation: 'portrait' };
/** A swipe back would drop a drawing, or the photo that is being taken. */
const noSwipe: NativeStackNavigationOptions = { ...portrait, gestureEnabled: false };

/** The report writer's stack, which opens on the first. */
export const routes: Record<RouteName, Route> = {
  Reportwriter: { screen: TemplatesScreen },
  OrderSearch: { screen: OrderSearch },
  ErrorPage: { screen: ErrorPage },
  ManageTemplates: { screen: ManageTemplates },

  Intermediary: { screen: Intermediary },
  Media_Intermediary: { screen: Media_Intermediary },
  Media_perview: { screen: Media_perview },
  Comments_Intermediary: { screen: Comments_Intermediary },
  Comments_Summery: { screen: Comments_Summery },
  Comments_Incomplete: { screen: Comments_Incomplete },

  CategoryList: { screen: CategoryList },
  ReOrderCategory: { screen: ReOrderCategory, options: slide },
  ReOrderLineItem: { screen: ReOrderLineItem, options: slide },
  EditCategory: { screen: EditCategory, options: slide },
  EditLines: { screen: EditLines, options: slide },
  ColorIndicator: { screen: ColorIndicator },

  LineItem: { screen: LineItem },
  LineItemDetails: { screen: LineItemDetails },

  InformationEditor: { screen: InformationEditor },
  AddRating: { screen: AddRating },
  LocationSelection: { screen: LocationSelection },
  LocationEdit: { screen: LocationEdit },
  EditMaterial: { screen: EditMaterial },
  Nameplate: { screen: Nameplate },
  CommentDetails: { screen: CommentDetails },

  IntroductoryText: { screen: IntroductoryText },
  IntroductoryTextView: { screen: IntroductoryTextView },
  AdditionalInfo: { screen: AdditionalInfo },

  Media: { screen: Media, options: noSwipe },
  PDFCamera: { screen: Media, options: noSwipe },
  Gallary: { screen: Gallary },
  PDFGallary: { screen: Gallary, options: portrait },
  ReorderMedia: { screen: ReorderMedia },
  PDFReorderMedia: { screen: ReorderMedia, options: portrait },
  DeleteMedia: { screen: DeleteMedia },
  PDFDeleteMedia: { screen: DeleteMedia, options: portrait },
  PreviewMedia: { screen: PreviewMedia },
  EditMedia: { screen: EditMedia, options: noSwipe },

  PDFLineItem: { screen: PDFLineItem },
  PDFSignatureScreen: { screen: PDFSignatureScreen, options: noSwipe },
  ClearSignatureScreen: { screen: ClearSignatureScreen, options: portrait },

  Attachments: { screen: Attachments },
  ReportMediaLibrary: { screen: ReportMediaLibrary },
  DeleteRMLMedia: { screen: DeleteRMLMedia },
  RML_Preview: { screen: RML_Preview },
};

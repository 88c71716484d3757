/*
 * Offers the ways to change a report's templates: reorder, edit, manage or import. Three entries
 * close the menu and go to another screen, while the import is handed to its own hook together
 * with `onClose`. Without categories the first two entries are left out.
 */
import { MenuRow } from '../../Components/actions/MenuRow';
import { MenuSheet } from '../../Components/actions/MenuSheet';
import { useReportNavigation } from '../../navigation/hooks';
import { useStartImport } from '../Import/useStartImport';

interface MoreOptionModalProps {
  /** False where the report holds only forms. */
  hasCategories: boolean;
  /**
   * The caller holds the open flag, so the menu stays up until this is called.
   */
  onClose: () => void;
}

/** The menu of the category list's pencil. */
export function MoreOptionModal({ hasCategories, onClose }: MoreOptionModalProps) {
  const navigation = useReportNavigation();
  const startImport = useStartImport(onClose);
  // Returns the press handler for a route rather than navigating at once, so it can be called
  // while drawing.
  const goTo = (route: 'ReOrderCategory' | 'EditCategory' | 'ManageTemplates') => () => {
    // The category list stays mounted under the next screen, so a menu left open would still be
    // there on the way back.
    onClose();
    navigation.navigate(route);
  };
  return (
    <MenuSheet title="Edit template" onClose={onClose}>
      {hasCategories && (
        <>
          <MenuRow
            icon="Ionicons/swap-vertical"
            text="Reorder Categories"
            onPress={goTo('ReOrderCategory')}
          />
          <MenuRow
            icon="MaterialCommunityIcons/pencil-outline"
            text="Edit Categories"
            onPress={goTo('EditCategory')}
          />
        </>
      )}
      <MenuRow
        icon="MaterialCommunityIcons/file-cog-outline"
        text="Manage templates"
        onPress={goTo('ManageTemplates')}
      />
      <MenuRow
        icon="MaterialCommunityIcons/file-import-outline"
        text="Import from previous order"
        onPress={startImport}
      />
    </MenuSheet>
  );
}

/*
 * Draws one template or form of the report as a titled block with a row for each shown category.
 * All data is selected from the document by the template's id, so the parent passes only that id,
 * the uuid to blink and a menu callback. A tap on a row goes through `open`, which looks the
 * category up again and navigates to the route that fits it. Templates also get a button that
 * opens the sheet for adding a category; forms don't.
 */
import { memo, useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { AddButton } from '../../Components/buttons/buttons';
import { Touchable } from '../../Components/buttons/Touchable';
import { TitleSingle } from '../../Components/text/titles';
import { findNode } from '../../document/categories/changes';
import { CategoryTypes, routeOfCategory, shownCategories } from '../../document/categories/listing';
import { findTemplate, isForm, type Place } from '../../document/find';
import { useReportNavigation } from '../../navigation/hooks';
import { documentOf, useDocument, useReportStore } from '../../store/hooks';
import { AddCategoryModal } from './AddCategoryModal';
import { InspectionCard } from './InspectionCard';

interface SubListProps {
  template: string;
  /** The uuid of a fresh copy. */
  blinking: string | undefined;
  /**
   * Gets the full place, template and category, because one handler may serve several blocks.
   */
  onMenu: (at: Place) => void;
}

/** One template or form on the category list. */
export const SubList = memo(({ template, blinking, onMenu }: SubListProps) => {
  const navigation = useReportNavigation();
  const store = useReportStore();
  const [isAdding, setAdding] = useState(false);
  const flags = useDocument((report) => report.inspectorFlagList);
  // A template that can't be found gives an empty name and counts as no form, and the selector
  // below then gives no rows, so drawing doesn't fail when the id has no match.
  const [name, isOfForm] = useDocument((report) => {
    const found = findTemplate(report, { template });
    return [found?.name ?? '', found ? isForm(found) : false] as const;
  });
  const categories = useDocument((report) => {
    const found = findTemplate(report, { template });
    return found ? shownCategories(report, found) : [];
  });
  // Reads the report at the moment of the tap instead of closing over drawn data. The callback
  // therefore keeps its identity while the report changes, and still acts on the newest state.
  const open = useCallback(
    (at: Place) => {
      const report = documentOf(store.getState());
      // Both lookups must succeed. If the template or the category is gone by the time of the tap,
      // nothing happens.
      const [owner, category] = [findTemplate(report, at), findNode(report, at)];
      if (owner && category) navigation.navigate(routeOfCategory(owner, category), { at });
    },
    [navigation, store],
  );

  return (
    <View role="group" aria-label={name} style={styles.block}>
      <TitleSingle name={name} textCustomStyle={styles.title} />
      {categories.map((category) =>
        isOfForm && category.type === CategoryTypes.Information ? (
          <Touchable
            key={category.uuid}
            onPress={() => open({ template, category: category.uuid })}
            style={styles.link}
          >
            <PlainText style={styles.linkText}>{category.prompt}</PlainText>
            <Icon name="MaterialIcons/chevron-right" size={22} color={Theme.BLUE_TEXT} />
          </Touchable>
        ) : (
          <InspectionCard
            key={category.uuid}
            {...{ template, category, isOfForm, flags, onMenu }}
            blinks={category.uuid === blinking}
            onOpen={open}
          />
        ),
      )}
      {!isOfForm && (
        <AddButton name="+ CATEGORY" onItemClick={() => setAdding(true)} customStyle={styles.add} />
      )}
      {isAdding && <AddCategoryModal template={template} onClose={() => setAdding(false)} />}
    </View>
  );
});

const styles = StyleSheet.create({
  block: { paddingVertical: 8 },
  title: { fontSize: 13, color: Theme.DARK_GREY },
  link: { minHeight: 44, marginHorizontal: 18, flexDirection: 'row', alignItems: 'center', gap: 2 },
  linkText: { flexShrink: 1, fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.BLUE_TEXT },
  add: { marginHorizontal: 16, marginTop: 10, marginBottom: 4, borderRadius: 8 },
});

/*
 * Lets the user drag the categories of each template into a new order and saves all the orders
 * together on DONE. Drags are kept as lists of uuids per template in local state, and the document
 * stays as it was until then. Each draw lays those lists over the current categories, so the
 * screen shows the pending order. One template is open at a time, at first the topmost.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedRef } from 'react-native-reanimated';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { useSaveAndLeave } from '../../Components/actions/useSaveAndLeave';
import { Touchable } from '../../Components/buttons/Touchable';
import { DragList } from '../../Components/DragList';
import { Page } from '../../Components/page/Page';
import { editableTemplates, isInspectionDetails } from '../../document/categories/listing';
import { reorderCategories, withUndrawn } from '../../document/categories/reordering';
import { live, templateKey } from '../../document/find';
import { inOrder } from '../../document/inOrder';
import { useDocument } from '../../store/hooks';
import { PlainCard } from './InspectionCard';

/** One template's categories are listed at a time, so none can be dragged into another. */
export function ReOrderCategory() {
  const templates = useDocument(editableTemplates);
  // Undefined until a template is pressed. Pressing the open one sets the same key again, so it
  // stays open.
  const [chosen, setChosen] = useState<string>();
  // The new order of uuids by template key, holding only templates in which something was dragged.
  // It outlasts a switch to another template.
  const [orders, setOrders] = useState<Record<string, string[]>>({});
  // Stays true once anything was dragged, even if it is dragged back, since entries are never
  // taken out.
  const hasMoved = Object.keys(orders).length > 0;
  const { save, isSaving } = useSaveAndLeave('ReOrderCategory, ondoneclick', hasMoved);
  // Shared by the scroll view and the drag list inside it.
  const scrollRef = useAnimatedRef<Animated.ScrollView>();
  return (
    <Page title="Inspection" onPressDone={() => save(reorderCategories(orders))} isDoneDisabled={isSaving}>
      <Animated.ScrollView ref={scrollRef} contentContainerStyle={styles.content}>
        {templates.map((template, index) => {
          const key = templateKey(template);
          // Without a choice the template at index 0 is open; after one, the comparison of keys
          // decides alone.
          const isOpen = chosen ? chosen === key : index === 0;
          // Applies the pending order first, then leaves out deleted categories. A template
          // without a pending order passes an empty list.
          const categories = live(inOrder(template.categories, orders[key] ?? [], 0));
          // Holds every live category, also the inspection details that later templates do not
          // list. The drag list reports just the keys it shows: with D hidden and A and B swapped
          // it gives B, A. withUndrawn gets both lists, so that D is not lost from the saved
          // order.
          const all = categories.map(({ uuid }) => uuid);
          return (
            <View key={key}>
              <Touchable aria-expanded={isOpen} onPress={() => setChosen(key)} style={styles.template}>
                <PlainText style={styles.name}>{template.name}</PlainText>
                {!isOpen && <Icon name="MaterialIcons/expand-more" color={Theme.GREY} />}
              </Touchable>
              {isOpen && (
                <DragList
                  items={categories.filter((category) => index === 0 || !isInspectionDetails(category))}
                  keyOf={({ uuid }) => uuid}
                  nameOf={({ prompt }) => prompt}
                  renderItem={({ prompt }, handle) => <PlainCard name={prompt}>{handle}</PlainCard>}
                  onReorder={(keys) => setOrders((old) => ({ ...old, [key]: withUndrawn(all, keys) }))}
                  scrollRef={scrollRef}
                />
              )}
            </View>
          );
        })}
      </Animated.ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({
  content: { paddingBottom: 24 },
  template: {
    minHeight: 52,
    marginHorizontal: 16,
    paddingRight: 14,
    flexDirection: 'row',
    alignItems: 'center',
  },
  name: {
    flex: 1,
    fontFamily: Fonts.Bold,
    fontSize: 13,
    letterSpacing: 0.5,
    textTransform: 'uppercase',
    color: Theme.DARK_GREY,
  },
});

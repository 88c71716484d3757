/*
 * Lists the categories of the editable templates with buttons to duplicate, rename and delete each
 * one. The buttons call the node actions with the category's place, and the sheets those actions
 * open are drawn once at the end of the page. Changes go to the document from there, and the list
 * follows because it is read from the document. The card is exported, as the screen for lines
 * shows the same controls.
 */
import { StyleSheet, View } from 'react-native';
import { Theme } from '../../Assets/theme';
import { useNodeActions } from '../../Components/actions/useNodeActions';
import { IconButton } from '../../Components/buttons/IconButton';
import { Page } from '../../Components/page/Page';
import { NoData } from '../../Components/text/NoData';
import { TitleSingle } from '../../Components/text/titles';
import { editableTemplates } from '../../document/categories/listing';
import { live, type Place, templateKey } from '../../document/find';
import { useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { PlainCard } from './InspectionCard';
import { RefreshedList } from './RefreshedList';

/** Holds nothing unsaved: DONE only goes back. */
export function EditCategory() {
  const navigation = useReportNavigation();
  const templates = useDocument(editableTemplates);
  // `blinkMs` sets how long a fresh duplicate stays marked in `copy`; the card with that uuid
  // blinks meanwhile.
  const actions = useNodeActions({ blinkMs: 1200 });
  // An inspection details category is listed under the first template alone and is filtered out of
  // later ones. It can be renamed and deleted but gets no duplicate button. A template without
  // categories is left out together with its title.
  return (
    <Page title="Inspection" onPressDone={() => navigation.goBack()}>
      <RefreshedList>
        {templates.length === 0 && <NoData textValue="No Category Items" />}
        {templates.map((template, index) =>
          template.categories?.length ? (
            <View key={templateKey(template)} role="group" aria-label={template.name} style={styles.block}>
              <TitleSingle name={template.name} textCustomStyle={styles.title} />
              {live(template.categories)
                .filter((category) => index === 0 || category.is_inspection_details !== 1)
                .map(({ uuid, prompt, is_inspection_details }) => (
                  <EditCard
                    key={uuid}
                    at={{ template: templateKey(template), category: uuid }}
                    name={prompt}
                    canDuplicate={!is_inspection_details}
                    blinks={actions.copy?.category === uuid}
                    actions={actions}
                  />
                ))}
            </View>
          ) : null,
        )}
      </RefreshedList>
      {actions.sheets}
    </Page>
  );
}

interface EditCardProps {
  /**
   * Tells the actions what to work on. With template and category it means the category; with
   * `line` added it means that line.
   */
  at: Place;
  name: string;
  /**
   * Left out means printed: the name then shows no printer-off icon, as on the screen for
   * categories.
   */
  isPrinted?: boolean;
  blinks?: boolean;
  /**
   * Left out means no duplicate button, as on the screen for lines.
   */
  canDuplicate?: boolean;
  /**
   * Handed down from the screen so that all cards share one set of actions, and with it the one
   * set of sheets the screen draws.
   */
  actions: ReturnType<typeof useNodeActions>;
}

/** A category, or a line when `at` names one. */
export const EditCard = ({ at, canDuplicate, actions, ...card }: EditCardProps) => (
  <PlainCard {...card}>
    {canDuplicate && (
      <IconButton
        icon="Ionicons/duplicate-outline"
        label={`Duplicate ${card.name}`}
        onPress={() => actions.duplicate(at)}
      />
    )}
    <IconButton
      icon="MaterialCommunityIcons/pencil-outline"
      label={`Edit ${card.name}`}
      onPress={() => actions.rename(at)}
    />
    <IconButton
      icon="MaterialIcons/delete"
      label={`Delete ${card.name}`}
      color={Theme.ERROR_RED}
      onPress={() => actions.askToDelete(at)}
    />
  </PlainCard>
);

const styles = StyleSheet.create({
  block: { paddingVertical: 8 },
  title: { fontSize: 13, color: Theme.DARK_GREY },
});

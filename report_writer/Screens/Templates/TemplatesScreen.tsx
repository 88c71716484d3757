/*
 * Waits for the outcome of the search for a report and shows what fits it: a retry button, the two
 * ways to start a report, or nothing but the loading page. Neither way out depends on a button: a
 * document in the store resets navigation to 'Intermediary', and 'needsConnection' alerts and goes
 * back. Picking templates only calls `CreateTemplate`; the screen moves on when the document
 * appears in the store.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { SpokenText } from '@/components/text/SpokenText';
import { notices } from '@/platform/notices';
import { Theme } from '../../Assets/theme';
import { AddButton, PlainColorButton } from '../../Components/buttons/buttons';
import { Page } from '../../Components/page/Page';
import { useReportNavigation } from '../../navigation/hooks';
import { useGuid, useHasDocument } from '../../store/hooks';
import { PreviousOrderDataModal } from '../Import/PreviousOrderDataModal';
import { usePreviousOrder, useStartImport } from '../Import/useStartImport';
import { CreateTemplate } from './CreateTemplate';
import { TemplateSheet } from './TemplateSheet';
import { useFindReport } from './useFindReport';

/** The first screen. It gives way to the overview as soon as there is a report, and else offers to start one. */
export function TemplatesScreen() {
  const navigation = useReportNavigation();
  const guid = useGuid();
  // `retry` unsets the search, so `outcome` is undefined again, the page returns to loading and
  // the search runs anew.
  const { search, retry } = useFindReport();
  const outcome = search?.outcome;
  const [isChoosing, setChoosing] = useState(false);
  const startImport = useStartImport();

  // Waits for the end of an import, which first stores the service's blank report and only then its own templates.
  const isImporting = usePreviousOrder() !== undefined;
  // The hook stands first so that it runs on each render. Behind `!isImporting` it would be
  // skipped during an import, and React needs the same hooks every time.
  const hasReport = useHasDocument() && !isImporting;
  useEffect(() => {
    // `reset` replaces the whole stack, so going back from the overview does not lead to this
    // screen.
    if (hasReport) navigation.reset({ index: 0, routes: [{ name: 'Intermediary' }] });
  }, [hasReport, navigation]);

  useEffect(() => {
    if (outcome !== 'needsConnection') return;
    notices.alert('Information', "You must be online to open an inspection that isn't already synced.");
    navigation.goBack();
  }, [outcome, navigation]);

  // Loading covers more than the unset search: with 'opened' and 'needsConnection' it also stays
  // on, because the effects above are about to leave the screen.
  return (
    <Page
      title="Inspection"
      loading={outcome !== 'empty' && outcome !== 'failed'}
      bodyStyle={styles.body}
      scroll
    >
      {outcome === 'failed' && (
        <View style={styles.column}>
          <SpokenText style={styles.text}>The report could not be loaded.</SpokenText>
          <PlainColorButton name="Retry" onItemClick={retry} />
        </View>
      )}
      {outcome === 'empty' && (
        <View style={styles.column}>
          <PlainText style={styles.text}>No templates added yet. Add a template to get started.</PlainText>
          <PlainColorButton name="ADD NEW TEMPLATE" onItemClick={() => setChoosing(true)} />
          <AddButton
            name="Import from previous order"
            onItemClick={startImport}
            customStyle={styles.second}
          />
        </View>
      )}
      <TemplateSheet
        title="Add Templates"
        isVisible={isChoosing && !hasReport}
        download={search?.templatesReady}
        submitsNothing
        onSubmit={(masterGuids) => CreateTemplate(guid, masterGuids)}
        onClose={() => setChoosing(false)}
      />
      <PreviousOrderDataModal />
    </Page>
  );
}

const styles = StyleSheet.create({
  body: { justifyContent: 'center', alignItems: 'center' },
  column: { width: '100%', maxWidth: 440 },
  text: {
    marginHorizontal: 32,
    marginBottom: 12,
    fontSize: 17,
    textAlign: 'center',
    color: Theme.DARKEST_GREY,
  },
  second: { marginTop: 0 },
});

import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { links } from '@/platform/links';
import { notices } from '@/platform/notices';
import { Theme } from '../../Assets/theme';
import { rwApiSettings } from '../../api/settings';
import { AddButton, ButtonRow, PlainColorButton } from '../../Components/buttons/buttons';
import { Page } from '../../Components/page/Page';
import { TitleSingle } from '../../Components/text/titles';
import { useVoiceCommand } from '../../Components/voice/useVoiceCommand';
import { overviewCounts } from '../../document/review/overviewCounts';
import { logFailure } from '../../foundation/errorLog';
import { rwEnvironment } from '../../foundation/rwEnvironment';
import { Strings } from '../../foundation/strings';
import { useReportNavigation } from '../../navigation/hooks';
import { networkStatusCheckOnIntermediary, setMediaURL } from '../../store/actions';
import {
  useDocument,
  useHasDocument,
  useOpening,
  useReportDispatch,
  useReportStore,
} from '../../store/hooks';
import { showStoredReport } from '../../store/opening';
import { CoverAttachment } from './CoverAttachment';
import { DescriptionButtons, HeadingWithDiscription } from './rows';
import { StatusBlock } from './StatusBlock';

const REVIEW_ROWS = [
  { heading: 'Incomplete items', text: 'incomplete', route: 'Comments_Incomplete' },
  { heading: 'Media', text: 'media', route: 'Media_Intermediary' },
  { heading: 'Comments', text: 'comments', route: 'Comments_Intermediary' },
  { heading: 'Summary Items', text: 'summary', route: 'Comments_Summery' },
] as const;

const openPreview = (guid: string) =>
  links.open(`${rwApiSettings.getIRUrl()}?guid=${encodeURIComponent(guid)}`).catch((error) => {
    logFailure(error, '(RW) Intermediary index', 'openPreview');
    notices.toast('The report could not be opened.', 'long');
  });

/** The inspection overview: the bottom of the stack while a report is written. */
export function Intermediary() {
  const store = useReportStore();
  const hasDocument = useHasDocument();
  // The browser's Forward leads back into a report past the first screen, which had opened it.
  useEffect(() => {
    if (hasDocument) return;
    showStoredReport(store).catch((error) => {
      logFailure(error, '(RW) Intermediary index', 'showStoredReport');
      notices.toast('The report could not be loaded.', 'long');
    });
  }, [store, hasDocument]);
  return hasDocument ? <Overview /> : <Page title="Inspection overview" loading />;
}

function Overview() {
  const navigation = useReportNavigation();
  const { inspection_id: guid, status } = useOpening();
  const counts = useDocument(overviewCounts);
  const { MicAction, voiceSheet } = useVoiceCommand('overview');

  const dispatch = useReportDispatch();
  const isFocused = useIsFocused();
  useEffect(() => {
    dispatch(networkStatusCheckOnIntermediary(isFocused));
  }, [dispatch, isFocused]);
  const bucketUrl = useDocument((report) => report.bucket_url);
  useEffect(() => {
    if (bucketUrl) dispatch(setMediaURL(bucketUrl));
  }, [dispatch, bucketUrl]);

  return (
    <Page title="Inspection overview" MicAction={MicAction} scroll bodyStyle={styles.body}>
      <StatusBlock />
      <CoverAttachment />
      <ButtonRow>
        <PlainColorButton name="Edit Inspection" onItemClick={() => navigation.navigate('CategoryList')} />
        <AddButton
          name="Report Preview"
          disabled={status === Strings.Scheduled}
          onItemClick={() => void openPreview(guid)}
        />
      </ButtonRow>
      <DescriptionButtons
        heading="Report Media Library"
        description="Upload report media"
        icon="MaterialCommunityIcons/image-outline"
        onPress={() => navigation.navigate('ReportMediaLibrary')}
      />
      <DescriptionButtons
        heading="Attachments"
        description={counts.attachments}
        icon="MaterialCommunityIcons/file-document-outline"
        onPress={() => navigation.navigate('Attachments')}
      />
      <TitleSingle name="review" />
      {REVIEW_ROWS.filter(({ text }) => counts.hasLines || text === 'media').map(
        ({ heading, text, route }) => (
          <HeadingWithDiscription
            key={route}
            heading={heading}
            description={counts[text]}
            onPress={() =>
              route === 'Media_Intermediary'
                ? navigation.navigate(route, { info: counts.media })
                : navigation.navigate(route)
            }
          />
        ),
      )}
      <PlainText style={styles.version}>{rwEnvironment.RW_VERSION}</PlainText>
      {voiceSheet}
    </Page>
  );
}

const styles = StyleSheet.create({
  body: { width: '100%', maxWidth: 760, alignSelf: 'center' },
  version: { margin: 16, fontSize: 12, textAlign: 'center', color: Theme.DISABLED },
});

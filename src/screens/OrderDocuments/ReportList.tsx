import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { BlankComponent } from '@/components/display/BlankComponent';
import { LoadFailed } from '@/components/display/LoadFailed';
import { NothingFound } from '@/components/display/NothingFound';
import { useFetched } from '@/components/hooks/useFetched';
import { SvgIcon } from '@/components/icons/SvgIcon';
import { QavText } from '@/components/text/QavText';
import { displayLoader } from '@/foundation/actions';
import { BODY_REGULAR, BODY_SEMI_BOLD, LABEL_REGULAR_ITALIC } from '@/foundation/constants/componentTypes';
import { UPLOAD_REPORT_SCREEN } from '@/foundation/constants/routeNames';
import { INSPECTION_DETAIL_DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { moveTo, type Navigation } from '@/navigation/moves';
import { deleteReport, fetchReports, type OrderFile, openReportFile } from '@/orders/documents/reportFiles';
import { notices } from '@/platform/notices';
import { useAppDispatch } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { svgIcons } from '@/styles/icons';
import { StepPage } from '../shared/StepPage';
import { OrderPage, type OrderPageProps } from './KnownOrder';
import { UploadSourceSheet } from './UploadSourceSheet';
import { useOfficeAction } from './useOfficeAction';
import { onUploadEnded } from './useReportUpload';

export const ReportList = () => <OrderPage page={Reports} />;

function Reports({ order }: OrderPageProps) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const { answer: reports, hasFailed, retry: reload } = useFetched(fetchReports, order.orderId);
  const [isChoosing, setChoosing] = useState(false);
  const run = useOfficeAction();
  useEffect(() => onUploadEnded(reload), [reload]);

  const open = async (file: OrderFile) => {
    const { success, message } = await openReportFile(file, (isShown) => dispatch(displayLoader(isShown)));
    if (!success) notices.alert('Report', message);
  };
  const remove = async (file: OrderFile) => {
    const { success, unanswered } = await run(`report ${file.intId}`, 'Report', () => deleteReport(file));
    if (success || unanswered) reload();
  };

  return (
    <>
      <StepPage
        title="Report"
        label="Upload Report"
        background={siteColors.statusUnscheduledBackground}
        onFinish={() => setChoosing(true)}
      >
        {hasFailed && <LoadFailed onRetry={reload} />}
        {!reports && !hasFailed && <BlankComponent />}
        {reports?.length === 0 && (
          <>
            <QavText type={LABEL_REGULAR_ITALIC}>No Report</QavText>
            <NothingFound text="No record found" />
          </>
        )}
        {reports?.map((file) => (
          <View key={file.intId} style={styles.row}>
            <View style={styles.texts}>
              <QavText type={BODY_SEMI_BOLD}>{file.title}</QavText>
              {file.date ? (
                <QavText
                  type={BODY_REGULAR}
                >{`Added ${dayjs(file.date).format(INSPECTION_DETAIL_DATE_FORMAT)}`}</QavText>
              ) : null}
            </View>
            <RowButton
              label={`Open ${file.title || 'report'}`}
              xml={svgIcons.download}
              onPress={() => void open(file)}
            />
            <RowButton
              label={`Delete ${file.title || 'report'}`}
              xml={svgIcons.trashBin}
              onPress={() => void remove(file)}
            />
          </View>
        ))}
      </StepPage>
      <UploadSourceSheet
        isOpen={isChoosing}
        onClose={() => setChoosing(false)}
        types={['application/pdf']}
        onChoose={(document) =>
          moveTo(navigation, UPLOAD_REPORT_SCREEN, { uploadFromDevice: Boolean(document), document })
        }
      />
    </>
  );
}

const RowButton = ({ label, xml, onPress }: { label: string; xml: string; onPress: () => void }) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={onPress}
    style={({ pressed }) => [styles.button, pressed && styles.pressed]}
  >
    <SvgIcon xml={xml} />
  </Pressable>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    padding: 12,
    borderRadius: 10,
    backgroundColor: siteColors.white,
  },
  texts: { flex: 1 },
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: siteColors.lighterGrey,
  },
  pressed: { opacity: 0.5 },
});

import { useRoute } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SmallButton } from '@/components/buttons/SmallButton';
import { BlankComponent } from '@/components/display/BlankComponent';
import { HorizontalProgressBar } from '@/components/display/HorizontalProgressBar';
import { useFetched } from '@/components/hooks/useFetched';
import { Icon } from '@/components/icons/Icon';
import { SvgIcon } from '@/components/icons/SvgIcon';
import { CheckBox } from '@/components/inputs/CheckBox';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, BODY_SEMI_BOLD, LABEL_REGULAR_ITALIC } from '@/foundation/constants/componentTypes';
import { asWebLink, isWebLink } from '@/orders/documents/reportFiles';
import { fetchAnyUserInspectionDetailsLive } from '@/orders/requests/orderDetailRequests';
import type { Picked } from '@/platform/pickers/types';
import { siteColors } from '@/styles/appColors';
import { svgIcons } from '@/styles/icons';
import { StepPage } from '../shared/StepPage';
import { OrderPage, type OrderPageProps } from './KnownOrder';
import { UploadSourceSheet } from './UploadSourceSheet';
import { useReportUpload } from './useReportUpload';

const KEEP_OPEN = 'Do not complete this inspection after upload ';
const PAUSE_MS = 400;

export const UploadReport = () => <OrderPage page={Upload} />;

function Upload({ order }: OrderPageProps) {
  const { uploadFromDevice, document } = (useRoute().params ?? {}) as {
    uploadFromDevice?: boolean;
    document?: Picked;
  };
  const [isLink, setIsLink] = useState(!uploadFromDevice);
  const [file, setFile] = useState(document);
  const [link, setLink] = useState('');
  const [typedNumber, setTypedNumber] = useState<string>();
  const [title, setTitle] = useState('');
  const [keepsOpen, setKeepsOpen] = useState(false);
  const [isChoosing, setChoosing] = useState(false);
  const { answer: atOffice } = useFetched(fetchAnyUserInspectionDetailsLive, order.id);
  const hasAnswered = useLinkCheck(asWebLink(link));
  const { progress, problem, clearProblem, start } = useReportUpload(order, file);

  const submit = () => {
    const source = isLink ? link : file;
    if (source === undefined) setChoosing(true);
    else start({ source, title, keepsOpen });
  };
  return (
    <>
      <StepPage
        title="Report"
        label="Upload Report"
        error={problem}
        canFinish={progress === undefined}
        onFinish={submit}
      >
        {isLink ? (
          <LabelledInputText
            label="Report URL"
            keyboardType="url"
            selectTextOnFocus
            text={link}
            onChangeText={(text) => {
              setLink(text);
              clearProblem();
            }}
            containerStyle={hasAnswered ? styles.answered : styles.unanswered}
          />
        ) : (
          file && <FileCard name={file.name} progress={progress} onRemove={() => setFile(undefined)} />
        )}
        <LabelledInputText
          label="Report Number"
          text={typedNumber ?? atOffice?.reportNumber ?? ''}
          onChangeText={setTypedNumber}
        />
        <LabelledInputText label="Title" text={title} onChangeText={setTitle} />
        <CheckBox label={KEEP_OPEN.trim()} isChecked={keepsOpen} onChange={setKeepsOpen} style={styles.card}>
          <View style={styles.texts}>
            <QavText type={BODY_REGULAR} selectable={false}>
              {KEEP_OPEN}
              <QavText style={styles.red}> (NOT Recommended). </QavText>
            </QavText>
            <QavText type={LABEL_REGULAR_ITALIC} selectable={false}>
              Note: If checked, email events based on inspection completion
              <QavText type={LABEL_REGULAR_ITALIC} style={styles.red}>
                {' '}
                WILL NOT{' '}
              </QavText>
              trigger
            </QavText>
          </View>
        </CheckBox>
        {isLink && progress !== undefined && <BlankComponent />}
      </StepPage>
      <UploadSourceSheet
        isOpen={isChoosing}
        onClose={() => setChoosing(false)}
        types={[]}
        onChoose={(picked) => {
          setIsLink(!picked);
          setFile(picked);
        }}
      />
    </>
  );
}

/** Whether the link answers with status 200, asked after a pause in typing. It only colours the field. */
function useLinkCheck(link: string): boolean {
  const [answered, setAnswered] = useState<string>();
  useEffect(() => {
    if (!isWebLink(link)) return;
    const check = new AbortController();
    const ask = () =>
      fetch(link, { signal: check.signal }).then(
        ({ status }) => {
          if (!check.signal.aborted) setAnswered(status === 200 ? link : undefined);
          // The content, which may be a large report, is not needed.
          check.abort();
        },
        () => {},
      );
    const timer = setTimeout(() => void ask(), PAUSE_MS);
    return () => {
      clearTimeout(timer);
      check.abort();
    };
  }, [link]);
  return answered === link;
}

const FileCard = ({
  name,
  progress,
  onRemove,
}: {
  name: string;
  progress?: number;
  onRemove: () => void;
}) => (
  <View style={[styles.card, styles.file]}>
    <SvgIcon xml={svgIcons.uploadReportCompleted} />
    <View style={styles.texts}>
      <QavText type={BODY_SEMI_BOLD}>{name}</QavText>
      {progress !== undefined && (
        <>
          <HorizontalProgressBar
            aria-label="Upload"
            progress={progress}
            fillColor="#4CADF1"
            unfilledColor="#EDEDED"
            height={14}
            borderRadius={8}
            borderWidth={0}
            duration={100}
          />
          <QavText type={LABEL_REGULAR_ITALIC}>uploading</QavText>
        </>
      )}
    </View>
    {progress === undefined && (
      <SmallButton aria-label="Remove file" onPress={onRemove}>
        <Icon name="AntDesign/close" size={20} />
      </SmallButton>
    )}
  </View>
);

const styles = StyleSheet.create({
  card: { gap: 12, padding: 12, borderWidth: 1, borderRadius: 9, borderColor: siteColors.lighterGrey },
  file: { flexDirection: 'row', alignItems: 'center' },
  texts: { flex: 1, gap: 6 },
  red: { color: siteColors.textRed },
  answered: { backgroundColor: siteColors.statusPaidBackground, borderColor: siteColors.mediumGreen },
  unanswered: { backgroundColor: siteColors.veryLightBlue, borderColor: siteColors.darkBlue },
});

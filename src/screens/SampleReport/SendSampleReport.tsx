import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import { FooterButton } from '@/components/buttons/FooterButton';
import { Spinner } from '@/components/display/Spinner';
import { SelectField } from '@/components/inputs/SelectField';
import { QavText } from '@/components/text/QavText';
import { TITLE } from '@/foundation/constants/componentTypes';
import { SEND_SAMPLE_REPORT_SEND_USER } from '@/foundation/constants/routeNames';
import * as steps from '@/foundation/constants/stepKeys';
import { moveTo, type Navigation } from '@/navigation/moves';
import { sendSampleReportStep } from '@/store/orders/drafts/draftSlices';
import { useAppDispatch } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { sampleReportStyles } from './sampleReportStyles';
import { useSampleReports } from './useSampleReports';

const PLACEHOLDER = 'Select a template...';

/** The first step: which sample report is to be sent. */
export function SendSampleReport() {
  const navigation = useNavigation<Navigation>();
  const dispatch = useAppDispatch();
  const { reports, chosen, choose } = useSampleReports();
  const goOn = () => {
    dispatch(
      sendSampleReportStep({
        orderStep: steps.SEND_SAMPLE_REPORT_TEMPLATE,
        data: { template: chosen?.template },
      }),
    );
    moveTo(navigation, SEND_SAMPLE_REPORT_SEND_USER);
  };
  return (
    <View style={sampleReportStyles.page}>
      <ScrollView contentContainerStyle={sampleReportStyles.content}>
        <QavText role="heading" type={TITLE}>
          Select which sample report you would like to send
        </QavText>
        <SelectField
          label="Sample Report"
          placeholder={PLACEHOLDER}
          items={[{ label: PLACEHOLDER, value: '' }, ...reports]}
          value={chosen?.value}
          onValueChange={choose}
        />
        {chosen?.picture ? <Preview key={chosen.picture} address={chosen.picture} /> : null}
      </ScrollView>
      <FooterButton label="Send Report" disabled={!chosen} action={goOn} />
    </View>
  );
}

function Preview({ address }: { address: string }) {
  const [isLoading, setLoading] = useState(true);
  return (
    <View style={styles.band}>
      <Image
        aria-label="The first page of the report"
        source={{ uri: address }}
        resizeMode="contain"
        onLoadEnd={() => setLoading(false)}
        style={styles.picture}
      />
      {isLoading && (
        <Spinner aria-label="Loading" size="large" color={siteColors.blue500} style={styles.spinner} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  band: {
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: 16,
    backgroundColor: siteColors.lightGrey,
  },
  picture: { width: 250, height: 300 },
  spinner: { position: 'absolute' },
});

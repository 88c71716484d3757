import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { WideButton } from '@/components/buttons/WideButton';
import { CheckBox } from '@/components/inputs/CheckBox';
import { FormScroll } from '@/components/inputs/FormScroll';
import { MaskTextInput } from '@/components/inputs/MaskTextInput';
import { Sheet } from '@/components/overlays/Sheet';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE, SUB_BODY_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { tenDigitsOf } from '@/foundation/format/phones';
import type { AgentDetailsRecord } from '@/people/personRequests';
import { MOBILE_PHONES } from '@/people/personValues';
import { siteColors } from '@/styles/appColors';

const LABEL = 'Mobile Phone';

interface AgentDashboardProps {
  agentDetails: AgentDetailsRecord;
  onSubmit: (typedNumber: string, contactTypes: number[]) => void;
  onClose: () => void;
}

/** Asks to which of an agent's mobile phones the link to the agent's dashboard goes. */
export function AgentDashboard({ agentDetails, onSubmit, onClose }: AgentDashboardProps) {
  const [ticked, setTicked] = useState<number[]>([]);
  const [typed, setTyped] = useState('');
  const typedNumber = tenDigitsOf(typed) ?? '';
  const hasPhone = Boolean(agentDetails.mobilePhone);
  return (
    <Sheet title="Send RED Dashboard URL" isOpen onClose={onClose} share={0.6} fits="atMost">
      <FormScroll contentContainerStyle={styles.column}>
        {!hasPhone && (
          <>
            <QavText type={ORDER_DETAILS_CARD_VALUE} style={styles.hint}>
              {'You’ll need to add a mobile number\nto send an SMS.'}
            </QavText>
            <MaskTextInput
              label={LABEL}
              text={typed}
              onChangeText={setTyped}
              containerStyle={typedNumber ? styles.whole : undefined}
            />
          </>
        )}
        {MOBILE_PHONES.map((key, index) => {
          const type = index + 1;
          const phone = agentDetails[key];
          return phone ? (
            <CheckBox
              key={key}
              label={`${LABEL}, ${phone}`}
              isChecked={ticked.includes(type)}
              onChange={(isChecked) =>
                setTicked(isChecked ? [...ticked, type].sort() : ticked.filter((other) => other !== type))
              }
              style={styles.row}
            >
              <View style={styles.texts}>
                <QavText type={SUB_BODY_SEMI_BOLD} selectable={false}>
                  {LABEL}
                </QavText>
                <QavText type={ORDER_DETAILS_CARD_VALUE} selectable={false}>
                  {phone}
                </QavText>
              </View>
            </CheckBox>
          ) : null;
        })}
      </FormScroll>
      <WideButton
        text="Send URL"
        disabled={hasPhone ? ticked.length === 0 : !typedNumber}
        onPress={() => onSubmit(typedNumber, ticked)}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  column: { gap: 12 },
  hint: { color: siteColors.darkGrey, textAlign: 'center' },
  whole: { borderColor: siteColors.blue500, backgroundColor: siteColors.veryLightBlue },
  row: { flexDirection: 'row-reverse' },
  texts: { flex: 1 },
});

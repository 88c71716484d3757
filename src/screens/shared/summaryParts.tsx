import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { TextLink } from '@/components/buttons/TextLink';
import { SelectList } from '@/components/inputs/SelectField';
import { QavText } from '@/components/text/QavText';
import { TitleAndContent } from '@/components/text/TitleAndContent';
import { SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import type { FlowStep } from '@/foundation/constants/flowSteps';
import { moveTo, type Navigation } from '@/navigation/moves';
import { siteColors } from '@/styles/appColors';

export const Subtitle = ({ text }: { text: string }) => (
  <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
    {text}
  </QavText>
);

interface SectionPickerProps {
  subtitle: string;
  link: string;
  sections: readonly FlowStep[];
}

/** A summary's subtitle, and the link that leads back to one of its steps. */
export function SectionPicker({ subtitle, link, sections }: SectionPickerProps) {
  const navigation = useNavigation<Navigation>();
  const [isOpen, setOpen] = useState(false);
  return (
    <View>
      <Subtitle text={subtitle} />
      <TextLink text={link} onPress={() => setOpen(true)} />
      <SelectList
        label="Select a section..."
        items={sections}
        isOpen={isOpen}
        onClose={() => setOpen(false)}
        onValueChange={(route) => moveTo(navigation, route)}
      />
    </View>
  );
}

export interface FactProps {
  title: string;
  /** An empty one reads "N/A". */
  lines: readonly (string | null | undefined)[];
  bullet?: boolean;
  contentStyle?: StyleProp<TextStyle>;
  onClickContent?: () => void;
}

/** Values under their label, in a column that sets the gaps. */
export const Fact = ({ lines, ...rest }: FactProps) => (
  <TitleAndContent {...rest} content={lines} titleStyle={styles.title} style={styles.fact} />
);

const styles = StyleSheet.create({ fact: { marginTop: 0 }, title: { color: siteColors.darkGrey } });

import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { FooterButton } from '@/components/buttons/FooterButton';
import { QavText } from '@/components/text/QavText';
import { TITLE } from '@/foundation/constants/componentTypes';
import { stepStyles } from './stepStyles';

interface StepPageProps {
  title: string;
  /** Stands above the title. */
  above?: ReactNode;
  children?: ReactNode;
  /** Its button says "Done" instead of "Next". */
  isEdit?: boolean;
  canFinish?: boolean;
  onFinish: () => void;
}

/** A step of an order: one question that scrolls, and the button that leads on. */
export const StepPage = ({ title, above, children, isEdit, canFinish = true, onFinish }: StepPageProps) => (
  <View style={stepStyles.page}>
    <ScrollView
      automaticallyAdjustKeyboardInsets
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={stepStyles.content}
    >
      {above}
      <QavText role="heading" type={TITLE}>
        {title}
      </QavText>
      {children}
    </ScrollView>
    <FooterButton label={isEdit ? 'Done' : 'Next'} disabled={!canFinish} action={onFinish} />
  </View>
);

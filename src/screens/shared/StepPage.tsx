import { type ReactNode, useEffect, useRef } from 'react';
import { type ScrollViewInstance, type StyleProp, View, type ViewStyle } from 'react-native';
import { FooterButton } from '@/components/buttons/FooterButton';
import { FormScroll } from '@/components/inputs/FormScroll';
import { QavText } from '@/components/text/QavText';
import { SpokenText } from '@/components/text/SpokenText';
import { ORDER_DETAILS_CARD_KEY, TITLE } from '@/foundation/constants/componentTypes';
import { stepStyles } from './stepStyles';

interface StepPageProps {
  title: ReactNode;
  /** Stands above the title. */
  above?: ReactNode;
  children?: ReactNode;
  /** Its button says "Done" instead of "Next". */
  isEdit?: boolean;
  /** The text of the button, if it is neither "Next" nor "Done". */
  label?: string;
  buttonStyle?: StyleProp<ViewStyle>;
  /** Why the button's action has failed. The page scrolls up to it. */
  error?: string;
  /** When it turns true the page scrolls to its end, where more fields have appeared. */
  showsEnd?: boolean;
  canFinish?: boolean;
  /** Instead of white. */
  background?: string;
  /** Stands above the button while there is no connection. */
  offlineMessage?: string;
  /** Without it there is no button. */
  onFinish?: () => void;
}

/** A step of an order: one question that scrolls, and the button that leads on. */
export function StepPage({
  title,
  above,
  children,
  isEdit,
  error,
  showsEnd,
  canFinish = true,
  background,
  ...button
}: StepPageProps) {
  const page = useRef<ScrollViewInstance>(null);
  useEffect(() => {
    if (error) page.current?.scrollTo({ y: 0, animated: false });
  }, [error]);
  useEffect(() => {
    if (!showsEnd) return;
    const frame = requestAnimationFrame(() => page.current?.scrollToEnd());
    return () => cancelAnimationFrame(frame);
  }, [showsEnd]);
  return (
    <View style={[stepStyles.page, background ? { backgroundColor: background } : null]}>
      <FormScroll ref={page} contentContainerStyle={stepStyles.content}>
        {error ? (
          <SpokenText type={ORDER_DETAILS_CARD_KEY} style={stepStyles.error}>
            {error}
          </SpokenText>
        ) : null}
        {above}
        <QavText role="heading" type={TITLE}>
          {title}
        </QavText>
        {children}
      </FormScroll>
      {button.onFinish && (
        <FooterButton
          label={button.label ?? (isEdit ? 'Done' : 'Next')}
          disabled={!canFinish}
          action={button.onFinish}
          style={button.buttonStyle}
          offlineMessage={button.offlineMessage}
        />
      )}
    </View>
  );
}

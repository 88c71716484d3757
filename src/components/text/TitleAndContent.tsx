import { memo } from 'react';
import { Pressable, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { PayAtCloseLabel } from '@/components/display/PayAtCloseLabel';
import { PAC_SERVICE_NAME } from '@/foundation/constants/appConstants';
import { BODY_REGULAR, SUB_BODY_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { siteColors } from '@/styles/appColors';
import { QavText } from './QavText';

interface TitleAndContentProps {
  title?: string;
  /** One line each; an empty one reads "N/A". */
  content?: readonly (string | null | undefined)[] | null;
  bullet?: boolean;
  /** Draws lines with HTML tags as HTML. */
  checkHTML?: boolean;
  titleStyle?: StyleProp<TextStyle>;
  contentStyle?: StyleProp<TextStyle>;
  /** Makes every line something to press. */
  onClickContent?: () => void;
  style?: StyleProp<ViewStyle>;
}

const bulletSign = '•';
const isPayAtClose = (value: string) => value.toLowerCase() === PAC_SERVICE_NAME.toLowerCase();

/** A heading with the values under it. */
export const TitleAndContent = memo(function TitleAndContent({
  title,
  content,
  bullet = false,
  checkHTML,
  titleStyle,
  contentStyle,
  onClickContent,
  style,
}: TitleAndContentProps) {
  const hasContent = Boolean(content?.length);
  const lines = hasContent ? content! : [null];
  const hasBullet = bullet && hasContent;
  return (
    <View style={[styles.block, style]}>
      <QavText type={SUB_BODY_SEMI_BOLD} style={[styles.title, titleStyle]}>
        {title}
      </QavText>
      {lines.map((line, index) => {
        const value = line || NOT_APPLICABLE_STRING;
        const text = (
          <QavText
            type={BODY_REGULAR}
            checkHTML={checkHTML}
            selectable={!onClickContent}
            style={[styles.value, hasBullet && styles.indented, hasContent && contentStyle]}
          >
            {value}
          </QavText>
        );
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: two lines may hold the same text
          <View key={index} style={styles.line}>
            {hasBullet && <QavText style={[styles.value, styles.indented]}>{bulletSign}</QavText>}
            {onClickContent && hasContent ? (
              <Pressable role="button" onPress={onClickContent} style={styles.press}>
                {text}
              </Pressable>
            ) : (
              text
            )}
            {isPayAtClose(value) && <PayAtCloseLabel />}
          </View>
        );
      })}
    </View>
  );
});

const styles = StyleSheet.create({
  block: { marginTop: 30 },
  title: { color: siteColors.mediumGrey, fontWeight: 'bold' },
  line: { flexDirection: 'row', alignItems: 'center', marginTop: 10 },
  press: { flexShrink: 1 },
  value: { flexShrink: 1, minWidth: 0, color: siteColors.black },
  indented: { marginLeft: '5%' },
});

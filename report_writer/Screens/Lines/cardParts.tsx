/*
 * Supplies the parts from which line cards are put together: a pressable frame, a boxed answer, a
 * framed icon button and a row of ratings and counts. They keep no state and get their content and
 * handlers as props. A card fills the frame's children with answer rows and the information row,
 * and places its buttons either beside the name or after an answer box.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import type { IconName } from '@/styles/glyphs';
import { Fonts, Theme } from '../../Assets/theme';
import { IconButton } from '../../Components/buttons/IconButton';
import { Touchable } from '../../Components/buttons/Touchable';
import { Blink } from '../../Components/display/Blink';
import { FlagDots } from '../../Components/display/FlagDots';
import { RatingChip } from '../../Components/lines/RatingChip';
import { categoryColorCodes } from '../../document/categories/listing';
import type { LineCard } from '../../document/lines/lineCard';
import type { InspectorFlag, ReportLine } from '../../document/types';

interface CardFrameProps {
  line: ReportLine;
  flags: InspectorFlag[] | undefined;
  /**
   * True puts a check mark in the status column in place of the flag dots, and also colours the
   * name.
   */
  isAnswered: boolean;
  /**
   * Counts as printed when left out. False greys the card and puts a printer-off mark after the
   * name.
   */
  isPrinted?: boolean;
  blinks: boolean;
  onPress: () => void;
  /** Buttons beside the name. */
  beside?: ReactNode;
  children?: ReactNode;
}

/** Status column, name and chevron. A tap anywhere opens it; keyboard and screen reader get the name as the button. */
export function CardFrame(props: CardFrameProps) {
  // The same onPress goes to the outer Pressable, for taps beside the controls, and to the
  // Touchable around the name. The outer one stays out of the tab order and isn't a single
  // accessible element, since React Native would otherwise merge the nested buttons into it and a
  // screen reader couldn't reach them.
  const { line, flags, isAnswered, isPrinted = true, blinks, onPress, beside, children } = props;
  return (
    <Pressable
      role="group"
      aria-label={line.prompt}
      accessible={false}
      tabIndex={-1}
      onPress={onPress}
      style={({ pressed }) => [styles.card, !isPrinted && styles.unprinted, pressed && styles.pressed]}
    >
      {blinks && <Blink />}
      <View style={styles.status}>
        {isAnswered ? (
          <Mark label="Answered" icon="MaterialIcons/check" color={Theme.SECONDARY_BLUE} />
        ) : (
          <FlagDots flags={categoryColorCodes(line, flags)} plusColor={Theme.BLACK} />
        )}
      </View>
      <View style={styles.body}>
        <View style={styles.row}>
          <Touchable aria-label={line.prompt} onPress={onPress} style={styles.title}>
            <PlainText numberOfLines={1} style={[styles.name, isAnswered && styles.answered]}>
              {line.prompt}
            </PlainText>
            {!isPrinted && (
              <Mark
                label="Not printed"
                icon="MaterialCommunityIcons/printer-off-outline"
                color={Theme.DARK_GREY}
              />
            )}
          </Touchable>
          {beside}
        </View>
        {children}
      </View>
      <View style={styles.chevron}>
        <Icon name="MaterialIcons/chevron-right" size={26} color={Theme.MIDGREY} />
      </View>
    </Pressable>
  );
}

/**
 * An icon alone tells a screen reader nothing, so the view around it becomes one image with a
 * spoken label.
 */
const Mark = ({ label, icon, color }: { label: string; icon: IconName; color: string }) => (
  <View accessible role="img" aria-label={label}>
    <Icon name={icon} size={20} color={color} />
  </View>
);

interface AnswerRowProps {
  /** For screen readers, before the text. */
  label: string;
  /** Above the box. */
  prompt?: string;
  /**
   * May be empty: the box is then drawn blank and still opens on a tap.
   */
  text: string;
  onPress: () => void;
  /** Buttons after the box. */
  children?: ReactNode;
}

/**
 * The box is announced with its content, as "Description: Slate", or as plain "Description" while
 * the text is empty. The prompt is drawn just when it isn't empty, so a row without one leaves no
 * gap above the box.
 */
export const AnswerRow = ({ label, prompt, text, onPress, children }: AnswerRowProps) => (
  <>
    {prompt ? (
      <PlainText numberOfLines={1} style={styles.prompt}>
        {prompt}
      </PlainText>
    ) : null}
    <View style={[styles.row, styles.answer]}>
      <Touchable
        aria-label={text ? `${label}: ${text}` : label}
        onPress={onPress}
        style={[styles.framed, styles.box]}
      >
        <PlainText numberOfLines={1} style={styles.text}>
          {text}
        </PlainText>
      </Touchable>
      {children}
    </View>
  </>
);

interface CardButtonProps {
  icon: IconName;
  label: string;
  isLit?: boolean;
  onPress: () => void;
}

/**
 * Takes isLit out before spreading, so it isn't passed on to IconButton as an unknown prop. Lit
 * changes the icon, the border and the background together.
 */
export const CardButton = ({ isLit, ...button }: CardButtonProps) => (
  <IconButton
    {...button}
    size={20}
    color={isLit ? Theme.SECONDARY_BLUE : Theme.PRIMARY_GREY}
    style={[styles.framed, isLit && styles.lit]}
  />
);

/** The ratings of the chosen comments, and the counts. */
export function InformationRow({ card: { chips, commentCount, photos, videos } }: { card: LineCard }) {
  // An undefined commentCount adds nothing here and hides the comment count below, whereas 0 is
  // shown if something else keeps the row alive. With no chips, a count of 0 and 2 photos the sum
  // is 2, and the row reads "0 Comments" and "2 photos". The thin rule is drawn just between chips
  // and at least one count, so it never stands at an end.
  if (chips.length + photos + videos + (commentCount ?? 0) === 0) return null;
  return (
    <View style={styles.information}>
      {chips.map((chip, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two comments can have the same rating
        <RatingChip key={index} {...chip} isSmall />
      ))}
      {chips.length > 0 && (commentCount !== undefined || photos + videos > 0) && (
        <View style={styles.rule} />
      )}
      {commentCount !== undefined && (
        <IconWithLabel icon="MaterialCommunityIcons/message-text" label={`${commentCount} Comments`} />
      )}
      {photos > 0 && <IconWithLabel icon="MaterialCommunityIcons/image" label={`${photos} photos`} />}
      {videos > 0 && <IconWithLabel icon="MaterialCommunityIcons/video" label={`${videos} videos`} />}
    </View>
  );
}

const IconWithLabel = ({ icon, label }: { icon: IconName; label: string }) => (
  <View style={styles.row}>
    <Icon name={icon} size={16} color={Theme.PRIMARY_GREY} />
    <PlainText style={styles.count}>{label}</PlainText>
  </View>
);

/**
 * The status column, the title and the framed buttons share a height of 44, which keeps the mark,
 * the name and the buttons on one line; change them together. In the style arrays the later entry
 * wins, so a pressed card shows the pressed colour even when it is unprinted.
 */
const styles = StyleSheet.create({
  card: {
    paddingVertical: 6,
    flexDirection: 'row',
    borderBottomWidth: 1,
    borderColor: Theme.LIGHT_GREY_BORDER,
    backgroundColor: Theme.White,
  },
  unprinted: { backgroundColor: Theme.grey_5 },
  pressed: { backgroundColor: Theme.SKY_LIGHT_BLUE },
  status: { width: 38, height: 44, alignItems: 'center', justifyContent: 'center' },
  body: { flex: 1 },
  chevron: { width: 34, alignItems: 'center', justifyContent: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flex: 1, height: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1, fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.BLACK },
  answered: { color: Theme.SECONDARY_BLUE },
  prompt: { marginBottom: 4, fontSize: 14, color: Theme.DARK_GREY },
  answer: { marginBottom: 10 },
  framed: { height: 44, borderWidth: 1, borderRadius: 6, borderColor: Theme.TextInputOutline_GREY },
  lit: { borderColor: Theme.SECONDARY_BLUE, backgroundColor: Theme.LIGHT_BLUE },
  box: { flex: 1, paddingHorizontal: 10, justifyContent: 'center' },
  text: { fontSize: 15, color: Theme.DARK_GREY },
  information: {
    marginTop: 2,
    marginBottom: 8,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 10,
    rowGap: 6,
  },
  rule: { width: 1, height: 16, backgroundColor: Theme.LIGHT_GREY },
  count: { fontSize: 13, color: Theme.DARK_GREY },
});

/*
 * Builds one scrolling page that shows the shared components group by group, in different states.
 * Each group is a small component with its own state, so pressing or opening something in one
 * leaves the others as they were. Where a table of styles, icons or glyphs exists, the samples are
 * generated from its keys, and a new entry appears without a change here. Results of presses are
 * shown by counters, toasts and alerts rather than stored.
 */
import { type ReactNode, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { QavButton } from '@/components/buttons/QavButton';
import { QavButtonWithMinimumWidth } from '@/components/buttons/QavButtonWithMinimumWidth';
import { BlankComponent } from '@/components/display/BlankComponent';
import { HorizontalProgressBar } from '@/components/display/HorizontalProgressBar';
import { MessageSuccessFail } from '@/components/display/MessageSuccessFail';
import { AddSvg } from '@/components/icons/AddSvg';
import { Icon } from '@/components/icons/Icon';
import { Edit, EmailIcon, Eye, Mobile, SMS } from '@/components/icons/personIcons';
import { SvgIcon } from '@/components/icons/SvgIcon';
import { SearchBar } from '@/components/inputs/SearchBar';
import { styleProp, type TextType } from '@/components/inputs/typedText';
import { BottomSheetRBSheet, type SheetHandle } from '@/components/overlays/BottomSheetRBSheet';
import { LoadingOverlay } from '@/components/overlays/LoadingOverlay';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { ToastNotification } from '@/components/overlays/ToastNotification';
import { TopLayer } from '@/components/overlays/TopLayer';
import { QavText } from '@/components/text/QavText';
import { TitleAndContent } from '@/components/text/TitleAndContent';
import {
  LINK,
  OUTLINE,
  OUTLINE_BLUE,
  SOLID,
  SUB_BODY_REGULAR,
  SUB_TITLE_SEMI_BOLD,
  TITLE_BOLD,
} from '@/foundation/constants/componentTypes';
import { notices } from '@/platform/notices';
import { siteColors } from '@/styles/appColors';
import { equalGlyphs, type IconName } from '@/styles/glyphs';
import { svgIcons } from '@/styles/icons';
import { FieldSamples } from './FieldSamples';
import { Group } from './Group';

/**
 * Mixes headings, inline styles, a nested list, a rule and a link for the `checkHTML` text. The
 * script would rename the page if it ran, so a changed document title tells that it did.
 */
const note = `<h2>Access</h2><p>Lockbox at the <b>side door</b>, code <i>0451</i>.<br>Ring <u>before</u> you enter.</p>
<ul><li>Two dogs</li><li>Crawl space behind the furnace<ol><li>Bring a ladder</li></ol></li></ul>
<script>document.title = 'changed'</script><hr><p>See <a href="https://example.org/">the listing</a>.</p>`;

/**
 * Shows one line per key of `styleProp`, each naming its own type. The cast is needed because
 * `Object.keys` is typed as plain strings. After those come a text longer than its two-line limit,
 * the HTML note, and a text whose "<" and ">" are comparison signs and not tags, to be compared
 * with the note.
 */
function Texts() {
  return (
    <Group title="Texts">
      {(Object.keys(styleProp) as TextType[]).map((type) => (
        <QavText key={type} type={type}>
          {type}
        </QavText>
      ))}
      <QavText numberOflines={2}>{'A text that is cut after its second line. '.repeat(12)}</QavText>
      <QavText checkHTML>{note}</QavText>
      <QavText checkHTML>{'3 < 4 and 5 > 2'}</QavText>
      <QavText style={{ color: siteColors.blue500 }} onPress={() => notices.toast('Text pressed', 'short')}>
        A text to press
      </QavText>
    </Group>
  );
}

/**
 * Both rows of buttons are generated from this list, so its order is the order on screen. `as
 * const` keeps the literal types that the `type` prop is checked against.
 */
const buttonTypes = [SOLID, OUTLINE, OUTLINE_BLUE, LINK] as const;

function Buttons() {
  // One counter serves the whole group. The disabled buttons get the same handler, so a press that
  // got through to it would show in the count.
  const [presses, setPresses] = useState(0);
  const press = () => setPresses(presses + 1);
  return (
    <Group title="Buttons">
      <QavText>{`Pressed ${presses} times`}</QavText>
      {buttonTypes.map((type) => (
        <QavButton key={type} type={type} onPress={press}>
          {`Save ${type}`}
        </QavButton>
      ))}
      <QavButton type={SOLID} disabled onPress={press}>
        Disabled
      </QavButton>
      <View style={styles.row}>
        {buttonTypes.map((type) => (
          <QavButtonWithMinimumWidth key={type} type={type} text={`Small ${type}`} onPress={press} />
        ))}
        <QavButtonWithMinimumWidth type={OUTLINE} onPress={press} />
        <QavButtonWithMinimumWidth type={OUTLINE} disabled text="Disabled" onPress={press} />
        <CrossButton onPress={press} />
      </View>
    </Group>
  );
}

function Layers() {
  // One value names the layer on show, so of these five at most one is open, and null closes
  // whichever it is. The bottom sheet is not part of it: it is opened and closed through its ref.
  const [shown, setShown] = useState<'sheet' | 'success' | 'failure' | 'toast' | 'loading' | null>(null);
  const hide = () => setShown(null);
  // The handle is null until the sheet has mounted, hence the optional calls on `current`.
  const bottomSheet = useRef<SheetHandle>(null);
  // Takes the name first and returns the press handler, so `open('sheet')` can be written while
  // rendering without changing state. Null is excluded from the names because closing is the work
  // of `hide`.
  const open = (name: NonNullable<typeof shown>) => () => setShown(name);
  // The overlay is given no close callback, so a timer ends it after 1.5 seconds.
  const load = () => {
    setShown('loading');
    setTimeout(hide, 1500);
  };
  // Requests an alert with two choices, of which only the destructive one has a handler; "Continue
  // Editing" has no action of its own here.
  const ask = () => {
    notices.alert('Discard changes?', 'What you have entered on this page will be lost.', [
      { text: 'Continue Editing', style: 'cancel' },
      { text: 'Discard Changes', style: 'destructive', onPress: () => notices.toast('Discarded', 'long') },
    ]);
    // Nothing is awaited before this call, so one press asks for two alerts back to back.
    notices.alert('Saved');
  };
  // Pairs of label and handler. The label is also the React key of its button, so no two may be
  // equal.
  const openers: [string, () => void][] = [
    ['Open sheet', open('sheet')],
    ['Open bottom sheet', () => bottomSheet.current?.open()],
    ['Show success', open('success')],
    ['Show failure', open('failure')],
    ['Show toast', open('toast')],
    ['Show loading', load],
    ['Ask', ask],
  ];
  // Success and failure share one message component. 'failure' gives the failed look and text; any
  // other value, null included, selects the success ones, and `visibleModal` decides whether they
  // are seen.
  return (
    <Group title="Sheets and messages">
      <View style={styles.row}>
        {openers.map(([text, onPress]) => (
          <QavButtonWithMinimumWidth key={text} type={OUTLINE} text={text} onPress={onPress} />
        ))}
      </View>
      <SlideUpModal aria-label="Actions" visible={shown === 'sheet'} onDismiss={hide}>
        <View style={styles.sheet}>
          <QavText type={SUB_TITLE_SEMI_BOLD}>Actions</QavText>
          <QavButton type={SOLID} onPress={() => notices.alert('Edited')}>
            Edit
          </QavButton>
          <QavButton type={OUTLINE} onPress={hide}>
            Close sheet
          </QavButton>
        </View>
      </SlideUpModal>
      <BottomSheetRBSheet aria-label="Bottom sheet" refRBSheet={bottomSheet} height={400}>
        <View style={styles.end}>
          <CrossButton onPress={() => bottomSheet.current?.close()} />
        </View>
        <SearchBar placeholder="Search" onSearch={() => {}} />
      </BottomSheetRBSheet>
      <MessageSuccessFail
        visibleModal={shown === 'success' || shown === 'failure'}
        messageTypeSuccess={shown !== 'failure'}
        message={shown === 'failure' ? 'The order could not be deleted.' : 'The order was deleted.'}
        onClickCloseButton={hide}
      />
      <TopLayer>
        <ToastNotification visible={shown === 'toast'} message="Press back again to exit" onHide={hide} />
      </TopLayer>
      <LoadingOverlay loading={shown === 'loading'} />
    </Group>
  );
}

/**
 * Shows titled content as a bulleted list with an empty entry in the middle, as a text that can be
 * pressed, and with no content at all. Both progress bars follow the same state, one with default
 * looks and one with its own height and colours.
 */
function Displays() {
  // Each press adds a quarter, and the remainder by 1.25 lets the full bar be seen before it
  // starts again: 0.25, 0.5, 0.75, 1, then 1.25 % 1.25 = 0.
  const [progress, setProgress] = useState(0.25);
  return (
    <Group title="Displays">
      <TitleAndContent title="Services" content={['Sewer scope', '', 'pay at close']} bullet />
      <TitleAndContent
        title="Client"
        content={['Ann Reed']}
        onClickContent={() => notices.toast('Ann Reed', 'short')}
      />
      <TitleAndContent title="Agent" />
      <BlankComponent />
      <HorizontalProgressBar progress={progress} />
      <HorizontalProgressBar
        aria-label="Upload"
        progress={progress}
        height={12}
        borderWidth={0}
        fillColor={siteColors.blue500}
        unfilledColor={siteColors.lighterGrey}
      />
      <QavButtonWithMinimumWidth
        type={OUTLINE}
        text="More progress"
        onPress={() => setProgress((progress + 0.25) % 1.25)}
      />
    </Group>
  );
}

/**
 * Called as a plain function and not used as a component, so the key sits on the element that
 * `map` returns. Names must therefore be unique within each mapped table.
 */
const named = (drawing: ReactNode, name: string) => (
  <View key={name} style={styles.icon}>
    {drawing}
    <QavText type={SUB_BODY_REGULAR} style={styles.iconName}>
      {name}
    </QavText>
  </View>
);

/**
 * The icons of `svgIcons` and `equalGlyphs` are listed from their tables. Those that are
 * components of their own are written out by hand, so a new one has to be added here.
 */
const Icons = () => (
  <Group title="Icons">
    <View style={styles.row}>
      {Object.entries(svgIcons).map(([name, xml]) => named(<SvgIcon xml={xml} />, name))}
      {named(<Eye />, 'Eye')}
      {named(<Mobile />, 'Mobile')}
      {named(<SMS />, 'SMS')}
      {named(<EmailIcon />, 'EmailIcon')}
      {named(<Edit />, 'Edit')}
      {named(<AddSvg />, 'AddSvg')}
      {(Object.keys(equalGlyphs) as IconName[]).map((name) => named(<Icon name={name} />, name))}
    </View>
  </Group>
);

/** Every shared component in its states. */
export const Samples = () => (
  <ScrollView style={styles.page} contentContainerStyle={styles.content}>
    <QavText role="heading" type={TITLE_BOLD}>
      Samples
    </QavText>
    <Buttons />
    <FieldSamples />
    <Layers />
    <Displays />
    <Icons />
    <Texts />
  </ScrollView>
);

/**
 * The components above can use these styles although they are declared last, because they read
 * them while rendering, after the module has finished loading. The fixed icon width lines the
 * names up in columns when the row wraps.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  content: { padding: 16, gap: 24 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  sheet: { gap: 12, padding: 16 },
  end: { alignItems: 'flex-end' },
  icon: { alignItems: 'center', gap: 4, width: 110 },
  iconName: { textAlign: 'center', fontSize: 10 },
});

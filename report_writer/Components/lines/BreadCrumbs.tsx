/*
 * Draws the footer that shows where the user is within a report and lets them move up or on.
 * Everything is derived from `at`: the names, the warning about a deletion and the next stop are
 * read from the document through selectors, so they follow changes to it. The crumbs lead back to
 * screens higher up, while the arrow swaps the current screen for the next one.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { SpokenText } from '@/components/text/SpokenText';
import { Fonts, Theme } from '../../Assets/theme';
import {
  findCategory,
  findLine,
  findPdfCategory,
  findTemplate,
  isDeleted,
  type Place,
} from '../../document/find';
import { nextCategory, nextLine } from '../../document/lines/nextLine';
import type { Report } from '../../document/types';
import { useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { IconButton } from '../buttons/IconButton';
import { Touchable } from '../buttons/Touchable';

/**
 * Both finders take the report and a place, so either can stand in for the other.
 */
type Next = typeof nextCategory | typeof nextLine;

/**
 * Compares by content, because a finder may build a new object for the same stop. Two missing
 * stops also count as equal, since both stringify to undefined.
 */
const sameStop = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** A colleague may have deleted what is open here. */
function deletionNote(report: Report, at: Place): string | undefined {
  // The order matters: the first deleted part is the one named. If both the category and the line
  // were deleted, the note speaks of the category.
  const parts = {
    template: findTemplate(report, at),
    category: findCategory(report, at) ?? findPdfCategory(report, at),
    line: findLine(report, at),
  };
  // Parts that were not found are skipped, so a place without a line gives no note about one. The
  // result is the key, such as `category`, which goes into the sentence as it stands.
  const deleted = Object.entries(parts).find(([, node]) => node && isDeleted(node))?.[0];
  return deleted && `This ${deleted} was deleted. What you enter here will not be in the report.`;
}

interface BreadCrumbsProps {
  /** A category, a form's category or a line. */
  at: Place;
  /** The name of a page of the category that is not a line, such as its introductory text. */
  here?: string;
  /** Where the arrow leads, if not to the next of the same kind. */
  next?: Next;
}

/** The footer of the screens of a category: the way back up, and the arrow that walks on. */
export function BreadCrumbs({ at, here, next }: BreadCrumbsProps) {
  const navigation = useReportNavigation();
  // A form's category is tried when no ordinary one is found. Whatever is missing becomes an empty
  // name instead of failing.
  const [category, line] = useDocument((report) => [
    (findCategory(report, at) ?? findPdfCategory(report, at))?.prompt ?? '',
    findLine(report, at)?.prompt ?? '',
  ]);
  const note = useDocument((report) => deletionNote(report, at));
  // An explicit `next` wins. Otherwise a place with a line walks on to the next line, and one
  // without walks on to the next category.
  const findNext = next ?? (at.line ? nextLine : nextCategory);
  // Without a further stop the arrow is disabled. With one, `replace` is used, so walking through
  // ten lines does not leave ten screens to go back through.
  const stop = useDocument((report) => findNext(report, at), sameStop);
  // Goes back to the line list, or takes this screen's place where there is none.
  const openList = () =>
    navigation.popTo('LineItem', { at: { template: at.template, category: at.category } });
  return (
    <>
      {note && <SpokenText style={styles.note}>{note}</SpokenText>}
      <View role="navigation" aria-label="Breadcrumbs" style={styles.bar}>
        <View style={styles.crumbs}>
          <Crumb
            name="Categories"
            isWhole
            onPress={() => navigation.navigate('CategoryList', undefined, { pop: true })}
          />
          <Chevron />
          <Crumb name={category} onPress={at.line || here ? openList : undefined} />
          {at.line || here ? (
            <>
              <Chevron />
              <Crumb name={here ?? line} />
            </>
          ) : null}
        </View>
        <IconButton
          icon="MaterialIcons/arrow-forward"
          label={`Next: ${stop?.name ?? ''}`}
          color={Theme.White}
          disabled={!stop}
          onPress={() => stop && navigation.replace(stop.route, { at: stop.at })}
          style={styles.arrow}
        />
      </View>
    </>
  );
}

const Chevron = () => <Icon name="MaterialIcons/chevron-right" size={18} color={Theme.MIDGREY} />;

/**
 * With `onPress` the crumb is a link; without it, plain text for the current position. The
 * category is a link only while a line or a named page is open below it.
 */
function Crumb({ name = '', isWhole, onPress }: { name?: string; isWhole?: boolean; onPress?: () => void }) {
  // Only a whole crumb keeps its full width. The others may shrink, down to 36, and cut their
  // single line short, so long names leave room for the arrow.
  const style = [styles.crumb, !isWhole && styles.shrinking];
  const text = (
    <PlainText numberOfLines={1} style={onPress ? styles.link : styles.here}>
      {name}
    </PlainText>
  );
  return onPress ? (
    <Touchable onPress={onPress} style={style}>
      {text}
    </Touchable>
  ) : (
    <View style={style}>{text}</View>
  );
}

const styles = StyleSheet.create({
  note: { paddingHorizontal: 16, paddingVertical: 10, fontSize: 15, color: Theme.ERROR_RED },
  bar: {
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: Theme.BREADCURMB_BG,
  },
  crumbs: { flex: 1, marginRight: 8, flexDirection: 'row', alignItems: 'center' },
  crumb: { height: 56, paddingHorizontal: 4, justifyContent: 'center' },
  shrinking: { flexShrink: 1, minWidth: 36 },
  link: { fontSize: 14, color: Theme.BLUE_TEXT },
  here: { fontFamily: Fonts.SemiBold, fontSize: 14, color: Theme.BREADCURMB_TINT },
  arrow: { width: 56, backgroundColor: Theme.SECONDARY_BLUE },
});

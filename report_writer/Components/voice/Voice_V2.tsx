/*
 * Turns one spoken utterance into a choice among matches, inside a small modal. The words are
 * shown as they come in, and the final text goes to the caller's `search`. One match opens
 * straight away; none, several or a failure stay on screen with a button to try again. What a
 * match does is up to the caller, through `open`.
 */
import { Fragment, useEffect, useEffectEvent, useRef, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { SpokenText } from '@/components/text/SpokenText';
import { speech } from '@/platform/speech';
import type { Failure, Heard, Listening } from '@/platform/speech/types';
import { Fonts, Theme } from '../../Assets/theme';
import { logFailure } from '../../foundation/errorLog';
import { Touchable } from '../buttons/Touchable';
import { CustomModalSmall } from '../modals/CustomModal';
import { SoundBars } from './SoundBars';

export interface Match {
  names: string[];
  open(): void;
}

interface VoiceProps {
  search(heard: string): Match[];
  onClose(): void;
}

/**
 * The `Record` type demands a text for each `Failure`, so a new kind does not compile until it has
 * one here.
 */
const FAILURE_TEXTS: Record<Failure, string> = {
  silence: "Sorry, I can't hear you",
  other: "Sorry, I can't hear you",
  refused: 'Allow the microphone to use voice commands.',
  unavailable: 'Speech recognition is not available right now.',
};

/**
 * A search that throws is logged and counts as no match. Otherwise `answer` would stay unset and
 * the sheet would go on showing "Listening" after the session had ended.
 */
function SearchQuery(search: VoiceProps['search'], heard: string): Match[] {
  try {
    return search(heard);
  } catch (error) {
    logFailure(error, '(RW) Voice_V2', 'Voice_V2()--->> searchQuery()', 'error in search query ===>');
    return [];
  }
}

/** Listens for one utterance while it is mounted. A single match opens at once; several wait for a tap. */
export function Voice_V2(props: VoiceProps) {
  // Used as the `key` of `Utterance`: raising it unmounts the old one, whose cleanup cancels its
  // session, and mounts a new one with empty state that listens again.
  const [attempt, setAttempt] = useState(0);
  return (
    <CustomModalSmall isVisible aria-label="Voice command" onClose={props.onClose}>
      <Utterance key={attempt} {...props} onRetry={() => setAttempt(attempt + 1)} />
    </CustomModalSmall>
  );
}

function Utterance({ search, onClose, onRetry }: VoiceProps & { onRetry(): void }) {
  const [words, setWords] = useState('');
  // Undefined while listening; once set, the stop button gives way to "Try again". Empty `matches`
  // without a `failure` mean that something was heard but nothing fits.
  const [answer, setAnswer] = useState<{ failure?: Failure; matches: Match[] }>();
  // Keeps the running session within reach of the stop button, which is drawn outside the effect
  // that starts it.
  const listening = useRef<Listening>(undefined);

  // Both a single match and a tapped row end here. The owner is told to close the sheet before the
  // match acts.
  const follow = (match: Match) => {
    onClose();
    match.open();
  };
  // As an effect event it sees the newest `search` and `onClose` when the result arrives, while
  // the effect below still runs only at mounting.
  const onHeard = useEffectEvent((heard: Heard) => {
    if ('failure' in heard) {
      // Silence is answered aloud here; the other failures are drawn with `SpokenText` instead.
      if (heard.failure === 'silence') speech.say("sorry i can't hear you");
      return setAnswer({ failure: heard.failure, matches: [] });
    }
    const matches = SearchQuery(search, heard.text);
    // Leaves `answer` unset, since the sheet is closing. Two matches go on to be announced and
    // listed; zero gets the other sentence and an empty list.
    if (matches[0] && matches.length === 1) return follow(matches[0]);
    speech.say(matches.length ? 'Multiple matches found select right one' : 'Match not Found');
    setAnswer({ matches });
  });
  useEffect(() => {
    // The answer to an earlier attempt may still be playing, and the microphone would pick it up.
    speech.silence();
    const running = speech.listen('en-US', setWords);
    listening.current = running;
    void running.heard.then((heard) => onHeard(heard));
    // Closing the sheet and trying again both unmount this component, so neither leaves a session
    // running.
    return running.cancel;
  }, []);

  // Undefined both while listening and after a search that ran, which is why the heading below
  // tests `answer` as well.
  const failure = answer?.failure;
  return (
    <>
      {/* No live region: a screen reader would talk into the microphone, and `speech` says most answers. */}
      <View style={styles.texts}>
        {failure && failure !== 'silence' ? (
          <SpokenText style={styles.heard}>{FAILURE_TEXTS[failure]}</SpokenText>
        ) : (
          <PlainText numberOfLines={4} style={styles.heard}>
            {failure ? FAILURE_TEXTS[failure] : words && `"${words}"`}
          </PlainText>
        )}
        {answer && !failure && (
          <PlainText role="heading" style={styles.heading}>
            {answer.matches.length ? 'Multiple Matches Found' : 'Match Not Found'}
          </PlainText>
        )}
      </View>
      <FlatList
        data={answer?.matches}
        renderItem={({ item }) => <MatchRow names={item.names} onPress={() => follow(item)} />}
        style={styles.list}
      />
      {answer ? (
        <Touchable aria-label="Try again" onPress={onRetry} style={styles.control}>
          <View style={styles.mic}>
            <Icon name="Ionicons/mic-sharp" size={28} color={Theme.White} />
          </View>
          <PlainText style={styles.label}>Try again</PlainText>
        </Touchable>
      ) : (
        <Touchable
          aria-label="Stop listening"
          onPress={() => listening.current?.stop()}
          style={styles.control}
        >
          <PlainText style={styles.label}>Listening . . . </PlainText>
          <SoundBars />
        </Touchable>
      )}
    </>
  );
}

/**
 * Draws the names as a path with chevrons between them and the last one emphasised. The label
 * joins them for a screen reader: ['Roof', 'Shingles'] becomes "Roof, Shingles".
 */
const MatchRow = ({ names, onPress }: { names: string[]; onPress(): void }) => (
  <Touchable aria-label={names.join(', ')} onPress={onPress} style={styles.row}>
    <View style={styles.names}>
      {names.map((name, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a line can have its category's name
        <Fragment key={index}>
          {index > 0 && <Icon name="MaterialIcons/chevron-right" size={18} color={Theme.MIDGREY} />}
          <PlainText style={[styles.name, index === names.length - 1 && styles.last]}>{name}</PlainText>
        </Fragment>
      ))}
    </View>
    <Icon name="MaterialIcons/call-missed-outgoing" size={20} color={Theme.SECONDARY_BLUE} />
  </Touchable>
);

const styles = StyleSheet.create({
  texts: { marginHorizontal: 24, marginBottom: 12, gap: 10 },
  heard: { minHeight: 26, fontSize: 19, lineHeight: 26, textAlign: 'center', color: Theme.BLACK },
  heading: { fontFamily: Fonts.SemiBold, fontSize: 15, textAlign: 'center', color: Theme.PRIMARY_GREY },
  list: { flexGrow: 0 },
  row: {
    minHeight: 52,
    marginHorizontal: 16,
    paddingVertical: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderBottomWidth: 1,
    borderColor: Theme.LIGHT_GREY_BORDER,
  },
  names: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 2 },
  name: { flexShrink: 1, fontSize: 15, color: Theme.PRIMARY_GREY },
  last: { fontFamily: Fonts.SemiBold, color: Theme.BLACK },
  control: { alignSelf: 'center', marginBottom: 12, padding: 12, alignItems: 'center', gap: 8 },
  mic: { padding: 14, borderRadius: 28, backgroundColor: Theme.SECONDARY_BLUE },
  label: { fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.SECONDARY_BLUE },
});

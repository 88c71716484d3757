import { StyleSheet, type TextStyle, View } from 'react-native';
import { styleProp } from '@/components/inputs/typedText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { type HtmlBlock, type HtmlRun, readHtml } from '@/foundation/htmlBlocks';
import { tellIfNotOpened } from '@/foundation/tellIfNotOpened';
import { links } from '@/platform/links';
import { siteColors } from '@/styles/appColors';
import { PlainText } from './PlainText';

const follow = (href: string) => tellIfNotOpened('following a link', links.open(href));

const runStyle = ({ bold, italic, underline, strike, href }: HtmlRun): TextStyle => ({
  ...(bold && { fontWeight: 'bold' }),
  ...(italic && { fontStyle: 'italic' }),
  ...((underline || href) && { textDecorationLine: 'underline' }),
  ...(strike && { textDecorationLine: 'line-through' }),
  ...(href && { color: siteColors.blue500 }),
});

interface Looks {
  textStyle?: TextStyle;
  /** Laid over bold words, except in headings. */
  boldStyle?: TextStyle;
}

function Run({ run, boldStyle }: { run: HtmlRun } & Looks) {
  const { href } = run;
  return (
    <PlainText style={[runStyle(run), run.bold && boldStyle]} {...(href && { onPress: () => follow(href) })}>
      {run.text}
    </PlainText>
  );
}

function Block({ block, textStyle, boldStyle }: { block: HtmlBlock } & Looks) {
  if (block.kind === 'line') return <View style={styles.line} />;
  return (
    <View style={[styles.block, { marginLeft: Math.max(0, block.depth - (block.marker ? 1 : 0)) * 16 }]}>
      {block.marker ? (
        <PlainText style={[styleProp[BODY_REGULAR], styles.marker, textStyle]}>{block.marker}</PlainText>
      ) : null}
      <PlainText
        selectable
        style={[styleProp[BODY_REGULAR], styles.text, textStyle, block.kind === 'heading' && styles.heading]}
        {...(block.kind === 'heading' && { role: 'heading' })}
      >
        {block.runs.map((run, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the runs of one text never move
          <Run key={index} run={run} boldStyle={block.kind === 'heading' ? undefined : boldStyle} />
        ))}
      </PlainText>
    </View>
  );
}

/** Draws HTML with the app's own texts: only what `readHtml` knows, nothing of it is run or loaded. */
export function HtmlText({ html, ...looks }: { html: string } & Looks) {
  return (
    <View style={styles.blocks}>
      {readHtml(html).map((block, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the blocks of one text never move
        <Block key={index} block={block} {...looks} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  blocks: { gap: 4 },
  block: { flexDirection: 'row' },
  marker: { minWidth: 16, marginRight: 4 },
  // Without these a long address would run out of the page.
  text: { flexShrink: 1, minWidth: 0 },
  heading: { fontSize: 16 },
  line: { height: 1, marginVertical: 8, backgroundColor: siteColors.lighterGrey },
});

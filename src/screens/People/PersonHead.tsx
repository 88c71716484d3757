import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { QavText } from '@/components/text/QavText';
import { TITLE_REGULAR } from '@/foundation/constants/componentTypes';
import { initialsOf } from '@/people/personTexts';
import { nameOf, type PersonData } from '@/people/personValues';
import { siteColors } from '@/styles/appColors';

/** The photo, or else the initials, over the name. A form gives the `name` that is being typed. */
export function PersonHead({ person, name = nameOf(person) }: { person: PersonData; name?: string }) {
  const { photoUrl } = person;
  const [failedUrl, setFailedUrl] = useState<string>();
  return (
    <View style={styles.head}>
      <View aria-hidden style={styles.circle}>
        {photoUrl && photoUrl !== failedUrl ? (
          <Image source={{ uri: photoUrl }} onError={() => setFailedUrl(photoUrl)} style={styles.circle} />
        ) : (
          <PlainText selectable={false} style={styles.initials}>
            {initialsOf(person)}
          </PlainText>
        )}
      </View>
      <QavText role="heading" type={TITLE_REGULAR} style={styles.name}>
        {name}
      </QavText>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: 8 },
  circle: {
    width: 88,
    height: 88,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 44,
    backgroundColor: siteColors.greyNeutral100,
  },
  initials: { color: siteColors.darkerGrey, fontSize: 32, fontWeight: 'bold' },
  name: { minHeight: 32, textAlign: 'center' },
});

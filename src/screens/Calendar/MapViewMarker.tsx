import BottomSheet, {
  type BottomSheetBackgroundProps,
  BottomSheetFlatList,
  BottomSheetHandle,
  type BottomSheetHandleProps,
} from '@gorhom/bottom-sheet';
import { useMemo, useState } from 'react';
import { type LayoutRectangle, StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { getMapCamera, isLocated, putNextFirst } from '@/calendar/map/mapCamera';
import type { MapEvent } from '@/calendar/mapEvent';
import { useNow } from '@/components/hooks/useNow';
import { Icon } from '@/components/icons/Icon';
import { SvgIcon } from '@/components/icons/SvgIcon';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, TITLE } from '@/foundation/constants/componentTypes';
import { logError } from '@/foundation/logger';
import { MapCanvas } from '@/platform/MapCanvas';
import type { MapMarker } from '@/platform/MapCanvas/types';
import { AgendaCard } from '@/screens/Home/AgendaCard';
import { siteColors } from '@/styles/appColors';
import { pinPicture } from '@/styles/pinPicture';

interface MapViewMarkerProps {
  events: readonly MapEvent[];
  onOpen: (event: MapEvent) => void;
  /** Called when a card's menu, or what it has opened, begins and ends to lie over the page. */
  onUse: (isInUse: boolean) => void;
}

const ZOOM_OF_ONE_PIN = 16;
const PIN_WIDTH = 32;
/** The count of appointments, and the height of a pin. */
const COVERED_ABOVE = 98;
/** The parts of the page that the cards cover: as they open, and when they are pulled up. */
const SHARES = [0.45, 0.9] as const;
/** Room for the button over the last card. */
const BELOW_CARDS = 120;
const SNAP_POINTS = SHARES.map((share) => `${share * 100}%`);

const toMarker = ({ id, long, lat, anchor = 0, pinColor, pinSequence }: MapEvent): MapMarker => ({
  id,
  label: `Pin ${pinSequence}`,
  at: [long, lat],
  shift: anchor * PIN_WIDTH,
  picture: <SvgIcon xml={pinPicture(pinColor, pinSequence)} />,
});

/** The day's appointments as pins on a map, and a card for each on a sheet over it. */
export function MapViewMarker({ events, onOpen, onUse }: MapViewMarkerProps) {
  const [area, setArea] = useState<LayoutRectangle>();
  /** The index of the snap point at which the sheet stands. */
  const [snapIndex, setSnapIndex] = useState(0);
  const now = useNow();
  const pins = useMemo(() => events.filter(isLocated), [events]);
  const markers = useMemo(() => pins.map(toMarker), [pins]);
  if (pins.length === 0) return <NoPinAvailable />;
  const { width = 0, height = 0 } = area ?? {};
  const coveredBelow = height * SHARES[0];
  // the list is as high as the sheet when it is pulled up: until then its foot lies below the page
  const outside = height * (SHARES[1] - (SHARES[snapIndex] ?? SHARES[0]));
  const free = { width, height: height - COVERED_ABOVE - coveredBelow };
  return (
    <GestureHandlerRootView style={styles.page} onLayout={({ nativeEvent }) => setArea(nativeEvent.layout)}>
      {height > 0 && (
        <>
          <MapCanvas
            aria-label="Map of the day"
            {...getMapCamera(pins, { width, height }, ZOOM_OF_ONE_PIN, free)}
            coveredAbove={COVERED_ABOVE}
            coveredBelow={coveredBelow}
            markers={markers}
            onError={(error) => logError(`The map can't be shown: ${error}`)}
          />
          <BottomSheet
            snapPoints={SNAP_POINTS}
            enableDynamicSizing={false}
            onChange={setSnapIndex}
            backgroundComponent={Ground}
            handleComponent={Handle}
            {...unspoken}
          >
            <BottomSheetFlatList
              data={putNextFirst(pins, now).filter(({ inspectionDetail }) => inspectionDetail)}
              keyExtractor={({ id }: MapEvent) => id}
              renderItem={({ item }: { item: MapEvent }) => (
                <AgendaCard
                  inspectionDetail={item.inspectionDetail!}
                  mapEvent={item}
                  onPress={() => onOpen(item)}
                  onUse={onUse}
                />
              )}
              contentContainerStyle={[styles.cards, { paddingBottom: BELOW_CARDS + outside }]}
            />
          </BottomSheet>
        </>
      )}
    </GestureHandlerRootView>
  );
}

// The library announces the sheet, its ground and its handle as sliders, which no key or action moves.
const unspoken = { accessible: false, accessibilityRole: null, accessibilityLabel: null };
const Ground = ({ style }: BottomSheetBackgroundProps) => <View style={[style, styles.sheet]} />;
const Handle = (props: BottomSheetHandleProps) => (
  <BottomSheetHandle {...props} {...unspoken} accessibilityHint={null} />
);

const NoPinAvailable = () => (
  <View style={[styles.page, styles.empty]}>
    <Icon name="MaterialCommunityIcons/map-marker-off-outline" size={48} color={siteColors.mediumGrey} />
    <QavText type={TITLE}>No locations available</QavText>
    <QavText type={BODY_REGULAR} style={styles.centred}>
      Please check your calendar and provide address information to any appointments if needed.
    </QavText>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden' },
  sheet: { pointerEvents: 'none', borderRadius: 15, backgroundColor: siteColors.statusUnscheduledBackground },
  cards: { gap: 12, paddingHorizontal: 16 },
  empty: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    padding: 24,
    backgroundColor: siteColors.lightGrey,
  },
  centred: { textAlign: 'center' },
});

import { type DimensionValue, Pressable, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { openMapApp } from '@/foundation/maps';
import { MapCanvas } from '@/platform/MapCanvas';
import { siteColors } from '@/styles/appColors';

interface MapViewProps {
  latitude: number;
  longitude: number;
  height?: number;
  width?: DimensionValue;
  zoomLevel?: number;
}

/** A picture of where something is. A press gives directions to it. */
export const MapView = ({
  latitude,
  longitude,
  height = 196,
  width = '100%',
  zoomLevel = 15,
}: MapViewProps) => (
  <Pressable
    role="button"
    aria-label="Directions to the property"
    onPress={() => openMapApp('', `${latitude},${longitude}`)}
  >
    <View style={{ height, width, pointerEvents: 'none' }}>
      <MapCanvas
        aria-label="Map"
        center={[longitude, latitude]}
        zoom={zoomLevel}
        markers={[
          {
            id: 'pt-ann',
            label: 'Property',
            at: [longitude, latitude],
            picture: <Icon name="MaterialIcons/location-on" size={40} color={siteColors.blue500} />,
          },
        ]}
      />
    </View>
  </Pressable>
);

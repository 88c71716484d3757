import { Pressable, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { openMapApp } from '@/foundation/maps';
import { MapCanvas } from '@/platform/MapCanvas';
import { siteColors } from '@/styles/appColors';

interface MapViewProps {
  latitude: number;
  longitude: number;
}

/** A map of the property. A press opens the directions to it. */
export const MapView = ({ latitude, longitude }: MapViewProps) => (
  <Pressable
    role="button"
    aria-label="Directions to the property"
    onPress={() => openMapApp('', `${latitude},${longitude}`)}
  >
    <View style={{ height: 196, width: '100%', pointerEvents: 'none' }}>
      <MapCanvas
        aria-label="Map"
        center={[longitude, latitude]}
        zoom={15}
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

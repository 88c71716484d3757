import { Camera, type CameraRef, Map as MapView, Marker } from '@maplibre/maplibre-react-native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { mapStyle } from './mapStyle';
import type { MapCanvasProps } from './types';

export function MapCanvas({
  center,
  zoom,
  coveredAbove = 0,
  coveredBelow = 0,
  markers,
  onError,
  ...names
}: MapCanvasProps) {
  const camera = useRef<CameraRef>(null);
  const viewState = { center, zoom, padding: { top: coveredAbove, right: 0, bottom: coveredBelow, left: 0 } };
  const moveCamera = useEffectEvent(() => camera.current?.jumpTo(viewState));

  const [lng, lat] = center;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another place moves the map
  useEffect(() => {
    moveCamera();
  }, [lng, lat, zoom, coveredAbove, coveredBelow]);

  return (
    <MapView
      {...names}
      style={StyleSheet.absoluteFill}
      mapStyle={mapStyle}
      attribution={false}
      logo={false}
      touchRotate={false}
      touchPitch={false}
      onDidFailLoadingMap={() => onError?.('onDidFailLoadingMap')}
    >
      <Camera ref={camera} initialViewState={viewState} />
      {markers.map(({ id, label, at, shift = 0, picture }) => (
        <Marker key={id} id={id} lngLat={at} anchor="bottom" offset={[shift, 0]}>
          <View role="img" aria-label={label}>
            {picture}
          </View>
        </Marker>
      ))}
    </MapView>
  );
}

import type { Map as MapView } from 'maplibre-gl';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { mapStyle } from './mapStyle';
import type { MapCanvasProps, MapMarker } from './types';

/** The map's code comes when a map is first shown. */
const loadLibrary = () => import('maplibre-gl');

interface Shown {
  library: Awaited<ReturnType<typeof loadLibrary>>;
  map: MapView;
}

const ground = { position: 'absolute', inset: 0, overflow: 'hidden', touchAction: 'none' } as const;

export function MapCanvas({
  center,
  zoom,
  coveredAbove = 0,
  coveredBelow = 0,
  markers,
  onError,
  ...names
}: MapCanvasProps) {
  const container = useRef<HTMLDivElement>(null);
  const [shown, setShown] = useState<Shown>();
  const fail = useEffectEvent((error: unknown) => onError?.(error));
  const moveCamera = useEffectEvent(() =>
    shown?.map.jumpTo({ center, zoom, padding: { top: coveredAbove, bottom: coveredBelow } }),
  );

  useEffect(() => {
    let map: MapView | undefined;
    let isGone = false;
    const open = async () => {
      const library = await loadLibrary();
      if (isGone || !container.current) return;
      map = new library.Map({
        container: container.current,
        style: mapStyle,
        attributionControl: false,
        dragRotate: false,
        touchPitch: false,
      });
      map.touchZoomRotate.disableRotation();
      // Missing tiles are no failure: the plain background shows in their place.
      map.on('error', () => {});
      setShown({ library, map });
    };
    open().catch(fail);
    return () => {
      isGone = true;
      map?.remove();
    };
  }, []);

  const [lng, lat] = center;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another place moves the map
  useEffect(() => {
    moveCamera();
  }, [shown, lng, lat, zoom, coveredAbove, coveredBelow]);

  return (
    <section {...names} ref={container} style={ground}>
      {shown && markers.map((marker) => <Placed key={marker.id} {...shown} {...marker} />)}
    </section>
  );
}

function createBox() {
  const element = document.createElement('div');
  element.role = 'img';
  Object.assign(element.style, { position: 'absolute', top: 0, left: 0 });
  return element;
}

function Placed({ library, map, label, at: [lng, lat], shift = 0, picture }: MapMarker & Shown) {
  const [element] = useState(createBox);
  useEffect(() => {
    element.setAttribute('aria-label', label);
    const marker = new library.Marker({ element, anchor: 'bottom', offset: [shift, 0] });
    marker.setLngLat([lng, lat]).addTo(map);
    return () => void marker.remove();
  }, [library, map, element, label, lng, lat, shift]);
  return createPortal(picture, element);
}

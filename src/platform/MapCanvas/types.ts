import type { ReactElement } from 'react';

/** Longitude first. */
type LngLat = [lng: number, lat: number];

export interface MapMarker {
  id: string;
  /** What screen readers call it. */
  label: string;
  at: LngLat;
  /** In points to the right, for a marker that would cover another. */
  shift?: number;
  /** Its lower edge stands on the place. */
  picture: ReactElement;
}

export interface MapCanvasProps {
  /** Where the map opens, and where it goes when this changes. In between the user moves it. */
  center: LngLat;
  zoom: number;
  /** In points: what lies over the edges. The center is that of the free part. */
  coveredAbove?: number;
  coveredBelow?: number;
  markers: readonly MapMarker[];
  /** The device can't show a map. */
  onError?: (error: unknown) => void;
  /** What screen readers call the map. */
  'aria-label': string;
}

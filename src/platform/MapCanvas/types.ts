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
  /** Its lower edge is at the marker's place. */
  picture: ReactElement;
}

export interface MapCanvasProps {
  /** Where the map opens, and where it moves when this value changes. In between the user can move it. */
  center: LngLat;
  zoom: number;
  /** How much of the map is covered at its upper and lower edge, in points. `center` is the middle of the free part. */
  coveredAbove?: number;
  coveredBelow?: number;
  markers: readonly MapMarker[];
  /** The device can't show a map. */
  onError?: (error: unknown) => void;
  /** What screen readers call the map. */
  'aria-label': string;
}

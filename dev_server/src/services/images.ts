/*
 * Serves drawn PNG pictures, portraits and map tiles, whose content follows from the request
 * alone.
 */
import type { Service } from '../contract.ts';
import { notFound, png } from './answers.ts';
import { mapTile, portrait } from './pictures/drawings.ts';

/** Portraits: the file name of a seeded person's photo holds the initials. */
export const photos: Service = {
  name: 'photos',
  handle: (request, path) => {
    if (path !== '/api/v3/jpeg') return notFound();
    const wanted = new URL(request.url).searchParams;
    // A width that is missing, zero or unreadable becomes 28; others are held between 16 and 1024,
    // so 5 gives 16 and 5000 gives 1024.
    const width = Math.min(1024, Math.max(16, Math.round(Number(wanted.get('width'))) || 28));
    const initials = /^([a-z]{1,3})\b/i.exec(wanted.get('file') ?? '')?.[1] ?? '?';
    return png(portrait(initials, wanted.get('key') ?? '', width));
  },
};

export const tiles: Service = {
  name: 'tiles',
  handle: (_request, path) => {
    const [, zoom, column, row] = /^\/(\d{1,2})\/(\d{1,8})\/(\d{1,8})\.png$/.exec(path) ?? [];
    // The parts are still texts here, so zoom "0" counts as present.
    return zoom && column && row ? png(mapTile(zoom, column, row)) : notFound();
  },
};

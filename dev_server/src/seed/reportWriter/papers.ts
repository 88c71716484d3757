/** What a finished report has beside its answers: attachments, a media library, a marked photo and a video. */
import type { Record_ } from '../../contract.ts';
import { nodesIn } from '../../services/reportWriter/nodes.ts';
import { photoOf, type Visit } from './filling.ts';
import { fileName, flags, samplePath, uuidOf } from './nodes.ts';

/**
 * The title identifies the attachment within a report and also gives its file name, so two
 * attachments need different titles.
 */
function attachment({ guid, stamp }: Visit, title: string, type: 'application/pdf' | 'image/png'): Record_ {
  // The last three letters of either type are the file ending, "pdf" or "png".
  const name = fileName(title, type.slice(-3));
  // The path on the phone that attached the file; other phones do not have it.
  const local = `file:///data/inspections/${name}`;
  return {
    id: uuidOf(`${guid}/${title}`),
    ...{ name, orginName: name, type, filetype: type, description: title, url: local, newUrl: local },
    online: 'online',
    onlineUrl: samplePath(type === 'image/png' ? 'photos' : 'papers', name),
    ...{ OriginUrl: '', edited: false, thumbnail: null, size: 9000 },
    ...{ is_deleted: 0, created_at: stamp, updated_at: stamp },
  };
}

/**
 * Gives the photo's fields the names that library entries use. `uuid` is kept and `id` is dropped,
 * so an entry and a photo placed in the report refer to the same file.
 */
const libraryEntry = (item: Record_, uploaded_by: number, times_used: number): Record_ => {
  const { uuid, name, type, filetype, onlineUrl, thumbnail, created_at, updated_at } = item;
  return {
    ...{ uuid, name, media_type: type, filetype, online_url: onlineUrl, thumbnail_url: thumbnail },
    ...{ online: 'online', edited: false, times_used, uploaded_by, is_deleted_from_rml: 0 },
    ...{ is_deleted: 0, created_at, updated_at },
  } as Record_;
};

/**
 * The new paths lead to the marked picture, while `OriginUrl` and `OriginThumbnail` keep those of
 * the unmarked one. They are read from `item`, which the overrides don't touch.
 */
const annotated = (item: Record_, inspector: number): Record_ => ({
  ...item,
  name: `marked-${String(item.name)}`,
  onlineUrl: samplePath('marked', String(item.name)),
  thumbnail: samplePath('marked', String(item.name)),
  OriginUrl: item.onlineUrl ?? null,
  OriginThumbnail: item.thumbnail ?? null,
  ...{ isOriginUploaded: true, edited: true, editCount: 1, edited_by: inspector },
});

/**
 * Starts from a photo, whose thumbnail stays as the still picture. Name, type and the local paths
 * have to be replaced, or they would still point to the PNG.
 */
function video(visit: Visit): Record_ {
  const still = photoOf(visit, 'video', 'Dripping trap');
  const name = 'Dripping-trap.mp4';
  const local = `file:///data/inspections/${name}`;
  return {
    ...still,
    ...{
      name,
      orginName: name,
      type: 'video/mp4',
      filetype: 'video',
      url: local,
      newUrl: local,
      localUrl: local,
    },
    onlineUrl: samplePath('videos', name),
    description: 'The trap drips while the sink drains',
  };
}

export function withPapers(held: Record_, visit: Visit, colleague: number): Record_ {
  // `filled` shares nodes with the masters, and the steps below write in place. Without the deep
  // copy, these edits would show up in the templates.
  const report = structuredClone(held);
  // Looks at the first template alone, so the prompts used below have to be found there.
  const lines = nodesIn(nodesIn(report.inspectiontemplates)[0]?.categories).flatMap(({ lines }) =>
    nodesIn(lines),
  );
  // Appends to the photos that the line already has and returns the line for further changes. The
  // first line with this prompt is taken; a missing line or Media control makes it throw.
  const addItem = (prompt: string, item: Record_) => {
    const line = lines.find((one) => one.prompt === prompt)!;
    const media = nodesIn(line.line_input_controls).find(({ type }) => type === 'Media')!;
    Object.assign(media, { data: [...nodesIn(media.data), item], updated_at: visit.stamp });
    return line;
  };
  const marked = annotated(photoOf(visit, 'stain', 'Hallway ceiling'), visit.inspector);
  const flagged = addItem('Walls and Ceilings', { ...marked, description: 'The stain read wet' });
  // The flag sits on the line, not on the photo. The line gets the new stamp as well, since
  // `addItem` stamps just the control.
  Object.assign(flagged, { inspector_flagging_guids: [flags[1]!.guid], updated_at: visit.stamp });
  addItem('Drains and Vents', video(visit));

  // The first photo is placed in the report; the other three lie in the library unused.
  const [used, ...unused] = ['Living room', 'Kitchen', 'Primary bedroom', 'Back yard'].map((room) =>
    photoOf(visit, `library/${room}`, room),
  );
  addItem('Floors', { ...used, is_report_media_library_file: true, isUserMade: true });
  // The placed photo counts one use and the rest none. The inspector uploaded "Living room" and
  // "Kitchen"; index 1 and 2 of the unused ones belong to the colleague.
  return {
    ...report,
    attachments: [
      attachment(visit, 'Radon test results', 'application/pdf'),
      attachment(visit, 'Floor level readings', 'image/png'),
    ],
    report_media_library_files: [
      libraryEntry(used!, visit.inspector, 1),
      ...unused.map((item, index) => libraryEntry(item, index ? colleague : visit.inspector, 0)),
    ],
  };
}

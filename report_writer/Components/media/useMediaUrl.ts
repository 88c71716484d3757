import { useEffect, useEffectEvent, useState } from 'react';
import type { AnyMedia } from '../../document/media/items';
import { fullUrl, type MediaHome, thumbnailUrl } from '../../media/localFiles';
import { useDocument, useGuid } from '../../store/hooks';

export function useMediaHome(): MediaHome {
  return { guid: useGuid(), bucket_url: useDocument((report) => report.bucket_url) };
}

/**
 * An address that a picture or player can load, of the device's copy where there is one. `undefined` while it is
 * looked up, null when there is none. The files are asked again only when the item has another file.
 */
export function useMediaUrl(
  item: AnyMedia | undefined,
  size: 'thumbnail' | 'full',
): string | null | undefined {
  const home = useMediaHome();
  const file = [size, item?.id ?? item?.uuid, item?.name].join('\n');
  const source = [file, home.bucket_url, item?.online, item?.onlineUrl, item?.thumbnail].join('\n');
  const [found, setFound] = useState<{ file: string; url: string | null }>();
  const lookUp = useEffectEvent(async () => ({
    file,
    url: item ? await (size === 'full' ? fullUrl : thumbnailUrl)(home, item) : null,
  }));
  // biome-ignore lint/correctness/useExhaustiveDependencies: `source` stands for all that the look-up reads
  useEffect(() => {
    let isCurrent = true;
    void lookUp().then((result) => isCurrent && setFound(result));
    return () => {
      isCurrent = false;
    };
  }, [source]);
  // An upload changes the record but not the file: the picture stays meanwhile.
  return found?.file === file ? found.url : undefined;
}

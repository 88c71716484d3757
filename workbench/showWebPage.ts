import { AppRegistry, type RootTag } from 'react-native';
import { WebPage } from '@/platform/WebPage';
import type { WebPageProps } from '@/platform/WebPage/types';

AppRegistry.registerComponent('WebPage', () => WebPage);

/** Draws a web page over the workbench. */
export function showWebPage(page: WebPageProps) {
  const rootTag = document.createElement('div');
  rootTag.style.cssText = 'position: fixed; inset: 0; display: flex; background: white';
  document.body.append(rootTag);
  AppRegistry.runApplication('WebPage', {
    initialProps: { ...page },
    // in the browser an element
    rootTag: rootTag as unknown as RootTag,
  });
}

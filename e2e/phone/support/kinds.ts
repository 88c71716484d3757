import type { Props, ShadowNode, View } from './types';

export const isModal = ({ name }: View) => name.endsWith('ModalHostView');
export const isScroll = ({ name }: View) => name.endsWith('ScrollView');
export const isText = ({ name }: View) => /^(RCTText|Paragraph|RCTSelectableText)$/.test(name);
export const isTextBox = ({ name }: View) => name.includes('TextInput');
export const isScreen = ({ name }: View) => /^RNS(Modal)?Screen$/.test(name);
/** On iOS a layer above everything, open modals too. */
export const isTopLayer = ({ name }: View) => name === 'RNSFullWindowOverlay';
/** Of a view and those around it, the ones in the same window. A sheet stays open when its page is covered. */
export const insideWindow = (around: View[]) => {
  const window = around.findIndex((view) => isModal(view) || isTopLayer(view));
  return window < 0 ? around : around.slice(0, window);
};
export const isWebView = ({ name }: View) => name === 'RNCWebView' || name.endsWith('DomWebViewModule');

export const styleOf = ({ view, props }: ShadowNode): Props =>
  view.animated ? { ...props, ...view.animated } : props;

export const textOf = ({ view, props, children }: ShadowNode): string =>
  view.name === 'RCTRawText' ? String(props.text ?? '') : children.map(textOf).join('');

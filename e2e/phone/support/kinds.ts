import type { Props, ShadowNode, View } from './types';

export const isModal = ({ name }: View) => name.endsWith('ModalHostView');
export const isScroll = ({ name }: View) => name.endsWith('ScrollView');
export const isText = ({ name }: View) => /^(RCTText|Paragraph|RCTSelectableText)$/.test(name);
export const isTextBox = ({ name }: View) => name.includes('TextInput');
export const isScreen = ({ name }: View) => /^RNS(Modal)?Screen$/.test(name);
/** On iOS a layer above everything, open modals too. */
export const isTopLayer = ({ name }: View) => name === 'RNSFullWindowOverlay';
export const isWebView = ({ name }: View) => name === 'RNCWebView' || name.endsWith('DomWebViewModule');

export const styleOf = ({ view, props }: ShadowNode): Props =>
  view.animated ? { ...props, ...view.animated } : props;

export const textOf = ({ view, props, children }: ShadowNode): string =>
  view.name === 'RCTRawText' ? String(props.text ?? '') : children.map(textOf).join('');

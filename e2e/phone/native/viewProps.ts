// Properties that a native view lacks never reach it: React Native leaves them out without a word.
import { build, fault } from './outside';

/** What every view takes. */
const COMMON =
  /^(children|style|testID|nativeID|collapsable|pointerEvents|hitSlop|focusable|onLayout|importantForAccessibility|(on)?[aA]ccessib\w*|aria-\w+|role)$/;

// Expo itself hands its web view the properties of others.
const MIXED = 'ExpoDomWebViewModule';

/** `fiber` holds the properties as the app has written them. Only Expo's views are checked. */
export function checkProps(name: string, fiber: unknown) {
  const [, module = '', view] = /^ViewManagerAdapter_([^_]+)_?(.*)$/.exec(name) ?? [];
  const views = build.nativeModules[module]?.views ?? [];
  const source = view ? views.find((each) => each.name === view) : views[0];
  if (!source || module === MIXED) return;
  const { pendingProps } = fiber as { pendingProps: Record<string, unknown> };
  for (const [prop, value] of Object.entries(pendingProps))
    if (value !== undefined && ![...source.props, ...source.events].includes(prop) && !COMMON.test(prop))
      fault(`no phone's ${source.name} has the property ${prop}`);
}

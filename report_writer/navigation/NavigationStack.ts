import type { VoiceOption } from '../document/voice/matchers';
import type { RouteName, RouteParams } from './routeParams';

type Route = { [Name in RouteName]: { name: Name; params?: RouteParams[Name] } }[RouteName];

/** The screens from the category down to the option's own. */
function wayTo({ at, target }: VoiceOption): Route[] {
  const list: Route = { name: 'LineItem', params: { at: { template: at.template, category: at.category } } };
  switch (target.screen) {
    case 'Media':
      return [
        list,
        { name: 'LineItemDetails', params: { at } },
        { name: 'Media', params: { target: { type: 'details', at }, mode: target.mode } },
      ];
    case 'LineItemDetails':
      return [
        list,
        { name: target.screen, params: { at, initRoute: target.initRoute, action: target.action } },
      ];
    case 'IntroductoryText':
      return [list, { name: target.screen, params: { at } }];
    default:
      return [{ name: target.screen, params: { at } }];
  }
}

/** The stack that ends in the option's screen. The overview and the category list keep their keys, and so stay mounted. */
export const NavigationStack = <Open extends { name: string }>(
  open: readonly Open[],
  option: VoiceOption,
): (Open | Route)[] => [
  ...(['Intermediary', 'CategoryList'] as const).map(
    (name) => open.find((route) => route.name === name) ?? { name },
  ),
  ...wayTo(option),
];

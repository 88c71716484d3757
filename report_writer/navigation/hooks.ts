/*
 * Gives screens React Navigation's hooks typed by `RouteParams`, so a wrong route name or
 * parameter fails to compile. The types are only asserted: nothing checks the parameters at
 * runtime.
 */
import { type RouteProp, useNavigation, useRoute } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import type { RouteName, RouteParams } from './routeParams';

type ReportNavigation = NativeStackNavigationProp<RouteParams>;

export const useReportNavigation = () => useNavigation<ReportNavigation>();

/** The parameters of the screen's route: `useParams<'LineItem'>()`. */
export const useParams = <Name extends RouteName>() =>
  useRoute<RouteProp<RouteParams, Name>>().params as RouteParams[Name];

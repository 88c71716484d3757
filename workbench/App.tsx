import { Text } from 'react-native';
import './ports';

export function App() {
  return <Text>Workbench</Text>;
}

import type { ComponentType } from 'react';
import { TopTabs } from './TopTabs';

/** The user's own page and the one of the whole company. */
export const MeCompanyTabs = ({
  me: Me,
  company: Company,
}: {
  me: ComponentType;
  company: ComponentType;
}) => (
  <TopTabs
    swipes
    tabs={[
      { title: 'Me', page: <Me /> },
      { title: 'My Company', page: <Company /> },
    ]}
  />
);

import { ScrollView } from 'react-native';

import MerchantListRow from '@/ui/MerchantListRow';

const names = Array.from({ length: 200 }, (_, index) => `Merchant ${index + 1}`);

/** All rows are drawn, not only those in sight, as the longest of pages would have it. */
export default function ManyRows() {
  return (
    <ScrollView>
      {names.map((name) => (
        <MerchantListRow key={name} name={name} subtitle="Bakery" address="12 Mill Lane" />
      ))}
    </ScrollView>
  );
}

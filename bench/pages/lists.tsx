/*
 * Shows the same ten thousand made-up merchants in one of three lists, picked by a button.
 * Merchants, callbacks and `pages` are built once, outside the component, so a press hands the
 * lists the same objects as before. The lists stand in separate places of the tree, so changing
 * from one to another unmounts the old one and mounts the new one from scratch.
 */
import { memo, useState } from 'react';
import { Button, View } from 'react-native';

import type { LoadedPages } from '@/loading/usePages';
import { LetterList } from '@/ui/LetterList';
import MerchantListRow from '@/ui/MerchantListRow';
import { PagedList } from '@/ui/PagedList';
import { RowWall } from '@/ui/RowWall';

type Merchant = { id: string; name: string; address?: string; subtitle?: string };

// Rows of four heights, spread over all letters.
const merchants = Array.from({ length: 10_000 }, (_, index): Merchant => {
  // Gives each letter a run of about 385 neighbours, so names come sorted by letter: index 384
  // gives 0.998, an A, index 385 gives 1.001, a B, and 9999 gives 25.99, a Z.
  const letter = String.fromCharCode(65 + Math.floor((index * 26) / 10_000));
  return {
    id: String(index),
    name: `${letter} merchant ${index}${index % 5 === 0 ? ' with a name that takes a second line' : ''}`,
    address: index % 2 === 0 ? '12 Mill Lane' : undefined,
    subtitle: index % 3 === 0 ? 'Bakery' : undefined,
  };
});
const idOf = ({ id }: Merchant) => id;
const nameOf = ({ name }: Merchant) => name;

/**
 * `memo` compares `merchant` by identity, which works because the items are never copied.
 */
const Row = memo(function Row({ merchant }: { merchant: Merchant }) {
  return <MerchantListRow {...merchant} testID="row" />;
});
const renderItem = (merchant: Merchant) => <Row merchant={merchant} />;
const renderWalled = (merchant: Merchant) => (
  <RowWall of={merchant}>
    <Row merchant={merchant} />
  </RowWall>
);

const nothing = async () => {};
/**
 * Already loaded and without a next page, so the loading callbacks have nothing to do.
 */
const pages: LoadedPages<Merchant> = {
  phase: 'ready',
  items: merchants,
  nextPage: 'none',
  isRefreshing: false,
  idOf,
  reload: nothing,
  reloadStart: nothing,
  refresh: nothing,
  update: () => {},
  loadNextPage: nothing,
  retryNextPage: nothing,
};

export default function Lists() {
  // Undefined until the first press, so no list is mounted before.
  const [shown, show] = useState<'letters' | 'pages' | 'walls'>();
  return (
    <View style={{ flex: 1 }}>
      <Button title="All at once" onPress={() => show('letters')} />
      <Button title="Page by page" onPress={() => show('pages')} />
      <Button title="Each behind its wall" onPress={() => show('walls')} />
      {shown === 'letters' && (
        <LetterList
          items={merchants}
          idOf={idOf}
          nameOf={nameOf}
          renderItem={renderItem}
          barTestID="bar"
        />
      )}
      {shown === 'pages' && <PagedList pages={pages} renderItem={renderItem} empty="" />}
      {shown === 'walls' && <PagedList pages={pages} renderItem={renderWalled} empty="" />}
    </View>
  );
}

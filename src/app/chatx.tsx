/*
 * Loads the chat room side by side with two parts of transfers and joins them here, handing the
 * money bubbles and direct transfer intents in as props.
 */
import { lazyScreen } from '@/ui/lazyScreen';

export default lazyScreen(async () => {
  const [{ ChatRoomScreen }, { directTransferIntents }, { moneyBubbles }] = await Promise.all([
    import('@/chat/room/ChatRoomScreen'),
    import('@/transfers/public/directTransferIntents'),
    import('@/transfers/public/moneyBubbles'),
  ]);
  return function ChatRoomRoute() {
    return <ChatRoomScreen bubbles={moneyBubbles} directTransferIntents={directTransferIntents} />;
  };
});

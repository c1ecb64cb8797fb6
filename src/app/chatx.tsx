import { lazyScreen } from '@/ui/lazyScreen';

export default lazyScreen(async () => {
  const [{ ChatRoomScreen }, { directTransferIntents }] = await Promise.all([
    import('@/chat/room/ChatRoomScreen'),
    import('@/transfers/public/directTransferIntents'),
  ]);
  const bubbles = {};
  return function ChatRoomRoute() {
    return <ChatRoomScreen {...{ bubbles, directTransferIntents }} />;
  };
});

import { Stack } from 'expo-router';

/** The pages of the design mock-up, in a stack of their own. */
export const PptV2Layout = () => <Stack screenOptions={{ headerShown: false }} />;

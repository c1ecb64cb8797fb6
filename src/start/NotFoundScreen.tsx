import { Redirect } from 'expo-router';

export const NotFoundScreen = () => <Redirect href="/(tabs)" />;

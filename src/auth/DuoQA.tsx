/*
 * Sends whoever opens this route on to the init page.
 */
import { Redirect } from 'expo-router';

export const DuoQA = () => <Redirect href="/init" />;

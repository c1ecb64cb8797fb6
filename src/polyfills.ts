// The phone's script engine has no web crypto object and no plural rules; the chat client needs the
// first, the translation runtime the second. This file is the app's very first import.
import { getRandomValues, randomUUID } from 'expo-crypto';
import 'intl-pluralrules';

globalThis.crypto ??= { getRandomValues, randomUUID } as unknown as Crypto;

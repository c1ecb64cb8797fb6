// The first thing that a newcomer sees comes with the app, without a load of its own.
export { InitScreen as default } from '@/auth/InitScreen';

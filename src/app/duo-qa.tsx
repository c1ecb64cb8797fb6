export { DuoQA as default } from '@/auth/DuoQA';

export { PptV2Layout as default } from '@/mockups/PptV2Layout';

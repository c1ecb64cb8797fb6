import { forAnybody } from './call';

// Only what the app's dictionaries lack: its own names stay as they are.
const groups = {
  en: { food: 'Food', retail: 'Retail', leisure: 'Leisure', service: 'Services' },
  fr: { food: 'Restauration', retail: 'Commerces', leisure: 'Loisirs', service: 'Services' },
  es: { food: 'Comida', retail: 'Tiendas', leisure: 'Ocio', service: 'Servicios' },
  zh: { food: '餐饮', retail: '零售', leisure: '休闲', service: '服务' },
  'zh-TW': { food: '餐飲', retail: '零售', leisure: '休閒', service: '服務' },
};

export const businessTypes = forAnybody({
  'GET /discover/business-types': () => ({ labels: groups }),
});

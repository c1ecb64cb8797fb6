/** Made up, as is everything on these pages. */
export const CREDIT_MERCHANT = 'Maple Street Grocer';
export const COUPON_MERCHANT = 'Harvest Corner Market';
export const PACKAGE_MERCHANT = 'Stillwater Massage';

export const SAMPLE_ADDRESS = '128 Maple Street, Toronto';
export const SAMPLE_PHONE = '416-***-0182';

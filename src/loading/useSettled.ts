import { useEffect, useState } from 'react';

/** A value that changes quickly, like a typed text, as it is once it has rested for `forMs`. */
export function useSettled<T>(value: T, forMs: number): T {
  const [settled, settle] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => settle(value), forMs);
    return () => clearTimeout(timer);
  }, [value, forMs]);
  return settled;
}

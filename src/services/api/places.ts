/*
 * Fetches suggestions for a typed location, in the given language.
 */
import { type Caller, callerOptions } from './caller';
import { apiRequest } from './client';
import { withFormQuery } from './query';

/**
 * An empty input is left out of the query, but the request still goes out.
 */
export const getLocationSuggestions = (input: string, language: string, caller?: Caller) =>
  apiRequest<{ placeId: string; description: string }[]>(
    withFormQuery('/places/autocomplete', { input, language }),
    callerOptions(caller),
  );

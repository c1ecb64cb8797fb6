/*
 * Holds one registration and shows the step it has reached. As the state is kept here and not in
 * the steps, the draft outlives the change between them.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { FormPage } from '@/ui/form/FormPage';
import { useKeyboardReveal } from '@/ui/form/useKeyboardReveal';
import { CreateStep } from './CreateStep';
import { useRegistration } from './useRegistration';
import { VerifyStep } from './VerifyStep';

/** Creates an account: e-mail and password first, then the code that proves the address. */
export function RegisterScreen() {
  const { top } = useSafeAreaInsets();
  const { scrollRef, actionRef, onScroll, onFieldFocus } = useKeyboardReveal(top);
  const registration = useRegistration();
  // Whatever isn't 'create' shows VerifyStep. The two are different components, so a change of
  // step unmounts the old one and its local state.
  const Step = registration.step === 'create' ? CreateStep : VerifyStep;

  return (
    <FormPage
      testID="consumer-register-screen"
      scrollRef={scrollRef}
      onScroll={onScroll}
      startsAtTop
    >
      <View testID={`consumer-register-${registration.step}`} style={{ gap: 16 }}>
        <Step registration={registration} actionRef={actionRef} onFieldFocus={onFieldFocus} />
      </View>
    </FormPage>
  );
}

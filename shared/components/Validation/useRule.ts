import { useEffect, useEffectEvent } from 'react';
import type { Check, ValidationResult } from './rules';
import { useValidation } from './Validation';
import { evaluate } from './Validator';

/** Lets a field take part in its form's validation. Until the form is first validated every value passes. */
export function useRule(check: Check): ValidationResult {
  const validator = useValidation();

  const reportLatest = useEffectEvent(() => {
    if (validator.state.validating) validator.addResult(evaluate(check));
  });
  useEffect(() => {
    const callback = () => reportLatest();
    validator.addRuleCallback(callback);
    return () => validator.removeRuleCallback(callback);
  }, [validator]);

  return validator.state.validating ? evaluate(check) : { valid: true };
}

import * as z from 'zod/mini';

/** The names of the fields in the forms that reopen a gateway. */
export const FormFields = { LocalPort: 'localPort', TargetSubresourceName: 'targetSubresourceName' } as const;

export const formSchema = z.object({ localPort: z.string() });

export const emptyFormSchema = z.object({});

export const singlePortSchema = formSchema;

export const multiPortSchema = z.extend(singlePortSchema, { targetSubresourceName: z.string() });

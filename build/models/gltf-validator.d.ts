/**
 * Types just what the model tests use: validation that resolves to messages with severities.
 */
declare module 'gltf-validator' {
  interface Message {
    code: string
    message: string
    /** 0 is an error, 1 a warning. */
    severity: 0 | 1 | 2 | 3
    pointer?: string
  }
  export function validateBytes(data: Uint8Array): Promise<{ issues: { messages: Message[] } }>
}

/** The bundler turns such an import into the file's address. */
declare module '*.woff2' {
  const address: string
  export default address
}

/** The style sheet's text, with everything that it imports. */
declare module '*.css?inline' {
  const text: string
  export default text
}

/** The bundler turns such an import into the file's address. */
declare module '*.woff2' {
  const address: string
  export default address
}

/** Loads another of our scripts into the page; says whether it came. */
export function loadScript(address: string): Promise<boolean> {
  return new Promise(resolve => {
    const script = document.createElement('script')
    script.src = address
    script.defer = true
    script.onload = () => resolve(true)
    script.onerror = () => resolve(false)
    document.head.append(script)
  })
}

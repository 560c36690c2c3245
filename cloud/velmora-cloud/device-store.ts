/** Local storage as the script itself uses it: past the hook, so that its own writes stamp nothing. */
export interface DeviceStore {
  /** Null also when the browser refuses the store. */
  get(key: string): string | null
  /** Fails when the store is full or refused. */
  set(key: string, value: string): void
  /** Says whether it worked. */
  tryToSet(key: string, value: string): boolean
  remove(key: string): void
  keys(): string[]
}

/** Opened before the hook is set; `storage` is null where the browser refuses it. */
export function openDeviceStore(storage: Storage | null): DeviceStore {
  if (!storage) return refusedStore
  const { getItem, setItem, removeItem } = storage
  const tryToSet = (key: string, value: string) => {
    try {
      setItem.call(storage, key, value)
      return true
    } catch {
      return false
    }
  }
  return {
    get: key => getItem.call(storage, key),
    set(key, value) {
      if (!tryToSet(key, value)) throw new Error('Der Speicher dieses Geräts ist voll')
    },
    tryToSet,
    remove: key => removeItem.call(storage, key),
    keys: () => Array.from({ length: storage.length }, (_, at) => storage.key(at)!),
  }
}

const refusedStore: DeviceStore = {
  get: () => null,
  set() {
    throw new Error('Der Speicher dieses Geräts ist gesperrt')
  },
  tryToSet: () => false,
  remove() {},
  keys: () => [],
}

export function pageStorage(): Storage | null {
  try {
    return localStorage
  } catch {
    return null
  }
}

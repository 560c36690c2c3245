/** The account menu shows a page over one of somebody else's. */
export const embedded = (): boolean => new URLSearchParams(location.search).get('embed') === '1'

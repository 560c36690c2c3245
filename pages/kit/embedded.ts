/** Whether the account menu shows this page in a frame over another page. */
export const embedded = (): boolean => new URLSearchParams(location.search).get('embed') === '1'

/** Pictures of the journey. */
export { gameStorage, loadAlbum, openAlbum } from './photo/album.ts'
export { capture } from './photo/capture.ts'
export { FILTERS } from './photo/filters.ts'
export { openPhotoMode } from './photo/mode.ts'

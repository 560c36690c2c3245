/** The 3D library as a page global, loaded once for all games and scripts of a page. */
import * as core from 'three'
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js'
import { clone } from 'three/addons/utils/SkeletonUtils.js'

Object.assign(globalThis, { THREE: { ...core, GLTFLoader, SkeletonUtils: { clone } } })

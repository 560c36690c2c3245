/** The public peer-broker library as a page global: the way out when the cloud can't connect two devices. */
import { Peer } from 'peerjs'

Object.assign(globalThis, { Peer })

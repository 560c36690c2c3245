/** The QR-code writer as a page global; pages load it when they first show a code. */
import qrcode from 'qrcode-generator'

Object.assign(globalThis, { qrcode })

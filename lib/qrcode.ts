/** The QR-code writer as a page global; pages load it when they first show a code. */
import qrcode from 'qrcode-generator'

/*! QR writer: Copyright (c) 2009 Kazuhiko Arase, MIT licence */
Object.assign(globalThis, { qrcode })

/** Opens what the game's canvas is drawn with. */

export function openContext(canvas: HTMLCanvasElement, antialias: boolean): WebGL2RenderingContext | null {
  const context = canvas.getContext('webgl2', {
    antialias,
    powerPreference: 'high-performance',
    // the library's own context is never opaque: the page would shine through the edges of leaves
    alpha: false,
  })
  if (context && drawsOnProcessor(context)) withoutExtension(context, 'EXT_texture_filter_anisotropic')
  return context
}

/** Linux without a graphics card, where sharpening slanted textures makes a single frame take minutes. */
function drawsOnProcessor(context: WebGL2RenderingContext): boolean {
  const named = String(context.getParameter(context.RENDERER))
  // browsers that name no device there tell it here; the others warn of the question
  const details = named.startsWith('WebKit') && context.getExtension('WEBGL_debug_renderer_info')
  const device = details ? String(context.getParameter(details.UNMASKED_RENDERER_WEBGL)) : named
  return /llvmpipe/i.test(device)
}

/** Holds for a context that was lost and came back, too. */
function withoutExtension(context: WebGL2RenderingContext, missing: string): void {
  const getExtension = context.getExtension.bind(context)
  context.getExtension = (name: string) => (name === missing ? null : getExtension(name))
}

/** Edges become smoother, flat areas sharper. Where the picture is see-through, the copy leaves it as it is. */
export const VERTEX = `
attribute vec2 corner;
varying vec2 at;
void main() {
  at = corner * 0.5 + 0.5;
  gl_Position = vec4(corner, 0.0, 1.0);
}`

/**
 * Compares the brightness of a pixel with its four neighbours. A spread up to 0.07 counts as flat
 * and gets the full sharpening, one from 0.28 on gets only the blur, and between them the two
 * blend. A centre of 0.5 among neighbours of 0.48 has a detail of 0.08 and comes out as 0.5176.
 * Below an alpha of 0.998 the result is zero in all four channels.
 */
export const FRAGMENT = `
precision mediump float;
uniform sampler2D picture;
uniform vec2 texel;
varying vec2 at;
float light(vec3 colour) { return dot(colour, vec3(0.299, 0.587, 0.114)); }
void main() {
  vec2 p = vec2(at.x, 1.0 - at.y);
  vec4 centre = texture2D(picture, p);
  vec3 n = texture2D(picture, p + vec2(0.0, -texel.y)).rgb;
  vec3 s = texture2D(picture, p + vec2(0.0, texel.y)).rgb;
  vec3 w = texture2D(picture, p + vec2(-texel.x, 0.0)).rgb;
  vec3 e = texture2D(picture, p + vec2(texel.x, 0.0)).rgb;
  vec3 c = centre.rgb;
  float lc = light(c), ln = light(n), ls = light(s), lw = light(w), le = light(e);
  float range = max(max(max(ln, ls), max(lw, le)), lc) - min(min(min(ln, ls), min(lw, le)), lc);
  float edge = smoothstep(0.07, 0.28, range);
  vec3 blur = (2.0 * c + n + s + w + e) / 6.0;
  vec3 base = mix(c, blur, 0.6 * edge);
  vec3 detail = 4.0 * c - n - s - w - e;
  gl_FragColor = step(0.998, centre.a) * vec4(clamp(base + 0.22 * (1.0 - edge) * detail, 0.0, 1.0), 1.0);
}`

/*
 * Holds GLSL text for two families of programs. kVertex places geometry and feeds kLit and
 * kEffect; kWhole covers the screen and hands `uv` to the sky, copy, bright, blur and glow
 * shaders. The texts carry no #version line, which must come first in a shader, so whoever
 * compiles them puts it and the chosen #defines in front. Both halves of a program need matching
 * options, since a fragment input that is read must be written by the vertex shader: kEffect reads
 * `uv`, so its vertex half needs TEXTURED.
 */
#pragma once

// The look of the game. Options are #defines:
//   PARTS (a figure: every vertex names its part and its ink), TEXTURED, LIGHT, LAMPS, SHADOW, FOG; RIM, the shine of
//   edges, which ROUND works out for each pixel; VANISHING for what isn't wholly there, GHOST for what one sees
//   through; EDGE and PLAIN give the slope to the viewer and the bare colours; SPOT is a soft shadow; RANGE, FADE and
//   DECAL are for effects
// Light is worked out at the corners; each pixel only adds the borders of shadows and the shine of round things. Pixels
// read few uniforms: without a graphics card, each pixel gathers them anew.
namespace engine::source {

// A part is three rows of a matrix, so 180 vectors hold 60 parts. With partsEach 20, part 2 of
// instance 1 starts at row (2 + 20) * 3 = 66. Normals get w = 0, which drops the translation.
// Light leaves in two shares, `shaded` and `sunny`, so that a pixel can scale the sun alone; a
// glowing ink has no sunny share. The shadow lookup moves .04 along the normal, or surfaces would
// shade themselves. Fog is zero up to fogRange.x, and fogRange.z caps it. DECAL changes only the
// depth, so the picture doesn't shift.
inline constexpr char kVertex[] = R"(
precision highp float;
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 colour;  // alpha of lit ones: 1 in the open, less in corners
uniform mat4 toClip, toSun;
out vec4 c;
#ifdef PARTS
layout(location = 3) in uvec2 slot;  // part, ink
uniform vec4 part[180];
uniform vec4 ink[32];
uniform int partsEach, inksEach;  // of several figures that are drawn at once
#else
uniform mat4 toWorld;
#endif
#ifdef TEXTURED
layout(location = 4) in vec2 coordinate;
uniform vec4 picture;  // scale and offset
out vec2 uv;
#endif
#ifdef SHADOW
out vec3 inSun;
#endif
uniform vec3 eye, toward;
uniform vec4 tint;  // light and flashes; alpha of see-through ones
#ifdef VANISHING
uniform float gone;  // 0 there … 1 vanished
flat out float missing;
#endif
#ifdef LIGHT
uniform vec3 sunDirection, sun, shade, sky, bounce, fog, fogRange;
out vec3 shaded, sunny;  // what is seen in a shadow, and what the sun adds to it
out float facing;        // how far the surface faces the sun
#ifdef TEXTURED
out vec3 veil;  // the fog before a picture; elsewhere `shaded` has it
#endif
#ifdef ROUND
out vec4 shine;  // of an edge; and how much this is one
#endif
#endif
#ifdef EDGE
out vec3 n, view;
#endif
#ifdef RANGE
out vec3 at;
#endif
#ifdef SPOT
out vec2 aside;
#endif
#ifdef LAMPS  // it costs four square roots
uniform vec4 lamp[4];
uniform vec3 lampColour;
#endif
vec3 Warmth(vec3 at, vec3 n) {
  vec3 warm = vec3(0.);
#ifdef LAMPS
  for (int i = 0; i < 4; i++) {
    vec3 d = lamp[i].xyz - at;
    float l = length(d) + 1e-4;
    warm += lampColour * (lamp[i].w * smoothstep(5.5, 0., l) * smoothstep(-.4, .7, dot(d, n) / l));
  }
#endif
  return warm;
}
void main() {
  float glow = 0.;
#ifdef VANISHING
  missing = gone;
#endif
#ifdef PARTS
  int b = (int(slot.x) + gl_InstanceID * partsEach) * 3;
  vec4 p = vec4(place, 1.), q = vec4(normal, 0.);
  vec3 there = vec3(dot(part[b], p), dot(part[b + 1], p), dot(part[b + 2], p));
  vec3 m = vec3(dot(part[b], q), dot(part[b + 1], q), dot(part[b + 2], q));
  vec4 k = ink[int(slot.y) + gl_InstanceID * inksEach];
  c = vec4(colour.rgb * k.rgb, colour.a);
  glow = k.a;
#else
  vec3 there = (toWorld * vec4(place, 1.)).xyz;
  vec3 m = (toWorld * vec4(normal, 0.)).xyz;
  c = colour;
#endif
  m = normalize(m);
#ifdef TEXTURED
  uv = coordinate * picture.xy + picture.zw;
#endif
#ifdef SHADOW
  inSun = (toSun * vec4(there + m * .04, 1.)).xyz * .5 + .5;
#endif
  vec3 toEye = eye - there;
  float far = length(toEye);
  vec3 sight = toward == vec3(0.) ? toEye / far : toward;  // an orthographic camera sees all from one side
#ifdef LIGHT
  vec3 dark = mix(vec3(.50, .38, .42), vec3(1.), c.a);  // corners turn warm, not grey
  vec3 around = shade + sky * (m.y * .5 + .5) + bounce * max(0., .35 - m.y) * (.4 + .6 * c.a);
  vec3 seen = tint.rgb;
  float clear = 1.;
  vec3 mist = vec3(0.);
#ifdef FOG
  float thick = (1. - exp(-max(0., far - fogRange.x) / fogRange.y)) * fogRange.z;
  clear = 1. - thick;
  mist = fog * thick;
#endif
  seen *= clear;
  shaded = c.rgb * mix(around * dark + Warmth(there, m), vec3(1.06), glow) * seen;
  sunny = c.rgb * (sun - shade) * dark * (1. - glow) * seen;
  facing = dot(m, sunDirection);
#ifdef TEXTURED
  veil = mist;
#else
  shaded += mist;
#endif
#ifdef RIM
  float slope = 1. - clamp(dot(m, sight), 0., 1.);
  vec3 most = sun * tint.rgb * (c.a * (1. - glow) * clear);
#ifdef ROUND
  shine = vec4(most, slope);
#else
  shaded += most * (slope * slope * slope * .05);
  sunny += most * (slope * slope * slope * .13);
#endif
#endif
#endif
#ifdef EDGE
  n = m;
  view = sight;
#endif
#ifdef EFFECT
  c *= tint;
#endif
#ifdef RANGE
  at = there;
#endif
#ifdef SPOT
  aside = place.xz;
#endif
  gl_Position = toClip * vec4(there, 1.);
#ifdef DECAL  // lies on the ground, and wins over it as if it were a hand's breadth nearer
  vec4 nearer = toClip * vec4(there + sight * .08, 1.);
  gl_Position.z = nearer.z / nearer.w * gl_Position.w;
#endif
})";

// Vanishing compares a fixed pattern in 0…1 with `missing`: 0 drops no pixel, 1 drops them all,
// without blending. EDGE wins over SPOT, and SPOT over PLAIN. The two shadow taps add up to 0…2,
// hence the half; from .46 to .5 off the map's middle the shadow fades into full sun. `facing`
// gives no sun at 0, about .8 of it from .24 to .4, .9 at .6 and all from .8. Inputs that a
// variant never reads, such as `veil` without TEXTURED, need no partner in the vertex shader.
inline constexpr char kLit[] = R"(
precision mediump float;
in vec4 c;
#ifdef TEXTURED
in highp vec2 uv;
uniform sampler2D _MainTex;
#endif
#ifdef SHADOW
in highp vec3 inSun;
uniform mediump sampler2DShadow shadows;
#endif
#ifdef VANISHING
flat in float missing;
#endif
#ifdef EDGE
in vec3 n, view;
#endif
in vec3 shaded, sunny, veil;
in vec4 shine;
in float facing;
#ifdef SPOT
in vec2 aside;
uniform highp vec3 shade, sun;
#endif
#ifdef GHOST  // what is read by every pixel is dear to a processor
uniform highp vec4 tint;
#endif
out vec4 o;
void main() {
#ifdef VANISHING
  if (fract(dot(floor(gl_FragCoord.xy), vec2(.7548777, .5698403))) < missing) discard;
#endif
  vec3 paint = vec3(1.);
#ifdef TEXTURED
  vec4 drawn = texture(_MainTex, uv);
  if (drawn.a < .3) discard;
  paint = drawn.rgb;
#endif
#ifdef EDGE
  o = vec4(vec3(abs(dot(normalize(n), view))), 1.);
#elif defined(SPOT)
  o = vec4(mix(vec3(1.), shade / sun, .85 * (1. - smoothstep(.1, 1., length(aside)))), 1.);
#elif defined(PLAIN)
  o = vec4(c.rgb * paint, 1.);
#else
  float s = 1.;
#ifdef SHADOW  // a soft edge: two taps, each smoothed by the sampler
  const highp vec3 e = vec3(.5 / 1024., .5 / 1024., 0.);
  s = texture(shadows, inSun - e) + texture(shadows, inSun + e);
  vec2 border = abs(inSun.xy - .5);
  s = max(s * .5, smoothstep(.46, .5, max(border.x, border.y)));  // nothing is known outside the map
#endif
  s *= smoothstep(0., .24, facing) * (.8 + .2 * smoothstep(.4, .8, facing));  // two tones with a soft border
  vec3 lit = (shaded + sunny * s) * paint;
#ifdef TEXTURED
  lit += veil;
#endif
#ifdef ROUND
  lit += shine.rgb * (shine.w * shine.w * shine.w * (.05 + .13 * s));
#endif
  o = vec4(lit, 1.);
#ifdef GHOST
  o.a = tint.a;
#endif
#endif
})";

// Sparks, trails, rings, decals: a picture, tinted.
inline constexpr char kEffect[] = R"(
precision mediump float;
in vec4 c;
in highp vec2 uv;
uniform sampler2D _MainTex;
#ifdef RANGE
in highp vec3 at;
uniform highp float _RangeMinH, _RangeMaxH, _RangeMinV, _RangeMaxV;
#endif
#ifdef FADE
uniform highp float passed;
#endif
out vec4 o;
void main() {
#ifdef RANGE
  if (_RangeMaxH > _RangeMinH && (at.x < _RangeMinH || at.x > _RangeMaxH)) discard;
  if (_RangeMaxV > _RangeMinV && (at.y < _RangeMinV || at.y > _RangeMaxV)) discard;
#endif
  o = texture(_MainTex, uv) * c;
#ifdef FADE
  o.a *= clamp(1. - passed, 0., 1.);
#endif
})";

// Depth comes from gl_Position without any help from the fragment shader, so an empty main is
// enough, and no colour output is declared.
inline constexpr char kDepth[] = "precision mediump float; void main() {}";

// One triangle over the whole picture.
inline constexpr char kWhole[] = R"(
precision highp float;
out vec2 uv;
void main() {
  uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.;
  gl_Position = vec4(uv * 2. - 1., .99999, 1.);
})";
// kWhole's corners have `uv` (0,0), (2,0) and (0,2), so the visible part runs from 0 to 1. With
// `tilt` .5 the colours blend from the bottom edge to the top; with 0 the lower half is all `low`,
// and the top edge is only halfway to `high`.
inline constexpr char kSky[] = R"(
precision mediump float;
in vec2 uv;
uniform vec3 low, high;
uniform float tilt;
out vec4 o;
void main() { o = vec4(mix(low, high, smoothstep(0., 1., uv.y + tilt - .5)), 1.); })";
// It samples by `uv`, not by pixel, so the picture is stretched when its size differs from the
// target's.
inline constexpr char kCopy[] = R"(
precision mediump float;
in highp vec2 uv;
uniform sampler2D picture;
out vec4 o;
void main() { o = texture(picture, uv); })";
// The light above a threshold; then a blur in one direction.
inline constexpr char kBright[] = R"(
precision mediump float;
in highp vec2 uv;
uniform sampler2D picture;
uniform float threshold, strength;
out vec4 o;
void main() { o = vec4(max(vec3(0.), texture(picture, uv).rgb - threshold) * strength, 1.); })";
// The weights add up to one, .29 + 2 * .22 + 2 * .135, so a pass neither brightens nor darkens;
// change them together. `stride` is a step in texture coordinates, and only its xy is read. A
// round blur takes two passes, one across and one along.
inline constexpr char kBlur[] = R"(
precision mediump float;
in highp vec2 uv;
uniform sampler2D picture;
uniform highp vec4 stride;
out vec4 o;
void main() {
  o = texture(picture, uv) * .29 + (texture(picture, uv + stride.xy) + texture(picture, uv - stride.xy)) * .22 +
      (texture(picture, uv + stride.xy * 2.2) + texture(picture, uv - stride.xy * 2.2)) * .135;
})";
// texelFetch reads the very pixel being drawn, unfiltered, whereas the glow goes by `uv` and may
// be a smaller texture. The glow adds no alpha, so the picture keeps its own.
inline constexpr char kGlowing[] = R"(
precision mediump float;
in highp vec2 uv;
uniform sampler2D picture, glow;
out vec4 o;
void main() {  // the picture is as large as what is drawn
  o = texelFetch(picture, ivec2(gl_FragCoord.xy), 0) + vec4(texture(glow, uv).rgb, 0.);
})";

}  // namespace engine::source

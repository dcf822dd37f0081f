#pragma once

// The look of the game. Options are #defines:
//   PARTS (a figure: every vertex names its part and its ink), TEXTURED, LAMPS, SHADOW, RIM, FOG; EDGE and PLAIN give
//   the slope to the viewer and the bare colours; RANGE, FADE and DECAL are for effects
namespace engine::source {

inline constexpr char kVertex[] = R"(
precision highp float;
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 colour;  // alpha of lit ones: 1 in the open, less in corners
uniform mat4 toClip, toSun;
out vec3 at;
out vec3 n;
out vec4 c;
#ifdef PARTS
layout(location = 3) in uvec2 slot;  // part, ink
uniform vec4 part[180];
uniform vec4 ink[32];
uniform int partsEach, inksEach;  // of several figures that are drawn at once
out float glow;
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
#ifdef LAMPS  // per vertex: it costs four square roots
uniform vec4 lamp[4];
uniform vec3 lampColour;
out vec3 warm;
#endif
void main() {
#ifdef PARTS
  int b = (int(slot.x) + gl_InstanceID * partsEach) * 3;
  vec4 p = vec4(place, 1.), q = vec4(normal, 0.);
  at = vec3(dot(part[b], p), dot(part[b + 1], p), dot(part[b + 2], p));
  n = normalize(vec3(dot(part[b], q), dot(part[b + 1], q), dot(part[b + 2], q)));
  vec4 k = ink[int(slot.y) + gl_InstanceID * inksEach];
  c = vec4(colour.rgb * k.rgb, colour.a);
  glow = k.a;
#else
  at = (toWorld * vec4(place, 1.)).xyz;
  n = (toWorld * vec4(normal, 0.)).xyz;
  c = colour;
#endif
#ifdef TEXTURED
  uv = coordinate * picture.xy + picture.zw;
#endif
#ifdef SHADOW
  inSun = (toSun * vec4(at + normalize(n) * .04, 1.)).xyz * .5 + .5;
#endif
#ifdef LAMPS
  warm = vec3(0.);
  for (int i = 0; i < 4; i++) {
    vec3 d = lamp[i].xyz - at;
    float l = length(d) + 1e-4;
    warm += lampColour * (lamp[i].w * smoothstep(5.5, 0., l) * smoothstep(-.4, .7, dot(d, n) / l));
  }
#endif
  gl_Position = toClip * vec4(at, 1.);
#ifdef DECAL  // lies on the ground, and wins over it
  gl_Position.z -= .0003 * gl_Position.w;
#endif
})";

inline constexpr char kLit[] = R"(
precision mediump float;
in highp vec3 at;
in vec3 n;
in vec4 c;
#ifdef PARTS
in float glow;
#else
const float glow = 0.;
#endif
#ifdef TEXTURED
in highp vec2 uv;
uniform sampler2D _MainTex;
#endif
uniform highp vec3 eye;
uniform vec3 toward, sunDirection, sun, shade, sky, bounce, fog, fogRange;
uniform vec4 tint;   // light and flashes; alpha of see-through ones
uniform float gone;  // 0 there … 1 vanished
#ifdef SHADOW
in highp vec3 inSun;
uniform mediump sampler2DShadow shadows;
#endif
#ifdef LAMPS
in vec3 warm;
#endif
#ifdef YIELDS
uniform highp vec4 watched;  // w: 0 while nothing is
// 1 for what stands tall in a cone from the eye to the watched place, or right before the eye.
float InTheWay() {
  if (watched.w == 0. || at.y < watched.y + .6) return 0.;
  highp vec3 sight = watched.xyz - eye, way = at - eye;
  float along = max(dot(way, sight) / dot(sight, sight), .01), beside = length(way / along - sight);
  float cone = (1. - smoothstep(2.6, 3.2, beside)) * (1. - smoothstep(.84, .88, along));
  return max(cone, 1. - smoothstep(.44, .48, along)) * smoothstep(.6, 1., at.y - watched.y);
}
#else
float InTheWay() { return 0.; }
#endif
out vec4 o;
void main() {
  float melted = max(gone, InTheWay());
  if (melted > 0. && fract(dot(floor(gl_FragCoord.xy), vec2(.7548777, .5698403))) < melted) discard;
  vec3 m = normalize(n), paint = c.rgb;
#ifdef TEXTURED
  vec4 drawn = texture(_MainTex, uv);
  if (drawn.a < .3) discard;
  paint *= drawn.rgb;
#endif
  highp vec3 toEye = eye - at;
  highp float far = length(toEye);
  vec3 view = toward == vec3(0.) ? toEye / far : toward;  // an orthographic camera sees all from one side
#ifdef EDGE
  o = vec4(vec3(abs(dot(m, view))), 1.);
  return;
#endif
#ifdef PLAIN
  o = vec4(paint, 1.);
  return;
#endif
  float s = 1.;
#ifdef SHADOW  // a soft edge: four taps, each smoothed by the sampler
  const highp float e = .9 / 1024.;
  s = texture(shadows, inSun + vec3(-e, -e * .4, 0.)) + texture(shadows, inSun + vec3(e * .4, -e, 0.)) +
      texture(shadows, inSun + vec3(e, e * .4, 0.)) + texture(shadows, inSun + vec3(-e * .4, e, 0.));
  vec2 border = abs(inSun.xy - .5);
  s = max(s * .25, smoothstep(.46, .5, max(border.x, border.y)));  // nothing is known outside the map
#endif
  float k = smoothstep(0., .24, dot(m, sunDirection)) * s;  // two tones with a soft border
  k *= .8 + .2 * smoothstep(.4, .8, dot(m, sunDirection));
  vec3 light = mix(shade, sun, k) + sky * (m.y * .5 + .5) + bounce * max(0., .35 - m.y) * (.4 + .6 * c.a);
  vec3 dark = mix(vec3(.50, .38, .42), vec3(1.), c.a);  // corners turn warm, not grey
  vec3 lit = paint * light * dark;
#ifdef RIM
  float rim = 1. - clamp(dot(m, view), 0., 1.);
  lit += sun * (rim * rim * rim * (.05 + .13 * k) * c.a);
#endif
#ifdef LAMPS
  lit += paint * warm;
#endif
  lit = mix(lit, paint * 1.06, glow) * tint.rgb;
#ifdef FOG
  lit = mix(lit, fog, (1. - exp(-max(0., far - fogRange.x) / fogRange.y)) * fogRange.z);
#endif
  o = vec4(lit, tint.a);
})";

// Sparks, trails, rings, decals: a picture, tinted.
inline constexpr char kEffect[] = R"(
precision mediump float;
in highp vec3 at;
in vec3 n;
in vec4 c;
in highp vec2 uv;
uniform sampler2D _MainTex;
uniform vec4 tint;
#ifdef RANGE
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
  o = texture(_MainTex, uv) * c * tint;
#ifdef FADE
  o.a *= clamp(1. - passed, 0., 1.);
#endif
})";

inline constexpr char kDepth[] = "precision mediump float; void main() {}";

// One triangle over the whole picture.
inline constexpr char kWhole[] = R"(
precision highp float;
out vec2 uv;
void main() {
  uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.;
  gl_Position = vec4(uv * 2. - 1., .99999, 1.);
})";
inline constexpr char kSky[] = R"(
precision mediump float;
in vec2 uv;
uniform vec3 low, high;
uniform float tilt;
out vec4 o;
void main() { o = vec4(mix(low, high, smoothstep(0., 1., uv.y + tilt - .5)), 1.); })";
inline constexpr char kCopy[] = R"(
precision mediump float;
in highp vec2 uv;
uniform sampler2D picture;
out vec4 o;
void main() { o = texture(picture, uv); })";
// Of the light above a threshold; then blurred in one direction.
inline constexpr char kBright[] = R"(
precision mediump float;
in highp vec2 uv;
uniform sampler2D picture;
uniform float threshold;
out vec4 o;
void main() { o = vec4(max(vec3(0.), texture(picture, uv).rgb - threshold), 1.); })";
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
inline constexpr char kGlowOver[] = R"(
precision mediump float;
in highp vec2 uv;
uniform sampler2D picture;
uniform float strength;
out vec4 o;
void main() { o = vec4(texture(picture, uv).rgb * strength, 1.); })";

}  // namespace engine::source

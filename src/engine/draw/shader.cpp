/*
 * Builds the shaders from a table and prepares the card to draw with them. Find gives a shader by
 * name; its Begin picks one of 16 variants, compiles it when first needed, sets the card's state
 * and then the inputs. Inputs of the pass are sent once per variant and pass, those of the
 * material at each call. Lit shaders take their light from a Tint, effects take colours straight
 * from the material.
 */
#include "engine/draw/shader.h"

#include <algorithm>
#include <map>

#include "base/log.h"
#include "engine/draw/draw_pass.h"
#include "engine/draw/material.h"
#include "engine/draw/shader_sources.h"
#include "engine/draw/texture.h"
#include "engine/world/look.h"
#include "engine/world/shadow_map.h"

namespace engine {
namespace {
using gpu::Blend;
using gpu::Cull;
using gpu::Depth;

// One line of the table below, copied into a Shader when All is first called. Options do more than
// add words: a lit shader that has any goes without lamps, shadows, light, rim and fog.
struct Row {
  std::string_view name;
  Shader::Family family;
  Blend blend;
  Depth depth;
  Cull cull;
  int queue;
  std::string_view options;
  bool preview;
};
// Compared with the whole option string, so it must stand alone in a row. It selects the depth
// program and turns off writing colour.
constexpr std::string_view DepthOnly = "DEPTH";
constexpr auto Lit = Shader::Family::Lit, Effect = Shader::Family::Effect;
// The queue sets the order: "Spot" at 2400 follows the solid ones at 2000, yet stays below 2500,
// where sorting by distance begins.
constexpr Row kShaders[] = {
    {"VekCharacterShader", Lit, Blend::None, Depth::Write, Cull::Back, 2000, "", false},
    {"VekCharacterShader_Preview", Lit, Blend::None, Depth::Write, Cull::Back, 2000, "", true},
    {"VekCharacterShader_alpha", Lit, Blend::Alpha, Depth::Write, Cull::Back, 3000, "", false},
    {"VekCharacterWithGradient", Lit, Blend::None, Depth::Write, Cull::Back, 2000, "", false},
    {"VekHeadTopShader", Lit, Blend::None, Depth::Write, Cull::Back, 2000, "", false},
    {"Adaptation/VekHeadTopShader_Default", Lit, Blend::None, Depth::Write, Cull::Back, 2000, "", false},
    {"Adaptation/VekHeadPreview_Default", Lit, Blend::None, Depth::Write, Cull::Back, 2000, "", true},
    {"Scenery", Lit, Blend::None, Depth::Write, Cull::Back, 2000, "", false},
    {"Depth", Lit, Blend::None, Depth::Write, Cull::Back, 2000, DepthOnly, false},
    {"Spot", Lit, Blend::Multiply, Depth::Test, Cull::None, 2400, "SPOT DECAL", false},
    {"Flat", Lit, Blend::None, Depth::Overwrite, Cull::Back, 2000, DepthOnly, false},
    {"VekEffect/3D/Additive(3D)", Effect, Blend::Add, Depth::Test, Cull::None, 3000, "", false},
    {"VekEffect/3D/Additive(3D)Clip", Effect, Blend::Add, Depth::Test, Cull::None, 3000, "RANGE", false},
    {"VekEffect/3D/Additive(3D)_alpha", Effect, Blend::Add, Depth::Test, Cull::None, 3000, "", false},
    {"VekEffect/3D/Additive(3D)AlphaClip", Effect, Blend::Add, Depth::Test, Cull::None, 3000, "RANGE", false},
    {"VekEffect/3D/Additive(UIhou)", Effect, Blend::Add, Depth::Test, Cull::None, 2900, "", false},
    {"VekEffect/3D/Alpha Blended(3D)", Effect, Blend::Alpha, Depth::Test, Cull::None, 3000, "", false},
    {"VekEffect/3D/Alpha Blended(3D)_alpha", Effect, Blend::Alpha, Depth::Test, Cull::None, 3000, "", false},
    {"VekEffect/2D/Additive Tint(2D)", Effect, Blend::Add, Depth::Test, Cull::None, 3000, "", false},
    {"VekEffect/2D/Alpha Blended Tint(2D)", Effect, Blend::Alpha, Depth::Test, Cull::None, 3000, "", false},
    {"VekEffect/2D/Additive Tint(2D) Front", Effect, Blend::Add, Depth::None, Cull::None, 3100, "", false},
    {"VekEffect/2D/Alpha Blended Tint(2D) Front", Effect, Blend::Alpha, Depth::None, Cull::None, 3100, "", false},
    {"Picture", Effect, Blend::Alpha, Depth::Test, Cull::None, 3000, "", false},    // of the user interface …
    {"RoundMask", Effect, Blend::Alpha, Depth::Test, Cull::None, 3000, "", false},  // … cut out as a circle
    {"cameraEffect/screenspacedecal", Effect, Blend::Alpha, Depth::Test, Cull::None, 2900, "DECAL", false},
    {"cameraEffect/screenspacedecalfade", Effect, Blend::Alpha, Depth::Test, Cull::None, 2900, "DECAL FADE", false},
    {"renderlightmap", Lit, Blend::None, Depth::Write, Cull::None, 2000, "PLAIN", false},
    {"cameraEffect/GetIMGforEdgeFilter", Lit, Blend::None, Depth::Write, Cull::None, 2000, "EDGE", false},
};

// Built once and kept until the program ends. A map's entries don't move, so references from Find
// stay valid; std::less<> lets it be searched by string_view without making a string.
auto& All() {
  static auto* all = [] {
    auto* shaders = new std::map<std::string, Shader, std::less<>>;
    for (auto& row : kShaders) {
      Shader& s = (*shaders)[std::string(row.name)];
      s.name = row.name;
      s.family = row.family;
      s.state = {.blend = row.blend, .depth = row.depth, .cull = row.cull, .colour = row.options != DepthOnly};
      s.queue = row.queue;
      s.options = row.options;
      s.preview = row.preview;
    }
    return shaders;
  }();
  return *all;
}

// The four lamps nearest to the middle of the view.
void SetLamps(const gpu::Program& program, const DrawPass& pass) {
  // A copy, since sorting must not reorder the look's own lamps.
  auto lamps = pass.look->lamps;
  // Distance is measured from a point 12 units ahead of the eye, so lamps in view win over those
  // behind it.
  Vector3 middle = pass.eye + pass.forward * 12;
  auto far = [&](const Vector4& l) { return Distance({l.x, l.y, l.z}, middle); };
  std::sort(lamps.begin(), lamps.end(), [&](auto& a, auto& b) { return far(a) < far(b); });
  // The program takes exactly four: more are cut off, fewer are filled up with default vectors.
  lamps.resize(4);
  program.Set("lamp", std::span<const Vector4>(lamps));
  program.Set("lampColour", pass.look->lampColour);
}

Vector3 Rgb(const Color& c) { return {c.r, c.g, c.b}; }

// The inputs that are the same for everything drawn in one pass.
void SetPass(const gpu::Program& program, const DrawPass& pass, const Look& look, bool lamps) {
  program.Set("toClip", pass.toClip);
  program.Set("toSun", pass.toSun);
  program.Set("eye", pass.eye);
  // In a parallel view every point is seen from the same direction; otherwise this is the zero
  // vector.
  program.Set("toward", pass.parallel ? -pass.forward : Vector3());
  program.Set("sunDirection", look.toSun);
  program.Set("sun", look.sun);
  program.Set("shade", look.shade);
  program.Set("sky", look.sky);
  program.Set("bounce", look.bounce);
  program.Set("fog", Rgb(look.fog));
  program.Set("fogRange", Vector3(look.fogStart, look.fogLength, look.fogMost));
  program.Set("shadows", kShadowUnit);
  // The same unit that Begin binds the material's texture to.
  program.Set("_MainTex", 0);
  if (lamps) SetLamps(program, pass);
}

}  // namespace

Tint Tint::Of(const Material& m) {
  static const InputName cutoff("_Cutoff"), lighting("_lighting"), alpha("_alpha"), hitGlow("_hitglow"),
      hitColour("_hitcolor");
  float light = m.Has(lighting) ? m.Float(lighting) : 1;
  Tint tint{{light, light, light, 1}};
  // A shader that doesn't blend keeps alpha 1, whatever the material says.
  if (m.UsedShader().state.blend != Blend::None && m.Has(alpha)) tint.light.a = m.Float(alpha);
  if (float flash = m.Float(hitGlow); flash > 1) {  // 1 normal, 3 hit
    const Color hit = m.Has(hitColour) ? m.Colour(hitColour) : Color();
    const float more = 1 + (flash - 1) * 0.2f;
    // Lifts each ink from 0…1 to 0.5…1 before brightening it. At a flash of 3, `more` is 1.4, so a
    // pure red hit multiplies red by 1.4 and the others by 0.7.
    const auto half = [&](float ink) { return (1 + ink) / 2 * more; };  // the figure stays recognisable
    tint.light = tint.light * Color{half(hit.r), half(hit.g), half(hit.b), 1};
  }
  // Cutoffs up to 0.5 hide nothing: 0.5 gives 0, 0.8 gives 0.3, and 1.5 or more gives 1.
  if (m.Has(cutoff)) tint.gone = std::clamp(m.Float(cutoff) - 0.5f, 0.0f, 1.0f);
  return tint;
}

const Shader& Shader::Find(std::string_view wanted) {
  auto it = All().find(wanted);
  if (it != All().end()) return it->second;
  base::LogOnce(base::LogLevel::Warning, "there is no shader \"" + std::string(wanted) + "\"");
  // Used without a check, so this name must stay in the table.
  return All().find("VekCharacterShader")->second;
}
bool Shader::Exists(std::string_view wanted) { return All().contains(wanted); }

// Searches the program texts for the name once per input and remembers the answer; an empty
// optional means not asked yet. A name that is part of a longer one counts as found, so the answer
// may be yes too often, but not no for a name that the text contains.
bool Shader::Reads(InputName input) const {
  const auto number = static_cast<std::size_t>(input.Number());
  if (number >= m_reads.size()) m_reads.resize(number + 1);
  const auto names = [&](std::string_view program) { return program.find(input.Text()) != program.npos; };
  if (!m_reads[number])
    m_reads[number] = names(source::kVertex) || names(family == Family::Lit ? source::kLit : source::kEffect);
  return *m_reads[number];
}

const gpu::Program& Shader::Begin(const DrawPass& pass, Vertices vertices, const Material& material) const {
  // Effects get the default Tint, whose `gone` is 0, and so don't use a vanishing variant here.
  return Begin(pass, vertices, material, family == Family::Lit ? Tint::Of(material) : Tint());
}
const gpu::Program& Shader::Begin(const DrawPass& pass, Vertices vertices, const Material& material,
                                  const Tint& tint) const {
  const Look& look = preview ? Look::Stage() : *pass.look;
  // `plain` is true when there are options, not when there are none.
  bool plain = !options.empty(), lit = family == Family::Lit;
  bool lamps = lit && !plain && !look.lamps.empty(), shadows = lit && !plain && pass.shadowMap && !preview;
  const bool vanishing = tint.gone > 0;  // its own variant: leaving out pixels keeps the card from skipping hidden ones
  // Each condition is one bit: a mesh with shadows but no lamps, not vanishing, is 8 + 2 = 10, and
  // all four give 15, the last of the array. A new condition that changes the words needs a bit
  // here and a larger array, or draws would share the wrong program.
  auto& variant = m_variants[(vertices == Vertices::Mesh) * 8u + lamps * 4u + shadows * 2u + vanishing];
  auto& settings = Quality::Settings();
  if (!variant.program) {
    // Each word added brings its own space in front, so the options may be empty or hold several
    // words.
    std::string words = options;
    if (!lit) words += " EFFECT";
    if (vertices == Vertices::Figure) words += " PARTS";
    else words += " TEXTURED";
    if (vanishing) words += " VANISHING";
    if (lamps) words += " LAMPS";
    if (shadows) words += " SHADOW";
    if (lit && !plain) {
      words += " LIGHT";
      if (state.blend != Blend::None) words += " GHOST";
      if (settings.rim) words += name == "Scenery" ? " RIM" : " RIM ROUND";  // houses and rocks have flat sides
      if (settings.fog && !preview) words += " FOG";
    }
    // Depth comes first because those shaders are of the Lit family, too.
    auto pixel = options == DepthOnly ? source::kDepth : lit ? source::kLit : source::kEffect;
    variant.program = std::make_unique<gpu::Program>(name, source::kVertex, pixel, words);
  }
  auto& program = *variant.program;
  program.Use();
  // A copy, as the shader's own state serves other passes. Only Write is weakened; Overwrite
  // stays.
  gpu::State used = state;
  if (pass.flat && used.depth == Depth::Write) used.depth = Depth::Test;  // widgets above must not be hidden
  gpu::Use(used);
  // A program keeps its inputs between draws, so those of the pass are sent only when its number
  // is new to this variant. Numbers must differ between passes and not be -1, the value of a fresh
  // variant.
  if (variant.pass != pass.number) {
    variant.pass = pass.number;
    SetPass(program, pass, look, lamps);
  }
  if (lit) {
    program.Set("tint", tint.light);
    program.Set("gone", tint.gone);
    // Figures are done here: their vertices carry inks, and no texture is bound for them.
    if (vertices == Vertices::Figure) return program;
  }
  int unit = 0;
  if (!lit) {
    // Half grey is neutral, as everything is doubled below: 0.5 becomes 1. Colours may go beyond 1
    // to glow, 0.8 giving 1.6, while alpha is capped at 1 before `_alpha` scales it.
    Color colour = material.Has("_TintColor") ? material.Colour("_TintColor") : Color{0.5f, 0.5f, 0.5f, 0.5f};
    float alpha = material.Has("_alpha") ? material.Float("_alpha") : 1;
    program.Set("tint", Color{colour.r * 2, colour.g * 2, colour.b * 2, std::min(1.0f, colour.a * 2) * alpha});
    for (const char* limit : {"_RangeMinH", "_RangeMaxH", "_RangeMinV", "_RangeMaxV"})
      program.Set(limit, material.Float(limit));
    // Time since the material's "ts": drawn at 12.5 with "ts" 10, it is 2.5.
    program.Set("passed", material.Has("ts") ? static_cast<float>(pass.time - material.Float("ts")) : 0.0f);
  }
  // White stands in for a missing texture, so that none left over from an earlier draw is read.
  auto texture = material.MainTexture();
  (texture ? *texture : *Texture::White()).Bind(unit);
  // Scale in x and y, offset in z and w.
  program.Set("picture", Vector4{material.textureScale.x, material.textureScale.y, material.textureOffset.x,
                                 material.textureOffset.y});
  return program;
}

}  // namespace engine

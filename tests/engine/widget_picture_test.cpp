// Every widget in all its states, drawn into a picture: look at it after changes. The test itself checks colours at a
// few points.
#include "engine/core/object.h"
#include "engine/draw/camera.h"
#include "engine/draw/material.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/platform/window.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"
#include "engine/world/figure.h"
#include "picture_file.h"

namespace {
// Opens an off-screen window with a UI root, a camera and a panel as the page. A test puts widgets
// on the page, calls Save to draw and keep the picture, and then reads colours from it with At.
// Places are in a layout of 1280 by 720 whatever the window's size, so in a larger window they
// must be scaled before they are given to At.
class Sheet {
 public:
  Ptr<Object> root, page;
  explicit Sheet(int width = 1280, int height = 720) {
    Resource::AddShippedContent();
    open = Window::Open({.width = width, .height = height, .offScreen = true});
    root = Object::Make("UI Root");
    root->Add<UiRoot>();
    auto camera = Object::Make("Camera", root)->Add<Camera>();
    // The camera lies in the plane of the widgets, so the near plane has to be behind it for them
    // to be seen.
    camera->orthographic = true;
    camera->size = 1;
    camera->near = -10;
    camera->far = 10;
    // The tests compare with this colour to tell that nothing was drawn at a point, so it must
    // change together with them.
    camera->background = Color::Hex(0x2A1C15);
    camera->object->Add<EventCamera>();
    page = Object::Make("page", root);
    page->Add<DrawPanel>();
  }
  // Whether the window could be opened. A test asks this first and skips if not, since without a
  // window there is no picture to check.
  bool open;

  // Places count from the top left.
  template <class T>
  Ptr<T> Add(float x, float y, Ptr<Object> parent = nullptr) {
    auto o = Object::Make("w", parent ? parent : page);
    // The page's origin is its middle and y goes up there: (20, 20) becomes (-620, 340). A parent
    // other than the page must have its own origin in the same place, or the widget is shifted.
    o->SetLocalPosition({x - 640, 360 - y});
    auto w = o->Add<T>();
    w->SetPivot(Pivot::TopLeft);
    // Each widget gets a greater depth than the one before, so within a panel later ones lie in
    // front.
    w->SetDepth(++m_depth);
    return w;
  }
  // With width 0 the sprite takes the size of its picture, and the height given is ignored.
  Ptr<Sprite> Put(float x, float y, std::string_view name, int width = 0, int height = 0) {
    auto s = Add<Sprite>(x, y);
    s->SetSpriteName(name);
    if (width) s->SetSize(width, height);
    else s->SizeToPicture();
    return s;
  }
  Ptr<Label> Text(float x, float y, std::string_view text, int size = 20, std::uint32_t colour = 0xFFEFDC) {
    auto l = Add<Label>(x, y);
    l->SetFontSize(size);
    l->SetText(text);
    l->SetColour(Color::Hex(colour));
    return l;
  }
  void Save(const std::string& name) {
    for (int i = 0; i < 3; ++i) Window::Frame(1.0 / 30);
    m_picture = SavePicture(name);
  }
  // Needs Save first, which sets the picture. Rows are stored from the bottom up, so y is turned
  // round: in a picture 720 high, y 5 reads row 714.
  Color At(int x, int y) const { return m_picture->Pixel(x, m_picture->Height() - 1 - y); }

 private:
  int m_depth = 0;
  Shared<Texture> m_picture;
};

// Adds up the differences of red, green and blue; alpha is ignored. The limit of 0.06 is about 15
// steps of 255 for the three together.
bool Near(const Color& a, const Color& b) {
  return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) < 0.06f;
}
}  // namespace

TEST(Pictures, Widgets) {
  Sheet sheet;
  if (!sheet.open) GTEST_SKIP() << "nothing can be drawn here";

  // Sliced, simple and tiled sprites.
  sheet.Put(20, 20, "btn_gold", 224, 64);
  sheet.Put(260, 20, "btn_dark", 180, 64);
  sheet.Put(460, 20, "btn_off", 120, 64);
  sheet.Put(600, 20, "parchment", 300, 120);
  auto hollow = sheet.Put(920, 20, "parchment", 160, 120);
  hollow->SetCentre(false);
  auto tiled = sheet.Put(1100, 20, "stitch", 170, 10);
  tiled->SetKind(SpriteKind::Tiled);
  // As high as its picture, so the pattern repeats only sideways; 10 if the sprite wasn't found.
  tiled->SetHeight(tiled->Picture() ? tiled->Picture()->height : 10);
  auto leather = sheet.Put(1100, 50, "leather", 170, 90);
  leather->SetKind(SpriteKind::Tiled);
  // An unknown name must still draw something, while "none" must leave the background. The checks
  // at the end read a point in the middle of each.
  sheet.Put(20, 100, "no_such_sprite", 60, 40);
  sheet.Put(90, 100, "none", 60, 40);
  auto tinted = sheet.Put(160, 96, "coin");
  tinted->SetColour({1, 0.5f, 0.5f, 0.5f});
  auto items = Resource::Load<Atlas>("UI/Icon_Atlas/Item");
  for (auto flip : {Flip::None, Flip::Horizontally, Flip::Both}) {
    auto s = sheet.Add<Sprite>(230 + 70 * static_cast<float>(flip), 96);
    s->SetSprite(items, "item_sword");
    s->SetSize(62, 62);
    s->SetFlip(flip);
  }

  // Filled ones, at a third.
  for (int fill = 0; fill < 5; ++fill) {
    for (int inverted = 0; inverted < 2; ++inverted) {
      // The two of a pair are 84 apart and the pairs 180: fill 2 inverted stands at 20 + 360 + 84
      // = 464.
      auto s = sheet.Put(20 + static_cast<float>(fill * 180 + inverted * 84), 170, "disc", 80, 80);
      s->SetKind(SpriteKind::Filled);
      s->SetFillDirection(static_cast<Fill>(fill));
      s->SetFillInverted(inverted);
      s->SetFillAmount(0.35f);
    }
  }

  // Texts.
  float y = 262;
  for (int size : {18, 20, 22, 24, 26, 30, 36}) {
    sheet.Text(20, y, size < 36 ? "星辉长剑 单手剑·30级 战力 12,860 Attack 1.20" : "星辉长剑 单手剑·30级 12,860", size);
    // The sizes add up to 176, so the column ends near 262 + 246 = 508, above the chat line at
    // 550.
    y += static_cast<float>(size) * 1.4f;
  }
  auto outlined = sheet.Text(640, 270, "活动 商店 12", 18);
  outlined->SetEffect(TextEffect::Outline);
  outlined->SetEffectColour(Color::Hex(0x1A100B));
  outlined->SetEffectDistance(1.4f);
  // The parchment is added after this text and would cover it by the usual depth.
  outlined->SetDepth(1000);
  sheet.Put(630, 262, "parchment", 140, 40);
  auto title = sheet.Text(800, 262, "购买背包", 30, 0xFFC770);
  title->SetSpacing(4);
  title->SetEffect(TextEffect::Shadow);
  title->SetEffectDistance(2);
  title->SetEffectColour(Color::Hex(0x1A100B));
  sheet.Text(970, 268, "获得 [FFAA33]青铜[6699FF]罗[-]盘[-] × [b]1[/b] [x]", 22);
  auto wrapped =
      sheet.Text(640, 320, "铸剑人把一颗落星敲进了剑脊。夜晚攻击提高 8%，这是一段会换行的长文字。", 20, 0xC1B5A6);
  wrapped->SetFit(TextFit::Wrap);
  wrapped->SetWidth(240);
  wrapped->SetLineHeight(30);
  int place = 0;
  for (auto align : {TextAlign::Left, TextAlign::Centre, TextAlign::Right}) {
    auto l = sheet.Text(900, 320 + static_cast<float>(place++ * 60), "左中右\n对齐的文字", 18);
    l->SetFit(TextFit::Wrap);
    l->SetWidth(160);
    l->SetAlign(align);
  }
  auto italic = sheet.Text(1090, 320, "斜体 Italic", 22);
  italic->SetFontStyle(FontStyle::Italic);
  auto bold = sheet.Text(1090, 350, "粗体 Bold 12", 22);
  bold->SetFontStyle(FontStyle::Bold);
  auto turned = sheet.Text(1100, 480, "转动的字", 24);
  turned->object->SetLocalEuler({0, 0, 20});
  auto small = sheet.Text(1090, 390, "缩小到 0.8 的字", 24);
  small->object->SetLocalScale(0.8f);

  // A texture of its own, whole and round, and a clipped panel inside another.
  std::vector<std::uint8_t> pixels;
  // Red grows along a row and green from row to row, 0 to 252 in steps of 4; blue is 128 and alpha
  // full.
  for (int i = 0; i < 64 * 64; ++i)
    for (int part : {i % 64 * 4, i / 64 * 4, 128, 255}) pixels.push_back(static_cast<std::uint8_t>(part));
  auto picture = sheet.Add<Picture>(640, 480);
  picture->SetTexture(Texture::Make(64, 64, pixels));
  picture->SetSize(96, 96);
  auto round = sheet.Add<Picture>(750, 480);
  round->SetTexture(picture->Texture());
  round->SetMaterial(Resource::Load<Material>("RoundMask/RoundMask"));
  round->SetSize(96, 96);
  auto clip = Object::Make("clip", sheet.page)->Add<DrawPanel>();
  clip->SetDepth(5);
  clip->SetClipping(true);
  // Middle and size: x 1000 to 1200 and y 560 to 640 on the sheet stay visible. The slots reach
  // from 980 to 1310 and down to 700, so they are cut at the left, the right and the bottom.
  clip->SetClip({1100 - 640, 360 - 600, 200, 80});
  clip->SetAlpha(0.8f);
  for (int i = 0; i < 6; ++i) {
    // The clip panel stays at the page's origin, so the places count as they do on the page.
    auto row = sheet.Add<Sprite>(980 + static_cast<float>(i * 50), 560 + static_cast<float>(i * 12), clip->object);
    row->SetSpriteName("slot");
    row->SetSize(80, 80);
  }
  auto chat = sheet.Text(20, 550, "小麦：有人一起去矿洞吗？/笑/哭 /爱心好", 22);
  chat->SetFont(Resource::Load<Font>("UI/Emoticon/Atlas/emotion_font"));
  float down = 580;
  for (auto* name : {"gauge", "slider", "toast", "tooltip", "tab_on", "row_on"}) {
    // "down" only serves as a counter here: 68 more moves the next sprite 68 * 2.6 = 176.8 to the
    // right, all in one row.
    auto s = sheet.Put(20 + (down - 580) * 2.6f, 620, name, 150, 56);
    if (s->Picture()) s->SetSize(std::max(150, s->Picture()->width), s->Picture()->height);
    down += 68;
  }
  sheet.Save("widgets");

  EXPECT_TRUE(Near(sheet.At(5, 5), Color::Hex(0x2A1C15)));
  EXPECT_TRUE(Near(sheet.At(120, 120), Color::Hex(0x2A1C15)));  // the sprite named "none"
  EXPECT_FALSE(Near(sheet.At(50, 120), Color::Hex(0x2A1C15)));  // the unknown one
  // The middle of the picture is texel 32 both ways, where red and green are 32 * 4 = 128 like
  // blue, hence an even grey.
  EXPECT_TRUE(Near(sheet.At(640 + 48, 480 + 48), Color(0.5f, 0.5f, 0.5f)));
  // Two pixels in from the corner of the round picture: about 65 from its middle, while the
  // circle's radius is 48.
  EXPECT_TRUE(Near(sheet.At(752, 482), Color::Hex(0x2A1C15)));   // outside of the circle
  EXPECT_TRUE(Near(sheet.At(1100, 555), Color::Hex(0x2A1C15)));  // above the clipped part
}

TEST(Pictures, ASmallButtonsMiddleIsAsSharpAsItsCorners) {
  Sheet sheet;
  if (!sheet.open) GTEST_SKIP() << "nothing can be drawn here";
  sheet.Put(20, 20, "btn_gold", 72, 60);
  sheet.Save("small_button");
  // The button covers x 20 to 92 and y 20 to 80. Its middle column is compared with one 8 pixels
  // to the left, from 2 pixels above the button to 2 below, so a blurred upper or lower edge in
  // the middle shows up.
  for (int y = 18; y < 82; ++y) EXPECT_TRUE(Near(sheet.At(56, y), sheet.At(48, y))) << y;
}

TEST(Pictures, ColoursAreDarkenedWithinDarkText) {
  Sheet sheet;
  if (!sheet.open) GTEST_SKIP() << "nothing can be drawn here";
  sheet.Text(0, 0, "[57A957]■[-]", 200);
  // The same green as before, but within a label whose own colour is dark: here it must come out
  // darker, while in the light label above it stays unchanged.
  sheet.Text(400, 0, "[57A957]■[-]", 200, 0x4D382D);
  sheet.Text(800, 0, "[782E2A]■[-]", 200, 0x4D382D);
  sheet.Save("inks");
  EXPECT_TRUE(Near(sheet.At(80, 130), Color::Hex(0x57A957)));
  const Color ink = sheet.At(480, 130);
  EXPECT_LT(ink.g, 0.45f);
  // Stricter than the colour written in the tag, whose green is only 169 / 87 = 1.94 times the
  // rest: darkening must not turn it grey.
  EXPECT_GT(ink.g, 2 * std::max(ink.r, ink.b)) << "it is still green";
  EXPECT_TRUE(Near(sheet.At(880, 130), Color::Hex(0x782E2A))) << "an ink stays as it is";
}

// z decides what is in front of a model; at the same z the depth of the panels does.
TEST(Pictures, ModelsAmongWidgets) {
  Sheet sheet(1920, 1080);
  if (!sheet.open) GTEST_SKIP() << "nothing can be drawn here";
  sheet.Put(40, 40, "parchment", 1200, 640);
  auto figure = Figure::Dress("hero_1", sheet.page);
  ASSERT_TRUE(figure);
  figure->object->SetLocal({0, -250, 0}, Quaternion::Euler(0, 160, 0), {280, 280, 280});
  figure->object->SetLayer(0, Reach::Tree);
  // Adds a bar across the figure in a panel of its own, so that z and panel depth can be set for
  // each bar.
  auto bar = [&](float y, float z, int panelDepth, std::string_view text) {
    auto panel = Object::Make("bar", sheet.page)->Add<DrawPanel>();
    panel->SetDepth(panelDepth);
    auto s = sheet.Add<Sprite>(340, y, panel->object);
    s->SetSpriteName("btn_dark");
    s->SetSize(600, 50);
    auto label = sheet.Add<Label>(360, y + 12, panel->object);
    label->SetText(text);
    // Only z changes, so the sprite and the label keep their places on the sheet while they move
    // with the panel.
    panel->object->SetLocalPosition({0, 0, z});
  };
  bar(150, 100, 9, "behind: z 100, panel 9");
  bar(250, 0, 9, "in front: z 0, panel 9");
  bar(350, 0, -1, "behind: z 0, panel -1");
  bar(450, -400, 9, "in front: z -400, panel 9");
  sheet.Text(60, 60, "星辉长剑 单手剑·30级 战力 12,860 Attack 1.20", 18, 0x4D382D);
  sheet.Text(60, 90, "星辉长剑 单手剑·30级 战力 12,860 Attack 1.20", 22, 0x4D382D);
  sheet.Save("models_among_widgets");
  // The window is 1.5 times the layout: the middle, 640, is pixel 960, and y 275 becomes 412.
  auto middle = [&](int y) { return sheet.At(960, y * 3 / 2); };
  // Pixel 1300 is about 867 in the layout, still on the bar (340 to 940) but beside the figure.
  // Equal colours mean that the bar covers the figure; different ones, in the loop below, that the
  // figure covers the bar.
  for (int y : {275, 475}) EXPECT_TRUE(Near(middle(y), sheet.At(1300, y * 3 / 2))) << y;
  for (int y : {175, 375}) EXPECT_FALSE(Near(middle(y), sheet.At(1300, y * 3 / 2))) << y;
}

// Pictures that are empty in the middle are drawn as a rim; nobody may see the difference.
TEST(Pictures, ARimOmitsOnlyTheEmptyMiddle) {
  Sheet sheet;
  if (!sheet.open) GTEST_SKIP() << "nothing can be drawn here";
  auto picture = sheet.Add<Picture>(0, 0);
  picture->SetSize(1280, 720);
  for (auto [name, hollow] : {std::pair{"Effect/Picture/danger", 0.78f}, {"Effect/opa/rim", 0.83f}}) {
    picture->SetTexture(Resource::Load<Texture>(name));
    std::vector<std::uint8_t> seen[2];
    // Draws the same picture twice, first whole with hollow 0 and then as a rim, and keeps the
    // pixels of both.
    for (int i : {0, 1}) {
      picture->SetHollow(i ? hollow : 0);
      for (int frame = 0; frame < 3; ++frame) Window::Frame(1.0 / 30);
      seen[i] = Window::Picture()->Pixels();
    }
    int most = 0;
    // Compares byte by byte and keeps the largest difference. The bytes become int before the
    // subtraction, so it can go below zero without wrapping round. A step of 1 is allowed for
    // rounding.
    for (std::size_t i = 0; i < seen[0].size(); ++i) most = std::max(most, std::abs(seen[0][i] - seen[1][i]));
    EXPECT_LE(most, 1) << name;
    EXPECT_GT(seen[1][0], 0x2A) << name;  // it is there at all: a corner is not the background
  }
}

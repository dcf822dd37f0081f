/*
 * Shows the player's own titles, the details of one with a button to wear it or take it off, and a
 * list of all visible titles with a preview. A tap on an owned title hands it to
 * Panel_TitleDetail, which keeps just its id for PLAYER::WearOrTakeOffTitle. In the full list, the
 * See button hands its row to Panel_TitleHelp, which builds the preview. Rows and detail box share
 * ShowTitle for name and emblem.
 */
#include "features/character/panel_title.h"

#include "base/format.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/draw/texture.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/list.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_Title)
COMPONENT(ListItem_Title)
COMPONENT(Panel_TitleDetail)
COMPONENT(Panel_TitleHelp)
COMPONENT(ListItem_TitleHelp)

namespace {
// A missing table gives an empty list, and rows whose Visible isn't 1 are left out. Both the full
// list and the total in SetTitleNum come from here.
List<Row> ListedTitles() {
  List<Row> titles;
  if (auto table = DataListManager::inst.GetDataList("Title"))
    for (Row title : *table)
      if (title.GetInt("Visible") == 1) titles.push_back(title);
  return titles;
}
void WriteTitle(Ptr<Label> label, const Row& title) {
  label->SetText(title.Name());
  const Color own = TitleOutline(title), light{own.r + 0.25f, own.g + 0.25f, std::min(own.b + 0.25f, 1.0f)};
  // Only a title without a picture and with an outline other than black gets a colour of its own,
  // the outline lightened by 0.25 a channel: (0.2, 0.4, 0.5) becomes (0.45, 0.65, 0.75). The
  // others are white.
  label->SetColour(title.Get("NameTexture").empty() && own != COLOR::BlackColor ? light : COLOR::WhiteColor);
}

// On a row or a box: the title's name beside its emblem.
void ShowTitle(Ptr<Object> parts, const Row& title) {
  // The object passed in must have children named Label_Name and Emblem.
  WriteTitle(parts->Find("Label_Name")->Get<Label>(), title);
  parts->Find("Emblem")->Get<Sprite>()->SetSpriteName(title.Get("Emblem"));
}
}  // namespace

// --- the player's titles

void Panel_Title::Created() { Clicks({{"TitleHelp", &Panel_Title::OnHelpClick}}); }
void Panel_Title::OnHelpClick() { UI::SetVisiblePanel<Panel_TitleHelp>(true); }
void Panel_Title::OnInvalidate() {
  List<Title> titles;
  // Copied into a list because the rows are filled by index.
  for (auto& [id, title] : PLAYER::titleDic) titles.push_back(title);
  FillList<ListItem_Title>(Child("TitleSV/grid"), titles.Count(), [&](auto& row, int i) { row.Init(titles[i]); });
  Child<ScrollView>("TitleSV")->Reset();  // the worn one is the first
  SetTitleNum();
}
void Panel_Title::SetTitleNum() {
  // The first number is what the player has, the second how many titles are listed in all.
  Child<Label>("Label_Title")
      ->SetText(Format(TEXT::LABEL("TitleNum"), PLAYER::titleDic.Count(), ListedTitles().Count()));
}

void ListItem_Title::Init(const Title& shown) {
  // Kept for Clicked, which passes it on to the detail box.
  title = shown;
  ShowTitle(object, title.data);
  Child<Label>("Label_Detail")->SetText(title.data.Get("Detail"));
  Child<Sprite>("Sprite_Highlight")->SetAlpha(title.IsWorn() ? 1 : 0);
}
void ListItem_Title::Clicked() {
  auto detail = UI::GetPanel<Panel_TitleDetail>();
  detail->Init(title);
  detail->SetVisible(true);
}

void Panel_TitleDetail::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Btn", &Panel_TitleDetail::OnBtnClick}, {"Mask", &Panel_TitleDetail::OnButtonClose}});
}
void Panel_TitleDetail::Init(const Title& title) {
  m_titleID = title.id;
  ShowTitle(object, title.data);
  Child<Label>("Label_Detail1")->SetText(title.data.Get("Detail"));
  Child<Label>("Label_Detail2")->SetText(title.data.Get("Description"));
  // The wording is settled here, from whether the title is worn at this moment; the button itself
  // sends the same call in both cases.
  Child<Label>("Sprite_Btn/Label_BtnText")->SetText(TEXT::LABEL(title.IsWorn() ? "TitleTakeOff" : "TitleWear"));
}
void Panel_TitleDetail::OnBtnClick() {
  // The box stays open when the call returns false.
  if (PLAYER::WearOrTakeOffTitle(m_titleID)) SetVisible(false);
}

// --- all titles

void Panel_TitleHelp::OnAwake() {
  UI::AddPanel(this);
  mTitleEff = Child("TitleEff");
  mTitleTexture = Child<Picture>("TitleEff/Title/Texture_Title");
  Clicks({{"Close", &Panel_TitleHelp::OnButtonClose}, {"TitleMask", &Panel_TitleHelp::OnMaskClick}});
}
void Panel_TitleHelp::OnOpen() {
  LoadTitle();
  // Hides a preview that was left open the last time.
  OnMaskClick();
}
void Panel_TitleHelp::LoadTitle() {
  auto titles = ListedTitles();
  FillList<ListItem_TitleHelp>(Child("ScrollView/grid"), titles.Count(),
                               [&](auto& row, int i) { row.Init(titles[i]); });
}
void Panel_TitleHelp::SeeTitle(const Row& title) {
  std::string picture = title.GetString("NameTexture");
  auto label = Child<Label>("TitleEff/Title/Label_TitleLabel");
  // A title with a picture is drawn by its texture, so the text is emptied rather than shown with
  // it.
  label->SetText(picture.empty() ? title.Name() : "");
  label->SetEffectColour(TitleOutline(title));

  auto texture = picture.empty() ? nullptr : Resource::Load<Texture>("UI/Texture/Title/" + picture);
  // Set even when null, which removes the picture of the title seen before.
  mTitleTexture->SetTexture(texture);
  // The widget takes the texture's own size, so that pictures of different shapes aren't
  // stretched.
  if (texture) mTitleTexture->SetSize(texture->Width(), texture->Height());

  // Done for titles without a picture, too, or the sparkle of the one seen before would stay.
  engine::Destroy(titleEff);
  if (!picture.empty())
    titleEff = OBJ::CreateObject("Effect/New_Effect/effect/xitong/eff_ui/eff_ui_mingcheng/" + picture,
                                 Child("TitleEff/Title/Eff"), true);
  if (titleEff) titleEff->SetLayer(Layer::UI, Reach::Tree);
  auto me = PLAYER::CurrentActorInfo();
  Child<FaceIcon>("TitleEff/Face")->Show(me->faceUrl, me->hudIcon);
  // Shown last, once name, picture, effect and face belong to the new title.
  mTitleEff->SetActive(true);
}

void ListItem_TitleHelp::Init(const Row& title) {
  // Kept so that a later tap on See still knows its title.
  m_title = title;
  ShowTitle(object, title);
  Child<Label>("Label_Introduce")->SetText(title.Get("Introduce"));
  Child<Label>("Label_Condition")->SetText(title.Get("Condition"));
  Clicks({{"See", &ListItem_TitleHelp::OnSeeClick}});
}
void ListItem_TitleHelp::OnSeeClick() { UI::GetPanel<Panel_TitleHelp>()->SeeTitle(m_title); }

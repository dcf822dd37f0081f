// The ceremony in the garden. In a slot that nobody has booked, one of the married couples celebrates once more. The
// company comes as guests: it gives, comments and lights fireworks.
#include "base/format.h"
#include "base/text.h"
#include "net/messages/dungeons.h"
#include "net/messages/wedding.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/mail.h"
#include "practice/teams.h"
#include "practice/weddings.h"

namespace practice {
namespace {

// Runs a timed celebration in an instance of its own. EnterGarden looks up the running slot, whose
// end no longer belongs to it, and CeremonyOf finds or opens the Ceremony for it. Step then leads
// through the stages, holds one draw after the last, and sends everyone home when the slot is
// over. Players' messages and the company's random acts go through the same Choose, Light and
// Comment, so both fill one pool and gather lots for the draw.
std::optional<Slot> RunningSlot(World& world) {
  for (const Slot& slot : SlotsFrom(world, world.Clock(), 1))
    if (slot.start <= world.Clock() && world.Clock() < slot.end) return slot;
  return {};
}

// The index may come straight from a player's message. For a cell of 10|20|30, index 2 gives 30
// and index 3 gives −1, which Spend refuses.
int NumberAt(const Row& row, const char* column, int index) {  // −1: there is none
  const auto numbers = base::SplitInts(row.Text(column), "|");
  return index >= 0 && index < std::ssize(numbers) ? numbers[index] : -1;
}

class Ceremony final : public Instance {
 public:
  Ceremony(Slot slot, Marriage couple) : slot(std::move(slot)), couple(std::move(couple)) {}
  const Slot slot;
  // A copy, good for telling who marries. Changes to the marriage, such as its happiness, have to
  // go through MarriageOf.
  const Marriage couple;

  void Prepare() {
    // A game shows ten others at most, pets included, and the two who marry must see each other.
    constexpr Point Altar{4, -4}, Seats[] = {{3, 2}, {-2, -3}, {1, 3}, {-3, -1}, {4, 4}};
    // Holds until Step finds the slot over.
    stays = true;
    Unit& priest = world->Add(std::make_unique<Unit>(Unit::NPC), zone, Altar);
    priest.name = "PriestIn";
    priest.angle = 315;
    // Asks for two more than there are seats, because bride and groom may be among them and are
    // removed next. Of 7, at least 5 remain, and at() below throws if there are fewer than the
    // seats.
    auto guests = CompanyNear(*world, 45, std::size(Seats) + 2);
    std::erase_if(guests, [&](Player* one) { return RoleOf(*one) != Guest; });
    for (int i = 0; const Point seat : Seats) {
      Companion& guest = Summon(*world, guests.at(i++)->Uid(), zone, seat);
      if (world->GroundOf(zone).Free(seat)) world->Place(guest, zone, seat);
      guest.angle = 135;
    }
  }

  // What the couple has chosen in this stage, the pool, and the player's own lots.
  void Arrived(Player& me) override {
    // State counts stages from 1 and Present from 0. Choices of earlier stages are not sent again.
    for (const auto& [role, choice] : m_choices)
      if (choice.State == Present().first + 1) me.Send(choice);
    Returned(me);
    // 0 until the draw, whose numbers have three digits.
    if (m_drawn) TellDraw(me);
  }
  void Returned(Player& me) override {
    constexpr int Nothing = -1;
    me.Send(PKS_ZC_LOVER_SELECT{.Name = "",
                                .Identity = Guest,
                                .SelectIndex = Nothing,
                                .Nums = m_lots[me.Uid()],
                                .Uid = me.Uid(),
                                .TotalDiamond = m_pool});
  }

  // A gift counts once in each stage, in the step of its giver. Each brings lots for the draw.
  void Choose(Player& giver, int index) {
    const auto [stage, step] = Present();
    const Role role = RoleOf(giver);
    // The couple gives in step 1, guests in step 2. Step 0 suits neither, which also keeps the
    // stage within the table's rows below.
    if (step != (role == Guest ? 2 : 1) || m_given.contains({giver.Uid(), stage})) return;
    const int price = NumberAt(world->tables["WeddingStageConfig"].rows[stage],
                               role == Guest ? "AudienceGiftCost" : "HostGiftCost", index);
    if (!Spend(giver, price)) return;
    // Noted only after payment, so a gift that couldn't be paid may be tried again in the same
    // stage.
    m_given.insert({giver.Uid(), stage});
    auto& lots = m_lots[giver.Uid()];
    // A dearer gift brings more: index 2 adds three lots, and three of the reward below.
    for (int i = 0; i <= index; ++i) lots.push_back(world->chance.Range(100, 999));
    Give(giver, LoverCheck, index + 1);
    PKS_ZC_LOVER_SELECT choice{.Camp = giver.character->camp,
                               .Name = giver.name,
                               .Identity = role,
                               .State = stage + 1,
                               .SelectIndex = index,
                               .Nums = lots,
                               .Uid = giver.Uid(),
                               .TotalDiamond = m_pool,
                               .Cost = price,
                               .RewardId = LoverCheck,
                               .RewardNum = index + 1};
    if (role == Guest) return world->Tell(zone, choice);
    world->TellEachGuest(zone, choice);  // the game continues this stage's story with it
    choice.RewardNum = 0;                // the reward was given with the first message
    m_choices[role] = choice;
  }

  void Light(Player& giver, int index) {
    const Row& rules = world->tables["WeddingConfig"][1];
    if (!Spend(giver, NumberAt(rules, "FireworksCost", index))) return;
    // Spend has refused an index without a price by now. FireworksReward therefore needs an entry
    // for each one in FireworksCost, or at() throws.
    Reward(giver, base::Split(rules.Text("FireworksReward"), "|").at(index));
    world->Tell(zone, PKS_ZC_LOVER_SEND_FIREWORKS{giver.Uid(), giver.name, index, giver.character->camp});
  }

  void Comment(Player& speaker, const std::string& text) {
    world->Tell(zone, PKS_ZC_LOVER_SEND_BULLET_SCREEN{speaker.Uid(), speaker.name, text, speaker.character->camp});
  }

  void Step() override {
    if (!world->Every(1)) return;
    // The end of the slot is tested first, so the stages together must be shorter than the slot
    // for the draw to take place.
    if (world->Clock() >= slot.end || world->Clock() < slot.start) {
      stays = false;
      for (Player* player : world->Guests(zone)) ReturnToWorld(*player);
    } else if (Present().first < std::ssize(world->tables["WeddingStageConfig"].rows)) {
      // Also runs before the first stage, when Present gives stage 0 and step 0. Comments and
      // fireworks work then, but gifts are refused.
      Celebrate();
    } else if (!m_drawn) {
      Draw();
    }
  }

 private:
  enum Role { Groom = 1, Bride, Guest };
  Role RoleOf(const Player& one) const {
    return one.Uid() == couple.groom ? Groom : one.Uid() == couple.bride ? Bride : Guest;
  }

  // The stage, from 0, and its step, from 1. Step 0: before the first stage, or after the last.
  std::pair<int, int> Present() const {
    double left = (world->Clock() - slot.stagesBegin).TotalSeconds();
    int stage = 0;
    // Gives stage 0, step 0.
    if (left < 0) return {};
    for (const Row& row : world->tables["WeddingStageConfig"].rows) {
      // Takes off one interval after another until the time is used up. With 10|20|30 and 35
      // seconds gone, 25, 5 and then −25 remain, so it is step 3.
      for (int step = 1; step <= 3; ++step)
        if ((left -= NumberAt(row, "Interval", step - 1)) < 0) return {stage, step};
      ++stage;
    }
    // Here the stage equals the number of rows, by which Step knows that the stages are over.
    return {stage, 0};
  }

  // Spent diamonds fill the pool of the draw. Those of players also make the couple happier.
  bool Spend(Player& giver, int price) {
    // A negative price stands for a choice that doesn't exist and must never reach Pay. The
    // company pays nothing, yet its price goes into the pool.
    if (price < 0 || (!giver.Wanders() && !Pay(giver, Diamonds, price))) return false;
    m_pool += price;
    if (Marriage* marriage = MarriageOf(*world, couple.groom); marriage && !giver.Wanders())
      marriage->happiness += price;
    return true;
  }

  void Celebrate() {
    constexpr const char* wishes[] = {
        "百年好合！",         "新娘今天真好看",       "新郎别紧张，手在抖啦", "我先哭为敬",         "蛋糕什么时候切？",
        "要一直一起打副本哦", "沾沾喜气，保佑我抽中", "铁卫和教盟今天休战！", "白头偕老，早生宠物", "花园的花都开了"};
    auto& chance = world->chance;
    for (const int uid : {couple.groom, couple.bride})
      if (Player* lover = Somebody(*world, uid); lover && lover->Wanders() && chance.Range(1, 3) == 1)
        Choose(*lover, chance.Range(0, 2));
    const auto guests = world->In<Companion>(zone);
    // Relies on the companions that Prepare has seated, as at() throws when there are none.
    Player& guest = *guests.at(chance.Index(0, static_cast<int>(guests.size())));
    const int mood = chance.Range(1, 12);
    // A mood of 1 lights a firework, 2 to 5 make a comment, and the others try a gift, which often
    // comes to nothing because each guest has one per stage.
    if (mood == 1) Light(guest, chance.Range(0, 2));
    else if (mood <= 5) Comment(guest, wishes[chance.Index(0, std::size(wishes))]);
    else Choose(guest, chance.Range(0, 2));
  }

  // A lot wins with all three digits, with the last two, or with the last.
  base::List<int> WinsOf(int uid) {
    base::List<int> wins{0, 0, 0};
    // Each lot counts only for its best prize. If 427 is drawn, 427 takes the first, 127 the
    // second and 537 the third.
    for (const int lot : m_lots[uid]) {
      if (lot == m_drawn) ++wins[0];
      else if (lot % 100 == m_drawn % 100) ++wins[1];
      else if (lot % 10 == m_drawn % 10) ++wins[2];
    }
    return wins;
  }
  // Paid for each winning lot, not shared among them. A pool of 1000 gives 500, 100 and 20.
  base::List<int> Prizes() const { return {m_pool / 2, m_pool / 10, m_pool / 50}; }

  void Draw() {
    // Set before the loop, since WinsOf compares against it. From then on Step doesn't draw again.
    m_drawn = world->chance.Range(100, 999);
    for (auto& [uid, lots] : m_lots) {
      int won = 0;  // the game's cards don't show it
      // With one second and two third prizes from a pool of 1000, this is 100 + 2 * 20 = 140.
      for (int prize = 0; prize < 3; ++prize) won += WinsOf(uid)[prize] * Prizes()[prize];
      // Goes through all who hold lots, not just those present, and pays by mail. The company's
      // wins are not paid out.
      if (Player* winner = Somebody(*world, uid); won > 0 && winner && !winner->Wanders())
        SendMail(*winner, {Registrar,
                           "婚礼抽奖中奖了",
                           base::Format("你的号码中了 {0} 钻石，沾沾新人的喜气！", won),
                           {{Diamonds, won}}});
    }
    for (Player* player : world->Guests(zone)) TellDraw(*player);
  }
  void TellDraw(Player& me) {
    const std::string number = std::to_string(m_drawn);
    // For 427 these are 427, 27 and 7, the endings that WinsOf compares.
    me.Send(PKS_ZC_LOVER_REWARD_NUMBER{
        .Numbers = {number, number.substr(1), number.substr(2)}, .Diamonds = Prizes(), .MyCounts = WinsOf(me.Uid())});
  }

  std::set<std::pair<int, int>> m_given;          // by whom, in which stage
  std::map<Role, PKS_ZC_LOVER_SELECT> m_choices;  // the latest of groom and bride
  std::map<int, base::List<int>> m_lots;          // by uid
  int m_pool = 0, m_drawn = 0;
};

Ceremony& CeremonyOf(World& world, const Slot& slot) {
  // One ceremony for each slot: whoever enters later joins the one that is open.
  for (auto& [zone, instance] : world.instances)
    if (auto* ceremony = dynamic_cast<Ceremony*>(instance.get()); ceremony && ceremony->slot.time == slot.time)
      return *ceremony;
  // The couple that booked this time comes first. Otherwise the hour picks one, such as 14 % 4 = 2
  // for the third of four, so there must be at least one marriage.
  auto couple = std::ranges::find(Marriages(world), slot.time, &Marriage::time);
  if (couple == Marriages(world).end())
    couple = Marriages(world).begin() + slot.start.Hour() % std::ssize(Marriages(world));
  auto& ceremony = Open<Ceremony>(world, world.tables["WeddingConfig"][1].Int("MapID"), slot, *couple);
  // Not part of the constructor, because it needs the world and the zone, which the constructor
  // isn't given.
  ceremony.Prepare();
  return ceremony;
}

void EnterGarden(Player& me, const PKS_CZ_ENTER_MARRIAGE_DUNGEON&) {
  enum { Entered = 1, InATeam = 2, NotOpen = 69, GardenStage = 24001 };
  const auto slot = RunningSlot(*me.world);
  // Being in any instance already is answered like a closed garden, and this is checked before the
  // team.
  const int result = !slot || InstanceOf(me) ? NotOpen : PartyOf(me) ? InATeam : Entered;
  me.Send(PKS_ZC_ENTER_MARRIAGE_DUNGEON{.result = result});
  if (result == Entered) EnterDungeon(me, CeremonyOf(*me.world, *slot), {.DungeonId = GardenStage});
}

void NameTheCouple(Player& me, const PKS_CZ_LOVER_GET_CURRENT_IDENTITY&) {
  const auto* ceremony = InstanceOf<Ceremony>(me);
  if (!ceremony) return;
  const Player *groom = Somebody(*me.world, ceremony->couple.groom),
               *bride = Somebody(*me.world, ceremony->couple.bride);
  // No answer is sent unless both are found.
  if (groom && bride)
    me.Send(PKS_ZC_LOVER_GET_CURRENT_IDENTITY{groom->Uid(), groom->name, bride->Uid(), bride->name,
                                              groom->character->job, bride->character->job, me.Uid()});
}

void ChooseGift(Player& me, const PKS_CZ_LOVER_SELECT& m) {
  // The index is passed on unchecked. Choose refuses one without a price.
  if (auto* ceremony = InstanceOf<Ceremony>(me)) ceremony->Choose(me, m.SelectIndex);
}
void LightFirework(Player& me, const PKS_CZ_LOVER_SEND_FIREWORKS& m) {
  if (auto* ceremony = InstanceOf<Ceremony>(me)) ceremony->Light(me, m.SelectIndex);
}
void SendComment(Player& me, const PKS_CZ_LOVER_SEND_BULLET_SCREEN& m) {
  if (auto* ceremony = InstanceOf<Ceremony>(me)) ceremony->Comment(me, m.BulletScreen);
}

// Calls each of them once, even those who come late, or out of a dungeon.
void CallTheCouple(World& world) {
  if (!world.Every(1)) return;
  const auto slot = RunningSlot(world);
  // By reference, because the calls are noted in the marriage itself.
  for (Marriage& marriage : Marriages(world)) {
    // Only a couple that booked the slot is called, not one that CeremonyOf picked to fill it.
    if (!slot || marriage.time != slot->time) continue;
    for (const int uid : {marriage.groom, marriage.bride}) {
      Player* lover = world.FindPlayer(uid);
      if (!lover || !lover->arrived) continue;
      const bool isThere = InstanceOf<Ceremony>(*lover), isElsewhere = !isThere && InstanceOf(*lover);
      // The order matters. Someone elsewhere isn't noted, and so is called after coming out, while
      // someone already in the garden is noted without a message.
      if (isElsewhere || !marriage.called.insert(uid).second || isThere) continue;
      lover->Send(
          PKS_ZC_LOVER_NOTIFY_PARTIES{.Uid1 = marriage.groom, .Name1 = "", .Uid2 = marriage.bride, .Name2 = ""});
    }
  }
}

const Answers answers{EnterGarden, NameTheCouple, ChooseGift, LightFirework, SendComment};
const Feature feature{{.step = CallTheCouple}};

}  // namespace
}  // namespace practice

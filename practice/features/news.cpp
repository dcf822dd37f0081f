// News for everybody. Finds are announced here, everything else by the feature in which it happens.
#include "practice/news.h"

#include "net/messages/chat.h"
#include "practice/feature.h"
#include "practice/instance.h"

namespace practice {

// Writes an announcement as a flat list of texts and brings it to every guest of the world, or at
// once to the zone of one instance. Guests who are unsettled or inside an instance get it later
// through Hear, which tries again until its patience is used up. TellOfFind listens to deeds and
// announces precious pets and gear.
std::string SignOf(int camp) { return "%M0" + std::to_string(camp); }
NewsPart::NewsPart(const Player& who) : texts{SignOf(who.character->camp), who.name} {}

// Tries every 10 seconds: a patience of 60 allows seven tries, the last after a minute. The lambda
// copies the news, since the caller's is gone by then.
static void Hear(Player& hearer, const PKS_ZC_ANNOUNCEMENT& news, double patience) {
  constexpr double AWhile = 10;
  if (hearer.settled && !InstanceOf(hearer)) hearer.Send(news);
  else if (patience > 0) hearer.After(AWhile, [=](Player& me) { Hear(me, news, patience - AWhile); });
}

static PKS_ZC_ANNOUNCEMENT Written(News what, std::initializer_list<NewsPart> parts) {
  PKS_ZC_ANNOUNCEMENT news{.type = static_cast<int>(what)};
  for (const NewsPart& part : parts) news.list.insert(news.list.end(), part.texts.begin(), part.texts.end());
  return news;
}
void TellNews(World& world, News what, std::initializer_list<NewsPart> parts) {
  // Relies on the order of the enum: the values between these two must all be news that goes stale
  // quickly.
  const bool namesMinutes = what >= News::HonorBattleInHalfAnHour && what <= News::HonorBattleInFiveMinutes;
  for (Player* hearer : world.Guests()) Hear(*hearer, Written(what, parts), namesMinutes ? 60 : 300);
}
void TellNews(Instance& place, News what, std::initializer_list<NewsPart> parts) {
  place.world->Tell(place.zone, Written(what, parts));
}

namespace {

void TellOfFind(Player& me, const Deed& deed) {
  constexpr int WholePet = 1, Equipment = 4;
  if (deed.what != "GAIN") return;
  const Row &pet = me.world->tables["Pet"][deed.id], &card = me.world->tables["Card"][deed.id];
  if (pet.Int("SubType") == WholePet && pet.Int("Quality") >= Orange)
    TellNews(*me.world, News::PetFound, {me, deed.id});
  if (card.Int("Type") == Equipment && card.Int("Quality") >= Orange)
    TellNews(*me.world, News::GearFound, {me, deed.id});
}

const Feature feature{{.deed = TellOfFind}};

}  // namespace
}  // namespace practice

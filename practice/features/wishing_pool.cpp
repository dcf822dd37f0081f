// The wishing pool: the rows of its table follow each other, and begin again on a day that finds none open.
#include "base/format.h"
#include "net/messages/welfare.h"
#include "practice/clock.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/mail.h"

namespace practice {
namespace {

// Lets a player pay into a pool and later take a rolled sum out. One handler serves both steps and
// tells them apart by toTake: 0 means that nothing is put in yet. Taking opens the next row, while
// closing a pool, or a new day that finds it too old, mails what is in it.
constexpr int WishesFromLevel = 25;

struct Wish {
  int pool = 0;  // 0: none is open
  int toTake = 0;
  base::DateTime opened, put;
  KEEP(pool, toTake, opened, put)
};
const Kept<Wish> wishes("Wish");

const Row& PoolOf(Player& me) { return me.world->tables["GoddessPool"][wishes(me).pool]; }

PKS_ZC_GODDESS_POOL StateOfPool(Player& me) {
  Wish& wish = wishes(me);
  if (wish.pool == 0) return {.State = ""};
  KeepInThePast(*me.world, wish.opened);
  KeepInThePast(*me.world, wish.put);
  return {.State = base::Format("{0}|{1}|{2}|{3}", wish.pool, wish.toTake, wish.opened.ToString(),
                                wish.put ? wish.put.ToString() : "")};
}

// Takes the first row whose id is above last, so the rows must stand in rising order of id. After
// the last one the wish stays empty.
void OpenPoolAfter(Player& me, int last) {
  wishes(me) = {};
  for (const Row& pool : me.world->tables["GoddessPool"].rows) {
    if (pool.Id() <= last) continue;
    wishes(me) = {.pool = pool.Id(), .opened = me.world->Clock()};
    return;
  }
}

bool PutOrTake(Player& me) {
  Wish& wish = wishes(me);
  const Row& pool = PoolOf(me);
  if (wish.toTake == 0) {
    if (!pool.Id() || !Pay(me, pool.Int("CurrencyID"), pool.Int("PutNum"))) return false;
    // The division comes first and drops the remainder: 105 put in and a roll of 12 give 10 * 12 =
    // 120.
    wish.toTake = pool.Int("PutNum") / 10 * me.world->chance.Range(12, 15);
    wish.put = me.world->Clock();
    return true;
  }
  // Three seconds of grace: what was put in on Monday can be taken from Monday 23:59:57.
  if (pool.Int("IsNextDay") == 1 && me.world->Clock().AddSeconds(3).Date() <= wish.put.Date()) return false;
  Give(me, pool.Int("CurrencyID"), wish.toTake);
  OpenPoolAfter(me, pool.Id());
  return true;
}

void MakeWish(Player& me, const PKS_CZ_GET_GODDESS_POOL&) {
  using Result = PKS_ZC_GET_GODDESS_POOL::RESULT;
  const bool granted = PutOrTake(me);
  me.Send(PKS_ZC_GET_GODDESS_POOL{.Result = granted ? Result::SUCCESS : Result::ERROR, .Info = StateOfPool(me)});
}

// What was left in it comes by post.
void EndPool(Player& me) {
  if (wishes(me).toTake > 0)
    SendMail(me, {.from = "许愿池",
                  .title = "女神的回礼",
                  .body = "你忘了来取，女神把它交给了邮差。",
                  .attached = {{PoolOf(me).Int("CurrencyID"), wishes(me).toTake}}});
  wishes(me) = {};
}
void ClosePool(Player& me, const PKS_CZ_CLOSE_GODDESS_POOL&) { EndPool(me); }

void OfferPool(Player& me) {
  const Wish& wish = wishes(me);
  const bool waits = wish.toTake > 0 && PoolOf(me).Int("IsNextDay") == 1;
  // A pool opened on Monday at 15:00 survives Tuesday 00:00, as it is not yet a day old, and ends
  // on Wednesday. EndPool clears the same wish that the next line reads, so a new pool can follow
  // at once.
  if (wish.pool != 0 && !waits && me.world->Clock() >= wish.opened.AddDays(1)) EndPool(me);
  if (wish.pool != 0 || me.level < WishesFromLevel) return;
  OpenPoolAfter(me, 0);
  me.Send(PKS_ZC_OPEN_GODDESS_POOL{.State = StateOfPool(me).State});
}

void OfferFirstPool(Player& me, const Deed& deed) {
  // Only the step across the limit counts: from 24 to 27, 27 - 3 = 24 is below 25; from 27 to 28,
  // 28 - 1 = 27 is not.
  if (deed.what == "LEVEL" && deed.id >= WishesFromLevel && deed.id - deed.count < WishesFromLevel) OfferPool(me);
}

void AddPool(Player& me, PKS_ZC_WELFARE& status) { status.GoddessPool = StateOfPool(me); }

const Answers answers{MakeWish, ClosePool};
const Additions additions{AddPool};
const Feature feature{{.newDay = OfferPool, .deed = OfferFirstPool}};

}  // namespace
}  // namespace practice

// Another job, another name, a photo for a face.
#include <openssl/evp.h>

#include <random>

#include "base/format.h"
#include "base/text.h"
#include "net/messages/character.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/looks.h"
#include "practice/numbers.h"
#include "practice/skills.h"
#include "practice/web_files.h"

namespace practice {
namespace {

// --- jobs

// Of the conditions "kind:count:threshold", those that the table uses.
bool MayBecome(Player& me, const Row& job) {
  enum { Level = 1, Skills = 4, Pieces = 6, LastPiece = 5 };
  for (const auto& entry : base::Split(job.Text("Standard"), "|", base::EmptyParts::Drop)) {
    // For example, "4:3:10" asks for at least three skills of level 10 or higher, and "1:0:30" for
    // level 30; a level condition ignores its count.
    auto cells = base::SplitInts(entry, ":");
    // A short entry is filled up with zeros, so that the three reads below stay inside the vector.
    cells.resize(3);
    const int kind = cells[0], count = cells[1], least = cells[2];
    const auto isTrained = [&](int skill) { return SkillLevel(me, skill) >= least; };
    const auto isFine = [&](const PKS_ZC_ITEM& item) {
      return item.equip_index >= 0 && item.equip_index <= LastPiece &&
             me.world->tables["Card"][item.type_id].Int("Quality") >= least;
    };
    if (kind == Level && me.level < least) return false;
    if (kind == Skills && std::ranges::count_if(SkillsOf(me), isTrained) < count) return false;
    if (kind == Pieces && std::ranges::count_if(me.character->items, isFine) < count) return false;
  }
  // The conditions are joined by "and": one that fails has already returned, while an entry of
  // another kind holds nobody back.
  return true;
}

// Swords become spears of the same rank, with all that was put into them.
void ChangeWeapons(Player& me, const Row& oldJob) {
  // The last two digits of a type are the rank, those before them the kind. If kind 12 gives way
  // to 15, type 1203 splits into 12 and 3 and becomes 15 * 100 + 3 = 1503.
  constexpr int OfOneKind = 100;
  const int old = WeaponOf(oldJob) / OfOneKind, now = WeaponOf(me.Job()) / OfOneKind;
  if (old == now) return;
  for (PKS_ZC_ITEM& item : me.character->items) {
    const int type = now * OfOneKind + item.type_id % OfOneKind;
    // Items of another kind stay as they are, and so does a weapon whose counterpart has no row in
    // the table.
    if (item.type_id / OfOneKind != old || !me.world->tables["Card"][type].Id()) continue;
    item.type_id = type;
    Tell(me, item);
  }
}

void ChangeJob(Player& me, const PKS_CC_CHANGEJOB& m) {
  const Row& job = me.world->tables["Job"][std::string_view(m.job)];
  // The new job must exist, stand in the current job's "NextJob" list and have its conditions met.
  // Nothing has been changed yet when the refusal goes out.
  if (!job.Id() || !std::ranges::count(base::SplitInts(me.Job().Text("NextJob"), "|"), job.Id()) || !MayBecome(me, job))
    return me.Send(PKS_CC_CHANGEJOB{.job = m.job, .sex = m.sex, .result = PKS_CC_CHANGEJOB::ResultType::JobError});
  // Taken before the job is replaced, because ChangeWeapons compares it with what me.Job() returns
  // afterwards.
  const Row& oldJob = me.Job();
  me.character->job = m.job;
  LearnSkillsOfJob(me);
  ChangeWeapons(me, oldJob);
  // Skills and weapons must have changed by now, so that the description sent next is that of the
  // finished character.
  Recount(me);
  auto full = DescribeFully(me);
  me.Send(PKS_ZC_CHARACTER_CHANGEJOB{full.info, full.stat, full.nature, full.currencies});
  ShowAnew(me);
  TellSkills(me);
  me.Send(PKS_CC_CHANGEJOB{.job = m.job, .sex = m.sex});
  Did(me, {.what = "JOB", .id = job.Int("Level")});
}

// --- names

void ChangeName(Player& me, const PKS_CZ_CHANGE_NAME& m) {
  enum { Done = 1, TooPoor = -1, Taken = -2, Unfit = 52 };
  const int price = me.world->tables["ConstConfig"][1].Int("ChangeNameCost");
  const auto refuse = [&](int why) { me.Send(PKS_ZC_CHANGE_NAME{.result = why, .name = ""}); };
  if (!IsFitName(m.name)) return refuse(Unfit);
  if (Somebody(*me.world, m.name)) return refuse(Taken);
  // Held looks at the balance without taking from it, since the success message has to leave
  // before Pay does its work.
  if (Held(me, Diamonds) < price) return refuse(TooPoor);
  // The game subtracts the price itself, so this message must reach it before the new count.
  me.Send(PKS_ZC_CHANGE_NAME{.result = Done, .name = m.name, .costDiamond = price});
  // The name lives in two places, the player and its kept character, and both must change
  // together.
  if (Pay(me, Diamonds, price)) me.name = me.character->name = m.name;
  ShowAnew(me);
}

// --- photos

struct Face {
  std::string id;     // empty: the picture of the job
  std::string photo;  // in hexadecimal
  KEEP(id, photo)
};
const Kept<Face> faces("Face");

void NewFaceId(Player& me, const PKS_CZ_GEN_FACE_URL&) {
  std::random_device chance;
  // A new id replaces the whole record, so a photo stored under the old id goes with it. The uid
  // and dash in front keep the ids of two players apart whatever numbers are drawn.
  faces(me) = {.id = base::Format("{0}-{1}{2}", me.Uid(), chance(), chance())};
  me.Send(PKS_ZC_GEN_FACE_URL{.faceUrl = faces(me).id});
}
void UsePhoto(Player& me, const PKS_CZ_UPLOAD_FACE_URL&) {
  me.Send(PKS_ZC_UPLOAD_FACE_URL{.faceUrl = faces(me).id});
  ShowAnew(me);
}
void DropPhoto(Player& me, const PKS_CZ_UNUSE_FACE_URL&) {
  faces(me) = {};
  me.Send(PKS_ZC_UNUSE_FACE_URL{.faceUrl = ""});
  ShowAnew(me);
}
void ShowFace(Player& me, PKS_ZC_CHARACTER_INFO& looks) {
  // An id alone isn't shown: until ServeFace has stored an upload, the looks keep the picture they
  // came with.
  if (!faces(me).photo.empty()) looks.faceUrl = faces(me).id;
}

// Hashes the face id with the configured token directly behind it and returns the MD5 digest as 32
// hexadecimal digits. They are in lower case because ServeFace compares them character by
// character.
std::string Signature(World& world, std::string_view faceId) {
  const std::string text = std::string(faceId) + world.tables["SpaceConfig"][1].Text("token");
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  EVP_Digest(text.data(), text.size(), digest, &size, EVP_md5(), nullptr);
  return base::ToLower(keeping::ToHex({reinterpret_cast<const char*>(digest), size}));
}
std::optional<std::string> ServeFace(World& world, const WebService::Request& request) {
  const std::string_view id = request.Field("uid");
  const auto& all = world.characters.All();
  const auto owner = std::ranges::find(all, id, [](auto& character) { return faces(*character).id; });
  // Players without a face have an empty id, so an empty request would otherwise match the first
  // of them.
  if (id.empty() || owner == all.end()) return {};
  // A reference into the kept record, so the assignment further down stores the upload itself.
  std::string& photo = faces(**owner).photo;
  if (!request.post) return photo.empty() ? std::nullopt : std::optional(keeping::FromHex(photo));
  // A wrong signature or an empty file leaves the earlier photo in place.
  if (request.Field("token") != Signature(world, id) || request.Field("file").empty()) return R"({"code":0})";
  photo = keeping::ToHex(request.Field("file"));
  return R"({"code":1})";
}

const Answers characterAnswers{ChangeJob, ChangeName, NewFaceId, UsePhoto, DropPhoto};
const Additions faceAdditions{ShowFace};
const WebService photoService("face/", ServeFace);

}  // namespace
}  // namespace practice

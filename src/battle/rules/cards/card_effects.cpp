/*
 * Makes the five monster cards that heal or strike back without casting a trigger skill. The
 * amounts are shares taken from the card's figure. Four of the cards work out their amount in
 * onFirst or onUpdate and keep it in a field; their onApply then only checks the event and spends
 * what was kept. MCCuring alone pays out in onUpdate, by counting.
 */
#include "base/number.h"
#include "battle/rules/buffs/makers.h"
#include "battle/rules/cards/card_figures.h"
#include "battle/rules/cards/card_terms.h"
#include "battle/rules/default_buff.h"

// Monster cards that act by themselves. They never end by time.
namespace {

using enum NatureType;

constexpr int ShownSkill = 1234;

class CardEffect : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onUpdate(float) override {}

 protected:
  // A figure of 2500 is a share of 0.25. The level must have passed HasCardFigures, as CardFigure
  // indexes the list with it.
  double Share() const { return CardFigure(buff) / 10000.0; }
  // The sum of both halves is cut before the card takes its share.
  double ShareOf(double term) const { return Saturate(term + term) * Share(); }
  // With the healing bonuses of the buff's owner.
  double Cured(double hp) const {
    const auto& nature = buff.Owner->Nature;
    return hp * (nature[EFF_CURING_RATIO] + 1.0) + nature[EFF_CURING_VALUE];
  }
};

// Strikes back at whoever hit the wearer, always with the same force.
class StrikesBack : public CardEffect {
 public:
  using CardEffect::CardEffect;
  void onApply(BattleEvent event) override {
    if ((event == BattleEvent::onSkill_After && owner.SKILL_DAMAGE >= 1) ||
        (event == BattleEvent::onHit_After && owner.HIT_DAMAGE >= 1))
      HurtAttacker(ShownSkill, Saturate(m_damage));
  }

 protected:
  double m_damage = 0;
};

class MCRehitByHPSingle : public StrikesBack {
 public:
  using StrikesBack::StrikesBack;
  void onFirst() override {
    m_damage = owner.Nature[PRO_MAX_HP] * Share();
    // The target of this moment sets the reduction, which is not worked out again later. Its ratio
    // counts in ten-thousandths here, unlike in Reduced: 1000 damage against ratio 1000 and value
    // 50 gives 1000 * 0.9 - 50 = 850.
    if (Ptr<IFieldObject> target = owner.GetTarget())
      m_damage = m_damage * (1 - target->Nature[EFF_DDAMAGE_RATIO] / 10000.0) - target->Nature[EFF_DDAMAGE_VALUE];
  }
};

class MCRehitByDEFSingle : public StrikesBack {
 public:
  using StrikesBack::StrikesBack;
  void onFirst() override {
    m_damage = ShareOf(DefenceTerm(owner.Nature));
    if (Ptr<IFieldObject> target = owner.GetTarget()) m_damage = Reduced(m_damage, target->Nature);
  }
};

class MCRehitByDodge : public CardEffect {
 public:
  using CardEffect::CardEffect;
  void onUpdate(float) override {
    // Worked out anew on each update, so the next dodge strikes with the latest dodge stat and
    // target, unlike the two cards above.
    m_damage = ShareOf(DodgeTerm(owner.Nature));
    if (Ptr<IFieldObject> target = owner.GetTarget()) m_damage = Reduced(m_damage, target->Nature);
  }
  void onApply(BattleEvent event) override {
    if (event == BattleEvent::onDodge) HurtAttacker(ShownSkill, Saturate(m_damage));
  }

 private:
  double m_damage = 0;
};

class MCCurebyDodge : public CardEffect {
 public:
  using CardEffect::CardEffect;
  void onUpdate(float) override { m_cure = Cured(ShareOf(DodgeTerm(owner.Nature))); }
  void onApply(BattleEvent event) override {
    if (event == BattleEvent::onDodge) Heal(owner, Saturate(m_cure), 9051, buff.Id);
  }

 private:
  double m_cure = 0;
};

// Heals on every third update, however long these take.
class MCCuring : public CardEffect {
 public:
  using CardEffect::CardEffect;
  void onUpdate(float) override {
    if (++m_updates < 3) return;
    m_updates = 0;
    const double cure = Cured(owner.Nature[PRO_MAX_HP] * Share());
    // At least 1, so that a small share of little health still heals.
    Heal(owner, std::max(Saturate(cure), 1), 1000, buff.Id);
  }

 private:
  int m_updates = 0;
};

template <class T>
MadeBuff Make(BuffRow row, IBuff& buff, IFieldObject& owner) {
  // The check comes before the object exists, because the cards read their figure without testing
  // the level again.
  return HasCardFigures(buff) ? std::make_unique<T>(row, buff, owner) : nullptr;
}

constexpr BuffMaker CARD_EFFECTS[] = {
    {{9031, "MCCuring"}, Make<MCCuring>},
    {{9035, "MCRehitByHPSingle"}, Make<MCRehitByHPSingle>},
    {{9036, "MCRehitByDEFSingle"}, Make<MCRehitByDEFSingle>},
    {{9050, "MCRehitByDodge"}, Make<MCRehitByDodge>},
    {{9051, "MCCurebyDodge"}, Make<MCCurebyDodge>},
};

}  // namespace

MadeBuff MakeCardEffect(int buffId, IBuff& buff, IFieldObject& owner) {
  return MakeListed(CARD_EFFECTS, buffId, buff, owner);
}

/*
 * Builds small fights from template text and writes down what each unit receives. place() clones a
 * source object and gives the copy fixed stats, cast() frees the caster just long enough to start
 * a skill and then lets time pass, and seen() joins what the Witness of each unit has noted
 * meanwhile.
 */
#include "tests/client/battle/SkillCasts.h"

#include <cmath>

namespace game {

// Halves are rounded away from zero: 95 becomes 100, and 94 becomes 90.
static int tens(int amount) { return static_cast<int>(std::lround(amount / 10.0)) * 10; }

void Witness::OnHit(HitInfo hit) {
    hits.push_back(hit);
    seen.push_back(format("{0}", tens(hit.Damage + hit.FixedDamage)));
}
void Witness::OnHeal(HITReportInfo heal) { seen.push_back(format("+{0}", tens(heal.value))); }
void Witness::OnStatusActive(StatusEffectManager::Status entry) {
    seen.push_back(format("{0} {1}s", enumText(entry.type), entry.duration));
}

PlayerController& SkillCasts::place(const std::string& name, Name side, Vector3 at, const std::string& skill) {
    const std::string text = format(
        "[{0}] : Animator controller=Hero\n"
        "  CapsuleCollider  centre=0,0.8,0 height=1.6 radius=0.4\n"
        "  Witness\n"
        "  PlayerController\n"
        "  {1}\n",
        name, skill);
    Object& source = *readObjects(text, "Caster").at(0);
    PlayerController& unit = place(name, side, at, source, 1100);
    // Only the clone may remain, since the source is a complete unit too.
    source.destroyNow();
    return unit;
}

PlayerController& SkillCasts::place(const std::string& name, Name side, Vector3 at, const Object& source, int number) {
    Object& object = clone(source, at);
    object.setName(name);
    object.setTag(side);
    PlayerController& unit = *unitOf(&object);
    unit.characterInfo = GameDataTable::Instance().GetCharacterInfo(3, number, 10, false);
    CharacterStatInfo& stats = *unit.characterInfo;
    // One counter serves both sides, so no id occurs twice: after three players with 1, 2 and 3,
    // the first monster gets -104.
    stats.Id = side == names::Player ? ++placed : -100 - ++placed;
    stats.HP = stats.HPMaximum = 1000;
    stats.ATK = 100;
    stats.DEF = 0;
    stats.Type = PROPERTY_TYPE::Fire;
    stats.CriRate = stats.ResistRate = stats.AccuracyRate = stats.RecoveryRate = 0;
    unit.bTutorialControl = unit.ignore_obstacle = unit.ignoreStartPosition = true;
    return unit;
}

void SkillCasts::cast(Skill& skill, const std::string& at, float seconds) {
    PlayerController& caster = *skill.owner;
    caster.selectedTarget = unit(at).object();
    caster.bTutorialControl = false;
    skill.ForceMaxSkillCost();
    skill.DoSkill(true);
    // Taken back before time passes, so that the caster starts nothing else by himself.
    caster.bTutorialControl = true;
    pass(seconds);
}

std::string SkillCasts::seen() {
    std::string all;
    // All six units must exist. Their order here, not that of the events, decides the order in the
    // text.
    for (const char* name : {"caster", "hurt", "friend", "near", "side", "far"}) {
        const Witness& one = witness(name);
        if (one.seen.empty()) continue;
        all += (all.empty() ? "" : ", ") + std::string(name);
        for (auto& what : one.seen) all += " " + what;
    }
    return all;
}

REGISTER(Witness, UnitEffects) { OPERATIONS(OnHit, OnHeal); }

} // namespace game

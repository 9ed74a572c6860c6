#include <algorithm>
#include <array>

#include "client/battle/Units.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/StoryFight.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/data/MemberText.h"
#include "client/model/Tutorial.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/widgets/Localization.h"

namespace game {

static const bool says = UnitWords::say.always([](PlayerController& unit, const std::string& text) {
    constexpr float seconds = 2;
    if (UIBattleHUD* hud = UIBattleHUD::Current()) hud->Speak(unit, text, seconds);
});

static const bool praises = UnitWords::praise.always([](PlayerController& hero, const std::string& text) {
    constexpr float seconds = 1.4f;
    if (UIBattleHUD* hud = UIBattleHUD::Current()) hud->Speak(hero, text, seconds);
});

static std::string keyOf(const std::string& what) { return StoredKeys::Saw("Danger_" + what); }
static std::string newsOf(PROPERTY_TYPE element) { return "Element_" + std::string(enumText(element)); }

bool UIBattleHUD::HasToldOfElements() {
    using enum PROPERTY_TYPE;
    const auto isTold = [](auto element) { return PlayerPrefsScript::GetInt(keyOf(newsOf(element))) != 0; };
    return std::ranges::any_of(std::array{Water, Fire, Forest, Light, Dark}, isTold);
}

// Explains something when the player sees it for the first time, but only while no other text and no danger is there.
// Otherwise it is explained the next time. `say` shows the text, and returns false if it can't.
template <class Say>
static void sayOnce(PlayerController& unit, const std::string& what, Say say) {
    UIBattleHUD* hud = UIBattleHUD::Current();
    if (!hud || hud->word || hud->urgent || hud->IsAnnouncing() || Tutorial::IsPlayingTutorial()) return;
    if (!unit.InGround() || Battle::ArenaMode() || !hud->advice.HasRoom(Advice::Mentions)) return;
    if (PlayerPrefsScript::GetInt(keyOf(what)) != 0 || !say(*hud)) return;
    PlayerPrefsScript::SetInt(keyOf(what), 1);
    hud->advice.Begin(Advice::Mentions);
}

static void tellOnce(PlayerController& unit, const std::string& what, const std::string& text) {
    constexpr float seconds = 2.5f;
    sayOnce(unit, what, [&](UIBattleHUD& hud) { return hud.SayBeside(unit, hud.dangerObject, text, seconds); });
}

static const bool tellsElements = UnitWords::tellElement.always([](PlayerController& hero, PlayerController& foe) {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    const int stage = info && info->world == WORLD_TYPE::DUNGEON ? 100 * info->Act + info->Stage : 0;
    if (stage > 0 && stage <= 101) return; // the prologue and the first stage explain enough already
    const PROPERTY_TYPE element = hero.characterInfo->Type;
    tellOnce(foe, newsOf(element), memberText<"Text_Battle_Beats_">(element));
});

static const bool tellsDizziness =
    UnitWords::tellDizzy.always([](PlayerController& foe) { tellOnce(foe, "Dizzy", localized("Text_Battle_Dizzy")); });

static const bool tellsSigns = UnitWords::tellSign.always(
    [](PlayerController& foe, const std::string& key) { tellOnce(foe, key, localized(key)); });

static const bool tellsTies =
    UnitWords::tellTied.always([](PlayerController& foe) { tellOnce(foe, "Tied", localized("Text_Battle_Tied")); });

// Lets the hero say why a heal for him has failed, each time it happens. A hero who is hardly hurt says nothing.
static const bool tellsUnhealed = UnitWords::tellUnhealed.always([](PlayerController& hero, const std::string& text) {
    constexpr float hurt = 0.75f, seconds = 2; // hurt is a share of the health
    UIBattleHUD* hud = UIBattleHUD::Current();
    if (hud && isStoryHero(hero) && hero.HPRate() < hurt && hud->advice.Begin(Advice::Explains))
        hud->Speak(hero, text, seconds);
});

// Lets a hero explain something about himself in a speech bubble, but only once.
static void confideOnce(PlayerController& hero, const std::string& what, const std::string& text) {
    constexpr float seconds = 2.5f;
    sayOnce(hero, what, [&](UIBattleHUD& hud) {
        // If there is no room now, Speak() only queues the text. This wouldn't count as shown, so the text would come a
        // second time.
        if (!hud.HasFloor(UIBattleHUD::Rank::Tells)) return false;
        hud.Speak(hero, text, seconds);
        return hud.word.has_value(); // false after the last blow, when nobody speaks any more
    });
}

static const bool tellsHealing = UnitWords::tellHealing.always(
    [](PlayerController& hero) { confideOnce(hero, "Healing", localized("Text_Battle_BlowsHeal")); });

static const bool tellsCharges = UnitWords::tellCharged.always(
    [](PlayerController& hero) { confideOnce(hero, "Charged", localized("Text_Battle_Charged")); });

static const bool tellsHolding = UnitWords::tellHolding.always([](PlayerController& knight) {
    constexpr float clearly = 1.5f;
    bool isWeaker = false;
    eachUnit(names::Player, [&](PlayerController& other) {
        isWeaker |= !other.IsDead() && !other.summon_Hero && other.AttackPoint() > clearly * knight.AttackPoint();
    });
    if (!isWeaker) return;
    confideOnce(knight, "Holds", localized("Text_Battle_Holds"));
});

} // namespace game

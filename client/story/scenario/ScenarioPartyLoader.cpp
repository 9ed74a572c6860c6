/*
 * Fills the spots of a story scene's background with models of the party's heroes. partyOfStory()
 * takes the model names from a waiting battle result if there is one, otherwise from the party of
 * the current ScenarioPlayer, and drops the heroes who act in the scene. Initialize() loads these
 * names in one batch, pairs heroes with spots by index and finally shows ActivateObj. The story's
 * clips must exist by then, since actsIn() searches them.
 */
#include "client/story/scenario/ScenarioPartyLoader.h"

#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/PlayerController.h"
#include "client/battle_ui/result/ResultPendingInfo.h"
#include "client/battle_view/SetupEnvironmentMaterial.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/story/scenario/ScenarioClipBase.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/widgets/Set.h"

namespace game {

static std::string lookOf(const CharacterInformation& hero) {
    return hero.show_style != CostumeState::NONE ? hero.FACE() : hero.proto()->MODEL();
}

// Keeps the order of battle.players but skips heroes without a table row, so the list can be
// shorter. A hero whose Owned() is null gets the table's model instead of his own look.
static std::vector<std::string> thoseWhoFought(const ResultPendingInfo& battle) {
    std::vector<std::string> names;
    for (auto& hero : battle.players) {
        const auto row = GameDataTable::Instance().GetHeroInfo(hero.vnum);
        if (!row) continue;
        const auto owned = hero.Owned();
        names.push_back(owned ? lookOf(*owned) : row->MODEL());
        log::info("[Party] {0} - {1}", hero.vnum, names.back());
    }
    return names;
}

// Slots with id 0 or with an id missing from the dictionary give no name, so later heroes move up:
// slots 7, 0, 9 give two names, the second for hero 9.
static std::vector<std::string> thoseWhoWillFight(const EnterStageScript::CScenarioPartyInfo& carried) {
    std::vector<std::string> names;
    if (!carried.enterParty || !carried.characterDict) return names;
    for (int slot = 0; const int64_t id : carried.enterParty->GetPartySlotArr()) {
        if (const auto hero = id != 0 ? carried.characterDict->valueOr(id, nullptr) : nullptr) {
            names.push_back(lookOf(*hero));
            log::info("[Party] {0} - {1} - ", slot, hero->vnum);
        }
        slot++;
    }
    return names;
}

// Whether the hero acts in the scene, in any of his forms: "H054201_Thief" is the same hero as "H054200_Thief".
static bool actsIn(const ScenarioPlayer& story, const std::string& model) {
    // Only the length of the literal matters: five characters are kept, so "H054201_Thief" is
    // compared as "H0542".
    const std::string kind = model.substr(0, std::string("H0542").size());
    return std::ranges::any_of(story.scenarioClipProcessors, [&](auto& clip) {
        return clip->clip->MainValue == CScenarioClipData::SCENE_FUNC::CharacterOn &&
               clip->clip->SubValue01.starts_with(kind);
    });
}

static std::vector<std::string> partyOfStory() {
    const Object* waiting = findObject(ResultPendingInfoComp::objectName);
    const auto* pending = waiting ? waiting->component<ResultPendingInfoComp>() : nullptr;
    const ScenarioPlayer* story = ScenarioPlayer::Current();
    std::vector<std::string> names;
    if (pending) names = thoseWhoFought(*pending->info);
    else if (story && story->currentPartyInfo) names = thoseWhoWillFight(*story->currentPartyInfo);
    // Heroes who act in the scene stand in the foreground already.
    if (story) std::erase_if(names, [&](auto& name) { return actsIn(*story, name); });
    return names;
}

static void clearUnits(Object& spot) {
    for (auto* unit : spot.allBelow<PlayerController>(Hidden::Include)) unit->object().destroy();
}

// Without names the spots keep what they contain, but ActivateObj is still shown.
Task<> ScenarioPartyLoader::Initialize() {
    const auto names = partyOfStory();
    if (!names.empty()) {
        const auto heroes = co_await AssetBundleManager::Instance().LoadHeros(names);
        for (size_t i = 0; i < HeroSpots.size(); i++) {
            if (!HeroSpots[i]) continue;
            clearUnits(*HeroSpots[i]);
            // The spot is cleared before this check, so with four spots and two heroes the last
            // two spots end up empty.
            if (i >= heroes.size() || !heroes[i]) continue;
            Object& model = clone(*heroes[i], *HeroSpots[i]);
            if (auto* unit = model.component<PlayerController>()) unit->setEnabled(false);
            UtilFunctions::ChangeLayer(model, HeroSpots[i]->layer()); // the background's camera draws only this layer
            model.add<SetupEnvironmentMaterial>();
        }
    }
    setShown(ActivateObj, true);
    co_await nextFrame();
}

REGISTER(ScenarioPartyLoader, Component) { FIELDS(HeroSpots, ActivateObj); }

} // namespace game

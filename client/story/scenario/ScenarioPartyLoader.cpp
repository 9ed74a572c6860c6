#include "client/story/scenario/ScenarioPartyLoader.h"

#include "client/assets/AssetBundleManager.h"
#include "client/battle/PlayerController.h"
#include "client/battle_ui/ResultPendingInfo.h"
#include "client/battle_view/SetupEnvironmentMaterial.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/widgets/Set.h"

namespace game {

static std::string lookOf(const CharacterInformation& hero) {
    return hero.show_style != CostumeState::NONE ? hero.FACE() : hero.proto()->MODEL();
}

static std::vector<std::string> thoseWhoFought(const ResultPendingInfo& battle) {
    const UserDataManager* player = UserDataManager::Instance.get();
    std::vector<std::string> names;
    for (auto& hero : battle.players) {
        const auto row = GameDataTable::Instance().GetHeroInfo(hero.vnum);
        if (!row) continue;
        const auto owned = player && player->charInfo ? player->charInfo->valueOr(hero.id, nullptr) : nullptr;
        names.push_back(owned ? lookOf(*owned) : row->MODEL());
        log::info("[Party] {0} - {1}", hero.vnum, names.back());
    }
    return names;
}

static std::vector<std::string> thoseWhoWillFight(const EnterStageScript::CScenarioPartyInfo& carried) {
    std::vector<std::string> names;
    if (!carried.enterParty || !carried.charInfos) return names;
    for (int slot = 0; const int64_t id : carried.enterParty->GetPartySlotArr()) {
        if (const auto hero = id != 0 ? carried.charInfos->valueOr(id, nullptr) : nullptr) {
            names.push_back(lookOf(*hero));
            log::info("[Party] {0} - {1} - ", slot, hero->vnum);
        }
        slot++;
    }
    return names;
}

static std::vector<std::string> partyOfStory() {
    const Object* waiting = findObject(ResultPendingInfoComp::objectName);
    const auto* pending = waiting ? waiting->component<ResultPendingInfoComp>() : nullptr;
    if (pending) return thoseWhoFought(*pending->info);
    const ScenarioPlayer* story = ScenarioPlayer::Current();
    return story && story->currentPartyInfo ? thoseWhoWillFight(*story->currentPartyInfo) : std::vector<std::string>();
}

static void clearUnits(Object& spot) {
    for (auto* unit : spot.allBelow<PlayerController>(Hidden::Include)) unit->object().destroy();
}

Task<> ScenarioPartyLoader::Initialize() {
    const auto names = partyOfStory();
    if (!names.empty()) {
        const auto heroes = co_await AssetBundleManager::Instance().LoadHeros(names);
        for (size_t i = 0; i < HeroSpots.size(); i++) {
            if (!HeroSpots[i]) continue;
            clearUnits(*HeroSpots[i]);
            if (i >= heroes.size() || !heroes[i]) continue;
            Object& figure = clone(*heroes[i], *HeroSpots[i]);
            if (auto* unit = figure.component<PlayerController>()) unit->setEnabled(false);
            UtilFunctions::ChangeLayer(figure, HeroSpots[i]->layer()); // another camera shows the speakers
            figure.add<SetupEnvironmentMaterial>();
        }
    }
    setShown(ActivateObj, true);
    co_await nextFrame();
}

REGISTER(ScenarioPartyLoader, Component) { FIELDS(HeroSpots, ActivateObj); }

} // namespace game

#include "tools/picture/Story.h"

#include "client/battle/entry/EnterStageScript.h"
#include "client/data/Story.h"
#include "client/model/UserDataManager.h"
#include "client/records/Party.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/base/Text.h"
#include "engine/core/Template.h"
#include "engine/input/Input.h"
#include "tools/picture/Game.h"
#include "tools/picture/Sounds.h"

using namespace engine;

namespace picture {

bool showStory(const Wish& wish) {
    using namespace game;
    const auto parts = split(wish.name, '-');
    if (parts[0] != "STORY" || parts.size() < 4) return false;
    startGame(wish);
    beginSound();
    auto& player = *UserDataManager::Instance;
    auto party = make<EnterStageScript::CScenarioPartyInfo>();
    party->enterParty = make<Party>(0, ownHeroes(wish));
    party->characterDict = player.charInfo;
    EnterStageScript& loader = World::make("Loader").add<EnterStageScript>();
    loader.scenarioPrefab = loadTemplate("story/ScenarioPlayer");
    loader.DoScenario(WORLD_TYPE::DUNGEON, toInt(parts[1]), toInt(parts[2]),
                      parts.size() > 4 ? toEnum<DUNGEON_DIFFICULTY>(parts[4]) : DUNGEON_DIFFICULTY::EASY,
                      toEnum<SCENE_TYPE>(parts[3]), party);
    for (int frame = 0;; frame++) {
        const ScenarioPlayer* story = ScenarioPlayer::Current();
        if (!story || !story->isPlaying || frame > 60 * 300) throw Error("the scene has no such row");
        if (story->row >= wish.row && !isShown("Loading_PageDoor")) break;
        if (frame % 20 == 19) Input::tap({100, 300});
        World::frame(1.0 / 60);
    }
    startGraphics(wish);
    return true;
}

} // namespace picture

// Checks that monsters come and fight on solid ground. The game itself does not stop units at water or walls.
#include <cmath>
#include <optional>

#include "client/battle/Battle.h"
#include "client/battle/minds/WaveClock.h"
#include "client/battle/stage/CharacterPlace.h"
#include "client/check/TableCheck.h"
#include "client/data/GameDataTable.h"
#include "client/data/Monsters.h"
#include "client/data/WaveConditionChecker.h"
#include "client/data/Waves.h"
#include "client/places/PlaceFloor.h"
#include "client/places/PlaceGround.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/Template.h"

namespace game {
namespace {

constexpr float step = 0.1f; // metres between two positions that are checked

// The ground of the battle in a scene, and the positions of its monsters.
class SceneGround {
public:
    // Returns the ground of a scene, and keeps it for the next run of the check: building its pieces takes long.
    static SceneGround& of(const std::string& scene) {
        static std::map<std::string, SceneGround> all; // by the scene's text: a changed scene is built anew
        const auto* text = static_cast<SceneText*>(findAsset(SceneText::kind, scene));
        return all.try_emplace(text ? text->text : "", text, scene).first->second;
    }

    SceneGround(const SceneText* text, const std::string& scene) {
        if (!text) return; // checkScenes() has reported the missing scene
        for (Object* root : readObjects(text->text, scene)) {
            if (const auto* ground = root->below<PlaceGround>(Hidden::Include)) floor.emplace(*ground);
            if (const auto* battle = root->below<Battle>(Hidden::Include)) {
                size = battle->GroundSize;
                hasPortals = battle->PortalEffect != nullptr;
            }
            for (const auto* place : root->allBelow<CharacterPlace>(Hidden::Include))
                if (place->PlaceType == CharacterPlace::EPLACE_TYPE::ENEMY)
                    monsterPlaces[place->PlaceIndex] = place->transform().position();
            root->destroyNow();
        }
    }

    // Returns what is wrong with a monster's path, for example "through the water, 5 metres from the middle", or an
    // empty text. The monster comes from the direction `clock` (see WaveClock), and `place` is its PlaceIndex.
    const std::string& faultOnWay(float clock, int place) {
        const auto [known, isNew] = knownFaults.try_emplace({clock, place});
        const auto stand = monsterPlaces.find(place);
        if (!isNew || !floor || stand == monsterPlaces.end()) return known->second;
        Vector3 at = WaveClock::startOf(clock, stand->second, size);
        if (hasPortals) at = at.normalized() * size;
        const Vector3 goal = WaveClock::goalFrom(at, WaveClock::facingOf(clock) * Vector3::forward());
        for (const Vector3 along = (goal - at).normalized(); at.length() > 0.75f * size; at += along * step)
            if (const std::string fault = isSeen(at) ? floor->faultAt(at) : ""; !fault.empty())
                known->second = format("{0}, {1} metres from the middle", fault, roundToInt(at.length()));
        return known->second;
    }

    // Returns how many percent of the battle's circle have only water or air below them.
    int percentWithoutGround() const {
        int all = 0, without = 0;
        for (float x = -size; floor && x <= size; x += 2 * step)
            for (float z = -size; z <= size; z += 2 * step) {
                if (std::hypot(x, z) > size) continue;
                const std::string fault = floor->faultAt({x, 0, z});
                all++;
                without += fault == PlaceFloor::water || fault == PlaceFloor::air;
            }
        return all > 0 ? 100 * without / all : 0;
    }

private:
    // Whether the camera of a battle shows this position in a wide window.
    static bool isSeen(Vector3 at) { return std::abs(at.x) < 0.63f * (at.z + 9.3f); }

    std::optional<PlaceFloor> floor;
    std::map<int, Vector3> monsterPlaces; // PlaceIndex -> position
    float size = 0;
    bool hasPortals = false;
    std::map<std::pair<float, int>, std::string> knownFaults;
};

bool comesFirst(const SWaveInfo& wave) {
    return std::ranges::any_of(wave.checkers, [](auto& condition) {
        return condition->checkType() == WaveConditionChecker::CHECKER_TYPE::FIRST;
    });
}

// Returns the directions from which a wave can come (see WaveClock). If the table lists several directions, the game
// never uses the last one.
std::vector<float> possibleClocks(const SWaveInfo& wave) {
    auto clocks = wave.Direction;
    if (clocks.size() > 1) clocks.pop_back();
    for (int clock = 1; wave.Direction.empty() && clock <= 11; clock++) clocks.push_back(static_cast<float>(clock));
    return clocks;
}

} // namespace

void TableCheck::checkFloors() {
    constexpr int allowedPercent = 3;
    const auto& tables = GameDataTable::Instance();
    auto& sheet = table("wave_table");
    std::set<std::string> stages, scenes;
    auto check = [&](int row, const SWaveInfo& wave) {
        SceneGround& ground = SceneGround::of(wave.SceneName);
        if (const int bare = scenes.insert(wave.SceneName).second ? ground.percentWithoutGround() : 0;
            bare > allowedPercent)
            fault(sheet, row, format("{0} has no ground below {1} % of the fight", wave.SceneName, bare));
        if (comesFirst(wave)) return;
        std::set<std::string> reportedClocks;
        for (auto& monster : tables.GetMonsterInfos(wave.waveNo))
            for (const float drawn : possibleClocks(wave)) {
                const float clock = monster->Direction > 0 ? monster->Direction : drawn;
                const std::string& wrong = ground.faultOnWay(clock, monster->PLACE);
                if (!wrong.empty() && reportedClocks.insert(format("{0}", clock)).second)
                    fault(sheet, row, format("from {0} o'clock the wave comes {1}", clock, wrong));
            }
    };
    each(sheet, [&](int row) {
        const std::string key =
            GameDataTable::GetStageKeyForDict(sheet.GetDataEnum<WORLD_TYPE>(row, "World"), sheet.GetDataInt(row, "Act"),
                                              sheet.GetDataInt(row, "Stage"),
                                              sheet.GetDataEnum<DUNGEON_DIFFICULTY>(row, "Difficult"));
        if (!stages.insert(key).second) return;
        const auto rows = tables.ParseWaveRows(key);
        for (auto& wave : tables.ParseStageWaves(key)) {
            const auto waveRow = std::ranges::find_if(rows, [&](int each) {
                return sheet.GetDataInt(each, "Zone") == wave->Zone &&
                       sheet.GetDataInt(each, "WaveRound") == wave->waveRound;
            });
            if (waveRow != rows.end() && keysOf("mob_table", "No").contains(std::to_string(wave->waveNo)))
                check(*waveRow, *wave);
        }
    });
}

} // namespace game

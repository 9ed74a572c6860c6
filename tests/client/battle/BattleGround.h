#pragma once

#include <functional>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/stage/CharacterPlace.h"
#include "client/battle/units/MoveManager.h"
#include "client/data/GameDataTable.h"
#include "client/data/Monsters.h"
#include "client/data/Waves.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserPlayData.h"
#include "engine/core/Asset.h"
#include "engine/core/Scene.h"
#include "engine/core/Template.h"
#include "engine/motion/Animator.h"
#include "engine/motion/CapsuleCollider.h"
#include "tests/client/emulation/Emulation.h"

namespace game {

// Stands in for the screen of a battle, and records what it would show.
class TestScreen : public BattleDisplay {
public:
    void ShowResult(int result) override { results.push_back(result); }
    Object* CurrentSkillObject() const override { return caster.get(); }
    void OnDamage(PlayerController& unit, int amount, bool critical) override {
        damage.push_back(format("{0} {1} {2} {3}", battleTime(), unit.characterInfo->Id, amount, critical));
    }
    void OnImmune(PlayerController&, ImmuneType type) override { notices.push_back("immune"); }
    void OnMagicResist(PlayerController&) override { notices.push_back("resisted"); }
    void OnMagicMiss(PlayerController&) override { notices.push_back("halved"); }
    void OnSkillCancel(PlayerController& unit) override { stops += unit.object().tag() == names::Monster; }
    void onSceneLoaded(const std::string&) override { // removes the scene's own screen
        for (Object& root : objectsWithTag("UIRoot"))
            if (&root != &object()) root.destroy();
    }
    void onPhysicsStep() override {
        const Battle* battle = Battle::Current();
        if (play && battle && battle->IsPlaying()) play();
    }

    std::vector<int> results;
    Ref<Object> caster; // the hero for whose skill the player is choosing a target; null: no choice is open
    int stops = 0; // how many skills of monsters were stopped
    std::vector<std::string> damage, notices;
    // The player's actions in a fight. Called in each physics step, so that they are the same at any frame rate.
    std::function<void()> play;
};

// A battle without a window and without scenery: its units are capsules with the game's own animation states.
class BattleGround {
public:
    explicit BattleGround(uint64_t seed = 1, WORLD_TYPE world = WORLD_TYPE::DUNGEON, int act = 1, int stage = 1,
                          DUNGEON_DIFFICULTY difficulty = DUNGEON_DIFFICULTY::EASY) {
        gameRandom().seed(seed);
        Battle::Zone = 1;
        Battle::mobCreateID = -1;
        entry.world = world;
        entry.Act = act;
        entry.Stage = stage;
        entry.difficult = difficulty;
        const auto& tables = GameDataTable::Instance();
        for (auto& wave : tables.GetStageData(world, act, stage, difficulty))
            for (auto& monster : tables.GetMonsterInfos(wave->waveNo))
                if (monster) addTemplate(tables.GetCharacterInfo(0, monster->No, monster->Level, false)->prefab_path);
        for (int summoned : {903305, 903405, 903505, 906005})
            addTemplate(tables.GetCharacterInfo(0, summoned, 1, false)->prefab_path);
        Object& root = World::make("UI Root");
        root.setTag("UIRoot");
        screen = root.add<TestScreen>();
        Object& places = World::make("Places");
        for (int i = 1; i <= 5; i++) {
            const float z = static_cast<float>(i - 3) * 1.5f;
            addPlace(places, CharacterPlace::EPLACE_TYPE::PLAYER, i, {-3, 0, z});
            addPlace(places, CharacterPlace::EPLACE_TYPE::ENEMY, i, {3, 0, z});
            addPlace(places, CharacterPlace::EPLACE_TYPE::ARENA_ENEMY, i, {3, 0, z});
        }
    }

    // Makes the template of a unit with the given components, in addition to the components that every unit has.
    template <class... Extra>
    Object& figure() {
        Object& made = World::makeTemplate("Figure");
        made.add<Animator>().controller = loadAsset<Controller>("Hero");
        auto& body = made.add<CapsuleCollider>();
        body.height = 1.6f;
        body.centre = {0, 0.8f, 0};
        body.radius = 0.4f;
        made.add<PlayerController>();
        (made.add<Extra>(), ...);
        return made;
    }

    template <class... Extra>
    PlayerController& hero(int number, int level, int place) {
        return unit(figure<Extra...>(), names::Player, number, level, place);
    }
    // Adds a hero from the game's tables, with his own model and skills.
    PlayerController& realHero(int number, int star, int level, int place) {
        return realHero(recordOf(number, star, level), place);
    }
    PlayerController& realHero(const Shared<CharacterInformation>& info, int place) {
        info->id = place + 1;
        loadHero(*info);
        return *unitOf(EnterStageScript::BuildHero(entry.LoadedPrefabs, info, place == 0, place, 0));
    }
    // Adds a hero to the opponent's party in the arena.
    void oppose(const Shared<CharacterInformation>& hero) {
        hero->id = 100 + std::ssize(entry.arenaOpponentHeroes);
        loadHero(*hero);
        entry.arenaOpponentHeroes.push_back(hero);
    }
    static Shared<CharacterInformation> recordOf(int number, int star, int level) {
        auto info = make<CharacterInformation>();
        info->vnum = number;
        info->star_rate = star;
        info->level = level;
        info->skill_level_0 = info->skill_level_1 = info->skill_level_2 = info->passive_level = info->leader_level = 1;
        return info;
    }
    void loadHero(const CharacterInformation& info) {
        for (auto& name : EnterStageScript::TemplatesOf(info)) entry.LoadedPrefabs.set(name, load(name));
    }
    void addTemplate(const std::string& name) {
        if (!entry.LoadedMobPrefabs.contains(name)) entry.LoadedMobPrefabs.set(name, load(name));
    }
    // `level` is the total level over all star ranks.
    PlayerController& heroOfLevel(int number, int level, int place) {
        return realHero(recordOfLevel(number, level), place);
    }
    static Shared<CharacterInformation> recordOfLevel(int number, int level) {
        const auto [star, ownLevel] = rankOf(level);
        return recordOf(number, star, ownLevel);
    }
    static std::pair<int, int> rankOf(int level) { // returns the stars, and the level within this star rank
        const auto& tables = GameDataTable::Instance();
        int star = 3;
        while (star < 6 && tables.GetMinLevel(star + 1) <= level) star++;
        return {star, std::max(1, level - tables.GetMinLevel(star) + 1)};
    }
    // The highest level of a stage's monsters. 0: there is no such stage.
    static int levelOf(int act, int stage, DUNGEON_DIFFICULTY difficulty, WORLD_TYPE world = WORLD_TYPE::DUNGEON) {
        Emulation device;
        const auto& tables = GameDataTable::Instance();
        int level = 0;
        for (auto& wave : tables.GetStageData(world, act, stage, difficulty))
            for (auto& monster : tables.GetMonsterInfos(wave->waveNo))
                if (monster) level = std::max(level, monster->Level);
        return level;
    }

    template <class... Extra>
    PlayerController& monster(int number, int level, int place) {
        return unit(figure<Extra...>(), names::Monster, number, level, place);
    }

    // Starts the battle. All units must have been made before. isTest: they fight without waves and without an end.
    Battle& begin(bool isTest = false) {
        Object& object = World::make(Battle::battle_key);
        object.add<MoveManager>();
        auto& battle = object.add<Battle>();
        battle.TestGame = isTest;
        return battle;
    }

    // Fights all zones of the stage from Battle::Zone on, each in its own scene, until there is a result or the time is
    // over. Returns the seconds that it took. With 0 frames per second, the frames have different lengths.
    float runStage(float seconds, int framesPerSecond = 30) {
        entry.object().keep();
        screen->object().keep();
        enterZone(Battle::Zone);
        Random pace(3);
        float passed = 0;
        while (passed < seconds && screen->results.empty()) {
            const float frame =
                framesPerSecond > 0 ? 1 / static_cast<float>(framesPerSecond) : pace.range(0.002f, 0.1f);
            World::frame(static_cast<double>(frame));
            passed += frame;
        }
        return passed;
    }

    void enterZone(int zone) const {
        const auto waves =
            GameDataTable::Instance().GetWaveData(entry.TableWorld(), entry.Act, entry.Stage, zone, entry.difficult);
        std::string scene = entry.world == WORLD_TYPE::GUILDARENA ? "GuildWarBattleStage"
                            : entry.world == WORLD_TYPE::ARENATWO ? "ArenaTwoStage"
                                                                  : "ArenaStage";
        if (!waves.empty()) scene = waves.front()->SceneName.substr(waves.front()->SceneName.find('/') + 1);
        loadScene(scene);
    }

    // Runs frames until the battle ends, but at most for `seconds`. Returns the time that has passed.
    static float run(const Battle& battle, float seconds, int framesPerSecond = 60) {
        float passed = 0;
        for (; passed < seconds && !battle.LEVEL_ENDED(); passed += 1.0f / static_cast<float>(framesPerSecond))
            World::frame(1.0 / framesPerSecond);
        return passed;
    }

    Emulation device;
    EnterBattleInfo& entry = World::make(EnterBattleInfo::objectName).add<EnterBattleInfo>();
    Ref<TestScreen> screen;

private:
    static Object* load(const std::string& name) {
        return loadTemplate(format("heroes/{0}/{1}", AssetBundleManager::HeroShadKey(name), name));
    }
    static void addPlace(Object& places, CharacterPlace::EPLACE_TYPE type, int index, Vector3 position) {
        Object& place = places.addChild("Place");
        place.transform().setPosition(position);
        auto& marker = place.add<CharacterPlace>();
        marker.PlaceType = type;
        marker.PlaceIndex = index;
    }
    static PlayerController& unit(const Object& source, Name side, int number, int level, int place) {
        Object& object = clone(source, {side == names::Player ? -1.0f : 1.0f, 0, static_cast<float>(place)});
        object.setTag(side);
        auto& made = *unitOf(&object);
        made.characterInfo = GameDataTable::Instance().GetCharacterInfo(3, number, level, false);
        made.characterInfo->HP = made.characterInfo->HPMaximum;
        made.characterInfo->Id = side == names::Player ? place + 1 : -100 - place;
        made.characterInfo->PLACE_INDEX = place;
        return made;
    }
};

} // namespace game

// Draws a template, a screen or a scene into a file:
//
//     ./play picture MailBox out.png --size 1600x720 --language Korean --tap 944,600 --wait 1
//
// For a screen (a template in content/templates/screens) or a scene in a folder of content/scenes the game is started
// first, without a server, and taken to the lobby; the screen is opened there. Then the steps follow in their order:
//
//     --tap 944,600           pixels from the upper left corner of the picture
//     --drag 900,300:200,300
//     --hold 900,300:200,300  the same, but the finger stays down
//     --press List/Go         the same for the middle of an object that can be touched, by the end of its path
//     --tell OpenCulvert      an operation of the lobby: the way by which players get to a screen
//     --type "Night Owls"     into the field that was tapped
//     --wait 1.5              seconds; each tap and drag is followed by half a second
//     --at 0.5                seconds before the first step
//     --tutorial Tutor_4:2    shows the second step of this lesson
//     --stage CULVERT-1-3     which stage EnterGamePanel or PartySetupPanel is opened for; -HARD behind it: how hard
//
// --new 1-2 shows the game of a new player who has won the stages up to 1-2, and --new 0-0 that of one who has just come.
// A stage is fought by a party of heroes of its level: ./play picture DUNGEON-1-3 out.png --party 1100,3100 --at 12
// In the lobby the same words choose which of the player's heroes are in the town; --visit 5 shows that of friend 5.
// With --place 001_Forest/ForestBrook it is fought there, to judge a place that a later zone leads to.
// The account's own heroes fight in WORLDBOSS-1-1, FRIEND_BATTLE-0-0 and ARENA_OFFENSE-1-1.
// With --runs 3 it repeats itself, for the fourth time.
// A scene of the story is ./play picture STORY-1-1-PRE out.png: --row 7 touches the screen until its seventh row is played.
// With --cast 3100,0,1.5 hero or monster 3100 casts its first skill 1.5 seconds before the picture. With --status
// Stun,Sleep the units have got these effects a second before it, one each. With --result WIN or LOSE the player's own heroes
// fight for --at seconds, then the result is shown and the steps follow. With --measure 20 as many units fight at least,
// and the time that frames take is printed. --quality 0 to 2 chooses the graphics quality. --film 8,0.1 takes eight
// pictures, a tenth of a second apart, from the last touch on: out.png becomes out1.png to out8.png. --sound fight.wav records all that can be heard from the
// way into the battle on, or with --hear music,ui only the sounds whose names contain one of these words.
// "./play sounds --measure fight.wav" measures it. The sounds that were played most often are printed.
// The same fight is fought each time; --dice 2 shows another one.
//
// Other templates are shown alone. A template without a camera gets one: flat things stand on a screen that is 720 units
// high, others are looked in the face and fill the picture, or are seen from the place that --from x,y,z names.
#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <map>
#include <numbers>
#include <optional>
#include <string>
#include <vector>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/Battle.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/battle/EnterStageScript.h"
#include "client/battle/LobbyRoad.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle_ui/AutoRepeatInfo.h"
#include "client/battle_ui/ResultScript.h"
#include "client/boot/StartGame.h"
#include "client/data/GameDataTable.h"
#include "client/data/Monsters.h"
#include "client/data/Stages.h"
#include "client/data/Waves.h"
#include "client/emulation/Beginning.h"
#include "client/lobby/Greetings.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/data/Story.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "client/story/tutorial/TutorialScript.h"
#include "client/ui/Screens.h"
#include "engine/base/Error.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/draw/WarmUp.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"
#include "engine/widgets/Area.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UIRoot.h"

using namespace engine;

namespace {

struct Step {
    std::vector<Vector2> way; // of the finger: one place is a tap, none a wait
    double seconds = 0.5; // afterwards
    bool lifts = true;
    std::string text; // typed into the field that was touched
    std::string pressed, told; // an object; an operation of the lobby
    std::string lesson; // of the tutorial
};

struct Wish {
    std::string name, file;
    std::string content = "content";
    std::string language, stage, place;
    std::string won; // the last stage that a new player has won; empty: the rich account
    int width = 1280, height = 720;
    double at = 0.5; // seconds after it has appeared
    std::optional<Vector3> from;
    std::vector<Step> steps;
    std::vector<int> party{1100, 3100, 28500}; // hero numbers
    bool hasParty = false; // chosen by the caller
    struct Cast {
        int number = 0, slot = 0;
        double before = 0; // seconds
    };
    std::optional<Cast> cast;
    std::optional<game::ResultScript::eRESULT> result;
    std::vector<game::EffectType> statuses;
    int64_t friendId = 0; // whose town is visited
    int units = 0; // to measure
    int row = 1; // of a scene of the story
    int runs = 0; // of a series of battles, before this one
    int quality = Graphics::highestQuality;
    int dice = 1; // the seed of all that is left to chance
    int pictures = 1;
    double between = 0.1; // seconds
    std::string sound;
    std::vector<std::string> heard;
};

Vector2 readPlace(const std::string& text) {
    auto sides = split(text, ',');
    if (sides.size() != 2) throw ArgumentError("a place is written 944,600");
    return {toFloat(sides[0]), toFloat(sides[1])};
}

Wish read(const std::vector<std::string>& words) {
    Wish wish;
    for (size_t i = 0; i < words.size(); i++) {
        const std::string& word = words[i];
        if (!word.starts_with("--")) {
            (wish.name.empty() ? wish.name : wish.file) = word;
            continue;
        }
        if (++i == words.size()) throw ArgumentError(word + " needs a value");
        const std::string& value = words[i];
        if (word == "--size") {
            auto sides = split(value, 'x');
            if (sides.size() != 2) throw ArgumentError("a size is written 1280x720");
            wish.width = toInt(sides[0]);
            wish.height = toInt(sides[1]);
        } else if (word == "--from") {
            setFromText(typeOf<Vector3>(), &wish.from.emplace(), value);
        } else if (word == "--language") {
            wish.language = value;
        } else if (word == "--stage") {
            wish.stage = value;
        } else if (word == "--new") {
            wish.won = value;
        } else if (word == "--place") {
            wish.place = value;
        } else if (word == "--at") {
            wish.at = toDouble(value);
        } else if (word == "--tap" || word == "--drag" || word == "--hold") {
            Step& step = wish.steps.emplace_back();
            for (auto& place : split(value, ':')) step.way.push_back(readPlace(place));
            step.lifts = word != "--hold";
            if (step.way.size() != (word == "--tap" ? 1 : 2)) throw ArgumentError(word + " does not take " + value);
        } else if (word == "--party") {
            wish.hasParty = true;
            wish.party.clear();
            for (auto& hero : split(value, ',')) wish.party.push_back(toInt(hero));
        } else if (word == "--visit") {
            wish.friendId = toInt(value);
        } else if (word == "--cast") {
            const auto parts = split(value, ',');
            if (parts.size() != 3) throw ArgumentError("a cast is written 3100,0,1.5");
            wish.cast = {toInt(parts[0]), toInt(parts[1]), toDouble(parts[2])};
        } else if (word == "--result") {
            wish.result = tryEnum<game::ResultScript::eRESULT>(value);
            if (!wish.result) throw ArgumentError("a result is WIN or LOSE");
        } else if (word == "--status") {
            for (auto status : split(value, ',')) wish.statuses.push_back(toEnum<game::EffectType>(status));
        } else if (word == "--measure") {
            wish.units = toInt(value);
        } else if (word == "--tutorial") {
            wish.steps.push_back({.seconds = 1, .lesson = value});
        } else if (word == "--row") {
            wish.row = toInt(value);
        } else if (word == "--runs") {
            wish.runs = toInt(value);
        } else if (word == "--quality") {
            wish.quality = toInt(value);
        } else if (word == "--dice") {
            wish.dice = toInt(value);
        } else if (word == "--sound") {
            wish.sound = value;
        } else if (word == "--hear") {
            wish.heard = split(value, ',');
        } else if (word == "--film") {
            const auto parts = split(value, ',');
            wish.pictures = toInt(parts[0]);
            if (parts.size() > 1) wish.between = toDouble(parts[1]);
        } else if (word == "--wait") {
            wish.steps.push_back({{}, toDouble(value)});
        } else if (word == "--type") {
            wish.steps.push_back({.text = value});
        } else if (word == "--press") {
            wish.steps.push_back({.pressed = value});
        } else if (word == "--tell") {
            wish.steps.push_back({.seconds = 1.5, .told = value}); // the picture darkens on the way
        } else if (word == "--content") {
            wish.content = value;
        } else {
            throw ArgumentError("there is no " + word);
        }
    }
    if (wish.file.empty()) throw ArgumentError("a name and a file are needed");
    return wish;
}

// Turns the camera of the stage to what stands there now.
void aim(const Wish& wish) {
    Object* stage = findObject("Stage");
    if (!stage || !stage->below<Camera>()) return;
    std::optional<Box> all;
    for (ObjectRenderer* renderer : stage->allBelow<ObjectRenderer>())
        all = all ? all->with(renderer->bounds()) : renderer->bounds();
    Vector3 centre = all ? all->centre() : Vector3(), size = all ? all->size() : Vector3::one();
    Camera& camera = *stage->below<Camera>();
    float wide = std::max(size.x, size.z), high = std::max({size.y, wide / camera.aspect(), 0.2f}) * 1.1f;
    float distance = wide / 2 + high / 2 / std::tan(camera.fieldOfView / 2 * std::numbers::pi_v<float> / 180);
    camera.transform().setPosition(wish.from.value_or(centre + Vector3{0.25f, 0.15f, 1}.normalized() * distance));
    camera.transform().lookAt(centre);
    World::run(2);
}

void showTemplate(const Wish& wish) {
    Object* source = loadTemplate(wish.name);
    if (!source) throw Error("there is neither a template nor a scene \"" + wish.name + "\"");
    if (source->below<Camera>(Hidden::Include)) {
        clone(*source).show();
        return;
    }
    bool flat = source->below<Area>(Hidden::Include) != nullptr;
    Object& root = World::make(flat ? "UI Root" : "Stage");
    Camera& camera = root.addChild("Camera").add<Camera>();
    camera.background = {0.29f, 0.24f, 0.2f, 1};
    if (flat) {
        root.setTag("UIRoot");
        root.add<UIRoot>();
        camera.orthographic = true;
        camera.nearPlane = -10;
    } else {
        camera.object().setTag("MainCamera");
        camera.fieldOfView = 35;
    }
    clone(*source, root).show();
}

// ---- The game ----

bool isShown(std::string_view name) {
    Object* object = findObject(name);
    return object && object->isActive();
}

template <class F>
void runUntil(const std::string& aim, F reached) {
    for (int frame = 0; !reached(); frame++) {
        if (frame == 1200) throw Error("the game did not reach " + aim);
        World::frame(0.1);
    }
}

// A new player wins the story up to a stage, and takes what the server gives him.
Task<> liveUntil(std::string last) {
    using namespace game;
    auto& player = *UserDataManager::Instance;
    co_await player.Login("", true, "", {});
    co_await player.SetNickname("Tilda", {});
    const auto end = split(last, '-');
    for (auto& row : GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::DUNGEON)) {
        if (std::pair(row.act, row.stage) > std::pair(toInt(end.at(0)), toInt(end.at(1)))) break;
        if (!player.userinfo || row.difficulty != DUNGEON_DIFFICULTY::EASY) continue;
        player.userinfo->dungeonCost += row.cost;
        co_await player.DungeonEnter(row.world, row.act, row.stage, make<Party>(), row.difficulty, false, {});
        co_await player.DungeonLeave(DungeonLeaveReason::CLEAR, nullptr, {});
    }
}

void startGame(const Wish& wish) {
    game::Beginning::startsNew = !wish.won.empty();
    if (!game::StartGame(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package"))
        throw Error("there is no package beside this program");
    game::Greetings::areOn = game::Lessons::areOn = false;
    loadScene("Title");
    runUntil("the title", [] { return isShown("Touch"); });
    if (!wish.won.empty()) {
        auto life = game::UserDataManager::Instance->start(liveUntil(wish.won));
        runUntil("stage " + wish.won, [&] { return !life.isRunning(); });
    }
    findObject("Touch")->send("OnClick");
    runUntil("the lobby", [] { return currentScene() == "WorldMap" && !isShown("Loading_PageDoor"); });
}

Task<> enter(std::string scene) {
    auto load = co_await game::AssetBundleManager::Instance().LoadScene(scene);
    load->allow();
    co_await load->done();
}

void startGraphics(const Wish& wish) {
    if (Graphics::start(
            {.mode = Graphics::Mode::Offscreen, .width = wish.width, .height = wish.height, .samples = 4}) ==
        Graphics::Mode::None)
        throw Error("there is no graphics to draw with");
    Graphics::setQuality(wish.quality);
}

// ---- A battle ----

Task<> enterStage(game::WORLD_TYPE world, int act, int stage, std::vector<int> heroes, std::string place, int runs) {
    using namespace game;
    PlayerPrefsScript::SetInt("AutoBattle", runs > 0 ? 0 : 1);
    AutoRepeatInfo::PlayRepeatCount = runs;
    AutoRepeatInfo::PlayRepeatWin = runs - runs / 3;
    AutoRepeatInfo::AddReward(REWARD_TYPE::GOLD, 5143 * runs);
    if (runs > 0)
        for (auto& [id, item] : *UserDataManager::Instance->ITEMS()) AutoRepeatInfo::AddItemReward(*item);
    const auto& tables = GameDataTable::Instance();
    auto& info = World::make(EnterBattleInfo::objectName).add<EnterBattleInfo>();
    info.object().keep();
    info.world = world;
    info.Act = act;
    info.Stage = stage;
    int level = 1;
    const auto waves = tables.GetStageData(world, act, stage, DUNGEON_DIFFICULTY::EASY);
    if (waves.empty()) throw Error("there is no such stage");
    for (auto& monster : tables.GetMonsterInfos(waves.front()->waveNo))
        if (monster) level = std::max(level, monster->Level);
    EnterStageScript::HeroInfos infos;
    std::vector<int64_t> ids;
    for (int number : heroes) {
        auto hero = make<CharacterInformation>();
        hero->id = static_cast<int64_t>(ids.size()) + 1;
        hero->vnum = number;
        hero->star_rate = 3;
        hero->level = level;
        hero->skill_level_0 = hero->skill_level_1 = hero->skill_level_2 = 1;
        infos.set(hero->id, hero);
        ids.push_back(hero->id);
    }
    if (world == WORLD_TYPE::WORLDBOSS) { // three parties of the account's heroes, one after another
        infos = *UserDataManager::Instance->charInfo;
        ids.clear();
        for (auto& [id, hero] : infos)
            if (ids.size() < 18) ids.push_back(id);
        for (size_t i = 0; i < ids.size() / 6 * 6; i++) {
            const auto [number, slot] = std::pair(static_cast<int>(i / 6), static_cast<int>(i % 6));
            if (slot == 0) info.WorldBossParties.push_back(make<Party>(0, std::vector(&ids[i], &ids[i] + 6)));
            if (number > 0) info.nextPartyFace[{number, slot}] = infos.at(ids[i])->FACE();
        }
        for (int rank = 1; rank <= 100; rank++) info.WorldBossScoreTable.set(rank, 1000000 / rank);
    }
    auto party = make<Party>(0, ids);
    co_await EnterStageScript::LoadCharacterPrefabs(info, party, {}, infos, true, {});
    co_await EnterStageScript::LoadMobPrefabs(info);
    if (!info.WorldBossParties.empty()) party = info.WorldBossParties.front();
    EnterStageScript::BuildHeroes(info.LoadedPrefabs, EnterStageScript::BuildCharacterPartyArray(*party, infos), 0);
    co_await enter(place.empty() ? waves.front()->SceneName : place);
}

// The account's own heroes of the wished kinds.
std::vector<int64_t> ownHeroes(const Wish& wish) {
    const auto& owned = game::UserDataManager::Instance->charInfo;
    std::vector<int64_t> ids;
    for (int number : wish.party)
        for (auto& [id, hero] : *owned)
            if (hero->vnum == number && ids.size() < 5) {
                ids.push_back(id);
                break;
            }
    for (auto& [id, hero] : *owned)
        if (ids.empty()) ids.push_back(id);
    return ids;
}

// Against the first opponent of the league.
Task<> enterArena(Ref<game::EnterStageScript> loader, Shared<game::Party> party) {
    game::UserDataManager& player = *game::UserDataManager::Instance;
    co_await player.GetArenaInfo({});
    const auto opponent = player.arenaInfomation->opponents.front();
    const auto [defence, heroes] = co_await player.GetArenaOpponentPartyInfo(opponent->pzguid, {});
    loader->InitializeArena(player.arenaInfomation->grade, party, player.charInfo, defence, heroes, false, 0,
                            opponent->pzguid, opponent->name);
}

// Like a player does it. Against a friend the same heroes stand on both sides.
void fightWithOwnHeroes(const Wish& wish, game::WORLD_TYPE world, int act, int stage) {
    using namespace game;
    const auto& owned = UserDataManager::Instance->charInfo;
    const std::vector<int64_t> ids = ownHeroes(wish);
    Ref<EnterStageScript> loader = World::make("Loader").add<EnterStageScript>();
    PlayerPrefsScript::SetInt("AutoBattle", 1);
    const auto party = make<Party>(0, ids);
    if (world == WORLD_TYPE::FRIEND_BATTLE) {
        loader->InitializeFriendBattle(party, owned, party, owned, "Marigold");
    } else if (world == WORLD_TYPE::ARENA_OFFENSE) {
        const auto entering = UserDataManager::Instance->start(enterArena(loader, party));
        runUntil("the opponent", [&] { return !entering.isRunning(); });
    } else {
        loader->Initialize(world, act, stage, DUNGEON_DIFFICULTY::EASY, party, owned, nullptr, false, 0, {}, false,
                           true); // without its story
    }
    runUntil("the battle", [&] { return !loader; });
}

// One side hardly has health any more, so that the other one wins.
void endFight(bool isWon) {
    runUntil("the result", [&] {
        const game::Battle* battle = game::Battle::Current();
        for (auto& object : isWon ? battle->Monsters() : battle->Players())
            if (const auto* unit = game::unitOf(object.get()))
                unit->characterInfo->HP = std::min(unit->characterInfo->HP, 1);
        if (Object* question = findObject("MessagePopup")) question->find("Retry")->send("OnClick"); // they stay down
        return game::ResultScript::Current;
    });
}

void cast(const Wish::Cast& wish) {
    for (game::PlayerController& unit : componentsOf<game::PlayerController>()) {
        if (!unit.characterInfo || unit.characterInfo->No != wish.number) continue;
        for (auto& skill : unit.skills) {
            if (skill->Slot != wish.slot) continue;
            skill->ForceMaxSkillCost();
            skill->DoSkill(true);
            return;
        }
    }
    throw Error("nobody there has this skill");
}

void giveStatuses(const std::vector<game::EffectType>& types) {
    size_t next = 0;
    for (game::PlayerController& unit : componentsOf<game::PlayerController>()) {
        if (next == types.size()) return;
        if (!unit.IsDead()) {
            const auto type = types[next++];
            unit.ActiveStatus(unit, type, type == game::EffectType::Shield ? 3 : 0.3f, 5, 0, 999, false, true);
        }
    }
}

// ---- What a frame takes ----

double processorTime() { // of this thread, in milliseconds
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1000 + static_cast<double>(time.tv_nsec) / 1e6;
}
double drawingBegins = 0, drawing = 0;

void addMonsters(int units) {
    using namespace game;
    Battle& battle = *Battle::Current();
    const EnterBattleInfo& info = *battle.BATTLE_INFO();
    const auto& tables = GameDataTable::Instance();
    const auto wave = tables.GetStageData(info.world, info.Act, info.Stage, info.difficult).front();
    for (PlayerController& unit : componentsOf<PlayerController>()) units -= !unit.IsDead();
    auto monsters = tables.GetMonsterInfos(wave->waveNo);
    std::erase(monsters, nullptr); // empty places
    tables.LoadPrefabs(monsters);
    for (size_t i = 0; i < static_cast<size_t>(std::max(units, 0)) && !monsters.empty(); i++)
        battle.InstantiateMob(*wave, *monsters[i % monsters.size()], 1, false);
    for (PlayerController& unit : componentsOf<PlayerController>()) unit.bTutorialUndead = true;
}

void measure(int units) {
    addMonsters(units);
    const auto warm = game::Battle::Current()->start(warmUpAll()); // as the game does before a battle
    while (warm.isRunning()) World::frame(1.0 / 30);
    World::run(3); // the first frames of this renderer
    World::addTurn(World::Turn::Layout, [] { drawingBegins = processorTime(); });
    World::addTurn(World::Turn::Draw, [] { drawing = processorTime() - drawingBegins; });
    struct Frame {
        double own, all;
        int number;
    };
    std::vector<Frame> frames;
    int drawCalls = 0, triangles = 0;
    const auto begin = std::chrono::steady_clock::now();
    const clock_t allThreads = clock();
    for (int i = 0; i < 120; i++) {
        const double start = processorTime();
        World::frame(1.0 / 30);
        const double all = processorTime() - start;
        frames.push_back({all - drawing + Graphics::figures().preparing * 1000, all, i});
        drawCalls = std::max(drawCalls, Graphics::figures().drawCalls);
        triangles = std::max(triangles, Graphics::figures().triangles);
    }
    Graphics::picture(); // waits until all is drawn
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - begin;
    const double work = static_cast<double>(clock() - allThreads) * 1000 / CLOCKS_PER_SEC;
    std::ranges::sort(frames, {}, &Frame::own);
    std::printf(
        "%s, quality %d: the game takes %.2f ms of a frame, usually; at most %d draw calls and %d triangles; %.0f "
        "frames a second, and %.0f ms of a frame in all threads\n",
        Graphics::cardName().c_str(), Graphics::quality(), frames[frames.size() / 2].own, drawCalls, triangles,
        static_cast<double>(frames.size()) / passed.count(), work / static_cast<double>(frames.size()));
    for (size_t i = 0; i < 3; i++) {
        const Frame& slow = frames[frames.size() - 1 - i];
        std::printf("  frame %d: %.1f ms, %.1f with drawing\n", slow.number, slow.own, slow.all);
    }
}

// ---- What can be heard ----

std::optional<SoundRecording> recording;
std::optional<SoundCapture> capture;

void beginSound(const Wish& wish) {
    if (wish.sound.empty()) return;
    capture.emplace();
    recording.emplace([heard = wish.heard](const std::string& clip) {
        return heard.empty() ||
               std::ranges::any_of(heard, [&](auto& word) { return clip.find(word) != std::string::npos; });
    });
}

void writeSound(const std::string& file) { // as 32-bit numbers, so that values beyond the range stay
    if (!recording) return;
    auto number = [](auto value) { return std::string(reinterpret_cast<const char*>(&value), sizeof(value)); };
    const auto size = static_cast<uint32_t>(recording->samples.size() * 4);
    constexpr uint32_t rate = SoundRecording::rate;
    std::string bytes = "RIFF" + number(size + 36) + "WAVEfmt " + number(16u) + number(uint16_t(3)) +
                        number(uint16_t(2)) + number(rate) + number(rate * 8) + number(uint16_t(8)) +
                        number(uint16_t(32)) + "data" + number(size);
    bytes.append(reinterpret_cast<const char*>(recording->samples.data()), size);
    Files::write(file, bytes);
    recording.reset();
}

void printSounds() {
    if (!capture) return;
    std::map<std::string, int> counts;
    for (auto& sound : capture->played) counts[sound.clip]++;
    std::vector<std::pair<std::string, int>> most(counts.begin(), counts.end());
    std::ranges::stable_sort(most, std::greater(), &std::pair<std::string, int>::second);
    std::printf("%zu sounds from %zu files\n", capture->played.size(), most.size());
    for (size_t i = 0; i < std::min<size_t>(most.size(), 10); i++)
        std::printf("%4d %4.1f %%  %s\n", most[i].second,
                    100.0 * most[i].second / static_cast<double>(capture->played.size()), most[i].first.c_str());
    capture.reset();
}

// ---- A scene of the story ----

bool showStory(const Wish& wish) {
    using namespace game;
    const auto parts = split(wish.name, '-');
    if (parts[0] != "STORY" || parts.size() != 4) return false;
    startGame(wish);
    beginSound(wish);
    auto& player = *UserDataManager::Instance;
    auto party = make<EnterStageScript::CScenarioPartyInfo>();
    party->enterParty = make<Party>(0, ownHeroes(wish));
    party->charInfos = player.charInfo;
    EnterStageScript& loader = World::make("Loader").add<EnterStageScript>();
    loader.scenarioPrefab = loadTemplate("story/ScenarioPlayer");
    loader.DoScenario(WORLD_TYPE::DUNGEON, toInt(parts[1]), toInt(parts[2]), DUNGEON_DIFFICULTY::EASY,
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

// The fight runs without being drawn until shortly before the picture.
bool showBattle(Wish& wish) {
    const auto parts = split(wish.name, '-');
    const auto world = tryEnum<game::WORLD_TYPE>(parts[0]);
    if (parts.size() != 3 || !world) return false;
    startGame(wish);
    gameRandom().seed(static_cast<uint64_t>(wish.dice));
    beginSound(wish);
    if (wish.result) {
        fightWithOwnHeroes(wish, *world, toInt(parts[1]), toInt(parts[2]));
        World::run(wish.at * 60);
        endFight(*wish.result == game::ResultScript::eRESULT::WIN);
        startGraphics(wish);
        wish.at = 0;
        return true;
    }
    if (world == game::WORLD_TYPE::FRIEND_BATTLE || world == game::WORLD_TYPE::ARENA_OFFENSE) {
        fightWithOwnHeroes(wish, *world, toInt(parts[1]), toInt(parts[2]));
    } else {
        auto entering = game::AssetBundleManager::Instance().start(
            enterStage(*world, toInt(parts[1]), toInt(parts[2]), wish.party, wish.place, wish.runs));
        runUntil("the battle", [&] { return !entering.isRunning(); });
        if (entering.hasFailed()) throw Error("the battle is broken");
    }
    constexpr double drawn = 0.3; // seconds
    auto runTo = [&](double before) { // the picture
        const double seconds = std::max(0.0, wish.at - before);
        World::run(seconds * 60);
        wish.at -= seconds;
    };
    if (wish.cast) {
        runTo(wish.cast->before);
        cast(*wish.cast);
    }
    if (!wish.statuses.empty()) {
        runTo(1);
        giveStatuses(wish.statuses);
    }
    runTo(drawn);
    startGraphics(wish);
    if (wish.units) measure(wish.units);
    return true;
}

void openForStage(const std::string& screen, const std::string& stage) {
    using namespace game;
    const auto parts = split(stage, '-');
    if (parts.size() < 3) throw ArgumentError("a stage is written DUNGEON-1-3");
    const PartyScreen::Request request = {.world = toEnum<WORLD_TYPE>(parts[0]),
                                          .act = toInt(parts[1]),
                                          .stage = toInt(parts[2]),
                                          .difficulty = parts.size() > 3 ? toEnum<DUNGEON_DIFFICULTY>(parts[3])
                                                                         : DUNGEON_DIFFICULTY::EASY};
    auto progress = UserDataManager::Instance->start(UserDataManager::Instance->GetWorldInfo(request.world));
    runUntil("the stages", [&] { return !progress.isRunning(); });
    if (screen == PartyScreen::panel) LobbyRoad::OpenBattleParty(request);
    else LobbyRoad::OpenBattleInfo(request.world, request.act, request.stage, request.difficulty, "");
}

void showInGame(const Wish& wish, const std::string& path) {
    startGame(wish);
    if (wish.hasParty) {
        using namespace game;
        *UserDataManager::Instance->GetParty(PARTY_TYPE::DUNGEON) = Party(0, ownHeroes(wish));
        WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
        auto placing = hub->start(hub->LoadPaties(true));
        runUntil("the heroes", [&] { return !placing.isRunning(); });
    }
    if (wish.friendId) {
        game::UtilFunctions::GetWorldMapScript()->OpenOtherUser(wish.friendId);
        runUntil("the friend", [] { return game::WorldMapScript::visitOtherUserFI != nullptr; });
        World::run(30);
        runUntil("the town", [] { return currentScene() == "WorldMap" && !isShown("Loading_PageDoor"); });
    }
    startGraphics(wish); // not earlier: nothing of the way here needs to be drawn
    const std::string inKind = path.substr(path.find('/') + 1, path.rfind('.') - path.find('/') - 1);
    const std::string name = inKind.substr(inKind.rfind('/') + 1);
    if (path.starts_with("templates/")) {
        if (!wish.stage.empty()) openForStage(name, wish.stage);
        else if (!game::OpenScreen(name)) throw Error("the screen cannot be opened");
    } else if (name != currentScene()) {
        auto entering = game::AssetBundleManager::Instance().start(enter(inKind));
        runUntil("the scene", [&] { return !entering.isRunning(); });
        if (entering.hasFailed()) throw Error("the scene is broken");
    }
}

// ---- Either ----

// The file of a screen or scene that needs the game, or nothing.
std::string pathInGame(const ContentFolder& content, const std::string& name) {
    for (auto& path : content.paths())
        if (path.ends_with("/" + name + ".txt"))
            for (const char* folder : {"templates/screens/", "templates/preui/", "scenes/"})
                if (path.starts_with(folder) && path != "scenes/" + name + ".txt") return path;
    return {};
}

void showAlone(const Wish& wish, const std::shared_ptr<ContentFolder>& content) {
    startGraphics(wish);
    content::add(content);
    for (const std::string& path : content->paths())
        if (path.starts_with("texts/") && path.ends_with(".csv")) Localization::merge(content->read(path).value_or(""));
    if (content->read("scenes/" + wish.name + ".txt")) {
        auto load = loadScene(wish.name);
        while (!load->isDone()) World::frame(1.0 / 60);
        if (load->hasFailed()) throw Error("the scene is broken");
    } else {
        showTemplate(wish);
    }
}

// Only the last frames are drawn. With a software renderer a fight would take minutes otherwise.
void run(double seconds) {
    constexpr double drawn = 8; // letters take the size in which they stand still
    std::vector<Ref<Camera>> covered;
    for (Camera* camera : Camera::all()) covered.emplace_back(camera), camera->cover();
    World::run(std::max(seconds * 60 - drawn, 0.0));
    for (auto& camera : covered)
        if (camera) camera->uncover();
    World::run(drawn);
}

void showLesson(const std::string& wish) {
    using namespace game;
    const auto parts = split(wish, ':');
    const auto* steps = GameDataTable::Instance().GetTutorialData().find(parts[0]);
    const auto number = static_cast<size_t>(parts.size() > 1 ? toInt(parts[1]) : 1);
    if (!steps || number == 0 || number > steps->size()) throw ArgumentError("there is no step " + wish);
    const auto& step = *(*steps)[number - 1];
    Lessons::areOn = true;
    if (TutorialScript* overlay = TutorialScript::Overlay()) overlay->ApplyTutorial(parts[0], step.ID);
    TutorialScript::DoTutorial(step.TriggerEvent);
}

void press(const std::string& path) {
    for (Object* object : findObjects(path.substr(path.rfind('/') + 1))) {
        const Area* area = ("/" + object->path()).ends_with("/" + path) ? object->below<Area>() : nullptr;
        if (!area) continue;
        const Vector2 middle = Touches::screenRect(*area).centre();
        const Object* touched = Touches::at(middle);
        if (touched && touched->isBelow(*object)) return Input::tap(middle);
    }
    throw Error("no \"" + path + "\" can be touched");
}

void take(const Step& step) {
    auto point = [](Vector2 place) { return Vector2(place.x, static_cast<float>(Graphics::height()) - place.y); };
    if (!step.text.empty()) Input::feedText(step.text);
    if (!step.lesson.empty()) showLesson(step.lesson);
    if (!step.pressed.empty()) press(step.pressed);
    if (!step.told.empty() && !game::TellLobby(step.told)) throw Error("only the lobby can be told something");
    if (step.way.size() == 1) Input::tap(point(step.way[0]));
    if (step.way.size() == 2) {
        constexpr int frames = 15;
        for (int i = 0; i <= frames; i++) {
            const float share = static_cast<float>(i) / frames;
            Input::feedPointer(point(step.way[0] + (step.way[1] - step.way[0]) * share));
            if (i == 0) Input::feedButton(0, true);
            World::frame(1.0 / 60);
        }
        if (step.lifts) Input::feedButton(0, false);
    }
    if (step.seconds > 0) run(step.seconds);
}

void show(Wish wish) {
    Graphics::resize(wish.width, wish.height); // screens look at their size before anything is drawn
    auto content = std::make_shared<ContentFolder>(wish.content);
    if (!wish.language.empty()) Localization::setLanguage(wish.language);
    const std::string path = pathInGame(*content, wish.name);
    if (!path.empty()) showInGame(wish, path);
    else if (!showStory(wish) && !showBattle(wish)) showAlone(wish, content);
    run(wish.at);
    if (wish.pictures > 1 && !wish.steps.empty() && !wish.steps.back().way.empty())
        wish.steps.back().seconds = 0; // the film shows what the last touch begins
    for (auto& step : wish.steps) take(step);
    aim(wish);
}

} // namespace

int main(int count, char** words) {
    try {
        Wish wish = read({words + 1, words + count});
        show(wish);
        for (int i = 1; i <= wish.pictures; i++) {
            const std::string number = wish.pictures > 1 ? std::to_string(i) : "";
            const std::string file = std::filesystem::path(wish.file).replace_extension().string() + number + ".png";
            if (i > 1) World::run(std::max(1.0, wish.between * 60));
            if (!Graphics::picture().write(file)) throw Error("\"" + file + "\" cannot be written");
        }
        writeSound(wish.sound);
        printSounds();
        World::reset();
        Graphics::stop();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "No picture: %s\n", error.what());
        return 1;
    }
}

#include "client/battle_ui/result/ResultStage.h"

#include <algorithm>
#include <cmath>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_ui/result/BattleAdvice.h"
#include "client/battle_view/CameraController.h"
#include "client/battle_view/LandBeside.h"
#include "client/battle_view/Lineup.h"
#include "client/battle_view/TransformScript.h"
#include "client/data/Heroes.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/places/PlaceGround.h"
#include "client/presentation/Actor.h"
#include "client/presentation/UtilScene.h"
#include "client/presentation/WholeWidth.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/UserInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Set.h"

namespace game {

// Puts a sleeping monster behind the winners. `freeX` is the x position that is free for the next monster.
static void layBeside(PlayerController& sleeper, float& freeX) {
    constexpr float behind = 1.6f, facing = 165; // metres, and degrees
    const float half = sleeper.skinCollider ? sleeper.skinCollider->radius * sleeper.transform().scale().x : 0.5f;
    sleeper.transform().setPosition({freeX - half, 0, behind});
    sleeper.SetRotation(Quaternion::euler(0, facing, 0));
    freeX -= 2 * half;
}

// Hides all fighters and the effects over their heads. After a victory, sleeping monsters stay.
static void hideFighters(const Battle& battle, bool isWon) {
    float freeX = -1.6f;
    for (auto* side : {&battle.Players(), &battle.Monsters()})
        for (auto& unit : *side) {
            if (isWon && isAlive(unit) && unit->component<Sleeper>()) layBeside(*unitOf(unit.get()), freeX);
            else if (unit) unit->hide();
        }
    for (TransformScript& effect : componentsOf<TransformScript>())
        if (const Object* unit = effect.Target(); unit && !unit->isActive()) effect.object().hide();
}

// Hides what the battle's screen still shows around the scene.
static void clearScreen() {
    for (const char* bar : {"TopCine", "BottomCine"})
        if (Object* there = findObject(bar)) there->hide();
    const UIBattleHUD* screen = UIBattleHUD::Current();
    if (!screen) return;
    setShown(screen->boxObject, false);
    setShown(screen->GoldencatCoinContainer, false);
    if (Object* pause = UtilFunctions::FindChild(&screen->object(), "Pause")) pause->hide();
}

static void aimCamera(bool isBelowStars, bool isBelowAdvice) {
    if (CameraController* director = CameraController::Main()) director->setEnabled(false);
    Camera* camera = Camera::main();
    if (!camera) return;
    const Vector3 place{0, 2, -8.9f};
    camera->transform().setPosition({place.x, std::max(place.y, PlaceGround::lowestEye(place)), place.z});
    // A higher aim moves the heroes down, away from the stars.
    camera->transform().lookAt({0, isBelowStars ? 0.35f : 0.24f, 0});
    camera->fieldOfView = isBelowAdvice ? 42 : 36;
    camera->object().need<WholeWidth>();
}

void ResultStage::Show(ResultScript::eRESULT outcome, const ResultPendingInfo& info) {
    ShowStars(info);
    if (outcome == ResultScript::eRESULT::DRAW) with(defeat, [](Localized& title) { title.key = "Text_Battle_Draw"; });
    clearScreen();
    const Battle* battle = Battle::Current();
    if (!battle || !Battle::BATTLE_INFO()) return; // outside a battle, the result shows no figures
    const bool isWon = outcome == ResultScript::eRESULT::WIN;
    const bool isStory = info.world == WORLD_TYPE::DUNGEON;
    aimCamera(isWon && isStory, !isWon && isStory);
    ResultScript::StartFor(*this, ShowHeroes(info, isWon));
    if (!isWon) {
        // A chest would lie at the feet of the enemies who have won.
        for (LandBeside& chest : componentsOf<LandBeside>()) chest.object().hide();
        ShowEnemies();
        if (info.world == WORLD_TYPE::WORLDBOSS) { // there is no winner, and what counts is the score
            setShown(nearMiss, false);
            with(defeat, [](Localized& title) { title.key = "Text_Battle_WellFought"; });
        }
    }
    hideFighters(*battle, isWon);
}

void ResultStage::ShowStars(const ResultPendingInfo& info) {
    for (size_t i = 0; i < stars.size(); i++) {
        const auto progress = user().GetStageInfo(info.world, info.Act, info.Stage, static_cast<DUNGEON_DIFFICULTY>(i));
        setSprite(stars[i], progress && progress->clear ? "star.large" : "star.large.off");
        setShown(stars[i], info.world == WORLD_TYPE::DUNGEON);
    }
}

// ---- The figures ----

static Shared<CharacterInformation> recordOf(const ResultPendingInfo::PLAYER_INFO& hero) {
    if (const auto owned = hero.isOwn() ? ownHero(hero.id) : nullptr) return owned;
    auto guest = make<CharacterInformation>();
    guest->vnum = hero.vnum;
    guest->cnum = hero.cnum;
    guest->skill_level_0 = guest->skill_level_1 = 1; // a unit must have skills, although this one only stands there
    return guest;
}

static Vector3 sizeOf(const Object& figure) {
    Vector3 size;
    for (const ObjectRenderer* renderer : figure.allBelow<ObjectRenderer>()) {
        const Vector3 part = renderer->bounds().size();
        size = {std::max(size.x, part.x), std::max(size.y, part.y), std::max(size.z, part.z)};
    }
    return size;
}
static float heightOf(const Object* figure) { return sizeOf(*figure).y; }

// Keeps the six heroes who have done the most damage. More can fight a world boss, but the scene has no room for them.
static void keepTheBest(std::vector<ResultPendingInfo::PLAYER_INFO>& heroes) {
    constexpr size_t maxHeroes = 6;
    if (heroes.size() <= maxHeroes) return;
    const auto* report = BattleReportTableScript::Instance();
    std::ranges::stable_sort(heroes, std::greater(), [report](auto& hero) {
        const auto row = report ? report->GetBattleInfo(hero.id, !hero.isOwn()) : nullptr;
        return row ? row->Damage + row->DamageDot : 0;
    });
    heroes.resize(maxHeroes);
}

Task<> ResultStage::ShowHeroes(ResultPendingInfo info, bool isWon) {
    keepTheBest(info.players);
    // Some templates can be missing now, for example those of heroes whom a world boss has killed.
    for (auto& hero : info.players) co_await Battle::LoadHeroTemplates(recordOf(hero));
    if (!Battle::BATTLE_INFO()) co_return;
    if (isWon) ShowParty(info, 0.1f, 5.2f, true);
    else ShowParty(info, -1.9f, 3.6f, false);
}

void ResultStage::ShowParty(const ResultPendingInfo& info, float middle, float width, bool isWon) {
    const EnterBattleInfo& entry = *Battle::BATTLE_INFO();
    std::vector<Object*> figures;
    const Object* healer = nullptr;
    for (auto& hero : info.players) {
        const auto record = recordOf(hero);
        Object* figure = EnterStageScript::InstantiateHero(entry.LoadedPrefabs, *record);
        if (!figure) continue;
        figures.push_back(figure);
        if (record->proto()->Job == JOB_TYPE::Healer) healer = figure;
    }
    putTallOnesOutside(figures, heightOf); // in the middle they would reach into the title
    PlaceRow(figures, middle, width, isWon ? winners : losers);
    if (isWon && info.world == WORLD_TYPE::DUNGEON) KeepBelowStars(figures);
    if (isWon && healer) {
        BringTogether(static_cast<size_t>(std::ranges::find(figures, healer) - figures.begin()), hugged, hug);
    } else if (!isWon && !figures.empty()) {
        BringTogether(figures.size() / 2, fallen, help);
        Transform& place = places[figures.size() / 2]->transform();
        // The hero who needs help sits nearer to the camera, so that the gestures of the others pass behind him.
        place.setPosition({place.position().x * 0.93f, 0, -1.3f});
    }
    if (isWon) PutChestsBeside();
}

// Shows up to three of the living enemies, the strongest one in the middle. If he is so wide that he would hide the
// others, he stands alone.
void ResultStage::ShowEnemies() {
    constexpr float tallest = 2.1f; // metres; larger enemies are scaled down, to stay below the title
    constexpr float widest = 1.8f;
    std::vector<const PlayerController*> alive;
    for (auto& object : Battle::Current()->Monsters())
        if (const PlayerController* unit = unitOf(object.get()); unit && unit->characterInfo && !unit->IsDead())
            alive.push_back(unit);
    std::ranges::stable_sort(alive, std::greater(), [](const PlayerController* unit) {
        return std::pair(unit->Boss, unit->characterInfo->HPMaximum);
    });
    if (alive.empty()) return setShown(nearMiss, false);
    setText(nearMiss, whatWasMissing(*alive.front(), alive.size()));

    const PlayerController* first = alive.front();
    Object* giant = nullptr;
    alive.resize(std::min<size_t>(alive.size(), 3));
    if (alive.size() == 3) std::swap(alive[0], alive[1]);
    std::vector<Object*> figures;
    for (const PlayerController* unit : alive) {
        const EnterBattleInfo& entry = *Battle::BATTLE_INFO();
        const std::string& name = unit->characterInfo->prefab_path;
        const Ref<Object> model = entry.LoadedMobPrefabs.valueOr(name, entry.LoadedPrefabs.valueOr(name, nullptr));
        if (!model) continue;
        Object& figure = clone(*model);
        figure.transform().setLocalScale(unit->transform().scale());
        const float height = heightOf(&figure);
        if (height > tallest) figure.transform().setLocalScale(unit->transform().scale() * (tallest / height));
        figures.push_back(&figure);
        if (unit == first && sizeOf(figure).x > widest) giant = &figure;
    }
    if (giant) {
        for (Object* figure : figures)
            if (figure != giant) figure->destroy();
        figures = {giant};
    }
    // A single enemy may be a giant with long arms, so he stands further from the party.
    PlaceRow(figures, figures.size() == 1 ? 2.6f : 2, 3.4f, victors);
}

// ---- The places of the figures ----

void ResultStage::PlaceRow(const std::vector<Object*>& figures, float middle, float width,
                           const std::vector<Ref<Actor>>& roles) {
    constexpr float widest = 1.3f; // metres between two figures at most
    const float step = std::min(widest, width / std::max(1.0f, static_cast<float>(figures.size())));
    const auto roleOf = [&](size_t i) { return roles.empty() ? Ref<Actor>() : roles[i % roles.size()]; };
    const auto isArmed = [&](size_t i) { return roleOf(i) && roleOf(i)->armed; };
    std::vector<float> offsets; // metres from the left end of the row
    for (size_t i = 0; i < figures.size(); i++)
        offsets.push_back(i == 0 ? 0 : offsets.back() + (isArmed(i - 1) || isArmed(i) ? widest : step));
    places.clear();
    for (size_t i = 0; i < figures.size(); i++) {
        const float x = middle + offsets[i] - offsets.back() / 2;
        Object& place = World::make("Place");
        place.transform().setPosition({x, 0, i % 2 == 0 ? -0.7f : -1.0f});
        place.transform().lookAt({x * 0.35f, 0, -8.9f});
        figures[i]->setParent(place, Place::Local);
        figures[i]->transform().setLocalPosition({});
        figures[i]->transform().setLocalRotation({});
        places.emplace_back(place);
        allPlaces.emplace_back(place);
        GiveRole(i, roleOf(i));
    }
}

// Whether something of the scenery would hide a chest at this point.
static bool isHidden(Vector3 place) {
    constexpr float half = 0.4f; // half the width of a chest, in metres
    const Camera* camera = Camera::main();
    if (!camera) return false;
    std::vector<Vector3> points;
    for (const float x : {-half, 0.0f, half})
        for (const float y : {0.1f, 0.6f}) points.push_back(place + Vector3{x, y, 0});
    for (const PlaceGround& ground : componentsOf<PlaceGround>())
        if (ground.countHidden(camera->transform().position(), points) > 0) return true;
    return false;
}

// Puts the chests beside the winners, the first one to their right. Until now the chests lie beside the monsters that
// dropped them, perhaps where the winners stand.
void ResultStage::PutChestsBeside() {
    constexpr float apart = 1.15f, depth = -0.6f; // metres; further in front, the panel would cover the chests
    float left = 0, right = 0;
    for (auto& place : places) {
        left = std::min(left, place->transform().position().x);
        right = std::max(right, place->transform().position().x);
    }
    std::vector<Vector3> free = {{right + apart, 0, depth}, {left - apart, 0, depth}};
    if (isHidden(free.front()) && !isHidden(free.back())) std::swap(free.front(), free.back());
    size_t next = 0;
    for (LandBeside& chest : componentsOf<LandBeside>()) {
        const Vector3 place = free[next++ % free.size()];
        chest.Stand(place, place.x > 0 ? 160 : 200);
    }
}

void ResultStage::GiveRole(size_t who, const Ref<Actor>& role) {
    if (!role) return;
    Actor& actor = places[who]->need<Actor>();
    actor.manner = role->manner;
    actor.gestures = role->gestures;
    actor.pause = role->pause;
    actor.mood = role->mood;
    actor.armed = role->armed;
}

// Gives tall heroes below the stars a role without jumps, or their hats would reach into the stars.
void ResultStage::KeepBelowStars(const std::vector<Object*>& figures) {
    constexpr float tall = 1.8f, reach = 0.95f; // metres; the stars extend by `reach` to both sides
    for (size_t i = 0; i < figures.size(); i++)
        if (std::abs(places[i]->transform().position().x) < reach && heightOf(figures[i]) > tall)
            GiveRole(i, tallWinner);
}

void ResultStage::BringTogether(size_t figure, const Ref<Actor>& itsRole, const Ref<Actor>& neighboursRole) {
    // Whoever hugs the healer stands a little behind, or his face would be hidden in the healer's hair.
    const bool hugs = itsRole == hugged;
    const float close = hugs ? 0.8f : 0.72f, behind = hugs ? 0.3f : -0.12f; // metres
    const float turn = hugs ? 45 : 58; // degrees
    if (places.size() < 2 && hugs) return;
    GiveRole(figure, itsRole);
    if (places.size() < 2) return;
    const size_t neighbour = figure > 0 ? figure - 1 : figure + 1;
    const float side = neighbour < figure ? -1 : 1;
    Transform& place = places[neighbour]->transform();
    place.setPosition(places[figure]->transform().position() + Vector3{side * close, 0, behind});
    place.setRotation(Quaternion::euler(0, 180 + side * turn, 0));
    GiveRole(neighbour, neighboursRole);
}

void ResultStage::onDestroyed() {
    for (auto& place : allPlaces)
        if (place) place->destroy();
}

REGISTER(ResultStage, Component) {
    FIELDS(nearMiss, defeat, stars, winners, tallWinner, losers, victors, hug, hugged, fallen, help);
}

} // namespace game

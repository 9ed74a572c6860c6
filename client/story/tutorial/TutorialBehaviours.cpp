// What the steps of the tutorial do.
#include <optional>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/ShopRecords.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/story/tutorial/TutorialDragTarget.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Set.h"

namespace game {

static constexpr std::string_view heroCursor = "TUTOR_HEROCURSOR", dragCursor = "TUTOR_DRAGCURSOR";

static int placeOf(const Ref<Object>& object) {
    const PlayerController* unit = unitOf(object.get());
    return unit && unit->characterInfo ? unit->characterInfo->PLACE_INDEX : -1;
}

// Numbers from 100 on mean enemies.
static std::vector<Ref<Object>> unitsAt(const Battle& battle, int place) {
    constexpr int enemies = 100;
    std::vector<Ref<Object>> found;
    for (auto& hero : battle.Players())
        if (hero && placeOf(hero) == place) found.push_back(hero);
    for (auto& enemy : battle.Monsters())
        if (enemy && placeOf(enemy) == place - enemies) found.push_back(enemy);
    return found;
}

static void tellUnits(std::vector<Ref<Object>> units, const std::string& behavior, const std::string& value) {
    for (auto& object : units)
        if (PlayerController* unit = unitOf(object.get())) unit->OnTutorialControl(behavior, value);
}
static void tellEverybody(const Battle& battle, const std::string& behavior, const std::string& value) {
    tellUnits(battle.Players(), behavior, value);
    tellUnits(battle.Monsters(), behavior, value);
}

static Object* showCopy(const Ref<Object>& source, std::string_view name, Object* under) {
    if (!source) return nullptr;
    Object& copy = under ? clone(*source, *under) : clone(*source);
    copy.setName(std::string(name));
    copy.setTag("TutorialObject");
    copy.show();
    return &copy;
}

template <class F>
static void eachCopy(std::string_view name, F&& f) {
    for (Object& object : objectsWithTag("TutorialObject"))
        if (object.name() == name) f(object);
}

static void showDrag(const Battle& battle, const Ref<Object>& source, const std::string& way) {
    const auto ends = split(way, '_');
    if (ends.size() != 2) return;
    const auto from = tryInt64(ends[0]), to = tryInt64(ends[1]);
    if (!from || !to) return;
    const auto begin = unitsAt(battle, static_cast<int>(*from)), end = unitsAt(battle, static_cast<int>(*to));
    if (begin.empty() || end.empty()) return;
    const Object* hint = showCopy(source, dragCursor, nullptr);
    if (auto* drag = hint ? hint->component<TutorialDragTarget>() : nullptr)
        drag->Initialize(*begin.back(), *end.back());
}

bool TutorialScript::HasBehavior(const std::string& name) {
    static constexpr std::string_view known[] = {"",
                                                 "HIDE_ALL",
                                                 "DO_TUTORIAL_BATTLE",
                                                 "DO_BATTLE_START",
                                                 "DO_TUTORIAL_BATTLE_SET_GOBLINKING",
                                                 "DO_TUTORIAL_BATTLE_UNSET_GOBLINKING",
                                                 "DO_TUTORIAL_BATTLE_ALLOW_MOVE",
                                                 "DO_TUTORIAL_BATTLE_ALLOW_ATTACK",
                                                 "DO_TUTORIAL_BATTLE_ALLOW_HEAL",
                                                 "DO_TUTORIAL_BATTLE_ALLOW_SKILL",
                                                 "DO_TUTORIAL_BATTLE_PAUSE",
                                                 "DO_TUTORIAL_BATTLE_RESUME",
                                                 "SHOW_CLIP",
                                                 "HIDE_CLIP",
                                                 "SHOWHEROCURSOR_0",
                                                 "SHOWHEROCURSOR_1",
                                                 "SHOWHEROCURSOR_2",
                                                 "SHOWHEROCURSOR_101",
                                                 "SHOWHEROCURSOR_102",
                                                 "SHOWHEROCURSOR_103",
                                                 "HIDEHEROCURSOR",
                                                 "SHOWHERODRAG",
                                                 "HIDEHERODRAG",
                                                 "FAKE_RARE_SCOLL",
                                                 "SAW",
                                                 "DESTROY"};
    return std::ranges::find(known, upper(name)) != std::end(known);
}

void TutorialScript::DoBehavior(const std::string& behavior, const std::string& value) {
    const std::string what = upper(behavior);
    if (!HasBehavior(what)) return;
    Battle* battle = Battle::Current();
    if (what == "HIDE_ALL") setShown(OnOffContainer, false);
    else if (what == "SHOW_CLIP") OpenClip(value);
    else if (what == "HIDE_CLIP") setShown(TutorialClipContainer, false);
    else if (what == "HIDEHEROCURSOR") eachCopy(heroCursor, [](Object& cursor) { cursor.destroy(); });
    else if (what == "HIDEHERODRAG") eachCopy(dragCursor, [](Object& hint) { hint.send("SetDestroy"); });
    else if (what == "SAW") PlayerPrefsScript::SetInt("SAW_" + upper(value), 1);
    else if (what == "FAKE_RARE_SCOLL") {
        const auto& scrolls =
            UserDataManager::Instance ? UserDataManager::Instance->userSummonResourceInformation : nullptr;
        if (!scrolls || scrolls->rare_scroll != 0) return;
        scrolls->rare_scroll = 1;
        scrolls->bScrollGet = true;
    } else if (what == "DESTROY") {
        ReleaseBattle();
        HideFinger();
        object().hide();
        object().destroy();
    } else if (!battle) return;
    else if (what == "DO_TUTORIAL_BATTLE" || what == "DO_BATTLE_START" || what == "DO_TUTORIAL_BATTLE_SET_GOBLINKING" ||
             what == "DO_TUTORIAL_BATTLE_UNSET_GOBLINKING")
        tellEverybody(*battle, what, value);
    else if (what.starts_with("DO_TUTORIAL_BATTLE_ALLOW_")) {
        const int place = static_cast<int>(tryInt64(value).value_or(-1));
        std::vector<Ref<Object>> heroes = battle->Players();
        if (place != -1) std::erase_if(heroes, [&](auto& hero) { return placeOf(hero) != place; });
        tellUnits(heroes, what, value);
    } else if (what == "DO_TUTORIAL_BATTLE_PAUSE") {
        hasPaused = true;
        battle->object().send("PauseGame");
    } else if (what == "DO_TUTORIAL_BATTLE_RESUME") {
        hasPaused = false;
        battle->object().send("UnpauseGame");
    } else if (what.starts_with("SHOWHEROCURSOR_")) {
        const auto place = tryInt64(what.substr(what.rfind('_') + 1));
        if (!place) return;
        for (auto& unit : unitsAt(*battle, static_cast<int>(*place)))
            if (Object* cursor = showCopy(TutorialHeroCursor, heroCursor, unit.get()))
                cursor->transform().setLocalPosition({});
    } else if (what == "SHOWHERODRAG") showDrag(*battle, TutorialDragCursor, value);
}

static bool isControlled(const Battle& battle) {
    return std::ranges::any_of(battle.Players(), [](auto& hero) {
        const PlayerController* unit = unitOf(hero.get());
        return unit && unit->bTutorialControl;
    });
}
bool TutorialScript::HoldsBattle() const {
    const Battle* battle = Battle::Current();
    return battle && (hasPaused || isControlled(*battle));
}

// A lesson that ends early leaves a battle that goes on by itself.
void TutorialScript::ReleaseBattle() {
    eachCopy(heroCursor, [](Object& cursor) { cursor.destroy(); });
    eachCopy(dragCursor, [](Object& hint) { hint.send("SetDestroy"); });
    Battle* battle = Battle::Current();
    if (!battle) return;
    if (std::exchange(hasPaused, false)) battle->object().send("UnpauseGame");
    if (isControlled(*battle)) tellEverybody(*battle, "DO_BATTLE_START", "");
}

void TutorialScript::OpenClip(const std::string& name) {
    setShown(TutorialClipContainer, true);
    if (TutorialClipContainer)
        for (Object& clip : TutorialClipContainer->children())
            clip.show(clip.name() == "BG" || equalsIgnoringCase(clip.name(), name));
    setShown(TutorUICamera, true);
}

} // namespace game

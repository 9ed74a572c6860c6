// The behaviours of tutorial steps: what a step does besides showing its texts.
#include <optional>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/ShopRecords.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/story/tutorial/Danger.h"
#include "client/story/tutorial/TutorialDragTarget.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Anchors.h"
#include "engine/widgets/Set.h"

namespace game {

static constexpr std::string_view heroCursor = "TUTOR_HEROCURSOR", dragCursor = "TUTOR_DRAGCURSOR";

static int placeOf(const Ref<Object>& object) {
    const PlayerController* unit = unitOf(object.get());
    return unit && unit->characterInfo ? unit->characterInfo->PLACE_INDEX : -1;
}

// Returns the heroes with this index in the party. Numbers from 100 on mean enemies: 101 is the enemy with the index 1.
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

static void hideCursors() {
    eachCopy(heroCursor, [](Object& cursor) { cursor.destroy(); });
}
static void hideDrags() {
    eachCopy(dragCursor, [](Object& hint) { hint.send("SetDestroy"); });
}

// Reads from where to where a hero has to be dragged: "0_101" means from hero 0 to enemy 1. Empty if the text is
// invalid.
static std::vector<int> endsOf(const std::string& way) {
    std::vector<int> ends;
    for (auto& end : split(way, '_'))
        if (const auto place = tryInt64(end)) ends.push_back(static_cast<int>(*place));
    return ends.size() == 2 && std::ranges::count(way, '_') == 1 ? ends : std::vector<int>();
}

static TutorialDragTarget* showDrag(const Ref<Object>& source) {
    const Object* hint = showCopy(source, dragCursor, nullptr);
    return hint ? hint->component<TutorialDragTarget>() : nullptr;
}

// Lets a touch select this hero even if other units cover him, as long as the drag is shown.
static void seek(Object& hero, TutorialDragTarget& drag) {
    if (auto* hud = UIBattleHUD::Current()) hud->Seek(hero, drag.object());
}

static void showDrag(const Battle& battle, const Ref<Object>& source, const std::string& way) {
    const auto ends = endsOf(way);
    if (ends.empty()) return;
    const auto begin = unitsAt(battle, ends[0]), end = unitsAt(battle, ends[1]);
    if (begin.empty() || end.empty()) return;
    auto* drag = showDrag(source);
    if (!drag) return;
    drag->Initialize(*begin.back(), *end.back());
    seek(*begin.back(), *drag);
}

// ---- The behaviours, by their names in the table ----

static void controlAll(const std::string& name, const std::string& value) {
    if (const Battle* battle = Battle::Current()) tellEverybody(*battle, name, value);
}

// Sends the behaviour to the hero whose index in the party is `value`, or to all heroes if `value` is empty.
static void controlHeroes(const std::string& name, const std::string& value) {
    if (!Battle::Current()) return;
    const int place = static_cast<int>(tryInt64(value).value_or(-1));
    std::vector<Ref<Object>> heroes = Battle::Current()->Players();
    if (place != -1) std::erase_if(heroes, [&](auto& hero) { return placeOf(hero) != place; });
    tellUnits(heroes, name, value);
}

// Pretends that the player has got a rare scroll. The server knows nothing of it.
static void giveScroll() {
    const UserDataManager* player = UserDataManager::Instance.get();
    if (!player || !player->userSummonResourceInformation) return;
    SummonResourceInformation& scrolls = *player->userSummonResourceInformation;
    if (scrolls.rare_scroll != 0) return;
    scrolls.rare_scroll = 1;
    scrolls.bScrollGet = true;
}

// Opens the screen for summons in the town, or over the result screen of a battle.
static void openSummons() {
    const Ref<ResultScript> result = ResultScript::Current;
    if (!TellLobby("OpenSummonHero") && result && result->TopMenuPanel) result->TopMenuPanel->send("OpenSummons");
}

void TutorialScript::PauseBattle(bool on) {
    if (!Battle::Current()) return;
    hasPaused = on;
    Battle::Current()->object().send(on ? Name("PauseGame") : Name("UnpauseGame"));
}

void TutorialScript::MarkUnits(const std::string& name) const { // for example "SHOWHEROCURSOR_101"
    if (!Battle::Current()) return;
    const int place = toInt(name.substr(name.rfind('_') + 1));
    for (auto& unit : unitsAt(*Battle::Current(), place)) MarkUnit(*unit);
}

void TutorialScript::MarkUnit(Object& unit) const {
    if (Object* cursor = showCopy(TutorialHeroCursor, heroCursor, &unit)) cursor->transform().setLocalPosition({});
}

void TutorialScript::AlsoShow(Object& button) {
    alternatives.emplace_back(button);
    Object* rim = UtilFunctions::FindChild(FingerAllContainer.get(), "Rim");
    Object* copy = rim ? showCopy(Ref<Object>(rim), heroCursor, &button) : nullptr;
    if (!copy) return;
    rims.emplace_back(*copy);
    copy->setLayerBelow(button.layer());
    if (auto* edges = copy->component<Anchors>()) edges->target = button;
}

void TutorialScript::ShowDrag(Object& hero, Vector3 to, bool isAttack) const {
    auto* drag = showDrag(TutorialDragCursor);
    if (!drag) return;
    drag->Initialize(hero, to);
    seek(hero, *drag);
    for (Object& arrow : drag->object().children())
        if (arrow.name() == "Arrow" || arrow.name() == "Way") arrow.show((arrow.name() == "Arrow") == isAttack);
}

void TutorialScript::ShowBox(Object& hero, Vector3 to, Object* foe) const {
    auto* drag = showDrag(TutorialDragCursor);
    if (!drag) return;
    drag->Initialize(hero, to);
    drag->InitializeBox(foe);
    // TeachBox() lets the player draw only boxes. Without an enemy, he may also drag single heroes, so TeachBox() isn't
    // called.
    if (auto* hud = UIBattleHUD::Current(); hud && foe) hud->TeachBox(drag->object());
}

void TutorialScript::Destroy() {
    ReleaseBattle();
    HideFinger();
    object().hide();
    object().destroy();
}

const std::map<std::string_view, TutorialScript::Behavior>& TutorialScript::Behaviors() {
    using Lesson = TutorialScript&;
    using Text = const std::string&;
    static constexpr Behavior all = [](Lesson, Text name, Text value) { controlAll(name, value); };
    static constexpr Behavior heroes = [](Lesson, Text name, Text value) { controlHeroes(name, value); };
    static constexpr Behavior mark = [](Lesson lesson, Text name, Text) { lesson.MarkUnits(name); };
    static const std::map<std::string_view, Behavior> behaviors = {
        {"", [](Lesson, Text, Text) {}},
        {"HIDE_ALL", [](Lesson lesson, Text, Text) { setShown(lesson.OnOffContainer, false); }},
        {"SHOW_CLIP", [](Lesson lesson, Text, Text clip) { lesson.OpenClip(clip); }},
        {"HIDE_CLIP", [](Lesson lesson, Text, Text) { setShown(lesson.TutorialClipContainer, false); }},
        {"SAW", [](Lesson, Text, Text what) { PlayerPrefsScript::SetInt(StoredKeys::Saw(what), 1); }},
        {"UNLESS_SAW", // ends the group if the player already knows `what`, for example "SKILL"
         [](Lesson lesson, Text, Text what) {
             if (PlayerPrefsScript::GetInt(StoredKeys::Saw(what)) != 0) lesson.GiveUp();
         }},
        {"FAKE_RARE_SCOLL", [](Lesson, Text, Text) { giveScroll(); }},
        {"TELL_LOBBY", [](Lesson, Text, Text operation) { TellLobby(Name(operation)); }},
        {"OPEN_SUMMONS", [](Lesson, Text, Text) { openSummons(); }},
        {"DESTROY", [](Lesson lesson, Text, Text) { lesson.Destroy(); }},

        // In battles
        {"DANGER", [](Lesson lesson, Text, Text) { lesson.TellDanger(); }},
        {"DO_TUTORIAL_BATTLE", all},
        {"DO_BATTLE_START", all},
        {"DO_TUTORIAL_BATTLE_SET_GOBLINKING", all},
        {"DO_TUTORIAL_BATTLE_UNSET_GOBLINKING", all},
        {"DO_TUTORIAL_BATTLE_ALLOW_MOVE", heroes},
        {"DO_TUTORIAL_BATTLE_ALLOW_ATTACK", heroes},
        {"DO_TUTORIAL_BATTLE_ALLOW_HEAL", heroes},
        {"DO_TUTORIAL_BATTLE_ALLOW_SKILL", heroes},
        {"DO_TUTORIAL_BATTLE_PAUSE", [](Lesson lesson, Text, Text) { lesson.PauseBattle(true); }},
        {"DO_TUTORIAL_BATTLE_RESUME", [](Lesson lesson, Text, Text) { lesson.PauseBattle(false); }},
        {"SHOWHEROCURSOR_0", mark},
        {"SHOWHEROCURSOR_1", mark},
        {"SHOWHEROCURSOR_2", mark},
        {"SHOWHEROCURSOR_101", mark},
        {"SHOWHEROCURSOR_102", mark},
        {"SHOWHEROCURSOR_103", mark},
        {"HIDEHEROCURSOR", [](Lesson, Text, Text) { hideCursors(); }},
        {"SHOWHERODRAG",
         [](Lesson lesson, Text, Text way) {
             if (Battle::Current()) showDrag(*Battle::Current(), lesson.TutorialDragCursor, way);
         }},
        {"HIDEHERODRAG", [](Lesson, Text, Text) { hideDrags(); }},
    };
    return behaviors;
}

bool TutorialScript::HasBehavior(const std::string& behavior, const std::string& value) {
    const std::string name = upper(behavior);
    if (name == "SHOWHERODRAG") return !endsOf(value).empty();
    if (name == "DANGER") return Danger::Read(value).has_value();
    if (name.starts_with("DO_TUTORIAL_BATTLE_ALLOW_") && !value.empty() && !tryInt64(value)) return false;
    return Behaviors().contains(name);
}

void TutorialScript::DoBehavior(const std::string& behavior, const std::string& value) {
    const std::string name = upper(behavior);
    if (const auto found = Behaviors().find(name); found != Behaviors().end()) found->second(*this, name, value);
}

// ---- The battle ----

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

// Removes the tutorial's marks from the battle, and lets the battle go on if the tutorial has stopped it.
void TutorialScript::ReleaseBattle() {
    hideCursors();
    hideDrags();
    for (auto& rim : std::exchange(rims, {})) with(rim, [](Object& object) { object.destroy(); });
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

/*
 * Checks the rows of the story table and tells the caller, by row, what would go wrong when the
 * scenes are played. The rows are grouped into scenes, and each scene is followed row by row, as
 * in the game, with a record of its place, its characters and its music. For each row, the cells
 * are checked first, then what happens on the stage, the time to read and the way the scene ends.
 * Faults that depend on the whole scene come last. The current row and its kind are members that
 * the checks share, so they must be set before a check runs.
 */
#include "client/check/StoryCheck.h"

#include <algorithm>
#include <map>
#include <vector>

#include "client/assets/AssetBundleManager.h"
#include "client/data/GameDataTable.h"
#include "client/data/Story.h"
#include "client/story/clips/ScenarioEnds.h"
#include "client/story/scenario/ScenarioActor.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/Template.h"
#include "engine/draw/Figure.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

using SCENE_FUNC = CScenarioClipData::SCENE_FUNC;
using enum CScenarioClipData::SCENE_FUNC;

// ---- What the columns of each kind of row must contain ----

enum class Is {
    // Not checked: any content passes.
    Free,
    Name, // for example the name of a character
    Number,
    Point, // a position, size or direction: 1_2 or 1_2_3
    // The key of a text without "Text_Scenario_".
    Text,
    Title, // the title of a place: the key of its text without "Text_Scene_"
    // A scene that exists as scenes/<value>.txt.
    Place,
    Hero,
    // A portrait: the hero's name, which a mood may follow after "_".
    Face,
    Picture,
    Sound,
    Colour, // colour of a layer over or behind the characters, for example black
    Sign, // an emoticon or a speech bubble beside a head
    Side, // position of the speech box: L, R or M; L_3_0.4 also shakes it with strength 3 for 0.4 seconds
    Hand, // L or R
    // The name of one of the player's fonts for narration, in upper or lower case.
    Font,
    Thing, // an object of the place, such as Tree1/Nest
    Fighter, // H1100+2_5: hero 1100 with 2 stars at level 5
    Seconds // above 0
};
// An empty pair of braces in the table below gives a cell that may hold anything or nothing.
struct Cell {
    Is is = Is::Free;
    bool isNeeded = false;
};
constexpr Cell must(Is is) { return {is, true}; }
constexpr Cell may(Is is) { return {is, false}; }

// The order must match the cells of each Kind, since both are read with the same index.
const char* const columns[] = {"Identity",   "SubValue01", "SubValue02", "SubValue03",
                               "SubValue04", "SubValue05", "Time"};
struct Kind {
    SCENE_FUNC kind;
    Cell cells[7];
};
// Cells left out at the end of a row are free. Time is the seventh cell, so Wait, which needs
// nothing else, has six empty cells before it.
const Kind kinds[] = {
    {BGMOn, {must(Is::Name), must(Is::Sound)}},
    {BGMOff, {must(Is::Name), may(Is::Sound)}},
    {PlaySound, {{}, must(Is::Sound)}},
    {Scene, {{}, must(Is::Place), may(Is::Title), may(Is::Title)}},
    {CharacterOn, {must(Is::Name), must(Is::Hero), must(Is::Point), must(Is::Point), may(Is::Point), may(Is::Number)}},
    {CharacterOff, {must(Is::Name), may(Is::Hero), must(Is::Point), {}, {}, may(Is::Number)}},
    {CharacterMove, {must(Is::Name), may(Is::Hero), may(Is::Point), may(Is::Number), may(Is::Number), may(Is::Number)}},
    {CharacterHold, {must(Is::Name), must(Is::Name), must(Is::Hand), may(Is::Point)}},
    {CharacterAnim, {must(Is::Name), must(Is::Name)}},
    {Speech, {{}, must(Is::Face), may(Is::Sign), must(Is::Text), may(Is::Side), may(Is::Number)}},
    {Narraition, {{}, {}, {}, must(Is::Text), {}, may(Is::Number)}},
    {EventImage, {{}, must(Is::Picture), {}, {}, {}, {}, must(Is::Seconds)}},
    {StageCaption, {{}, {}, {}, must(Is::Text)}},
    {ChapterName, {{}, must(Is::Text), must(Is::Text), {}, {}, {}, must(Is::Seconds)}},
    {ChapterFinish, {{}, must(Is::Text), must(Is::Text), must(Is::Text), {}, {}, must(Is::Seconds)}},
    {Screen, {{}, must(Is::Colour)}},
    {BackScreen, {{}, must(Is::Colour)}},
    {EnvOption, {must(Is::Name), must(Is::Number)}},
    {SceneShake, {{}, {}, may(Is::Point), may(Is::Number), {}, {}, must(Is::Seconds)}},
    {Wait, {{}, {}, {}, {}, {}, {}, must(Is::Seconds)}},
    {CameraZoom, {{}, {}, may(Is::Number), may(Is::Number), may(Is::Point), may(Is::Number)}},
    {ActiveGameObject, {{}, must(Is::Thing)}},
    {AnimPause, {{}, must(Is::Thing)}},
    {AnimResume, {{}, must(Is::Thing)}},
    {AnimWait, {{}, must(Is::Thing), must(Is::Name)}},
    {EnterStage, {{}, may(Is::Fighter), may(Is::Fighter), may(Is::Fighter), may(Is::Fighter)}},
    {GoWorld, {}},
};

bool isPoint(const std::string& text) {
    const auto parts = split(text, '_');
    return (parts.size() == 2 || parts.size() == 3) &&
           std::ranges::all_of(parts, [](auto& part) { return tryDouble(part).has_value(); });
}

// Empty references in the list are skipped.
template <class T>
bool hasOne(const std::vector<Ref<T>>& things, const std::string& name) {
    return std::ranges::any_of(things, [&](auto& thing) { return thing && equalsIgnoringCase(thing->name(), name); });
}

// ---- The scenes ----

class StoryCheck {
public:
    // The arguments are kept as references and must outlive this object.
    StoryCheck(const CSVReader& clips, const std::set<std::string>& files,
               const std::function<void(int, const std::string&)>& tell)
        : clips(clips), files(files), tell(tell) {}
    // The objects that placeOf has read belong to this check and are destroyed with it.
    ~StoryCheck() {
        for (auto& [name, roots] : places)
            for (Object* root : roots) root->destroyNow();
    }
    // A copy would destroy the same objects a second time.
    StoryCheck(const StoryCheck&) = delete;

    void run() {
        std::map<std::string, std::vector<int>> scenes; // rows by scene, grouped by the same columns as in the game
        for (row = 0; row < clips.ROWS(); row++) {
            std::string key;
            // The space after each value keeps keys apart: act 1, stage 11 and act 11, stage 1
            // would otherwise both end up as "111".
            for (const char* column : {"World", "Difficulty", "Act", "Stage", "SceneType"})
                key.append(clips.GetData(row, column)).append(" ");
            scenes[key].push_back(row);
        }
        // Scenes are visited in the order of their keys, so faults do not arrive in the order of
        // the table. Within a scene, the rows keep their order.
        for (auto& [key, rows] : scenes) checkScene(rows);
    }

private:
    std::string cell(const char* column) const { return std::string(clips.GetData(row, column)); }
    // Reports the fault for the current row, so `row` must point at the guilty one.
    template <class... A>
    void fault(const char* text, const A&... values) const {
        tell(row, format(text, values...));
    }

    void checkScene(const std::vector<int>& rows);
    void checkCurtain(const std::vector<int>& rows);
    void checkCells();
    void checkCell(Is is, const std::string& column, const std::string& value);
    void checkStage();
    void checkReading();
    void checkEnd(bool isLast);
    void needFile(const std::string& folder, const std::string& name) const;
    bool hasThing(const std::string& path);
    const std::vector<Object*>& placeOf(const std::string& scene);

    const CSVReader& clips;
    const std::set<std::string>& files;
    const std::function<void(int, const std::string&)>& tell;
    // Lends its lists of emoticons and fonts to the checks of Sign and Font.
    const ScenarioPlayer& stage = *loadTemplate("story/ScenarioPlayer")->component<ScenarioPlayer>();
    int row = 0;
    SCENE_FUNC kind{};
    // Objects at the top of each scene that was looked up, kept for all later rows. A scene that
    // was not found has an empty list.
    std::map<std::string, std::vector<Object*>> places;

    // About the scene that is being checked:
    std::string place;
    std::map<std::string, std::string> characters; // character -> template, for all who have appeared
    // Characters who appear above the ground -> row in the table. They hang in the air unless they sit down.
    std::map<std::string, int> lifted;
    // Names under which music has begun in this scene. BGMOff does not remove them.
    std::set<std::string> music;
};

// Checks one scene, whose rows are in the order of play. Everything remembered about the scene
// before is cleared first, or its characters would count as present here.
void StoryCheck::checkScene(const std::vector<int>& rows) {
    place.clear();
    characters.clear();
    lifted.clear();
    music.clear();
    // The game plays the first row with "Scene" before all other rows.
    for (const int each : rows)
        if (place.empty() && clips.GetData(each, "MainValue") == "Scene") place = clips.GetData(each, "SubValue01");
    for (const int each : rows) {
        row = each;
        const auto known = tryEnum<SCENE_FUNC>(clips.GetData(row, "MainValue"));
        if (!known) continue; // reported when the table was loaded
        kind = *known;
        // The cells come first because a Scene row changes `place` there, and later checks look
        // for things in that place.
        checkCells();
        checkStage();
        checkReading();
        checkEnd(each == rows.back());
    }
    checkCurtain(rows);
    // Told at the end, because a later row can still make a character sit down.
    for (auto& [who, each] : lifted) tell(each, who + " hangs in the air: let the camera look lower instead");
}

// Reports a scene whose characters stay invisible. Each scene begins behind a black screen, and only a Screen row with
// "fadeout" removes it.
void StoryCheck::checkCurtain(const std::vector<int>& rows) {
    // Finds the first row that brings on a character. A scene without characters has no one to
    // hide and passes.
    const auto comes =
        std::ranges::find(rows, "CharacterOn", [&](int each) { return clips.GetData(each, "MainValue"); });
    const auto opens = [&](int each) {
        return clips.GetData(each, "MainValue") == "Screen" &&
               equalsIgnoringCase(clips.GetData(each, "SubValue02"), "fadeout");
    };
    if (comes == rows.end() || std::ranges::any_of(rows, opens)) return;
    // The fault belongs to the row of the first character, not to the last row of the loop before.
    row = *comes;
    fault("nobody can be seen: no Screen with fadeout opens the scene");
}

void StoryCheck::checkCells() {
    const auto found = std::ranges::find(kinds, kind, &Kind::kind);
    // A kind can be a valid SCENE_FUNC and still have no entry in `kinds`. Its cells are then
    // unknown, so this is the one fault told about them.
    if (found == std::end(kinds)) return fault("{0} is no row of a table", enumText(kind));
    for (size_t i = 0; i < std::size(columns); i++) {
        const Cell& wanted = found->cells[i];
        const std::string value = cell(columns[i]);
        if (!value.empty()) checkCell(wanted.is, columns[i], value);
        else if (wanted.isNeeded) fault("{0} needs {1}", enumText(kind), columns[i]);
    }
}

// Looks for a file with any extension. Folders inside the name are dropped: "birds/Owl" in
// "sounds/story/" becomes "sounds/story/Owl.". The set is sorted, so the first entry not below
// this path is a match if there is one, and "Owl.ogg" fits. The dot at the end keeps "Owl2.ogg"
// from passing for it.
void StoryCheck::needFile(const std::string& folder, const std::string& name) const {
    const std::string path = folder + name.substr(name.rfind('/') + 1) + ".";
    const auto file = files.lower_bound(path);
    if (file == files.end() || !file->starts_with(path)) fault("there is no {0}{1}", folder, name);
}

// Checks a cell that is not empty. Empty ones are judged by checkCells, except where a caller
// tests this itself.
void StoryCheck::checkCell(Is is, const std::string& column, const std::string& value) {
    const auto needText = [&](const std::string& key) {
        if (!Localization::has(key)) fault("{0} has no text", key);
    };
    switch (is) {
        case Is::Free:
        case Is::Name: return;
        case Is::Number:
            if (!tryDouble(value)) fault("{0} {1} is no number", column, value);
            return;
        // A value that is no number counts as 0 and so gets the same fault as a time of 0.
        case Is::Seconds:
            if (toFloatOr(value, 0) <= 0) fault("{0} needs {1}", enumText(kind), column);
            return;
        case Is::Point:
            if (!isPoint(value)) fault("{0} {1} is no place such as 1_2_3", column, value);
            return;
        case Is::Text: return needText("Text_Scenario_" + value);
        // A special value stands for a scene without a title, so it needs no text.
        case Is::Title:
            if (!equalsIgnoringCase(value, ScenarioPlayer::noTitle)) needText("Text_Scene_" + value);
            return;
        case Is::Place:
            // From this row on, a Thing is looked for in the new place.
            place = value;
            if (!files.contains("scenes/" + value + ".txt")) fault("there is no scenes/{0}.txt", value);
            return;
        case Is::Hero: return needFile(format("templates/heroes/{0}/", AssetBundleManager::HeroShadKey(value)), value);
        case Is::Face:
            needFile("pictures/faces/", ScenarioPortrait(value).hero); // portraits with a mood are optional
            // The name ends at the first "_", so H1100_Sad needs the text
            // Text_CharacterName_H1100.
            return needText("Text_CharacterName_" + value.substr(0, value.find('_')));
        case Is::Picture: return needFile("pictures/story/", value);
        case Is::Sound: return needFile("sounds/story/", value);
        case Is::Colour:
            for (const char* color : {"black", "blue", "cyan", "grey", "magenta", "red", "white", "yellow"})
                if (equalsIgnoringCase(value, color)) return;
            return fault("{0} {1} is no colour of a screen", column, value);
        case Is::Sign:
            // If there is no such emoticon, the value is the key of a text for a speech bubble.
            if (!hasOne(stage.emoticons, value) && !Localization::has("Text_Scenario_" + value))
                fault("there is no emoticon {0}", value);
            return;
        // L_3_0.4 splits into three parts, of which the last two must be numbers. L_3 has two
        // parts and is a fault, because a shake needs both strength and time.
        case Is::Side: {
            const auto parts = split(value, '_');
            const bool isShake = parts.size() == 3 && tryDouble(parts[1]) && tryDouble(parts[2]);
            if ((upper(parts[0]) != "L" && upper(parts[0]) != "R" && upper(parts[0]) != "M") ||
                (parts.size() > 1 && !isShake))
                fault("{0} {1} is no side such as L, R, M or L_3_0.4", column, value);
            return;
        }
        // Unlike a side, a hand must be a capital letter.
        case Is::Hand:
            if (value != "L" && value != "R") fault("{0} {1} is no hand: L or R", column, value);
            return;
        case Is::Font:
            if (!hasOne(stage.scenarioNarraitionFonts, value)) fault("stories have no font {0}", value);
            return;
        case Is::Thing:
            if (!hasThing(value)) fault("{0} has no {1}", place.empty() ? "a scene without a place" : place, value);
            return;
        // The check uses the game's own reader. It throws for a value it cannot read, and the
        // exception becomes a fault so that the remaining rows are still checked.
        case Is::Fighter: try { ScenarioEnterStage::GetCharacterInfo(value);
            } catch (const std::exception& error) {
                fault("{0} {1} is no hero such as H1100+2_5: {2}", column, value, error.what());
            }
    }
}

// ---- Who and what is there ----

static const Animator* animatorOf(const std::string& hero) { // null for models without animations
    // A missing template also gives null. Hidden objects are searched too, because the Animator
    // may sit on one.
    Object* model = loadTemplate(format("heroes/{0}/{1}", AssetBundleManager::HeroShadKey(hero), hero));
    return model ? model->below<Animator>(Hidden::Include) : nullptr;
}

// Answers yes if the model has no Animator or controller, because then there are no states to
// compare with.
static bool knowsGesture(const std::string& hero, const std::string& state) {
    const Animator* animator = animatorOf(hero);
    return !animator || !animator->controller || animator->controller->state(state);
}

// The height is the second number: 2 in 1_2_3. An empty or malformed cell gives `otherwise`, and
// checkCell has already reported the malformed one.
static float heightIn(const std::string& point, float otherwise) {
    return isPoint(point) ? toFloat(split(point, '_')[1]) : otherwise;
}

// Follows who is on the stage and which music has begun, and compares each row with that.
void StoryCheck::checkStage() {
    const std::string who = cell("Identity"), value = cell("SubValue01");
    if (kind == CharacterOn) {
        // The first template stays the known one. A character may come on again with the same
        // template, but not with another.
        const auto [known, isNew] = characters.try_emplace(who, value);
        if (!isNew && known->second != value) fault("{0} is {1} already", who, known->second);
        if (place.empty()) fault("nobody can be seen: the scene has no place");
        // Distant characters are drawn smaller and stand higher. `far` is 0 for a character of full size, and 0.3 for a
        // character of 70 % of this size.
        const float far = std::max(1 - heightIn(cell("SubValue04"), 1), 0.0f);
        // The permitted height grows with the distance. At full size it is 0.1. At 70 % of it,
        // `far` is 0.3 and the limit is 0.1 + 0.45 = 0.55, so a height of 0.5 passes and 0.6 is
        // noted. Models without animations are exempt.
        if (heightIn(cell("SubValue03"), 0) > 0.1f + 1.5f * far && animatorOf(value)) lifted[who] = row;
        if (value == "H000900_SoapBubble") lifted.clear(); // no fault: the characters float in this bubble
    } else if (kind == CharacterOff || kind == CharacterMove || kind == CharacterAnim || kind == CharacterHold) {
        // CharacterOff leaves the entry in the map, so this finds those who have never come on,
        // not those who have left.
        const auto known = characters.find(who);
        if (known == characters.end()) return fault("{0} has not come on", who);
        if (kind == CharacterHold && !characters.contains(value)) fault("{0} has not come on", value);
        if (kind == CharacterAnim && !knowsGesture(known->second, value))
            fault("{0} has no state {1}", known->second, value);
        // Whoever sits no longer hangs in the air, so the note is dropped before checkScene
        // reports it.
        if (kind == CharacterAnim && value == "Sit") lifted.erase(who);
    } else if (kind == Speech && !characters.contains(who)) {
        // A voice from outside the scene is allowed. It is a fault if its face belongs to a
        // character of the scene, because the row then probably has the wrong name.
        for (auto& [name, hero] : characters)
            if (hero == ScenarioPortrait(value).hero) fault("{0} speaks with the face of {1}", who, name);
    } else if (kind == BGMOn) {
        music.insert(who);
    } else if (kind == BGMOff && value.empty() && !music.contains(who)) {
        // A BGMOff that names a sound passes even if no BGMOn came before it in the scene.
        fault("the music {0} has not begun", who);
    } else if (kind == Narraition && equalsIgnoringCase(value, "subtitle") && !cell("SubValue04").empty()) {
        // The table of kinds leaves this cell free, because it is checked as a font for subtitles
        // alone.
        checkCell(Is::Font, "SubValue04", cell("SubValue04"));
    }
}

// Reads the objects of a scene once. The entry is made before the search, so a scene without a
// text is not searched for again. The returned reference stays valid when more scenes are added,
// as a std::map does not move its entries.
const std::vector<Object*>& StoryCheck::placeOf(const std::string& scene) {
    const auto [found, isNew] = places.try_emplace(scene);
    const auto* text = isNew ? static_cast<SceneText*>(findAsset(SceneText::kind, scene)) : nullptr;
    if (text) found->second = readObjects(text->text, scene);
    return found->second;
}

// Whether the scene has an object at this path, such as "Tree1/Nest". As in the game, the first name may belong to any
// object, and each further name to a child of the object before.
bool StoryCheck::hasThing(const std::string& path) {
    const auto names = split(path, '/');
    // Parts of a character are not looked up: its name at the front is enough.
    if (characters.contains(names.front())) return true;
    const Object* object = nullptr;
    for (Object* root : placeOf(place))
        if (!object) object = root->name() == names.front() ? root : root->find(names.front());
    // The first name has been found already, so this starts with the second: for Tree1/Nest, Nest
    // must be a direct child of Tree1. A name that is not found makes `object` null and ends the
    // loop.
    for (size_t i = 1; object && i < names.size(); i++) {
        if (object->component<Figure>()) return true; // a Figure adds its parts only in the running game
        const Object* child = nullptr;
        for (const Object& each : object->children())
            if (!child && each.name() == names[i]) child = &each;
        object = child;
    }
    return object != nullptr;
}

// ---- Texts that disappear by themselves ----

static float secondsToRead(const std::string& text) {
    constexpr float forWord = 0.35f, forHangul = 0.11f, forHan = 0.14f;
    float seconds = 1;
    bool isInWord = false;
    for (const char32_t letter : toCodePoints(text)) {
        const bool isHangul = letter >= 0xAC00 && letter <= 0xD7A3, isHan = letter >= 0x4E00 && letter <= 0x9FFF;
        // Spaces and these marks cost no time, but they end a word. An apostrophe is not among
        // them, so "don't" is one word.
        const bool isMark =
            letter <= ' ' || std::u32string_view(U".,:!?\"。，：！？、“”…").find(letter) != std::u32string_view::npos;
        const bool isWord = !isHangul && !isHan && !isMark;
        if (isHangul) seconds += forHangul;
        if (isHan) seconds += forHan;
        // Counted at the first letter of a word, so its length does not matter.
        if (isWord && !isInWord) seconds += forWord;
        isInWord = isWord;
    }
    return seconds;
}

// Checks in each language whether a text stays long enough, since a translation can be longer than
// the original.
void StoryCheck::checkReading() {
    const bool isChapter = kind == ChapterName || kind == ChapterFinish;
    const bool isSubtitle = kind == Narraition && equalsIgnoringCase(cell("SubValue01"), "subtitle");
    if (!isChapter && !isSubtitle && kind != StageCaption) return;
    // Texts other than chapter titles get 0.6 seconds on top of Time. A missing Time counts as 0.
    const float fades = isChapter ? 0 : 0.6f, stays = toFloatOr(cell("Time"), 0) + fades;
    // The language is a global setting, so it is put back below. Otherwise all later checks would
    // look for their texts in the last language of the list.
    const std::string usual = Localization::language();
    for (const std::string& language : Localization::languages()) {
        Localization::setLanguage(language);
        std::string text;
        // Cells that are not the key of a text, such as the word "subtitle", add nothing.
        for (const char* column : {"SubValue01", "SubValue02", "SubValue03"})
            if (const std::string key = "Text_Scenario_" + cell(column); Localization::has(key))
                text += localized(key) + " ";
        // The advised Time is rounded to one decimal and can be 0.05 too low, and the tolerance
        // lets a row pass that follows it. A subtitle that needs 1.7 seconds with Time 1.0 stays
        // for 1.6, less than 1.65, and the advice is 1.1.
        if (const float needed = secondsToRead(text); stays < needed - 0.05f)
            fault("{0} \"{1}\" is gone before it is read: Time {2:F1}", language, text, needed - fades);
    }
    Localization::setLanguage(usual);
}

// ---- Where the scene leads ----

void StoryCheck::checkEnd(bool isLast) {
    const auto& tables = GameDataTable::Instance();
    const auto world = tryEnum<WORLD_TYPE>(cell("World")).value_or(WORLD_TYPE{});
    const auto difficulty = tryEnum<DUNGEON_DIFFICULTY>(cell("Difficulty")).value_or(DUNGEON_DIFFICULTY{});
    // Here `stage` is the number from the table and hides the member with the same name.
    const int act = clips.GetDataInt(row, "Act"), stage = clips.GetDataInt(row, "Stage");
    // POST scenes play after the battle, so EnterStage has no place in them.
    const bool isAfter = cell("SceneType") == "POST";
    if (isLast && act == 0 && isAfter) fault("nothing follows a battle of act 0 but its next stage");
    if (isLast && kind != EnterStage && kind != GoWorld) fault("a scene ends with EnterStage or GoWorld");
    if (!isLast && kind == EnterStage) fault("rows after EnterStage are not played");
    if (kind == EnterStage) {
        if (isAfter) fault("the battle is over: a scene after it ends with GoWorld");
        // A stage without waves of enemies would leave the player without a battle.
        if (tables.GetZoneCount(world, act, stage, difficulty) == 0)
            fault("the stage {0}-{1} has no waves", act, stage);
        const char* const heroes[] = {"SubValue01", "SubValue02", "SubValue03", "SubValue04"};
        // One filled cell is enough to count as heroes of the scene.
        const bool isScripted = std::ranges::any_of(heroes, [&](auto* column) { return !cell(column).empty(); });
        // In act 0, the prologue, the scene names the heroes who fight. In other acts, the player's own party fights.
        if (isScripted != (act == 0))
            fault(act == 0 ? "nobody fights in act 0 but heroes of the scene" : "only act 0 brings its own heroes");
    } else if (kind == GoWorld && isLast && !isAfter && act > 0) {
        // Stage 0 is the opening of an act, which may end with GoWorld. It then needs a scene
        // before stage 1 of the same act and difficulty to lead on to.
        if (stage > 0) fault("a scene before a battle ends with EnterStage");
        else if (!tables.HasScenario(world, difficulty, act, 1, SCENE_TYPE::PRE))
            fault("the opening of act {0} leads to a scene before its first stage, which is missing", act);
    }
}

} // namespace

// Calls `tell` once for each fault, possibly several times for one row, and not at all if there is
// none.
void checkStory(const CSVReader& clips, const std::set<std::string>& files,
                const std::function<void(int row, const std::string& fault)>& tell) {
    // The temporary lives until the end of this statement, which is as long as its references are
    // needed. The objects it has read are destroyed right after the run.
    StoryCheck(clips, files, tell).run();
}

} // namespace game

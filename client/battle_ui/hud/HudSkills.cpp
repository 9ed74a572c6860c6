// The heroes' plates with their skill buttons, and the text band: a strip that names and describes skills.
#include <algorithm>
#include <utility>

#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/StoryFight.h"
#include "client/battle/units/Trouble.h"
#include "client/battle_ui/hud/SignDial.h"
#include "client/battle_ui/hud/SkillButton.h"
#include "client/battle_ui/hud/SkillNotes.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/data/Skills.h"
#include "client/presentation/UtilScene.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "engine/widgets/Anchors.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Tween.h"
#include "engine/widgets/UIRoot.h"

namespace game {

// ---- The buttons ----

// Makes the skill buttons smaller if the party is large, so that the lower right corner stays free.
void UIBattleHUD::FitSkillButtons() {
    constexpr float taken = 236; // screen units that stay free beside the buttons
    Object* grid = skillButton ? skillButton->parent() : nullptr;
    const auto* cells = grid ? grid->component<Grid>() : nullptr;
    if (!cells || skillButtons.empty()) return;
    const float outer = grid->parent() ? grid->parent()->transform().localScale().x : 1; // below 1 on narrow screens
    const float room = UIRoot::sizeFor(*grid).x / outer - taken;
    const float scale = std::min(1.0f, room / (cells->cellWidth * static_cast<float>(skillButtons.size())));
    if (grid->transform().localScale().x != scale) grid->transform().setLocalScale(Vector3::one() * scale);
}

static std::string plateName(size_t hero) { return format("Skill{0:D2}", hero); }

// Returns the plate of the hero with this position in the party, or null. The hero himself may be gone already.
SkillButton* UIBattleHUD::PlateOf(int placeIndex) const {
    const std::string name = plateName(IndexOf(placeIndex));
    for (auto& plate : skillButtons)
        if (plate && plate->name() == name) return plate->component<SkillButton>();
    return nullptr;
}

void UIBattleHUD::SetSkillDisplayMode(int charIdx) {
    Object* grid = skillButton ? skillButton->parent() : nullptr;
    if (!grid) return;
    for (auto& hero : characters) { // queued skills are dropped with the old buttons
        const PlayerController* unit = unitOf(hero.get());
        if (SkillOrders* orders = unit ? skillOrdersOf(*unit) : nullptr) orders->queued.clear();
    }
    skillButtons.clear();
    for (Object& old : grid->children())
        if (&old != skillButton.get()) old.destroy();
    std::vector<size_t> heroes;
    for (size_t i = 0; i < characters.size(); i++)
        if (charIdx == -1 || charIdx == static_cast<int>(i)) heroes.push_back(i);
    for (const size_t hero : heroes) {
        Object& button = skillButtons.empty() ? *skillButton : cloneBeside(*skillButton);
        button.setName(plateName(hero));
        skillButtons.emplace_back(button);
    }
    skillButton->hide();

    const EnterBattleInfo* entry = Battle::World() == WORLD_TYPE::WORLDBOSS ? Battle::BATTLE_INFO() : nullptr;
    for (size_t i = 0; i < skillButtons.size(); i++) {
        Object& button = *skillButtons[i];
        auto* unit = unitOf(characters[heroes[i]].get());
        if (auto* plate = entry && unit ? button.component<SkillButton>() : nullptr) {
            // The plate also shows the hero who comes when this hero dies: he has the same place in the next party.
            const auto next =
                entry->nextPartyFace.find({unit->characterInfo->partyIndex + 1, unit->characterInfo->PLACE_INDEX});
            plate->SetNextHeroFace(next == entry->nextPartyFace.end() ? "" : next->second);
        }
        button.show();
        if (unit) button.send("Init", unit);
    }
    if (auto* cells = grid->component<Grid>()) cells->Reposition();
}

// ---- The description ----

// Sets the size and the place of the text band. A short band lies above the unit's plate or, in the arena, below the
// players' names. A long band takes the place of the heroes' plates, which are hidden while the player aims a skill.
void UIBattleHUD::PlaceBand(bool isShort, const PlayerController* unit, float length) {
    constexpr float small = 0.75f;
    auto* place = SkillInfoPanel->component<Anchors>();
    if (!place || Battle::World() == WORLD_TYPE::WORLDBOSS) return;
    if (isShort != usualBand.has_value()) {
        if (isShort) usualBand = place->upper;
        else place->upper = std::exchange(usualBand, {});
        const float size = isShort ? small : 1 / small;
        SkillInfoPanel->transform().setLocalScale(SkillInfoPanel->transform().localScale() * Vector3{size, size, 1});
    }
    place->left = Vector2{};
    if (!isShort) return;
    const Object* grid = skillButton ? skillButton->parent() : nullptr;
    const auto* cells = grid ? grid->component<Grid>() : nullptr;
    const auto* band = SkillInfoPanel->component<Widget>();
    if (Battle::ArenaMode()) place->upper = {1, -82};
    else if (cells && band) {
        place->upper = {0, 12 + cells->cellHeight * grid->transform().localScale().y + small * band->height};
        constexpr float taken = 100; // screen units for the camera button at the right
        const float room = UIRoot::sizeFor(*SkillInfoPanel).x - taken - small * length;
        place->left = {0, std::clamp(PlateEdge(unit), 0.0f, std::max(0.0f, room))};
    }
}

// Returns the left edge of the unit's plate, in screen units from the left edge of the screen. 0: no plate.
float UIBattleHUD::PlateEdge(const PlayerController* unit) const {
    if (!unit || unit->object().tag() != names::Player || unit->summon_Hero) return 0;
    const SkillButton* plate = PlateOf(unit->characterInfo->PLACE_INDEX);
    const auto* area = plate ? plate->object().component<Area>() : nullptr;
    return area ? Touches::screenRect(*area).x / UIRoot::pixelsFor(object()) : 0;
}

void UIBattleHUD::ShowFace(Object& band, const PlayerController& unit) {
    TextureWidget* face = nullptr;
    if (!UtilFunctions::GetChildComponentByName(&band, "FaceTexture", face)) return;
    face->texture = unit.characterInfo->face;
    if (!face->texture) start(SetThumbnail(face, unit.characterInfo->face_path));
}

void UIBattleHUD::ColorBand(bool isAlarm) {
    static const Color alarm = themeColor("threat");
    for (const char* name : {"Band", "Fade"})
        if (Sprite* part = nullptr; UtilFunctions::GetChildComponentByName(SkillInfoPanel.get(), name, part)) {
            if (!bandColor) bandColor = part->color;
            part->color = isAlarm ? alarm : *bandColor;
        }
}

// Shows a title, a text and the face of the unit in the text band, which is as wide as its text.
void UIBattleHUD::ShowMessage(PlayerController* unit, const std::string& title, const std::string& text) {
    if (!SkillInfoPanel) return;
    caller = nullptr;
    ColorBand(false);
    SkillInfoPanel->show();
    for (auto* tween : tweensBelow(*SkillInfoPanel)) tween->PlayForward();
    Label *upper = nullptr, *lower = nullptr;
    UtilFunctions::GetChildComponentByName(SkillInfoPanel.get(), "Title", upper);
    UtilFunctions::GetChildComponentByName(SkillInfoPanel.get(), "Text", lower);
    setText(upper, title);
    setText(lower, text);
    if (upper && lower) {
        Vector3 at = upper->transform().localPosition();
        at.y = text.empty() ? 0.0f : 18.0f; // the text band has a fixed height: a title without a text is in its middle
        upper->size = text.empty() ? 34 : 27;
        upper->transform().setLocalPosition(at);
    }
    constexpr float beforeText = 114, fading = 150;
    const float words =
        std::max(upper ? upper->contentSize().x : 0.0f, lower && !text.empty() ? lower->contentSize().x : 0.0f);
    Object* back = SkillInfoPanel->find("BG");
    const float length = beforeText + words + fading;
    if (auto* place = back ? back->component<Anchors>() : nullptr) place->right = {0, length};
    PlaceBand(text.empty() || !IsAiming(), unit, length);
    if (unit) ShowFace(*SkillInfoPanel, *unit);
    cancelCalls("CloseSkillDesc");
    showSkillDescTime = gameTime();
}

// Whether the player should still be told this: true for the first two calls with the same `what`, in all battles
// together.
static bool isNews(const std::string& what) {
    constexpr int most = 2;
    const std::string stored = StoredKeys::Saw(what);
    const int told = PlayerPrefsScript::GetInt(stored);
    if (told < most) PlayerPrefsScript::SetInt(stored, told + 1);
    return told < most;
}

// Returns what a skill does, for the player's first two casts. Empty: he knows the skill, or the Auto mode cast it.
static std::string newsOf(const Skill& skill) {
    if (skill.castByAuto || skill.Owner()->summon_Hero) return "";
    if (skill.HasStatus(EffectType::Aggro) && isStoryHero(*skill.Owner()))
        return isNews("Taunt") ? localized("Text_Battle_Taunts", localized(skill.Owner()->characterInfo->NAME)) : "";
    const auto texts = skill.GetSkillDesc();
    const std::string plain = texts ? texts->GetPlainDesc() : "";
    return !plain.empty() && isNews("Skill_" + texts->SkillName) ? plain : "";
}

// Whether the skill is an attack in story mode that no sign announces. Its name isn't shown, since the attack is over
// before anybody could read it.
static bool isPlainStrike(const Skill& skill) {
    return skill.IsKind("Skill_Attack") && !isWarnedOf(skill) && isStoryFight();
}

// Whether there is room for a text that explains an enemy's skill.
bool UIBattleHUD::HasRoomToExplain() const {
    return !Battle::ArenaMode() && HasRoomForWords() && HasFloor(Rank::Matters) && advice.HasRoom(Advice::Explains);
}

// Explains an announced skill if the player had no time to read about it when its sign appeared.
void UIBattleHUD::ExplainSign() {
    constexpr float enough = 1; // seconds that have to be left to read the text before the blow
    if (!unexplained) return;
    if (!isNamedBefore(*unexplained) || timeToBlow(*unexplained->owner) < enough) unexplained = nullptr;
    else if (HasRoomToExplain()) ShowSkillDesc(*std::exchange(unexplained, nullptr));
}

static constexpr const char* gold = "[F1CF7F]";

void UIBattleHUD::ShowSkillDesc(Skill& skill) {
    const PlayerController* caster = skill.Owner();
    if (Battle::World() == WORLD_TYPE::WORLDBOSS) { // only the boss's own skills are named there
        if (caster && caster->Boss) NameOnBand(skill);
    } else if (caster && caster->object().tag() != names::Player) NameOverHead(skill);
    else NameOnBand(skill);
}

// Names an enemy's skill over his head, so that the player sees who casts it, and explains it if there is room.
void UIBattleHUD::NameOverHead(Skill& skill) {
    PlayerController& caster = *skill.Owner();
    const PlayerController* first = isNamedBefore(skill) ? mostUrgent() : nullptr;
    const bool isLater = first && first != &caster; // the player first has to react to another enemy
    const bool hasRoom = !isLater && HasRoomToExplain();
    if (!hasRoom && isNamedBefore(skill) && SkillNotes::hasNews(skill)) unexplained = skill;
    if (isLater) return;
    const std::string note = hasRoom ? SkillNotes::onCast(skill) : "";
    if (!note.empty()) advice.Begin(Advice::Explains);
    else if (isPlainStrike(skill)) return;
    const bool isHelp = skill.Target() == Skill::TargetType::Team;
    SayWithNote(caster, enemySkillNameObject, (isHelp ? gold : "") + skill.GetName(), 2, note,
                isHelp && note.empty() ? Rank::Tells : Rank::Matters);
}

// Names a skill of a hero or of the world boss in the text band. Describes it only if it is new or the player aims it:
// at other times, names come and go too quickly.
void UIBattleHUD::NameOnBand(Skill& skill) {
    PlayerController* caster = skill.Owner();
    const bool isLedByPlayer = caster && isLed(*caster);
    const std::string title = gold + skill.GetName();
    if (CurrentSkillInteractionObject() == &skill) {
        if (isLedByPlayer) newsOf(skill); // marks the description as read
        return ShowMessage(caster, title, skill.GetPlainDesc());
    }
    if (IsAiming() || (bossArrival && bossArrival->isShown())) return;
    const bool isAnswer = IsCallingForHelp() && skill.Interaction == Skill::InteractionType::None;
    const Rank rank = isAnswer || IsTellingNews() ? Rank::Matters : Rank::Tells;
    const std::string news = isLedByPlayer && HasFloor(rank) ? newsOf(skill) : "";
    if (IsCallingForHelp()) {
        if (news.empty()) return;
        callsLater = caller;
    }
    ShowMessage(caster, title, news);
}

// Called when an attack has stunned a hero or taken control of him. Shows the attack's name if it wasn't shown yet.
void UIBattleHUD::OnTurnLost(const Skill& strike) {
    if (isPlainStrike(strike)) Say(*strike.Owner(), enemySkillNameObject, strike.GetName(), 2, Rank::Matters);
}

// Returns a ready skill that heals, or null. If several heroes need help, a heal for all heroes is preferred, and
// otherwise a heal for a single hero.
static Skill* readyHeal(const PlayerController& hero) {
    constexpr float weak = 0.6f; // share of the health
    const Battle* battle = Battle::Current();
    if (!battle) return nullptr;
    const auto isWeak = [](auto& other) { return isAlive(other) && unitOf(other.get())->HPRate() < weak; };
    const bool isIll = worstIllness(hero) != EffectType::None; // heals for all heroes also cure
    const bool areMany = isIll || std::ranges::count_if(battle->Players(), isWeak) > 1;
    Skill* found = nullptr;
    for (auto& other : battle->Players()) {
        const PlayerController* healer = isAlive(other) ? unitOf(other.get()) : nullptr;
        if (!healer || !healer->CanUseSkill()) continue;
        for (auto& skill : healer->skills)
            if (skill && skill->isEnabled() && skill->EnoughCost() && skill->Target() == Skill::TargetType::Team &&
                skill->AmountBase != Skill::AmountBaseType::None && (!found || (skill->TargetCount != 1) == areMany))
                found = skill.get();
    }
    return found;
}

// Returns advice on how to help a hero in trouble: with a skill, a touch or a drag. Empty: nothing helps.
static std::string whatHelps(const PlayerController& hero, const Skill* skill) {
    if (!isStoryHero(hero)) return "";
    if (skill) return " " + localized("Text_WarningMessage_Heal", skill->GetName());
    if (const char* words = touchWordsOf(hero)) return " " + localized(words);
    if (assailantsOf(hero).empty()) return "";
    return " " + localized("Text_WarningMessage_Drag", localized(hero.characterInfo->NAME));
}

void UIBattleHUD::ShowWarningMessage(Object& unit) {
    PlayerController* hero = unitOf(&unit);
    if (!hero || hero->IsDead() || unit.tag() != names::Player || Battle::World() == WORLD_TYPE::WORLDBOSS) return;
    if (isSummonHero(*hero)) return;
    const PlayerController* worst = worstOff(Pointing::OwnHeroes());
    if (worst && worst != hero && isInTrouble(*worst)) { // another hero is worse off: his call comes first
        if (!callsLater) callsLater = *hero;
        return;
    }
    const bool isTaken = IsAiming() || IsCallingForHelp() || IsTellingNews();
    if (isTaken || (HasGroup() && doesTimeWait) || isBeingHealed(*hero)) {
        callsLater = *hero;
        return;
    }
    callsLater = nullptr;
    calledForHelpAt = gameTime();
    advised = isStoryHero(*hero) && !unhealedWordsOf(*hero) ? readyHeal(*hero) : nullptr;
    std::string help = whatHelps(*hero, advised.get());
    if (!help.empty() && !advice.Begin(Advice::Helps)) {
        help.clear();
        advised = nullptr;
    }
    const std::string name = localized(hero->characterInfo->NAME);
    ShowMessage(hero, localized("Text_WarningMessage", name) + help);
    ColorBand(true);
    caller = *hero;
}

bool UIBattleHUD::Advises(const Skill& skill) const {
    const PlayerController* worst = worstOff(Pointing::OwnHeroes());
    if (!worst || !isInTrouble(*worst) || !isStoryHero(*worst) || unhealedWordsOf(*worst)) return false;
    const bool isNamed = caller == worst && advised && advised->EnoughCost(); // the text band recommends `advised`
    return &skill == (isNamed ? advised.get() : readyHeal(*worst));
}

// Whether the text band shows a call for help that the player can't have read yet. Names of skills must not replace it.
bool UIBattleHUD::IsCallingForHelp() const {
    constexpr double readingTime = 1.2; // seconds
    return calledForHelpAt > 0 && gameTime() - calledForHelpAt < readingTime;
}

// Whether the text band describes a new skill, and the player can't have read it yet.
bool UIBattleHUD::IsTellingNews() const {
    constexpr double readingTime = 2; // seconds
    Label* text = nullptr;
    const bool isOver = gameTime() - showSkillDescTime > readingTime || isCallPending("CloseSkillDesc");
    if (!SkillInfoPanel || !SkillInfoPanel->isShown() || isOver) return false;
    return UtilFunctions::GetChildComponentByName(SkillInfoPanel.get(), "Text", text) && !text->text.empty();
}

void UIBattleHUD::ShowDeadMessage(PlayerController& unit) {
    if (unit.object().tag() != names::Player || isSummonHero(unit)) return; // summoned heroes always die after a while
    Say(unit, fallObject, localized("Text_DeadMessage", localized(unit.characterInfo->NAME)), 2, Rank::Matters);
}

void UIBattleHUD::HideSkillDesc() {
    if (!SkillInfoPanel) return;
    float longest = 0;
    for (auto* tween : tweensBelow(*SkillInfoPanel)) {
        tween->PlayReverse();
        longest = std::max(longest, tween->duration);
    }
    cancelCalls("CloseSkillDesc");
    callLater("CloseSkillDesc", longest);
}

void UIBattleHUD::CloseSkillDesc() { setShown(SkillInfoPanel, false); }

void UIBattleHUD::UpdateSkillDesc() {
    constexpr float readable = 3; // seconds after which the text band closes
    const Battle* battle = Battle::Current();
    // After the battle, no hero needs help any more, so calls for help end.
    const bool isOver = battle && battle->HasBegun() && (Battle::IsDecided() || !battle->IsPlaying());
    if (callsLater && (isOver || !isInTrouble(*callsLater))) callsLater = nullptr;
    if (callsLater && !IsCallingForHelp()) ShowWarningMessage(callsLater->object());
    // If no heal was ready when a hero called for help, he calls again as soon as one is ready.
    constexpr double between = 3; // seconds between two calls
    if (caller && !advised && !isOver && gameTime() - calledForHelpAt > between && isStoryHero(*caller) &&
        isInTrouble(*caller) && !unhealedWordsOf(*caller) && readyHeal(*caller))
        ShowWarningMessage(caller->object());
    if (battle && battle->bPause) CloseSkillDesc(); // the tutorial has paused the fight to show its own text
    const bool isHelped = caller && !IsCallingForHelp() && !isInTrouble(*caller);
    if (SkillInfoPanel && SkillInfoPanel->isShown() &&
        (gameTime() - showSkillDescTime > readable || isOver || isHelped) && !isCallPending("CloseSkillDesc"))
        HideSkillDesc();
}

} // namespace game

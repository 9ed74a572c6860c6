#include "client/heroes/SkillSlot.h"

#include <algorithm>

#include "client/assets/LoadFaceIcons.h"
#include "client/data/Skills.h"
#include "client/heroes/InvSkillScript.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

constexpr Color raisedByRune{244 / 255.f, 244 / 255.f, 53 / 255.f, 1};

void SkillSlot::Initialize(const ShownSkill& skill, bool bDisplayCoolTime) {
    shown = skill;
    shown.LEVEL_BY_RUNE = std::min(skill.LEVEL_BY_RUNE, skill.LEVEL_MAX);
    setShown(detailSkillSlot, false);
    Show(bDisplayCoolTime);
}

void SkillSlot::OnLocalize() { Show(false); }

void SkillSlot::Show(bool bDisplayCoolTime) {
    if (!shown.DESC) return;
    const int level = std::max(shown.LEVEL_BY_RUNE, 1);
    ShowLevel();
    setShown(passiveSkill, shown.PASSIVE);
    setShown(leaderSkill, shown.LEADER);
    setShown(activeSkill, !shown.PASSIVE && !shown.LEADER);
    setShown(stops, shown.DESC->StopsBlows());
    setText(skillName, shown.DESC->GetSkillName());
    setText(skillExplanation, shown.DESC->GetSkillDesc(level, false));
    auto seconds =
        bDisplayCoolTime && !shown.PASSIVE && !shown.LEADER ? shown.DESC->GetSkillCoolTime(level) : std::nullopt;
    setShown(cooltimeLabel, seconds.has_value());
    if (seconds) setText(cooltimeLabel, localized("Text_Skill_CoolTime", *seconds));
    setTexture(skillTexture, LoadFaceIcons().GetIcon("Skill/" + shown.DESC->IconPath));
    if (levelDescObject) ShowLevelLines();
}

// Whether to show the skill's level. It is hidden if the skill has only one level, and for a transcended hero's skill
// at its highest level.
static bool hasLevels(const ShownSkill& skill) {
    return skill.LEVEL_MAX > 1 && (skill.LEVEL < skill.LEVEL_MAX || !skill.DESC->IsTranscendence());
}

void SkillSlot::ShowLevel() {
    const int level = shown.LEVEL_BY_RUNE, limit = shown.LEVEL_MAX;
    const bool grows = level >= 1 && hasLevels(shown);
    setShown(levelLabel, grows);
    setShown(limitLabel, grows);
    const std::string number = shown.LEVEL < level ? format("[FF0000]{0}[-]", level) : std::to_string(level);
    setText(levelLabel, limitLabel ? "Lv." + number : format("{0}/{1}", number, limit));
    setText(limitLabel, std::to_string(limit));
}

// Shows a line for each level from 2 on. Levels that the hero has reached are white, levels that only his runes add are
// yellow.
void SkillSlot::ShowLevelLines() {
    for (auto& line : levelLines)
        if (line) {
            line->hide();
            line->destroy();
        }
    levelLines.clear();
    levelDescObject->hide();
    if (!skillLevelExplantionGrid) return;
    const int limit = hasLevels(shown) ? shown.LEVEL_MAX : 0;
    for (int level = 2; level <= limit; level++) {
        Object& line = skillLevelExplantionGrid->addChild(*levelDescObject);
        levelLines.emplace_back(line);
        const std::string texts[] = {format("Lv.{0}", level), shown.DESC->GetSkillLevelDesc(level).value_or("")};
        for (int part = 0; const char* name : {"Level", "Desc"}) {
            Object* child = line.find(name);
            Label* label = child ? child->component<Label>() : nullptr;
            if (label) {
                label->text = texts[part];
                if (level <= shown.LEVEL) label->color = Color();
                else if (level <= shown.LEVEL_BY_RUNE) label->color = raisedByRune;
            }
            part++;
        }
    }
    constexpr int margin = 24;
    Object& sheet = skillLevelExplantionGrid->object();
    sheet.show(limit >= 2);
    if (Widget* frame = sheet.component<Widget>())
        frame->height = (limit - 1) * static_cast<int>(skillLevelExplantionGrid->cellHeight) + margin;
    skillLevelExplantionGrid->Reposition();
    with(scrollView, [](ScrollView& view) { view.ResetPosition(); });
}

void SkillSlot::OnPress(bool down) {
    constexpr float tap = 0.3f; // seconds
    if (down) {
        pressedAt = realTime();
        OnButtonPressed();
    } else if (!skillScript || realTime() - pressedAt > tap) {
        OnButtonReleased();
    }
}

void SkillSlot::OnButtonPressed() {
    if (!object().isActive() || !shown.DESC) return;
    if (detailSkillSlot) {
        detailSkillSlot->object().show();
        detailSkillSlot->Initialize(shown, true);
    } else if (skillScript) {
        skillScript->object().show();
        skillScript->InitializeSkill(shown);
    } else if (msgTarget) {
        msgTarget->send("OpenSkillDesc", *this, Receiver::Optional);
    }
}

void SkillSlot::OnButtonReleased() {
    if (skillScript) skillScript->object().hide();
    else if (msgTarget) msgTarget->send("CloseSkillDesc", *this, Receiver::Optional);
}

void SkillSlot::OnClose() { object().hide(); }

bool showSkills(const std::vector<Ref<SkillSlot>>& slots, const std::vector<std::pair<size_t, ShownSkill>>& skills) {
    for (auto& slot : slots) setShown(slot, false);
    bool hasSkill = false;
    for (auto& [place, skill] : skills) {
        if (!skill.DESC || place >= slots.size() || !slots[place]) continue;
        slots[place]->object().show();
        slots[place]->Initialize(skill);
        hasSkill = true;
    }
    return hasSkill;
}

REGISTER(SkillSlot, Component) {
    FIELDS(levelLabel, limitLabel, cooltimeLabel, skillName, skillExplanation, skillTexture, activeSkill, passiveSkill,
           leaderSkill, stops, skillLevelExplantionGrid, scrollView, levelDescObject, detailSkillSlot, skillScript,
           msgTarget);
    OPERATIONS(OnPress, OnButtonPressed, OnButtonReleased, OnClose, OnLocalize);
}

} // namespace game

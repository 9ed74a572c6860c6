#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "client/battle/dangers/SkillHarm.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class ProgressBar;
class Sprite;
class TextureWidget;
class Widget;
} // namespace engine

namespace game {

class PlayerController;
class Skill;

// The plate of a hero on the screen of a battle: face, health and a button for each of his skills. The names of these
// buttons end with the number of their slot.
class SkillButton final : public Component {
public:
    struct SubButton {
        Ref<Object> Go;
        Ref<TextureWidget> Icon;
        Ref<Sprite> CoolTime; // covers the icon while the gauge fills
        Ref<Label> CoolTimeValue;
        Ref<Object> Active;
        // At most one of these is shown.
        Ref<Object> Reserved;
        Ref<Object> Held;   // something keeps the hero from his skills
        Ref<Object> Harm;   // it would bring harm to its own side now
        Ref<Object> Answer; // it would stop an announced blow now
        Ref<Object> Wanted; // it would cure or protect somebody now

        std::optional<SkillHarm> LastHarm;
        float HarmAt = 0; // battle time
        double CastAt = -1; // real time
    };

    std::vector<Ref<Object>> subButtons;
    Ref<ProgressBar> hpGauge;
    Ref<Sprite> hpFill; // its colour warns of low health
    Ref<Widget> selection;
    Ref<Object> unbeatableObj;
    Ref<TextureWidget> faceTexture;
    Ref<Sprite> element, faceRim;
    Ref<Object> goWorldBossNextFace; // who comes when this hero has fallen
    Ref<TextureWidget> nextFaceTexture;

    Ref<PlayerController> pc;
    int currentIndex = 0; // of the skill that was touched last
    std::vector<Ref<Skill>> skills;
    std::vector<SubButton> subInfos;
    std::vector<Ref<Object>> subinfosUsingFx;
    Ref<Object> goReloadHero;
    std::string nextHeroFace;

    void Init(PlayerController* newPC);
    void OnSubButton(Object* button);
    void OnPress(bool bPressed); // of any part
    void OnSkill();
    void OnSkillInfo(Object* button);
    void OnFaceClick() {}
    void OnSelection(bool bEnable);
    void ReloadSkills(Object* owner, const std::string& nextFace); // at once
    void ReloadHero(Object* owner, const std::string& nextFace);   // when the plate has turned over
    void ReloadHeroSkill();
    void SetReviveFx(bool on);
    void OnSkillUsingFx(int slot);
    void SetNextHeroFace(const std::string& face) { nextHeroFace = face; }
    void SetTagHero();
    void Call(Skill& skill); // as soon as he can
    bool CallAt(Vector2 point); // the skill whose button is there, though hidden by a choice. False: there is none

    void onFrame() override;

private:
    void SetUpSlot(size_t slot, bool isWorldBoss);
    void ShowSkill(SubButton& slot, const Skill& skill) const;
    Object* ShowNotice(SubButton& slot, const Skill& skill) const;
    bool IsAbleTo(const Skill& skill) const; // the hero has a hand free for a skill
    bool IsCalled(const Skill& skill) const;
    bool IsOrdered(const Skill& skill) const; // it is cast as soon as he can
    void Cast(Skill& skill);
    void CastCalled();
    bool IsTurnOfAnother() const; // whose skill was touched earlier, and can be cast, too
    void ForgetCalls(bool (*isOver)(const Skill&) = [](const Skill&) { return true; });
    void TellCharge(const Skill& skill) const;
    void LayOut();

    // What the player has touched while it was nearly ready, the hero busy, or the next foes still on their way: one follows
    // the other as soon as he can.
    struct Called {
        Ref<Skill> skill;
        bool wasKept = false; // from Auto before that; meanwhile it is in any case
        float since = 0; // battle time
        double touchedAt = 0; // real time: a choice can hold the other one
    };
    std::vector<Called> calls;
};

} // namespace game

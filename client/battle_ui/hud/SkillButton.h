#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "client/battle/dangers/SkillHarm.h"
#include "client/battle/orders/SkillOrders.h"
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
class UIBattleHUD;

// The plate of a hero on the screen of a battle: face, health and a button for each of his skills. The names of these
// buttons end with the number of their slot.
class SkillButton final : public Component {
public:
    struct SubButton {
        Ref<Object> Go;
        Ref<TextureWidget> Icon;
        Ref<Sprite> CoolTime; // covers the icon while the skill is on cooldown
        Ref<Label> CoolTimeValue;
        Ref<Object> Active;
        // Notices about the skill. Only one is shown at a time, except that Reserved can be shown together with Held.
        Ref<Object> Reserved;
        Ref<Object> Held; // something keeps the hero from using skills
        Ref<Object> Harm; // the skill would harm its own side now
        Ref<Object> Answer; // the skill would stop an announced blow now
        Ref<Object> Wanted; // the skill would cure or protect somebody now

        std::optional<SkillHarm> LastHarm;
        float HarmAt = 0; // battle time at which LastHarm was found
        double CastAt = -1; // real time of the last cast; -1: none
    };

    std::vector<Ref<Object>> subButtons;
    Ref<ProgressBar> hpGauge;
    Ref<Sprite> hpFill; // its colour warns of low health
    Ref<Widget> selection;
    Ref<Object> unbeatableObj;
    Ref<TextureWidget> faceTexture;
    Ref<Sprite> element, faceRim;
    Ref<Object> goWorldBossNextFace; // shows who replaces this hero when he dies
    Ref<TextureWidget> nextFaceTexture;

    Ref<PlayerController> pc;
    int currentIndex = 0; // index of the skill that was touched last
    std::vector<Ref<Skill>> skills;
    std::vector<SubButton> subInfos;
    std::vector<Ref<Object>> subinfosUsingFx;
    Ref<Object> goReloadHero;
    std::string nextHeroFace;

    void Init(PlayerController* newPC);
    void OnSubButton(Object* button);
    void OnPress(bool bPressed); // a finger goes down on a skill button, or leaves it
    void OnSkill();
    void OnSkillInfo(Object* button);
    void OnFaceClick() {}
    void OnSelection(bool bEnable);
    void ReloadSkills(Object* owner, const std::string& nextFace); // shows the new hero at once
    void ReloadHero(Object* owner, const std::string& nextFace); // shows the new hero when the plate has turned over
    void ReloadHeroSkill();
    void SetReviveFx(bool on);
    void OnSkillUsingFx(int slot);
    void SetNextHeroFace(const std::string& face) { nextHeroFace = face; }
    void SetTagHero();
    void Queue(Skill& skill); // the hero casts the skill as soon as he can: SkillOrders.h
    // Queues the skill whose button is at this point, even if a choice of targets hides it. False: there is no button.
    bool QueueAt(Vector2 point);

    void onFrame() override;

private:
    void SetUpSlot(size_t slot, bool isWorldBoss);
    void ShowSkill(SubButton& slot, const Skill& skill) const;
    Object* ShowNotice(SubButton& slot, const Skill& skill) const;
    bool IsAbleTo(const Skill& skill) const; // the hero can cast the skill now, or the player can choose its target
    void SaveForLater(Skill& skill);
    void Cast(Skill& skill);
    void CastQueued();
    bool HasToWait(const SkillOrders::Queued& order, const UIBattleHUD& hud) const;
    bool IsTurnOfAnother(double touchedAt, const UIBattleHUD& hud) const;
    void TellCharge(const Skill& skill) const;
    void LayOut();
};

} // namespace game

#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class PriceButton;
class Toggle;
} // namespace engine

namespace game {

class CharacterInformation;
class HeroSlot;
class StatLines;
class WorldInventoryScript;

// Raises a fully awakened hero's highest level, in two steps. Each step consumes another hero of the same kind, or a
// unit that exists only for this (JOB_TYPE::Trans).
class HeroTranscendenceScript : public Component {
public:
    // Set by the template.
    Ref<HeroSlot> targetSlot, mtlSlot;
    Ref<Label> topInfoLabel, bottomInfoLabel;
    Ref<Label> transInfoLabel, transLevelLabel; // describe the viewed step
    Ref<Label> formLabel; // caption of the stats at the highest level, for example "Wren, fully grown:"
    Ref<Label> lackLabel; // what the hero still needs for the next step
    // lackContainer is the frame of lackLabel, useContainer says that the material will be consumed.
    Ref<Object> lackContainer, useContainer;
    Ref<PriceButton> price;
    Ref<Object> transDisableButton; // covers the price button while the player views another step than the next
    Ref<Object> transToggleContainer, statContainer;
    std::vector<Ref<Toggle>> transLevelToggle; // with names like 1_Step
    std::vector<Ref<Object>> transLevelLocks;
    Ref<Label> currentLevel, nextLevel;
    Ref<StatLines> stats;
    Ref<WorldInventoryScript> invScript;
    Ref<Object> TranscendanceEffectPrefab;

    void Initialize(const Shared<CharacterInformation>& targetInfo) { SetTargetHero(targetInfo); }
    void SetTargetHero(const Shared<CharacterInformation>& target); // null: no target
    void SetMtlHero(const Shared<CharacterInformation>& mtlInfo); // null empties the card
    void OnMtlCancel();
    void OnTargetCancel();
    void SetTransInformation(int transLevel);
    void UpdateNextStat(int transLevel);
    void OnTransLevelButton(Toggle* toggle);
    void OnTranscedence();

    bool EMPTY_TARGET() const;
    bool EMPTY_MATERIAL() const;
    std::vector<int64_t> GetCantTransHeroes() const;
    // Returns the heroes who can be consumed for the transcendence of the hero with this id.
    std::vector<Shared<CharacterInformation>> GetTranscendenceMtl(int64_t heroUID) const;
    bool GetMatchTarget(const Shared<CharacterInformation>& targetInfo) const;
    bool GetMatchMaterial(const Shared<CharacterInformation>& mtlInfo) const;

private:
    void ShowStep(bool on); // false: shows why there is no step
    void ShowPrice(int cost);
    Task<> ProcessTranscendence();
    Task<> ShowTranscendence(Shared<CharacterInformation> before, Shared<CharacterInformation> hero);

    bool isWorking = false;
};

} // namespace game

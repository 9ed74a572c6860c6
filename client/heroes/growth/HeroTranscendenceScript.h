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

// Lifts a fully awakened hero beyond his highest level, in two steps, by consuming another of his kind.
class HeroTranscendenceScript : public Component {
public:
    // Set by the template.
    Ref<HeroSlot> targetSlot, mtlSlot;
    Ref<Label> topInfoLabel, bottomInfoLabel; // why there is nothing to show
    Ref<Label> transInfoLabel, transLevelLabel; // the viewed step
    Ref<Label> formLabel; // for whom its stats hold
    Ref<Label> lackLabel; // what the hero still needs
    Ref<Object> lackContainer, useContainer; // the latter says that the second hero is used up
    Ref<PriceButton> price;
    Ref<Object> transDisableButton; // over the button, while another step than the next one is viewed
    Ref<Object> transToggleContainer, statContainer;
    std::vector<Ref<Toggle>> transLevelToggle; // named like 1_Step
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
    std::vector<Shared<CharacterInformation>> GetTranscendenceMtl(int64_t heroUID) const; // who is listed for a target
    bool GetMatchTarget(const Shared<CharacterInformation>& targetInfo) const;
    bool GetMatchMaterial(const Shared<CharacterInformation>& mtlInfo) const;

private:
    void ShowStep(bool on); // or the two lines in its place
    void ShowPrice(int cost);
    Task<> ProcessTranscendence();
    Task<> ShowTranscendence(Shared<CharacterInformation> before, Shared<CharacterInformation> hero);

    bool isWorking = false;
};

} // namespace game

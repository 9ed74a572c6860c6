#pragma once

#include <vector>

#include "client/battle_ui/result/Improvements.h"
#include "engine/base/DateTime.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Toggle;
class Widget;
} // namespace engine

namespace game {

class CharacterInformation;
struct ResultPendingInfo;

// Advice after a defeat: up to three ways to become stronger, each with a reason that is true for this player. He can
// switch the advice off for the rest of the day, but the first defeat shows it in any case.
class DefeatResultScript : public Component {
public:
    struct TodayDefeatInfo {
        DateTime date; // local time at which the player has switched the advice off
    };

    Ref<Object> BoxPanelNormal, BoxPanelFirstDefeat;
    Ref<Object> battleAdvice; // contains battleText; hidden if there is no advice on this battle
    Ref<Widget> battlePlate; // the background of battleText, as wide as the text
    Ref<Label> battleText; // what would have helped in this battle
    Ref<Object> comfort; // a friendly text for the first defeat, shown if battleAdvice is hidden
    Ref<Object> train, equip, summon; // buttons; each is hidden if the player can do nothing there now
    Ref<Object> otherwise; // a text, shown if all three buttons are hidden
    Ref<Label> trainReason, equipReason, summonReason;
    std::vector<Ref<Label>> gifts; // show how many keys the player gets back, and how many quest rewards he can collect

    static bool GetTodayDefeatPanelOpen();
    void Initialize(bool bFirstDefeat, const ResultPendingInfo& result);
    void TodaySkip(Toggle* toggle);
    void OnEnhancement();
    void OnEquipment();
    void OnSummon();
    void ClosePanel();

private:
    void ShowBattleAdvice(const ResultPendingInfo& result);
    void ShowReasons(const ResultPendingInfo& result);
    void ShowGifts(int keysBack);

    Improvement training, gear;
};

} // namespace game

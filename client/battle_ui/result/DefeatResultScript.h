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

// Advice after a defeat: up to three ways to become stronger, each with a reason that is true for this player. The player can
// switch it off for the rest of the day; the first defeat shows it all the same.
class DefeatResultScript : public Component {
public:
    struct TodayDefeatInfo {
        DateTime date; // local time at which the player has switched it off
    };

    // Set by the template.
    Ref<Object> BoxPanelNormal, BoxPanelFirstDefeat;
    Ref<Object> battleAdvice; // what would have helped in this battle
    Ref<Widget> battlePlate; // as wide as the text
    Ref<Label> battleText; // on it
    Ref<Object> comfort; // what the first defeat says without such advice
    Ref<Object> train, equip, summon; // the ways; hidden if the player can't go there now
    Ref<Object> otherwise; // what is said if he can go none of them
    Ref<Label> trainReason, equipReason, summonReason;
    std::vector<Ref<Label>> gifts; // tell how many finished tasks wait to be paid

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

#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class Label;
class Sprite;
} // namespace engine

namespace game {

class GuildRaidPracticeSlot;
struct GuildRaidInfo;

// A zone of the guild's raid, to be practised: from the start, or as the guild has left it. Neither counts for the raid.
class GuildRaidPracticeScript : public Component {
public:
    Ref<GuildRaidPracticeSlot> baseSlot; // hidden; copied for the boss and each elite
    Ref<Grid> elementViewScript;
    Ref<Label> titleLabel;
    Ref<Sprite> totalGauge;
    Ref<Label> totalGaugeLabel;
    Ref<Object> practicePopup; // asks how to begin
    Ref<Object> disableContinue, continueButton;
    Ref<Label> continuePercent;

    void Initialize(const Shared<GuildRaidInfo>& raidInfo, int selectedZone);
    void OnRaidPractice();
    void OnNewEnter();
    void OnContinueEnter();
    void OnCancel();
    void OnPopupClose() { OnCancel(); }
    void OnClose();

    int selectedZone = 0, currentZone = 0; // from 1; the second one is that of the raid, 0 while it is not known
    int percent = 0; // what is left of the zone's health

private:
    Task<> Load(Shared<GuildRaidInfo> raid);
    Task<> Enter(WORLD_TYPE kind, int zone);

    bool isEntering = false;
};

} // namespace game

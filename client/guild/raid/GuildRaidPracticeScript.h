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

// Practice fights in a raid zone, against monsters with either their full or their remaining health. These fights don't
// change the raid.
class GuildRaidPracticeScript : public Component {
public:
    Ref<GuildRaidPracticeSlot> baseSlot; // hidden; copied for the boss and each elite
    Ref<Grid> elementViewScript;
    Ref<Label> titleLabel;
    Ref<Sprite> totalGauge;
    Ref<Label> totalGaugeLabel;
    Ref<Object> practicePopup; // asks whether to begin anew or to continue
    Ref<Object> disableContinue, continueButton;
    Ref<Label> continuePercent;

    void Initialize(const Shared<GuildRaidInfo>& raidInfo, int selectedZone);
    void OnRaidPractice();
    void OnNewEnter();
    void OnContinueEnter();
    void OnCancel();
    void OnPopupClose() { OnCancel(); }
    void OnClose();

    int selectedZone = 0; // the zone that is shown, from 1
    int currentZone = 0; // the zone where the guild fights now, from 1; 0 until the raid is loaded
    int percent = 0; // remaining health of all monsters in the selected zone, in %

private:
    Task<> Load(Shared<GuildRaidInfo> raid);
    Task<> Enter(WORLD_TYPE kind, int zone);

    bool isEntering = false;
};

} // namespace game

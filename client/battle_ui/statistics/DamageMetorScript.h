#pragma once

#include <string>
#include <vector>

#include "client/battle/units/BattleReportTableScript.h"
#include "client/battle_ui/statistics/DamageMetorSlotScript.h"
#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
}

namespace game {

// A table for developers: the damage or healing of each hero, refreshed ten times a second while it is open. Players
// never see it.
class DamageMetorScript : public Component {
public:
    using DamagemetorInfo = game::DamagemetorInfo;

    Ref<DamageMetorSlotScript> TotalSlot;
    std::vector<Ref<DamageMetorSlotScript>> Slots, SlotDots; // one for each hero; SlotDots: damage over time
    Ref<Object> DataTabelObject, Button;

    void Initialize();
    void AddData(int64_t id, int64_t vnum, bool bFriendOrScenario);
    void SetMetorType(Label* name);
    void OnOpen();
    void OnClose();

    void onStarted() override;

private:
    Task<> DamageUpdate();
    void Refresh();

    BattleReportTableScript::ReportType MetorType{};
    std::vector<DamagemetorInfo> MemberInfos;
    bool bInit = false;
};

} // namespace game

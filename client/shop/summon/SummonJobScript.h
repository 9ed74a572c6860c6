#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
} // namespace engine

namespace game {

class SummonJobScroll_SelectEffect;
struct MailInformation;

// The screen for a scroll that summons a hero. The player chooses the hero's job, for example healer.
class SummonJobScript : public Component {
public:
    MEMBER_ENUM(SUMMON_JOB, TANKER, MELEE, RANGED, SUPPORT, HEALER, NONE)

    // Set by the template.
    std::vector<Ref<Object>> jobMenu; // the buttons; their names begin with the number of the job, such as "0_Tanker"
    std::vector<Ref<SummonJobScroll_SelectEffect>> SelectEffectArr; // one for each job, in the order of SUMMON_JOB
    Ref<Object> selectPanel;
    Ref<Object> criticalSummon; // template of the screen that presents the new hero

    void Initialize(const Shared<MailInformation>& mail);
    void InvokeInit();
    void InvokeSelect();
    void OnButtonClick(Button* button);
    void OnSummon();
    void OnClose();

    static SUMMON_TYPE ConvertToSummonType(SUMMON_JOB job);

    SUMMON_JOB SelectedSummonJob = SUMMON_JOB::NONE;

private:
    Task<> UseJobScroll(SUMMON_JOB job);

    Shared<MailInformation> mailInfo;
    bool isClaiming = false;
};

} // namespace game

#include "client/shop/summon/SummonJobScript.h"

#include "client/records/SocialRecords.h"
#include "client/shop/summon/SummonJobScroll_SelectEffect.h"
#include "client/shop/summon/SummonMail.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UILoadManager.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"
#include "engine/widgets/TweenAlpha.h"

namespace game {

void SummonJobScript::Initialize(const Shared<MailInformation>& mail) {
    mailInfo = mail;
    SelectedSummonJob = SUMMON_JOB::NONE;
    for (auto& effect : SelectEffectArr)
        if (effect) effect->Initialize();
}

void SummonJobScript::InvokeInit() {
    for (auto& button : jobMenu)
        if (button) {
            button->show();
            restartTweens(*button);
        }
}
void SummonJobScript::InvokeSelect() {
    if (!selectPanel) return;
    selectPanel->show();
    if (auto* fade = selectPanel->component<TweenAlpha>()) fade->PlayForward();
}

void SummonJobScript::OnButtonClick(Button* button) {
    const char digit = button->object().name().empty() ? ' ' : button->object().name()[0];
    if (digit >= '0' && digit <= '4') SelectedSummonJob = static_cast<SUMMON_JOB>(digit - '0');
    if (SelectedSummonJob == SUMMON_JOB::NONE) return;
    for (size_t i = 0; i < SelectEffectArr.size(); i++)
        if (auto& effect = SelectEffectArr[i])
            i == static_cast<size_t>(SelectedSummonJob) ? effect->Play() : effect->Stop();
}

SUMMON_TYPE SummonJobScript::ConvertToSummonType(SUMMON_JOB job) {
    switch (job) {
        case SUMMON_JOB::TANKER: return SUMMON_TYPE::JOB_SCROLL_TANKER;
        case SUMMON_JOB::MELEE: return SUMMON_TYPE::JOB_SCROLL_MELEE;
        case SUMMON_JOB::RANGED: return SUMMON_TYPE::JOB_SCROLL_RANGED;
        case SUMMON_JOB::SUPPORT: return SUMMON_TYPE::JOB_SCROLL_SUPPORT;
        case SUMMON_JOB::HEALER: return SUMMON_TYPE::JOB_SCROLL_HEALER;
        default: return SUMMON_TYPE::RARE_SCROLL;
    }
}

void SummonJobScript::OnSummon() {
    if (isClaiming) return;
    if (SelectedSummonJob == SUMMON_JOB::NONE) MessageBox::Tell("Text_Choice_Job_NotSelect", "Text_OK");
    else start(UseJobScroll(SelectedSummonJob));
}

Task<> SummonJobScript::UseJobScroll(SUMMON_JOB job) {
    const During claiming(isClaiming);
    // If claimHero fails, the screen stays open, so that the player can try again.
    if (co_await claimHero(mailInfo, REWARD_TYPE::JOB_SCROLL, enumText(job), ConvertToSummonType(job), criticalSummon))
        OnClose();
}

void SummonJobScript::OnClose() {
    UILoadManager::Instance().Close(object());
    object().destroy();
}

REGISTER(SummonJobScript, Component) {
    FIELDS(jobMenu, SelectEffectArr, selectPanel, criticalSummon);
    OPERATIONS(Initialize, InvokeInit, InvokeSelect, OnButtonClick, OnSummon, OnClose);
}

} // namespace game

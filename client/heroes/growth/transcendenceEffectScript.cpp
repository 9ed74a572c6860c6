#include "client/heroes/growth/transcendenceEffectScript.h"

#include "client/assets/AssetBundleManager.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle_view/SetupEnvironmentMaterial.h"
#include "client/data/Heroes.h"
#include "client/heroes/growth/HeroMoment.h"
#include "client/presentation/PlayerAnimationPlay.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/core/World.h"
#include "engine/draw/WarmUp.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void transcendenceEffectScript::Initialize(const Shared<CharacterInformation>& trans_hero) {
    start(InitializeTrans(trans_hero));
}

Task<> transcendenceEffectScript::InitializeTrans(Shared<CharacterInformation> trans_hero) {
    {
        BusySign busy;
        const Ref<Object> model =
            co_await AssetBundleManager::Instance().LoadHero(EnterStageScript::TemplatesOf(*trans_hero).back(), true);
        if (model && HeroParent) {
            co_await warmUpAll({model});
            heroInst = clone(*model, *HeroParent);
            heroInst->transform().setLocalPosition({});
            heroInst->transform().setLocalRotation(Quaternion::looking({0, 0, -1}));
            heroInst->need<SetupEnvironmentMaterial>();
            UtilFunctions::ChangeLayer(*heroInst, HeroParent->layer());
            if (TranscendenceAnimationPlayer) TranscendenceAnimationPlayer->targetList = {heroInst};
        }
    }
    const int step = trans_hero->trans_level;
    const std::string gain = localized(format("Text_Transcendence_H{0}_{1}", trans_hero->vnum, step));
    setText(MaxLv_Before, std::to_string(38 + 2 * step));
    for (auto& label : {MaxLv_Now, MaxLv_Now_Splash}) setText(label, std::to_string(40 + 2 * step));
    for (auto& label : {Beyond_Desc, Beyond_Desc_Splash}) setText(label, gain);
    setText(NameLabel, localized(trans_hero->proto()->NAME()));
    setShown(mainContainer, true);
}

void transcendenceEffectScript::OnVictory() {
    if (heroInst) HeroMoment::Cheer(*heroInst);
}

REGISTER(transcendenceEffectScript, Component) {
    FIELDS(MaxLv_Before, MaxLv_Now, MaxLv_Now_Splash, Beyond_Desc, Beyond_Desc_Splash, NameLabel, HeroParent,
           TranscendenceAnimationPlayer, mainContainer);
    OPERATIONS(OnVictory);
}

} // namespace game

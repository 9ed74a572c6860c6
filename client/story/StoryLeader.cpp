#include "client/story/StoryLeader.h"

#include "client/assets/AssetBundleManager.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/story/WorldMapRailContainer.h"
#include "engine/core/World.h"

namespace game {

void StoryLeader::onEnabled() {
    if (!model) hasBegunLoading = false; // Load() ended when the object was hidden, so onFrame has to start it again
}

void StoryLeader::onFrame() {
    const auto* act = object().above<WorldMapRailContainer>();
    const float alpha = act ? act->railAlpha() : 1;
    if (alpha > 0 && !std::exchange(hasBegunLoading, true)) start(Load());
    if (!model) return;
    model->show(alpha > 0);
    model->transform().setLocalScale(Vector3::one() * (scale * alpha));
}

Task<> StoryLeader::Load() {
    auto& player = user();
    const auto party = player.GetParty(PARTY_TYPE::DUNGEON);
    const int64_t id = party && party->leader >= 0 ? party->Get(party->leader) : 0;
    const auto* hero = player.charInfo ? player.charInfo->find(id) : nullptr;
    if (!hero || !*hero) co_return;
    const std::vector<Ref<Object>> models =
        co_await AssetBundleManager::Instance().LoadHeros({EnterStageScript::TemplatesOf(**hero).back()});
    if (models.empty() || !models.front()) co_return;
    Object& shown = clone(*models.front(), object());
    shown.transform().setLocalPosition({});
    shown.transform().setLocalRotation(shown.transform().localRotation() * Quaternion::euler(0, 180, 0));
    model = shown;
}

REGISTER(StoryLeader, Component) { FIELDS(scale); }

} // namespace game

/*
 * Prepares an awakening scene and starts its effect once two things have happened: the models are
 * in place and OnStart was called. Initialize picks the stage and scenery by element and has to
 * run before onStarted, which reads both forms from it to start loading. Process puts the models
 * on the stage while it is still hidden, and onFrame shows the stage when both flags are set.
 */
#include "client/heroes/growth/AwakenEffectScript.h"

#include "client/assets/AssetBundleManager.h"
#include "client/battle_view/SetupEnvironmentMaterial.h"
#include "client/data/Heroes.h"
#include "client/heroes/growth/HeroMoment.h"
#include "client/presentation/UtilScene.h"
#include "engine/core/World.h"
#include "engine/draw/WarmUp.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void AwakenEffectScript::Initialize(const Row<CHeroData>& pre, const Row<CHeroData>& post) {
    Pre = pre;
    Post = post;
    bReady = false;
    setShown(LabelObject, false);
    // An element with the value 1 uses index 0. The value 0 wraps round to a huge index, so no
    // scenery matches and stageObject stays null.
    const auto stage = static_cast<size_t>(static_cast<int>(pre->Prop) - 1);
    for (auto& each : Stages) setShown(each, false);
    for (size_t i = 0; i < Places.size(); i++) setShown(Places[i], i == stage);
    stageObject = stage < Stages.size() ? Stages[stage] : nullptr;
    if (post) setText(NameLabel, localized(post->NAME()));
}

void AwakenEffectScript::onStarted() {
    if (Pre && Post) {
        start(Process(Pre->FACE(), Post->FACE()));
        return;
    }
    // Without a call of Initialize, somebody is only trying out the template, so an example is shown.
    for (auto& each : Stages)
        if (!stageObject && each && each->isShown()) stageObject = each;
    if (!stageObject && !Stages.empty() && !Places.empty()) {
        setShown(Places.front(), true);
        stageObject = Stages.front();
    }
    // Nobody will call OnStart for the example, so the flag is set here.
    bStart = true;
    start(Process("H001100_Knight_Red", "H001101_Knight_Red"));
}

Task<> AwakenEffectScript::Process(std::string prePrefab, std::string postPrefab) {
    // Sets the flag on every way out of the task, even without models; otherwise whoever waits for
    // IsReady would wait forever.
    const Guard ready([this] { bReady = true; });
    // The old form and the new one; null if the model could not be loaded.
    const auto models = co_await AssetBundleManager::Instance().LoadHeros({prePrefab, postPrefab}, true);
    // Nulls are removed from a copy, because the positions in models tell the old form from the
    // new one.
    auto loaded = models;
    std::erase(loaded, nullptr);
    if (!loaded.empty()) co_await warmUpAll(loaded);
    Object* from = stageObject ? UtilFunctions::FindChild(stageObject.get(), "Spot1") : nullptr;
    Object* to = stageObject ? UtilFunctions::FindChild(stageObject.get(), "Spot2") : nullptr;
    if (from && models[0]) {
        originalObject = Place(*models[0], *from);
        // Corrects the height of both spots, so that the old form's feet touch the ground.
        if (const auto* body = originalObject->component<CapsuleCollider>()) {
            Vector3 place = from->transform().position();
            // With a centre at 1 and a height of 2.4, the capsule ends 0.2 below the model's
            // origin, so the spot rises by 0.2.
            place.y -= body->centre.y - body->height / 2;
            from->transform().setPosition(place);
            if (to) to->transform().setPosition(place);
        }
    }
    if (to && models[1]) awakenObject = Place(*models[1], *to);
}

Object* AwakenEffectScript::Place(Object& model, Object& spot) {
    Object& figure = clone(model, spot);
    figure.transform().setLocalPosition({});
    figure.transform().setLocalRotation(model.transform().rotation());
    figure.need<SetupEnvironmentMaterial>();
    UtilFunctions::ChangeLayer(figure, spot.layer());
    return &figure;
}

void AwakenEffectScript::onFrame() {
    // The last condition makes this happen once: after show the stage counts as shown.
    if (!bReady || !bStart || !stageObject || stageObject->isShown()) return;
    stageObject->show();
    setShown(LabelObject, true);
}

void AwakenEffectScript::OnVictory() {
    if (awakenObject) HeroMoment::Cheer(*awakenObject);
}

REGISTER(AwakenEffectScript, Component) {
    FIELDS(Stages, Places, LabelObject, NameLabel);
    OPERATIONS(OnVictory);
}

} // namespace game

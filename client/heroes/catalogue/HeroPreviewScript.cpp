/*
 * Loads a hero's model and places it in front of a camera that draws only into a part of the
 * screen. Open and OnClose both go through ShowModel, which notes the wanted hero and starts the
 * loading task if needed. Since loading takes time, wantedVnum holds the latest wish and
 * previewVnum the hero whose model is in place; the task compares its own number with the wish
 * before it touches the scene.
 */
#include "client/heroes/catalogue/HeroPreviewScript.h"

#include "client/assets/AssetBundleManager.h"
#include "client/battle_view/SetupEnvironmentMaterial.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/heroes/CharacterSlot.h"
#include "client/heroes/catalogue/HeroCatalogueScriptWithN2.h"
#include "client/heroes/catalogue/PreviewCamera.h"
#include "client/lobby/WorldMapScript.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Widget.h"

namespace game {

void HeroPreviewScript::Open(CharacterSlot& slot, const Ref<Object>& returnPanel) {
    ReturnPanel = returnPanel;
    object().show();
    if (!slot.StatInfo) return;
    ShowModel(slot.StatInfo->No);
    with(HeroInfo, [&](CharacterSlot& card) { card.Initialize(slot.StatInfo); });
}

void HeroPreviewScript::ShowModel(int vnum) {
    wantedVnum = vnum;
    if (vnum == 0) {
        // The old model stays where it is, unseen, until the next one replaces it.
        setShown(PreviewCamera, false);
        previewVnum = 0;
    } else if (vnum != previewVnum) {
        // While loading, no model counts as current. Going back to the previous hero in the
        // meantime therefore starts a new load instead of being ignored.
        previewVnum = 0;
        start(ShowModelProcess(vnum));
    }
}

Task<> HeroPreviewScript::ShowModelProcess(int vnum) {
    const auto kind = GameDataTable::Instance().GetHeroInfo(vnum);
    if (!kind || !PreviewModelObject) co_return;
    const Ref<Object> source = co_await AssetBundleManager::Instance().LoadHero(kind->MODEL());
    if (vnum != wantedVnum) co_return; // the player has chosen another hero meanwhile
    for (Object& old : PreviewModelObject->children()) old.destroy();
    // Set even if the model could not be loaded, so the same hero is not requested again and
    // again.
    previewVnum = vnum;
    if (!source) co_return;
    const Ref<Object> model = clone(*source, *PreviewModelObject);
    model->transform().setLocalPosition({});
    model->transform().setLocalRotation(Quaternion());
    model->transform().setLocalScale({1, 1, 1});
    model->need<SetupEnvironmentMaterial>();
    model->show();
    FitPicture();
    co_await nextFrame();
    // Either object may have gone during the wait for the next frame, so both are checked again.
    if (!model || !PreviewCamera) co_return;
    PreviewCamera->show();
    if (auto* view = PreviewCamera->component<game::PreviewCamera>()) view->SetTarget(*model);
}

void HeroPreviewScript::FitPicture() const {
    Camera* camera = PreviewCamera ? PreviewCamera->component<Camera>() : nullptr;
    const auto width = static_cast<float>(Graphics::width()), height = static_cast<float>(Graphics::height());
    if (!camera || !PreviewTopLeft || !PreviewBottomRight || width <= 0 || height <= 0) return;
    const Vector2 first = Touches::screenRect(*PreviewTopLeft).centre();
    const Vector2 last = Touches::screenRect(*PreviewBottomRight).centre();
    // The camera takes its edges as fractions of the screen: a corner at 250 of 1000 pixels gives
    // 0.25.
    camera->left = first.x / width;
    camera->upper = first.y / height;
    camera->right = last.x / width;
    camera->lower = last.y / height;
}

void HeroPreviewScript::OnDrag(Vector2 delta) {
    if (PreviewCamera) PreviewCamera->send("DragRotation", delta, Receiver::Optional);
}

void HeroPreviewScript::OnClose() {
    if (bEnteringPreview) return;
    // Also sets wantedVnum to 0, which makes a load still under way give up.
    ShowModel(0);
    object().hide();
    setShown(ReturnPanel, true);
}

void HeroPreviewScript::OnPreview() {
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby || bEnteringPreview) return;
    bEnteringPreview = true;
    // Has to be set before the catalogue opens, because the catalogue reads it once at its start.
    HeroCatalogueScriptWithN2::firstHero = wantedVnum;
    lobby->OnGoCatalogue();
}

REGISTER(HeroPreviewScript, Component) {
    FIELDS(PreviewModelObject, PreviewCamera, PreviewTopLeft, PreviewBottomRight, HeroInfo);
    OPERATIONS(OnDrag, OnClose, OnPreview);
}

} // namespace game

#include "client/ui/PageDoorScript.h"

#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/assets/WebImageCache.h"
#include "client/data/CSVReader.h"
#include "client/data/UtilRandom.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Texture.h"
#include "engine/store/Content.h"
#include "engine/store/Settings.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextureWidget.h"

namespace game {

static constexpr float closing = 0.3f, opening = 0.4f; // seconds

template <class T>
static T* childWith(Object& object, std::string_view name) {
    Object* child = object.find(name, Hidden::Skip);
    return child ? child->component<T>() : nullptr;
}

// ---- Picture and tip ----

static std::string keyOf(const std::string& world, int act, int stage, const std::string& difficulty) {
    return format("{0}_{1}_{2}_{3}", world, act, stage, difficulty);
}

void PageDoorScript::onEnabled() {
    listener = World::onSceneLoaded([this](const std::string&) { OnLoaded(); });
    if (!TableCSV || !LoadingInfos.empty()) return;
    CSVReader csv(TableCSV->text);
    for (int row = 0; row < csv.ROWS(); row++) {
        std::string key = keyOf(std::string(csv.GetData(row, "WorldType")), csv.GetDataInt(row, "Act"),
                                csv.GetDataInt(row, "Stage"), std::string(csv.GetData(row, "Difficulty")));
        if (LoadingInfos.contains(key)) log::error("[PageDoor] Duplicate data in CSV: {0}", key);
        else LoadingInfos.add(key, {split(csv.GetData(row, "Images"), ','), split(csv.GetData(row, "Tips"), ',')});
    }
}

void PageDoorScript::onDisabled() { World::removeListener(listener); }

const PageDoorScript::LoadingInfo* PageDoorScript::find(const std::string& world, int act, int stage,
                                                        DUNGEON_DIFFICULTY difficult, std::string& key) {
    const std::string difficulty = enumText(difficult);
    for (auto& candidate : {keyOf(world, act, stage, difficulty), keyOf(world, act, 0, difficulty),
                            keyOf(world, 0, 0, difficulty), keyOf(world, 0, 0, "EASY")}) {
        key = candidate;
        if (auto* info = LoadingInfos.find(key)) return info;
    }
    return nullptr;
}

void PageDoorScript::Initialize(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult) {
    std::string key, tip;
    if (auto* info = find(ToWorld ? "WORLDMAP" : enumText(world), act, stage, difficult, key)) {
        const std::string image = UtilFunctions::GetRandValue(info->Images);
        tip = localized("Text_Tips_" + UtilFunctions::GetRandValue(info->Tips));
        picture = start(LoadImageProcess(key, "PageDoor/" + image + ".jpg"));
        pictureUntil = realTime() + 5;
    } else log::info("[PageDoor] Key: {0}, Contains: false", key);
    if (Label* label = childWith<Label>(object(), "Tip")) label->text = tip;
    if (auto* bar = childWith<Widget>(object(), "Progress")) ProgressInitialWidth = bar->width;
    goalTime = gameTime() + closing;
    NewProgressValue = 0;
    if (Panel* panel = object().below<Panel>()) panel->setAlpha(0);
    SetProgress(0);
}

Task<> PageDoorScript::LoadImageProcess(std::string infoKey, std::string path) {
    if (Ref<Texture> packaged = static_cast<Texture*>(findAsset(Texture::kind, path.substr(0, path.rfind('.'))))) {
        setTexture(childWith<TextureWidget>(object(), "Image"), packaged);
        co_return;
    }
    if (ServerInfo::Current().webImageURL.empty()) co_return;
    const std::string address = ServerInfo::Current().webImageURL + path, setting = "LastPageDoor_" + infoKey;
    bool shown = false;
    const std::string last = Settings::text(setting, "");
    if (!last.empty() && !WebImageCache::isCached(address) && WebImageCache::isCached(last)) {
        log::info("Use {0}, Instead of {1}", last, address);
        auto bytes = co_await WebImageCache::Request(last);
        shown = bytes && SetImage(*bytes);
    }
    auto bytes = co_await WebImageCache::Request(address);
    if (!bytes) co_return;
    Settings::setText(setting, address);
    if (!shown) SetImage(*bytes);
}

bool PageDoorScript::SetImage(const std::string& bytes) {
    auto* image = childWith<TextureWidget>(object(), "Image");
    static Texture* downloaded = new Texture("PageDoor", 1280, 720);
    if (!image || !downloaded->load(bytes)) return false;
    image->texture = *downloaded;
    return true;
}

// ---- The way ----

void PageDoorScript::MoveToWorldMap() {
    log::info("[PageDoor] MoveToWorldMap");
    MoveToStage("000_WorldMap/WorldMap");
}

void PageDoorScript::MoveToStage(std::string stageName) {
    ToWorld = true;
    start(MovingStage(std::move(stageName)));
}

bool PageDoorScript::IsClosed() const { return goalTime != 0 && gameTime() >= goalTime; }

Task<> PageDoorScript::MovingStage(std::string stageName) {
    object().root().keep();
    co_await until([this] { return IsClosed(); });
    std::shared_ptr<SceneLoad> load;
    try {
        load = co_await AssetBundleManager::Instance().LoadScene(stageName);
    } catch (const Error& error) {
        log::error("The way to {0} is blocked: {1}", stageName, error.what());
    }
    if (load) load->allow();
    else { // a closed door would stay for ever
        object().root().destroy();
        loadScene(1);
    }
}

void PageDoorScript::OnLoaded() {
    if (lower(currentScene()).find("trans_map") != std::string::npos) return; // a scene on the way to another
    NewProgressValue = 1;
    goalTime = gameTime() + opening;
    closeMode = true;
}

// ---- What is seen ----

void PageDoorScript::SetProgress(float p) {
    const float target = clamp01(p);
    lastProgress += std::min(frameTime() / 0.2f, clamp01(target - lastProgress)); // a full bar takes 0.2 seconds
    if (auto* bar = childWith<Widget>(object(), "Progress")) {
        bar->width = roundToInt(static_cast<float>(ProgressInitialWidth) * lastProgress);
        bar->setEnabled(bar->width > 0); // without a width it would be as wide as its picture
    }
    if (Label* label = childWith<Label>(object(), "ProgressLabel"))
        label->text = format("{0} %", roundToInt(lastProgress * 100));
    NewProgressValue = target;
}

void PageDoorScript::onFrame() {
    const float left = clamp01((goalTime - gameTime()) * 2);
    if (Panel* panel = object().below<Panel>()) panel->setAlpha(closeMode ? left : 1 - left);
    SetProgress(NewProgressValue);
    if (!closeMode || gameTime() < goalTime) return;
    if (picture.isRunning() && realTime() < pictureUntil) return; // the next door will have it
    object().root().destroy();
}

REGISTER(PageDoorScript, Component) { FIELDS(TableCSV); }

} // namespace game

#include "client/ui/PageDoorScript.h"

#include <algorithm>
#include <cmath>

#include "client/assets/WebImageCache.h"
#include "client/data/CSVReader.h"
#include "client/data/UtilRandom.h"
#include "client/presentation/UtilScene.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/FullScreen.h"
#include "client/ui/MessageBox.h"
#include "client/ui/StagePicture.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Background.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Image.h"
#include "engine/draw/Texture.h"
#include "engine/draw/WarmUp.h"
#include "engine/motion/Clip.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/store/Content.h"
#include "engine/store/Settings.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextureWidget.h"
#include "engine/widgets/UIRoot.h"

namespace game {

// Seconds that a fade takes: `closing` fades the loading screen in, and `opening` fades it out. After Hold(), `fading`
// replaces `opening`.
static constexpr float closing = 0.3f, opening = 0.4f, fading = 0.25f;

template <class T>
static T* childWith(Object& object, std::string_view name) {
    Object* child = object.find(name, Hidden::Skip);
    return child ? child->component<T>() : nullptr;
}

PageDoorScript::PageDoorScript() = default;
PageDoorScript::~PageDoorScript() = default;

// There is only one loading screen at a time. When a second one is created, the older one is destroyed if it is already
// fading out or was made by Hold; otherwise the new one is destroyed.
void PageDoorScript::onCreated() {
    // The new loading screen is not found here: GetPageDoor gives it this name only after its creation.
    Object* other = findObject("Loading_PageDoor", &object().root());
    PageDoorScript* before = other ? other->below<PageDoorScript>() : nullptr;
    if (before && (before->closeMode || before->isHeld)) before->DestroySelf();
    else if (before) DestroySelf();
}

void PageDoorScript::DestroySelf() { object().root().destroy(); }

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

void PageDoorScript::onDisabled() {
    World::removeListener(listener);
    log::info("[PageDoorScript] OnDisable. {2}:{0} < {1}", pictureUntil, realTime(), picture.isRunning());
}

const PageDoorScript::LoadingInfo* PageDoorScript::Find(const std::string& world, int act, int stage,
                                                        DUNGEON_DIFFICULTY difficult, std::string& key) const {
    const std::string difficulty = enumText(difficult);
    for (auto& candidate : {keyOf(world, act, stage, difficulty), keyOf(world, act, 0, difficulty),
                            keyOf(world, 0, 0, difficulty), keyOf(world, 0, 0, "EASY")}) {
        key = candidate;
        if (auto* info = LoadingInfos.find(key)) return info;
    }
    return nullptr;
}

static double readFor = 0; // seconds for which the last tip has been shown, on all loading screens together

// Returns a random tip that has not been shown lately. The last tip is repeated until the player has had time to read
// it, since most loading screens disappear within a second.
static std::string drawTip(std::vector<std::string> tips) {
    constexpr double timeToRead = 4;
    static std::vector<std::string> seen;
    if (readFor < timeToRead && !seen.empty() && std::ranges::count(tips, seen.back()) > 0) return seen.back();
    readFor = 0;
    while (seen.size() > tips.size() * 3 / 4) seen.erase(seen.begin());
    std::erase_if(tips, [](auto& tip) { return std::ranges::count(seen, tip) > 0; });
    return seen.emplace_back(UtilFunctions::GetRandValue(tips));
}

void PageDoorScript::Initialize(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult) {
    if (isGone()) return;
    std::string key, tip;
    const LoadingInfo* info = Find(isLeaving ? "WORLDMAP" : enumText(world), act, stage, difficult, key);
    const bool isOnMap = !isLeaving && (world != WORLD_TYPE::DUNGEON || act > 0);
    const Ref<Texture> stageImage = isOnMap ? stagePicture(world, act, stage, difficult) : nullptr;
    if (info) {
        const std::string image = UtilFunctions::GetRandValue(info->Images);
        tip = localized("Text_Tips_" + drawTip(info->Tips));
        log::info("[PageDoor] Image: {0}, Tip: {1}", image, tip);
        if (!stageImage) picture = start(LoadImageProcess(key, "PageDoor/" + image + ".jpg"));
    }
    if (stageImage) picture = start(ShowPicture(stageImage));
    pictureUntil = realTime() + 5;
    log::info("[PageDoor] Key: {0}, Contains: {1}", key, info ? "True" : "False");
    if (Label* label = childWith<Label>(object(), "Tip")) label->text = tip;
    if (Label* label = childWith<Label>(object(), "Place"))
        label->text = isOnMap ? stageTitle(world, act, stage, difficult) : "";
    if (auto* bar = childWith<Widget>(object(), "Progress")) ProgressInitialWidth = bar->width;
    goalTime = gameTime() + closing;
    NewProgressValue = 0;
    SetMeshAlpha(0);
    SetProgress(0);
}

Task<> PageDoorScript::LoadImageProcess(std::string infoKey, std::string path) {
    if (Ref<Texture> packaged = static_cast<Texture*>(findAsset(Texture::kind, path.substr(0, path.rfind('.'))))) {
        co_await ShowPicture(packaged);
        co_return;
    }
    if (ServerInfo::Current().webImageURL.empty()) co_return;
    const std::string address = ServerInfo::Current().webImageURL + path, setting = "LastPageDoor_" + infoKey;
    log::info("{0}", address);
    bool shown = false;
    const std::string last = Settings::text(setting, "");
    if (!last.empty() && !WebImageCache::isCached(address) && WebImageCache::isCached(last)) {
        log::info("Use {0}, Instead of {1}", last, address);
        auto bytes = co_await WebImageCache::Request(last);
        if (bytes) shown = co_await SetImage(std::move(*bytes));
    }
    auto bytes = co_await WebImageCache::Request(address);
    if (!bytes) co_return;
    Settings::setText(setting, address);
    if (!shown) co_await SetImage(std::move(*bytes));
}

Task<bool> PageDoorScript::SetImage(std::string bytes) {
    const auto decoded = std::make_shared<std::optional<Image>>();
    const Background decoding([decoded, bytes = std::move(bytes)] { *decoded = Image::decode(bytes); });
    co_await until([&] { return decoding.isDone(); });
    if (!*decoded || !childWith<TextureWidget>(object(), "Image")) co_return false;
    static Texture* downloaded = new Texture("PageDoor", 1280, 720);
    downloaded->setImage(std::move(**decoded));
    co_await ShowPicture(*downloaded);
    co_return true;
}

// Fades in a picture on the loading screen. The picture is decoded on a background thread and uploaded over several
// frames: a single long frame would interrupt the fade. If the picture is destroyed meanwhile, the loading screen keeps
// the picture of its template.
Task<> PageDoorScript::ShowPicture(Ref<Texture> picture) {
    const Ref<TextureWidget> image = childWith<TextureWidget>(object(), "Image");
    if (!image) co_return;
    Guard visible([image] { with(image, [](TextureWidget& widget) { widget.setAlpha(1); }); });
    image->setAlpha(0);
    while (picture && !warmUp(*picture)) co_await nextFrame();
    if (!picture) co_return;
    setTexture(image, picture);
    constexpr float appearing = 0.15f; // seconds
    for (float passed = 0; passed < appearing; passed += realFrameTime()) {
        with(image, [&](TextureWidget& widget) { widget.setAlpha(passed / appearing); });
        co_await nextFrame();
    }
}

// Shows the last frame of the game on the loading screen. The frame's alpha is set to 1, or the next scene would shine
// through.
void PageDoorScript::ShowLastPicture() {
    auto* image = childWith<TextureWidget>(object(), "Image");
    if (!image || Graphics::mode() == Graphics::Mode::None) return;
    Image frame = Graphics::picture();
    for (size_t i = 3; i < frame.pixels.size(); i += 4) frame.pixels[i] = 255;
    lastPicture = std::make_unique<Texture>("last picture", std::move(frame));
    lastPicture->setSampling({.mipmaps = false});
    image->texture = *lastPicture;
}

// If this loading screen was made by Hold(), shows the tip and the progress only after a second of loading.
void PageDoorScript::ShowNotes() {
    constexpr double patience = 1; // seconds
    if (isHeld) setShown(object().find("Notes"), realTime() - heldSince > patience && !closeMode);
}

// Makes the picture cover a screen of any shape. The picture is 5 % larger than the screen, since some pictures have
// rough edges.
void PageDoorScript::CoverScreen() {
    auto* image = childWith<TextureWidget>(object(), "Image");
    if (!image || !image->texture) return;
    if (lastPicture) { // the picture is the last frame, so it has the shape of the screen
        const Vector2 screen = UIRoot::sizeFor(object());
        image->width = static_cast<int>(std::ceil(screen.x));
        image->height = static_cast<int>(std::ceil(screen.y));
        return;
    }
    const Vector2 screen = UIRoot::sizeFor(object());
    const float shape = static_cast<float>(image->texture->width()) / static_cast<float>(image->texture->height());
    image->width = static_cast<int>(std::ceil(std::max(screen.x, screen.y * shape) * 1.05f));
    image->height = static_cast<int>(std::ceil(static_cast<float>(image->width) / shape));
}

// ---- The transition ----

PageDoorScript* PageDoorScript::Close() {
    Object* door = UtilFunctions::GetPageDoor();
    if (door) door->show();
    return door ? door->below<PageDoorScript>() : nullptr;
}

PageDoorScript* PageDoorScript::Held() {
    const Object* door = findObject("Loading_PageDoor");
    PageDoorScript* script = door ? door->below<PageDoorScript>() : nullptr;
    return script && script->isHeld && !script->closeMode ? script : nullptr;
}

PageDoorScript* PageDoorScript::Hold() {
    if (PageDoorScript* held = Held()) return held;
    PageDoorScript* door = Close();
    if (!door || door->isGone()) return nullptr; // another loading screen is in use
    door->isHeld = true;
    door->heldSince = realTime();
    door->ShowLastPicture();
    setShown(door->object().find("Band"), true);
    door->goalTime = gameTime();
    NewProgressValue = 0;
    if (auto* bar = childWith<Widget>(door->object(), "Progress")) door->ProgressInitialWidth = bar->width;
    door->CoverScreen();
    door->ShowNotes();
    door->SetMeshAlpha(1);
    UtilFunctions::KeepInSession(door->object().root());
    return door;
}

bool PageDoorScript::LeaveForLobby(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    PageDoorScript* door = Close();
    if (!door) return false;
    door->MoveToWorldMap();
    door->Initialize(world, act, stage, difficulty);
    return true;
}

void PageDoorScript::MoveToWorldMap() {
    log::info("[PageDoor] MoveToWorldMap");
    MoveToStage("000_WorldMap/WorldMap");
    clearBattleReport();
}

void PageDoorScript::MoveToStage(std::string stageName) {
    if (isGone()) return;
    isLeaving = true;
    start(MovingStage(std::move(stageName)));
}

bool PageDoorScript::IsClosed() const {
    if (ClipPlayer* player = object().below<ClipPlayer>()) return !closeMode && !player->isPlaying();
    return goalTime != 0 && gameTime() >= goalTime;
}

Task<> PageDoorScript::MovingStage(std::string stageName) {
    UtilFunctions::KeepInSession(object().root());
    // Usually the next scene loads while the loading screen still fades in. But if LoadScene would remove scenery that
    // the player still sees, loading waits until the loading screen covers the game.
    if (AssetBundleManager::Instance().HoldsPlace()) co_await until([this] { return IsClosed(); });
    std::shared_ptr<SceneLoad> load;
    try {
        load = co_await AssetBundleManager::Instance().LoadScene(stageName);
    } catch (const Error& error) {
        log::error("The scene {0} cannot be loaded: {1}", stageName, error.what());
    }
    if (!load) { // without a next scene, the loading screen would never disappear
        DestroySelf();
        loadScene(1);
        co_return;
    }
    co_await warmUpAll(); // otherwise the first frame of the new scene would upload everything to the GPU
    co_await until([this] { return IsClosed(); });
    load->allow();
}

void PageDoorScript::OnLoaded() {
    log::info("[OnSceneLoaded] {0}, Single", currentScene());
    if (lower(currentScene()).find("trans_map") != std::string::npos) return; // this scene only leads on to another one
    start(Opening());
}

Task<> PageDoorScript::Opening() {
    // The bar stops short of its end while the scene is unfinished: a full bar that doesn't move looks like a fault.
    constexpr float loaded = 0.7f, almost = 0.98f;
    NewProgressValue = std::max(NewProgressValue, loaded);
    double latest = realTime() + 3;
    while (isSceneUnfinished() || (isSceneBusy() && realTime() < latest)) {
        if (isSceneUnfinished()) latest = realTime() + 3;
        NewProgressValue += std::max(0.0f, almost - NewProgressValue) * std::min(1.0f, realFrameTime());
        co_await nextFrame();
    }
    NewProgressValue = 1;
    closeMode = true;
    if (auto* cover = object().component<FullScreen>()) cover->remove();
    if (ClipPlayer* player = object().below<ClipPlayer>()) {
        auto run = player->play("UI_PageDoor_Open");
        callLater("DestroySelf", run ? run->clip->length : 0);
    } else goalTime = gameTime() + (isHeld ? fading : opening);
}

// ---- What is seen ----

void PageDoorScript::SetMeshAlpha(float alpha) {
    if (Panel* panel = object().below<Panel>()) panel->setAlpha(alpha);
}

void PageDoorScript::SetProgress(float p) {
    const float target = clamp01(p);
    lastProgress += std::min(frameTime() / 0.2f, clamp01(target - lastProgress)); // 0.2 seconds from empty to full
    if (auto* bar = childWith<Widget>(object(), "Progress")) {
        bar->width = roundToInt(static_cast<float>(ProgressInitialWidth) * lastProgress);
        bar->setEnabled(bar->width > 0); // with a width of 0, the bar would be as wide as its picture
    }
    if (Label* label = childWith<Label>(object(), "ProgressLabel"))
        label->text = format("{0} %", roundToInt(lastProgress * 100));
    NewProgressValue = target;
}

void PageDoorScript::onFrame() {
    // The loading screen would cover a message box, so it hides until the player has answered.
    const bool isAsked = MessageBox::waitCount > 0;
    const bool isOpen = closeMode && !object().below<ClipPlayer>() && gameTime() >= goalTime;
    if (Camera* camera = object().below<Camera>(Hidden::Include)) camera->object().show(!isAsked && !isOpen);
    CoverScreen();
    ShowNotes();
    if (!isHeld && !isAsked) readFor += realFrameTime();
    SetProgress(NewProgressValue);
    if (object().below<ClipPlayer>()) return;
    // The covered scene is not drawn, except while the loading screen is hidden for a message box.
    if (!closeMode && IsClosed()) object().need<FullScreen>().setEnabled(!isAsked);
    const float left = clamp01((goalTime - gameTime()) * (isHeld ? 1 / fading : 2));
    SetMeshAlpha(closeMode ? left : 1 - left);
    // After fading out, the loading screen exists until its picture is downloaded, so that the next loading screen can
    // show this picture.
    if (isOpen && (!picture.isRunning() || realTime() >= pictureUntil)) DestroySelf();
}

REGISTER(PageDoorScript, Component) {
    FIELDS(TableCSV);
    OPERATIONS(DestroySelf);
}

} // namespace game

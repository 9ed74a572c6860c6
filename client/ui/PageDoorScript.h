#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/Hook.h"
#include "client/assets/AssetBundleManager.h"
#include "client/data/Enumerations.h"
#include "engine/core/Task.h"
#include "engine/store/TextAsset.h"

namespace engine {
class Panel;
class Texture;
} // namespace engine

namespace game {

// The loading screen between two scenes. It fades in over the old scene, shows a picture and a tip while the new scene
// loads, and fades out. Function names compare it to a door: "closing" means fading in, and "opening" means fading out.
//
// Call Close, then both Initialize and MoveToStage on the result. On the way to a stage, call Initialize first, so that
// the picture shows this stage. On the way to the lobby, call MoveToStage first. If the template has a ClipPlayer, its
// clips "UI_PageDoor_Close" and "UI_PageDoor_Open" replace the fades.
class PageDoorScript : public Component {
public:
    static inline float& NewProgressValue = AssetBundleManager::sceneProgress;
    static inline Hook<bool()> isSceneUnfinished; // while true, the loading screen stays visible
    static inline Hook<bool()> isSceneBusy; // while true, the loading screen stays visible for up to three seconds
    static inline Hook<void()> clearBattleReport; // called on the way to the lobby to forget the last battle

    static PageDoorScript* Close(); // creates a loading screen, which fades in; null if the template is missing
    // Covers the game at once with a copy of its last frame, until the next scene is ready. The story uses this, so
    // that its scenes and battles follow each other without a break. Returns the loading screen, or null if one made by
    // Close is in use. A later Close replaces the loading screen made by Hold.
    static PageDoorScript* Hold();
    static PageDoorScript* Held(); // the loading screen made by Hold, until it fades out; else null
    // Shows a loading screen and loads the lobby. Returns false if the template of the loading screen is missing.
    static bool LeaveForLobby(WORLD_TYPE world = WORLD_TYPE::DUNGEON, int act = 0, int stage = 0,
                              DUNGEON_DIFFICULTY difficulty = DUNGEON_DIFFICULTY::EASY);

    Ref<TextAsset> TableCSV; // pictures and tips of each stage

    void Initialize(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult);
    void MoveToWorldMap();
    void MoveToStage(std::string stageName); // loads a scene, for example "001_Forest/Forest"
    bool IsClosed() const; // whether the loading screen covers the whole game
    void DestroySelf();

    PageDoorScript();
    ~PageDoorScript() override;
    void onCreated() override;
    void onEnabled() override;
    void onDisabled() override;
    void onFrame() override;

private:
    struct LoadingInfo {
        std::vector<std::string> Images;
        std::vector<std::string> Tips;
    };
    const LoadingInfo* Find(const std::string& world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                            std::string& key) const;
    Task<> MovingStage(std::string stageName);
    Task<> LoadImageProcess(std::string infoKey, std::string path);
    // Shows an image file. Returns false if the file is damaged, or if the template has no widget "Image".
    Task<bool> SetImage(std::string bytes);
    Task<> ShowPicture(Ref<Texture> picture);
    void ShowLastPicture();
    void ShowNotes();
    void CoverScreen();
    void SetProgress(float p);
    void SetMeshAlpha(float alpha);
    void OnLoaded();
    Task<> Opening();

    OrderedMap<std::string, LoadingInfo> LoadingInfos;
    bool closeMode = false; // the new scene is ready, so the loading screen fades out
    double goalTime = 0; // game time at which the current fade ends
    float lastProgress = 0;
    int ProgressInitialWidth = 0;
    bool isLeaving = false;
    std::unique_ptr<Texture> lastPicture; // last frame of the old scene; null unless Hold made this loading screen
    bool isHeld = false;
    double heldSince = 0; // real time at which Hold made this loading screen
    Running<> picture;
    double pictureUntil = 0; // the loading screen waits for its picture until this real time at most
    int listener = 0;
};

} // namespace game

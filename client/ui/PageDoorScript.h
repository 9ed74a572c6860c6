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

// The loading screen between two scenes. It closes over the old scene, shows a picture and a tip while the new one
// loads, and opens again. Close one, then call MoveToWorldMap or MoveToStage, and Initialize. Initialize chooses
// pictures of the world map if it is called last, and those of the stage if it is called first.
//
// Without a ClipPlayer in its template the door fades. With one it closes by the clip "UI_PageDoor_Close", which the
// template plays by itself, and opens by "UI_PageDoor_Open".
class PageDoorScript : public Component {
public:
    static inline float& NewProgressValue = AssetBundleManager::sceneProgress;
    static inline Hook<bool()> isSceneUnfinished; // the door stays closed for it
    static inline Hook<bool()> isSceneBusy; // and for this, three seconds at most
    static inline Hook<void()> clearBattleReport; // the player leaves the battle that the report shows

    static PageDoorScript* Close(); // a new door; null if its template is missing
    // A door that is closed at once and shows what the player sees just now. For ways within a story, which go on where he
    // is: the picture stays until the next scene can be seen. Any other door takes the place of this one.
    static PageDoorScript* Hold();
    static PageDoorScript* Held(); // the door of Hold, until it opens; null if there is none
    // Closes one and leads to the lobby. Returns false if there is none.
    static bool LeaveForLobby(WORLD_TYPE world = WORLD_TYPE::DUNGEON, int act = 0, int stage = 0,
                              DUNGEON_DIFFICULTY difficulty = DUNGEON_DIFFICULTY::EASY);

    Ref<TextAsset> TableCSV; // pictures and tips of each stage

    void Initialize(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult);
    void MoveToWorldMap();
    void MoveToStage(std::string stageName); // "Theme/Scene"
    bool IsClosed() const; // it covers the screen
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
    Task<bool> SetImage(std::string bytes); // of a file; false if it is damaged or has no place here
    Task<> ShowPicture(Ref<Texture> picture);
    void ShowLastPicture();
    void ShowNotes();
    void CoverScreen();
    void SetProgress(float p);
    void SetMeshAlpha(float alpha);
    void OnLoaded();
    Task<> Opening();

    OrderedMap<std::string, LoadingInfo> LoadingInfos;
    bool closeMode = false; // the new scene is loaded and the door opens
    double goalTime = 0; // end of the current fade
    float lastProgress = 0;
    int ProgressInitialWidth = 0;
    bool ToWorld = false;
    std::unique_ptr<Texture> lastPicture; // of the scene that is left; only behind a held door
    bool isHeld = false;
    double heldSince = 0; // real time
    Running<> picture;
    double pictureUntil = 0; // real time until which the door waits for its picture
    int listener = 0;
};

} // namespace game

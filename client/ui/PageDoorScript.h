#pragma once

#include <string>
#include <vector>

#include "client/assets/AssetBundleManager.h"
#include "client/data/Enumerations.h"
#include "engine/core/Task.h"
#include "engine/store/TextAsset.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

// The screen between two scenes: it closes over the old one, shows a picture and a tip while the new one loads, and
// opens. Get one from UtilFunctions::GetPageDoor. MoveToWorldMap before Initialize shows the pictures of the world,
// after it those of the stage.
class PageDoorScript : public Component {
public:
    static inline float& NewProgressValue = AssetBundleManager::sceneProgress;

    Ref<TextAsset> TableCSV; // pictures and tips of each stage

    void Initialize(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult);
    void MoveToWorldMap();
    void MoveToStage(std::string stageName); // "Theme/Scene"
    bool IsClosed() const;

    void onEnabled() override;
    void onDisabled() override;
    void onFrame() override;

private:
    struct LoadingInfo {
        std::vector<std::string> Images;
        std::vector<std::string> Tips;
    };
    const LoadingInfo* find(const std::string& world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                            std::string& key);
    Task<> MovingStage(std::string stageName);
    Task<> LoadImageProcess(std::string infoKey, std::string path);
    bool SetImage(const std::string& bytes);
    void SetProgress(float p);
    void OnLoaded();

    OrderedMap<std::string, LoadingInfo> LoadingInfos;
    bool closeMode = false; // the new scene is there: it opens
    float goalTime = 0;     // end of the fade that runs
    float lastProgress = 0;
    int ProgressInitialWidth = 0;
    bool ToWorld = false;
    Running<> picture;
    float pictureUntil = 0; // real time: it waits no longer for a picture
    int listener = 0;
};

} // namespace game

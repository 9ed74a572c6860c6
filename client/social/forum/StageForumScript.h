#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "client/social/forum/ForumBoard.h"

namespace engine {
class Label;
class Texture;
class TextureWidget;
} // namespace engine

namespace game {

// The board on which players write about a stage.
class StageForumScript : public ForumBoard {
public:
    struct StageImage {
        WORLD_TYPE World{};
        int Act = 0;
        int Stage = 0; // 0: any stage of the act
        DUNGEON_DIFFICULTY Difficulty{};
        Ref<Texture> Image;
    };

    // Set by the template; each may be missing.
    Ref<Label> ChapterName, stageName, stageNum;
    Ref<TextureWidget> stageImage;
    std::vector<StageImage> StageImages;
    Ref<Object> prevButton, nextButton;

    void Initialize(int stage);
    void OnPrevButton() { Step(-1); }
    void OnNextButton() { Step(1); }
    void OnClose();

    int64_t contentId() const { return dungeon_id + 1'000'000; } // smaller IDs belong to boards about heroes
    int dungeon_id = 0;

protected:
    int64_t ContentId() const override { return contentId(); }

private:
    void Step(int by);
    bool IsOpen(int by) const;
};

} // namespace game

#pragma once

#include "client/story/scenario/ScenarioActor.h"
#include "client/story/scenario/ScenarioClipBase.h"
#include "engine/core/Object.h"
#include "engine/draw/Texture.h"

namespace engine {
class Label;
}

namespace game {

// A line of a character or the narrator: typed into the speech box, or faded in as a subtitle.
class ScenarioSpeech final : public ScenarioClipBase {
public:
    Task<> LoadAsset() override;
    Task<> ScenarioProcess() override;

    Ref<Texture> Face; // null for the narrator

private:
    Task<> PlayNarraitionSubtitle();
    void PlaceBox();
    Ref<Object> ShowEmoticon();
    static std::string NameOfFace(const ScenarioPortrait& portrait, FACE_MOOD mood);
    ScenarioActor* BeginActing(); // lets the speaker talk; null if he is not in the scene
    Label& ShowLabel();
    void OpenBox();
    Task<> CloseBox();
    Task<> Type(Ref<Label> label); // a touch completes the line early
    // Whether the touch that has completed the line also closes it, because only a few letters were missing.
    bool isRead = false;
    Task<> HoldUntilTouched();
    // Whether the same character says the other line. The speech box then stays open between both lines.
    bool HasSameSpeaker(const Shared<ScenarioClipBase>& other) const;
    bool IsNarration() const { return clip->MainValue == SCENE_FUNC::Narraition; }
    bool IsSubtitle() const; // a narration without the speech box
    bool WaitsForTouch() const { return !IsNarration() && clip->Time == 0; }
};

} // namespace game

#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class ProgressBar;
class Tween;
} // namespace engine

namespace game {

struct QuestInformation;

// Shows one quest of an act's mission in detail: its texts and its progress.
class ChapterMissionDetailInfo : public Component {
public:
    // Set by the template; all are optional.
    Ref<Label> title, content, summary, progressLabel;
    Ref<ProgressBar> progress;
    Ref<Tween> opencloseTween;

    void Initialize(const Shared<QuestInformation>& info);
    void OnClose();
    void InvokeClose();

private:
    bool bClosing = false;
};

} // namespace game

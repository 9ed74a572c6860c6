// Plays the rows of a scene that show text: captions, and titles at a chapter's beginning and end.
#include "client/presentation/UtilScene.h"
#include "client/story/scenario/ScenarioClipBase.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "client/story/scenario/ScenarioStageCaption.h"
#include "engine/core/Time.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {
namespace {

// Hands the row's time to the caption and ends after one frame, so the scene goes on while the
// caption is shown. Without a captionScript the row only takes that frame.
class ScenarioStageCaptionClip final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        if (const Ref<ScenarioStageCaption> caption = player->captionScript) {
            caption->TimeLength = clip->Time;
            caption->object().show();
            caption->Play(clip->SubValue03);
        }
        co_await nextFrame();
    }
};

// Shared course of both title rows; the subclasses differ only in the panel they return. What
// belongs to the chapter's end alone is chosen by MainValue.
class ScenarioChapterPanel : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        const Ref<Object> panel = Panel();
        // The texts are written before the panel is shown, so that those of an earlier chapter do
        // not appear.
        Write(panel, "Label_Act", clip->SubValue01);
        Write(panel, "Label_ChapterName", clip->SubValue02);
        if (clip->MainValue == SCENE_FUNC::ChapterFinish) Write(panel, "Label_ChapterFinished", clip->SubValue03);
        setShown(panel, true);
        if (clip->MainValue == SCENE_FUNC::ChapterFinish) player->ShowAllAboveTitle();
        // Hides the panel also after a skip, or it would cover the next scene.
        const Guard closed([panel] { setShown(panel, false); });
        // Waits for the row's time unless the player hurries the scene; the guard then hides the
        // panel.
        co_await UntilHurried(clip->Time);
    }

protected:
    virtual Ref<Object> Panel() const = 0;

private:
    // The row holds only the end of the text's key: "Act1" looks up "Text_Scenario_Act1". A panel
    // without a label of this name is left as it is.
    static void Write(const Ref<Object>& panel, const char* name, const std::string& key) {
        Label* label = nullptr;
        if (UtilFunctions::GetChildComponentByName(panel.get(), name, label))
            label->text = localized("Text_Scenario_" + key);
    }
};

class ScenarioChapterName final : public ScenarioChapterPanel {
    Ref<Object> Panel() const override { return player->ChapterName; }
};
class ScenarioChapterFinish final : public ScenarioChapterPanel {
    Ref<Object> Panel() const override { return player->ChapterFinish; }
};

using enum CScenarioClipData::SCENE_FUNC;
const ScenarioClipKind<ScenarioStageCaptionClip> caption(StageCaption);
const ScenarioClipKind<ScenarioChapterName> name(ChapterName);
const ScenarioClipKind<ScenarioChapterFinish> finish(ChapterFinish);

} // namespace
} // namespace game

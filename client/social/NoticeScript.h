#pragma once

#include <memory>
#include <optional>
#include <string>

#include "client/Game.h"
#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Texture;
class TextureWidget;
class Toggle;
class Tween;
} // namespace engine

namespace game {

struct NoticeInformation;

// An announcement: a picture or a text, with a button for its web page. The player can hide it until the next day.
class NoticeScript : public Component {
public:
    Ref<Object> noticeContainer; // hidden until the picture is loaded
    Ref<Label> titleLabel; // optional
    Ref<Label> TextContentLabel;
    Ref<Object> ImageURLContainer;
    Ref<TextureWidget> ImageURLTexture;
    Ref<Tween> opencloseTween; // optional
    bool bNoTween = false;
    Ref<Toggle> noticeToggle; // hides the notice until the next day
    Ref<Object> readMoreBtn;

    void Initialize(const Shared<NoticeInformation>& noticeInfo);
    void OnClose();
    void InvokeClose();
    void OnReadMore();
    void OnToggleNotToday(Toggle* toggle);

    // ---- What the player does not want to see again today ----

    struct NoticeReadInfo {
        int64_t notice_id = 0;
        DateTime noReadDay; // time at which the player has hidden the notice
    };
    struct NoticeReadInfos {
        OrderedMap<std::string, NoticeReadInfo> noticeInfos; // by the id of the notice
        std::string JSON_STRING() const;
    };
    static std::optional<NoticeReadInfos> LoadNotTodayData();
    static bool IsNotToday(int64_t notice);
    static void SaveNotToday(int64_t notice);
    static void RemoveNotToday(int64_t notice);

    Shared<NoticeInformation> currentNotice;

private:
    Task<> NoticePopup();
    void ShowPicture();
    std::shared_ptr<Texture> picture;
    Vector2 maxPictureSize; // (0, 0): not measured yet
};

} // namespace game

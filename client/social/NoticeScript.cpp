#include "client/social/NoticeScript.h"

#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/model/UserDataManager.h"
#include "client/records/SocialRecords.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/store/Json.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Tween.h"

namespace game {

void NoticeScript::Initialize(const Shared<NoticeInformation>& noticeInfo) {
    currentNotice = noticeInfo;
    if (noticeToggle) noticeToggle->setQuietly(false);
    start(NoticePopup());
}

Task<> NoticeScript::NoticePopup() {
    setShown(noticeContainer, false);
    setText(titleLabel, currentNotice->title);
    picture = nullptr;
    if (!currentNotice->ImageURL.empty())
        picture = co_await AssetBundleManager::Instance().GetImageFromURL(currentNotice->ImageURL);
    setShown(ImageURLContainer, picture != nullptr);
    setShown(TextContentLabel, !picture);
    if (picture) ShowPicture();
    else setText(TextContentLabel, currentNotice->msg);
    setShown(readMoreBtn, !currentNotice->LinkURL_ANDROID.empty());
    setShown(noticeContainer, true);
    if (!opencloseTween) co_return;
    if (bNoTween) opencloseTween->finish();
    else opencloseTween->PlayForward();
}

// Shows the picture in its proportions, made smaller if there is no room for it.
void NoticeScript::ShowPicture() {
    if (!ImageURLTexture) return;
    const auto width = static_cast<float>(picture->width()), height = static_cast<float>(picture->height());
    if (maxPictureSize == Vector2()) // measured only once: later, the widget has the size of the last picture
        maxPictureSize = {static_cast<float>(ImageURLTexture->width), static_cast<float>(ImageURLTexture->height)};
    const float scale = std::min({1.0f, maxPictureSize.x / width, maxPictureSize.y / height});
    ImageURLTexture->width = static_cast<int>(width * scale);
    ImageURLTexture->height = static_cast<int>(height * scale);
    ImageURLTexture->texture = picture.get();
}

void NoticeScript::OnClose() { InvokeClose(); }
void NoticeScript::InvokeClose() { object().hide(); }

void NoticeScript::OnReadMore() {
    if (!currentNotice->LinkURL_ANDROID.empty())
        UtilFunctions::OpenWebView(currentNotice->LinkURL_ANDROID, currentNotice->title);
}

void NoticeScript::OnToggleNotToday(Toggle* toggle) {
    if (!currentNotice) return;
    if (!toggle->isOn()) return RemoveNotToday(currentNotice->id);
    SaveNotToday(currentNotice->id);
    OnClose();
}

// ---- Not today ----

static constexpr const char* storedAs = "NoticeReadData";

std::string NoticeScript::NoticeReadInfos::JSON_STRING() const { return toJson(*this); }

std::optional<NoticeScript::NoticeReadInfos> NoticeScript::LoadNotTodayData() {
    const auto text = PlayerPrefsScript::GetString(storedAs);
    if (!text || text->empty()) return std::nullopt;
    NoticeReadInfos marks;
    if (tryFromJson(*text, marks)) return marks;
    log::error("The marks of notices are unreadable: {0}", *text);
    PlayerPrefsScript::SetString(storedAs, "");
    return std::nullopt;
}

static bool isOfToday(const NoticeScript::NoticeReadInfo& mark) {
    return mark.noReadDay.date() == UserDataManager::Today();
}

bool NoticeScript::IsNotToday(int64_t notice) {
    const auto marks = LoadNotTodayData();
    const auto* mark = marks ? marks->noticeInfos.find(std::to_string(notice)) : nullptr;
    return mark && isOfToday(*mark);
}

void NoticeScript::SaveNotToday(int64_t notice) {
    NoticeReadInfos today;
    if (const auto marks = LoadNotTodayData())
        for (auto& [id, mark] : marks->noticeInfos)
            if (isOfToday(mark)) today.noticeInfos.set(id, mark);
    today.noticeInfos.set(std::to_string(notice), {notice, UserDataManager::Now()});
    PlayerPrefsScript::SetString(storedAs, today.JSON_STRING());
}

void NoticeScript::RemoveNotToday(int64_t notice) {
    auto marks = LoadNotTodayData();
    if (marks && marks->noticeInfos.remove(std::to_string(notice)))
        PlayerPrefsScript::SetString(storedAs, marks->JSON_STRING());
}

REGISTER(NoticeScript, Component) {
    FIELDS(noticeContainer, titleLabel, TextContentLabel, ImageURLContainer, ImageURLTexture, opencloseTween, bNoTween,
           noticeToggle, readMoreBtn);
    OPERATIONS(Initialize, OnClose, InvokeClose, OnReadMore, OnToggleNotToday);
}
RECORD(NoticeScript::NoticeReadInfo) { FIELDS(notice_id, noReadDay); }
RECORD(NoticeScript::NoticeReadInfos) { FIELDS(noticeInfos); }

} // namespace game

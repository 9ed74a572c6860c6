#include "client/social/MailReaderScript.h"

#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/items/RewardSlot.h"
#include "client/model/Mails.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/SocialRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/SocialRecords.h"
#include "client/social/MailScript.h"
#include "client/social/MailSlot.h"
#include "client/ui/SlotCopies.h"
#include "engine/device/Platform.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Area.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

MailReaderScript::Layout::Layout(const Ref<ScrollView>& view, const Ref<Label>& text, const Ref<TextureWidget>& image)
    : view(view), text(text), image(image) {
    if (image) maxPictureWidth = static_cast<float>(image->width);
    if (text) textPosition = text->transform().localPosition();
}

void MailReaderScript::onCreated() {
    plain.emplace(textScrollView, textLabel, mailImage);
    withGifts.emplace(textScrollViewForReward, textLabelForReward, mailImageForReward);
}

void MailReaderScript::Initialize(const Shared<MailInformation>& mail) {
    object().show();
    EnableButtons(true);
    auto& player = user();
    if (!mail->isRead) player.start(player.social().ReadMail(mail->id));

    const bool hasRewards = hasGifts(*mail);
    setShown(DeleteButton, !hasRewards);
    setShown(RecieveButton, hasRewards);
    setShown(textScrollView, !hasRewards);
    setShown(textScrollViewForReward, hasRewards);
    setShown(RewardWidget, hasRewards);
    const Layout& layout = hasRewards ? *withGifts : *plain;
    const auto& [view, text, image, maxPictureWidth, textPosition] = layout;
    if (openCloseTween) openCloseTween->PlayForward();
    currentMailInfo = mail;

    setText(titleLabel, MailSlot::ConvertTitleToString(*mail));
    setText(senderLabel, MailSlot::SenderName(*mail));
    setTexture(senderFace, nullptr);
    UpdateRemainTime();
    const std::string message = Localization::has(mail->msg) ? localized(mail->msg) : linesWithoutCodes(mail->msg);
    setText(text, mail->msg.empty() && titleLabel ? titleLabel->text : message);
    const bool hasPicture = !mail->ImageURL.empty() && image;
    setShown(text, !hasPicture || (hasRewards && !mail->msg.empty()));
    if (text) text->transform().setLocalPosition(textPosition);
    setShown(image, hasPicture);
    setTexture(image, nullptr);
    if (hasPicture) start(LoadImageURL(layout, mail));
    if (view) view->ResetPosition();
    if (hasRewards) ShowRewards();
}

void MailReaderScript::ShowRewards() {
    auto rewards = *currentMailInfo->rewards; // a copy, since the order of the rewards in the mail must not change
    std::ranges::stable_sort(rewards, {}, [](auto& reward) {
        return reward->reward == REWARD_TYPE::USER_EXP ? 0 : reward->reward == REWARD_TYPE::GOLD ? 1 : 2;
    });
    fillGrid(RewardGrid, rewardBase, rewards, [](RewardSlot& slot, auto& reward) {
        slot.Initialize(reward->reward, reward->value0, reward->value1, true);
    });
}

// Loads and shows the picture of a mail. If the picture cannot be loaded, shows the text of the mail instead.
Task<> MailReaderScript::LoadImageURL(Layout layout, Shared<MailInformation> mail) {
    auto loaded = co_await AssetBundleManager::Instance().GetImageFromURL(mail->ImageURL);
    if (currentMailInfo != mail) co_return;
    if (!loaded) co_return setShown(layout.text, true);
    picture = std::move(loaded);
    TextureWidget& image = *layout.image;
    // If a text follows, the picture is smaller, so that the first words can be seen without scrolling.
    const bool hasWords = layout.text && layout.text->object().isShown();
    const float maxWidth = hasWords ? layout.maxPictureWidth * 0.7f : layout.maxPictureWidth;
    const float scale = std::min(1.0f, maxWidth / static_cast<float>(picture->width()));
    image.width = static_cast<int>(static_cast<float>(picture->width()) * scale);
    image.height = static_cast<int>(static_cast<float>(picture->height()) * scale);
    image.texture = picture.get();
    if (!hasWords) co_return;
    const float lowerEdge = image.transform().localPosition().y - static_cast<float>(image.height);
    layout.text->transform().setLocalPosition({layout.textPosition.x, lowerEdge - 12, 0});
}

void MailReaderScript::OnTouchImage() {
    if (currentMailInfo && !currentMailInfo->LinkURL_ANDROID.empty())
        Platform::openAddress(currentMailInfo->LinkURL_ANDROID);
}

void MailReaderScript::onFrame() {
    if (!currentMailInfo) return;
    UpdateRemainTime();
    if (senderFace && !senderFace->texture) senderFace->texture = MailSlot::SenderFace(*currentMailInfo);
}

void MailReaderScript::UpdateRemainTime() {
    if (!currentMailInfo->EXPIRED()) setText(remainTimeLabel, MailSlot::RemainTimeText(*currentMailInfo));
}

std::array<Vector2, 4> MailReaderScript::GetUICorners(const Object& of) {
    const Object* root = UtilFunctions::GetUIRoot();
    const Rect rect = widgetBounds(of, root ? *root : of);
    const float right = rect.x + rect.width, top = rect.y + rect.height;
    return {{{rect.x, rect.y}, {rect.x, top}, {right, top}, {right, rect.y}}};
}

// ---- Closing ----

void MailReaderScript::EnableButtons(bool on) {
    for (auto& button : {DeleteButton, RecieveButton, CloseButton}) setEnabled(button, on);
}

void MailReaderScript::PlayClose() {
    if (!currentMailInfo) return;
    currentMailInfo = nullptr;
    EnableButtons(false);
    if (mailScript) mailScript->ShowChosenMail();
    if (!openCloseTween) return InvokeClose();
    openCloseTween->PlayReverse();
    callLater("InvokeClose", openCloseTween->duration);
}
void MailReaderScript::InvokeClose() {
    if (!currentMailInfo) object().hide(); // the screen stays open if it shows another mail by now
}

void MailReaderScript::OnCloseButton() { PlayClose(); }
void MailReaderScript::OnDeleteButton() {
    if (mailScript && currentMailInfo) mailScript->OnDelete(currentMailInfo->id);
    PlayClose();
}
void MailReaderScript::OnRecieveButton() {
    const auto mail = currentMailInfo;
    PlayClose();
    if (mailScript && mail) mailScript->OnMailReceive(mail);
}

REGISTER(MailReaderScript, Component) {
    FIELDS(titleLabel, senderLabel, remainTimeLabel, senderFace, textScrollView, textLabel, mailImage);
    FIELDS(textScrollViewForReward, textLabelForReward, mailImageForReward, RewardWidget, RewardGrid, rewardBase,
           DeleteButton, RecieveButton, CloseButton, openCloseTween, mailScript);
    OPERATIONS(OnCloseButton, OnDeleteButton, OnRecieveButton, OnTouchImage, PlayClose, InvokeClose);
}

} // namespace game

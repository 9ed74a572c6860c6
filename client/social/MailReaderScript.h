#pragma once

#include <array>
#include <memory>
#include <optional>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Grid;
class Label;
class ScrollView;
class Texture;
class TextureWidget;
class Tween;
} // namespace engine

namespace game {

class MailScript;
class RewardSlot;
struct MailInformation;

// The mail that the player reads: its text or picture, and its rewards. Mails with rewards have a layout of their own.
class MailReaderScript : public Component {
public:
    Ref<Label> titleLabel;
    Ref<Label> senderLabel, remainTimeLabel; // optional
    Ref<TextureWidget> senderFace; // optional
    Ref<ScrollView> textScrollView, textScrollViewForReward;
    Ref<Label> textLabel, textLabelForReward;
    Ref<TextureWidget> mailImage, mailImageForReward;
    Ref<Object> RewardWidget;
    Ref<Grid> RewardGrid;
    Ref<RewardSlot> rewardBase;
    Ref<Button> DeleteButton, RecieveButton, CloseButton;
    Ref<Tween> openCloseTween; // optional
    Ref<MailScript> mailScript;

    void Initialize(const Shared<MailInformation>& mail);
    void OnCloseButton();
    void OnDeleteButton();
    void OnRecieveButton();
    void OnTouchImage(); // opens the web page of the mail
    void PlayClose();
    void InvokeClose();

    // Returns the corners of the rectangle around an object's visible widgets, in units of the UI root: lower left,
    // upper left, upper right, lower right.
    static std::array<Vector2, 4> GetUICorners(const Object& of);

    void onCreated() override;
    void onFrame() override;

    Shared<MailInformation> currentMailInfo; // null while no mail is open

private:
    void ShowRewards();
    void UpdateRemainTime();
    void EnableButtons(bool on);

    struct Layout {
        Layout(const Ref<ScrollView>& view, const Ref<Label>& text, const Ref<TextureWidget>& image);
        Ref<ScrollView> view;
        Ref<Label> text;
        Ref<TextureWidget> image;
        float maxPictureWidth = 0;
        Vector3 textPosition; // in a mail without a picture
    };
    std::optional<Layout> plain, withGifts;
    Task<> LoadImageURL(Layout layout, Shared<MailInformation> mail);

    std::shared_ptr<Texture> picture;
};

} // namespace game

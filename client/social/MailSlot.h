#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Texture;
class TextureWidget;
} // namespace engine

namespace game {

class RewardSlot;
struct MailInformation;

// A mail in the list of the mailbox. A button takes the rewards of the mail, or deletes a mail without rewards.
class MailSlot : public Component {
public:
    Ref<Label> title, senderLabel, remainTime;
    Ref<TextureWidget> leaderFace; // shows the leading hero of the sender
    Ref<RewardSlot> rewardSlot; // the reward, if there is only one
    Ref<Object> multiReward, noReward; // shown for mails with several rewards, and with none
    Ref<Object> receiveButton, deleteButton;
    Ref<Object> newMark, chosenMark; // newMark: the mail is unread; chosenMark: the mail is open

    void Initialize(const Shared<MailInformation>& mail);
    void UpdateSenderLeaderFace();
    void UpdateRemainTime(); // also sends "MailExpired" to the object's ancestors, once, when the mail has expired

    // If `text` is the key of a text, translates it. Otherwise removes colour and link codes.
    static std::string Localised(const std::string& text);
    static std::string ConvertTitleToString(MailInformation& mail);
    static std::string SenderName(const MailInformation& mail);
    static std::string RemainTimeText(const MailInformation& mail);
    static Ref<Texture> SenderFace(const MailInformation& mail); // null until it is loaded

    void onFrame() override;

    Shared<MailInformation> mailInfo;
    bool bExpired = false;
};

} // namespace game

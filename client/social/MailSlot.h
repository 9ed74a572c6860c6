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

// A mail in the list of the mailbox. Mails with rewards can be received there, others deleted.
class MailSlot : public Component {
public:
    Ref<Label> title, senderLabel, remainTime;
    Ref<TextureWidget> leaderFace; // of the sender
    Ref<RewardSlot> rewardSlot; // of a mail with one reward
    Ref<Object> multiReward, noReward; // shown for mails with several rewards, and with none
    Ref<Object> receiveButton, deleteButton;
    Ref<Object> newMark, chosenMark; // it is unread; it is open

    void Initialize(const Shared<MailInformation>& mail);
    void UpdateSenderLeaderFace();
    void UpdateRemainTime(); // sends "MailExpired" upwards, once, when the mail has expired

    static std::string Localised(const std::string& text); // by its key; other texts are shown as they stand
    static std::string ConvertTitleToString(MailInformation& mail);
    static std::string SenderName(const MailInformation& mail);
    static std::string RemainTimeText(const MailInformation& mail);
    static Ref<Texture> SenderFace(const MailInformation& mail); // null while it is not there

    void onFrame() override;

    Shared<MailInformation> mailInfo;
    bool bExpired = false;
};

} // namespace game

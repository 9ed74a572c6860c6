#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class ProgressBar;
class RowList;
class Texture;
class TextureWidget;
} // namespace engine

namespace game {

class CharacterInformationFriend;
struct GuildInfo;

// Shows a guild, for example as a search result. Each template has only some of the widgets.
class GuildInfoSlot : public Component {
public:
    Ref<Label> nameLabel, introduce, notice, joinFreeLabel, memberCount, requestDate, ownerName, levelLabel;
    Ref<Label> joinCaption; // caption of requestButton: "Join" if the guild accepts everybody, else "Ask"
    Ref<TextureWidget> face; // the portrait of the guild's master
    Ref<TextureWidget> emblem;
    Ref<Object> joinableInfoObj, requestButton; // shown unless the player has asked to join
    Ref<Object> awaitingInfoObj, requestCancelButton; // shown if the player has asked to join
    Ref<RowList> memberViewGrid; // each row is a GuildMemberSlot
    Ref<Label> prevCheckCount, todayCheckCount;
    Ref<Label> todayContributionTotalCount, weekContributionTotalCount, contributionRank;
    Ref<Object> guildLevelUpButtonOn, guildLevelUpButtonOff;
    Ref<Label> guildEXPLabel;
    Ref<ProgressBar> guildEXPSlider;
    Ref<Object> GuildRaidNewMark, GuildWarNewMark;

    void Initialize(const Shared<GuildInfo>& info, bool awaitingInfo);
    void Initialize_ManagementTab(int _member, int _max);
    void OnInfo();
    void OnRequest();

    void onStarted() override;
    void onFrame() override;

    static Ref<Texture> EmblemOf(int emblem); // null if no emblem has this ID

    Shared<GuildInfo> Data;

private:
    void ShowMaster();
    void ShowExperience();
    void ShowMarks();
};

// Returns a guild's notice or introduction as players see it. `text` is a localisation key, or what the master has
// written; colour and link codes are removed from his text.
std::string guildText(const std::string& text);
// Returns the path of the hero's face for LoadFaceIcons. Empty for null, and for a hero whom this version of the game
// doesn't know.
std::string faceOf(const Shared<CharacterInformationFriend>& hero);

} // namespace game

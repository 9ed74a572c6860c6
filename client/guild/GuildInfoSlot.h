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

// A guild: in lists, in the hall, with its contributions. Each template has only some of the widgets.
class GuildInfoSlot : public Component {
public:
    Ref<Label> nameLabel, introduce, notice, joinFreeLabel, memberCount, requestDate, ownerName, levelLabel;
    Ref<Label> joinCaption; // of requestButton: one joins at once, or asks
    Ref<TextureWidget> face, emblem; // of the master's leader hero, and of the guild
    Ref<Object> joinableInfoObj, requestButton;        // the player has not asked to join
    Ref<Object> awaitingInfoObj, requestCancelButton; // he has
    Ref<RowList> memberViewGrid; // of GuildMemberSlot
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

    static Ref<Texture> EmblemOf(int emblem); // null if there is none

    Shared<GuildInfo> Data;

private:
    void ShowMaster();
    void ShowExperience();
    void ShowMarks();
};

// A text of the master: a key, or what he has written.
std::string guildText(const std::string& text);
// The face of a member's leader; empty if this version of the game does not know the hero.
std::string faceOf(const Shared<CharacterInformationFriend>& hero);

} // namespace game

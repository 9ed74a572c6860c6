#include "client/social/chat/ChatScript.h"

#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/battle/Battle.h"
#include "client/heroes/HeroPopupInfo.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/ServerInfo.h"
#include "client/social/UserInfoSlot.h"
#include "client/social/chat/ChatLinks.h"
#include "client/social/chat/ChatManager.h"
#include "client/ui/InfoPopup.h"
#include "client/ui/MessageBox.h"
#include "client/ui/OptionScript.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Tween.h"

namespace game {

static constexpr float summarySeconds = 3;

void ChatScript::onStarted() {
    summaryChatActive = PlayerPrefsScript::GetInt("ChatToggleActive", 0) != 1;
    shownLines = ChatManager::Instance().LineCount();
}

// ---- The window ----

void ChatScript::Open(Object* button) {
    if (button && Tutorial::IsPlayingTutorial()) {
        UtilFunctions::CreateTooltipBox(button->transform().position(), localized("Text_CantChatting_Tutorial"), true,
                                        true);
        return;
    }
    if (chatContainer) {
        chatContainer->show();
        restartTweens(*chatContainer);
    }
    lastPanelCount = UILoadManager::Instance().Count();
    lastMenu = LobbyMenu::current;
    UpdateChatText();
    ShowChannel();
    ChatManager::Instance().OnOpenChat();
    IsOpened = true;
}

void ChatScript::OnClose() {
    IsOpened = false;
    InvokeCloseEnd();
}
void ChatScript::InvokeCloseEnd() {
    UILoadManager::Instance().Close(object());
    setShown(chatContainer, false);
}

void ChatScript::UpdateChatText() {
    const bool ofGuild = guildChatToggle && guildChatToggle->isOn();
    std::string text;
    for (auto& line : ChatManager::Instance().Lines(ofGuild)) text += (text.empty() ? "" : "\n") + line.Text();
    setText(chatObject, text);
    // Shows the newest line, at the lower edge. If the player has scrolled up to older lines, these stay in sight.
    ScrollView* view = chatObject ? chatObject->object().above<ScrollView>() : nullptr;
    if (view && view->position().y > -1) view->setPosition({});
}

void ChatScript::OnLocalize() { UpdateChatText(); }

void ChatScript::OnToggleChatType(Toggle* toggle) {
    if (!toggle->isOn()) return;
    const auto& self = user().userinfo;
    if (guildChatToggle == toggle && self && self->guildId == 0) {
        MessageBox::Tell("Text_NoGuildMember", {}, 160000);
        with(normalChatToggle, [](Toggle& all) { all.set(true); });
        return;
    }
    UpdateChatText();
}

void ChatScript::onFrame() {
    const ChatManager& chat = ChatManager::Instance();
    const bool isOpen = chatContainer && chatContainer->isActive();
    if (shownLines != chat.LineCount()) {
        shownLines = chat.LineCount();
        if (isOpen) UpdateChatText();
        else lastSummaryChat = realTime();
    }
    ShowSummary();
    if (!isOpen) return;
    ShowChannel();
    const auto& self = user().userinfo;
    if (self && self->guildId == 0 && guildChatToggle && guildChatToggle->isOn() && normalChatToggle)
        normalChatToggle->set(true);
    const int panels = UILoadManager::Instance().Count();
    const ECurrentMenu menu = LobbyMenu::current;
    const bool hasLeftTown = menu != lastMenu && menu != ECurrentMenu::Town;
    // Closes the chat window when another panel or menu opens, which the window would cover.
    if (Tutorial::IsPlayingTutorial() || panels > lastPanelCount || hasLeftTown) return OnClose();
    lastPanelCount = panels;
    lastMenu = menu;
}

// Without a chat server there are no channels to show; a line in the chat says that it is not connected.
void ChatScript::ShowChannel() {
    const ChatManager& chat = ChatManager::Instance();
    const std::string channel = chat.Channel();
    setShown(channelLabel, chat.IsAvailable());
    setShown(channelInput, chat.IsAvailable());
    setText(channelLabel,
            channel.empty() ? localized("Text_Chat_Connecting") : localized("Text_Chat_Channel", channel));
}

void ChatScript::ShowSummary() {
    const auto& lines = ChatManager::Instance().Lines(false);
    const bool isNew = realTime() - lastSummaryChat < summarySeconds;
    const bool isShown = summaryChatActive && !IsOpened && isNew && !lines.empty();
    setShown(OffButton, isShown && !Tutorial::IsInTutorials());
    setShown(summaryChatContainer, isShown);
    setText(summaryChatLabel, isShown ? lines.back().Text() : "");
}

void ChatScript::SummaryChatOff() { start(ProcessChatOff()); }
Task<> ChatScript::ProcessChatOff() {
    if (!co_await MessageBox::Confirm("Text_Chat_SummaryOnOff", "Text_OK", "Text_Cancel")) co_return;
    PlayerPrefsScript::SetInt("ChatToggleActive", 1);
    summaryChatActive = false;
}

// ---- Links ----

void ChatScript::OnTextClick() {
    if (!chatObject || !chatContainer || !chatContainer->isActive()) return;
    const std::string link = chatObject->linkAt(Touches::worldPoint(Input::pointer(), chatObject->object()));
    if (link.starts_with("Item_")) {
        const auto item = ChatLinks::ParseItemInfo(link);
        Object* popup = item ? InfoPopup::Open(itemPopup) : nullptr;
        if (popup) popup->send("Initialize", item);
    } else if (link.starts_with("Hero_")) {
        const auto shown = ChatLinks::ParseHeroInfo(link);
        Object* popup = shown ? InfoPopup::Open(heroPopup) : nullptr;
        if (!popup) return;
        auto hero = make<CharacterInformation>();
        hero->vnum = shown->vnum;
        hero->star_rate = shown->stars;
        hero->level = shown->level;
        hero->cnum = shown->cnum;
        popup->send("Initialize", HeroPopupInfo{.hero = hero});
    } else if (link.starts_with("User_")) {
        const auto user = ChatLinks::ParseUserInfo(link);
        if (!user || !userPopup) return;
        userPopup->object().show();
        userPopup->Initialize(user->name, user->leaderVnum, user->leaderCnum, user->level, user->pzguid,
                              user->guildName);
    }
}

// ---- Writing ----

bool ChatScript::RunCommand(const std::string& text) {
    if (text.starts_with("/dump_uiprefab")) UtilFunctions::GetPrefabLoadManager()->DumpLoadedPrefabs();
    if (text.starts_with("/dump_uiab")) UtilFunctions::GetPrefabLoadManager()->DumpAssetBundles();
    if (!text.starts_with("/cheat")) return false;
    if (!ServerInfo::Current().DevMode) return true;
    const auto words = split(text, ' ');
    if (words.size() > 1 && lower(words[1]) == "showdamage") Battle::bShowDPS = true;
    else if (words.size() > 5) start(CheatProcess(words));
    return true;
}

void ChatScript::SendChat() {
    if (!inputObject || inputObject->text().empty()) return;
    const std::string typed = inputObject->text();
    std::string text = typed;
    if (RunCommand(text)) return;
    using enum ChatManager::MessageInfo::Type;
    auto type = guildChatToggle && guildChatToggle->isOn() ? GuildChat : ChannelChat;
    std::string target;
    const size_t name = text.find_first_not_of(' ', 1), blank = text.find(' ', name);
    if (text[0] == '/' && blank != std::string::npos) { // for example "/Ann Hello!"
        type = PrivateChat;
        target = text.substr(name, blank - name);
        text = text.substr(blank);
    }
    inputObject->set("");
    ChatManager::Instance().SendChat(text, type, target, [field = inputObject, typed] {
        if (field && field->text().empty()) field->set(typed); // the line was lost: the player can send it again
    });
    inputObject->Write(); // the field stays active for the next line
}

void ChatScript::ChangeChannel() {
    if (!channelInput || channelInput->text().empty()) return;
    ChatManager::Instance().MoveChannel(channelInput->text());
    channelInput->set("");
}

// Sends a cheat to the server, which accepts it only from developers, then loads everything that it may have changed.
Task<> ChatScript::CheatProcess(std::vector<std::string> words) {
    auto& player = user();
    words.resize(7);
    {
        BusySign busy;
        co_await player.account().TestSetup(words[1], words[2], words[3], words[4], words[5]);
        co_await player.account().UpdateInfo();
        co_await player.heroes().GetCharacterInfo();
        co_await player.items().GetItems();
        co_await player.items().GetGrinderInformation();
        co_await player.items().GetRunes();
        co_await player.items().GetUserGemInformation();
        co_await player.shop().GetUserSummonResourceInformation();
        co_await player.world().GetWorldInfo(WORLD_TYPE::DUNGEON);
    }
    co_await MessageBox::Tell("Cheatting! Go to lobby or retry login!!!", {}, 160000);
}

void ChatScript::OpenAny(Object* button) {
    for (Object* object : activeObjects())
        if (ChatScript* window = object->component<ChatScript>(); window && window->chatContainer)
            return window->Open(button);
}

static const bool followsOptions = OptionScript::showChatSummary.always([](bool on) {
    for (Object* object : activeObjects())
        if (ChatScript* window = object->component<ChatScript>()) window->summaryChatActive = on;
});

REGISTER(ChatScript, Component) {
    FIELDS(chatContainer, channelLabel, inputObject, channelInput, chatObject, summaryChatContainer, summaryChatLabel,
           normalChatToggle, guildChatToggle, itemPopup, heroPopup, userPopup, OffButton);
    OPERATIONS(StartUp, Open, OnClose, InvokeCloseEnd, OnToggleChatType, OnTextClick, SummaryChatOff, SendChat,
               ChangeChannel, OnLocalize);
}

} // namespace game

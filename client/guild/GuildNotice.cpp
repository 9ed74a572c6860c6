// What the master writes about the guild: the notice for members, and the introduction for others.
#include "client/guild/GuildInfoSlot.h"
#include "client/guild/GuildScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"

namespace game {

// Opens a form to edit the present text. Keeps the colour and link codes, since the edited text replaces the old one.
static void openForm(const Ref<Object>& form, const std::string& text) {
    if (!form) return;
    form->show();
    if (TextInput* field = form->below<TextInput>()) field->set(Localization::has(text) ? localized(text) : text);
}
void GuildScript::OnGuildNoticePopup() {
    if (IsMaster()) openForm(noticeForm, MY_GUILD_INFO()->notice);
}
void GuildScript::OnGuildIntroducePopup() {
    if (IsMaster()) openForm(introduceForm, MY_GUILD_INFO()->introduce);
}

void GuildScript::OnGuildNoticeChanged(TextInput* text) {
    setShown(noticeForm, false);
    start(UpdateGuildInfoProcess(text->text(), {}));
}
void GuildScript::OnGuildIntroduceChanged(TextInput* text) {
    setShown(introduceForm, false);
    start(UpdateGuildInfoProcess({}, text->text()));
}
void GuildScript::OnCloseGuildTextForm() {
    setShown(noticeForm, false);
    setShown(introduceForm, false);
}

Task<> GuildScript::UpdateGuildInfoProcess(std::string notice, std::string introduce) {
    if (co_await GuildInspectionProcess()) co_return;
    {
        const BusySign busy;
        co_await user().guild().UpdateGuildInfo(notice, introduce);
    }
    ShowHall();
}

} // namespace game

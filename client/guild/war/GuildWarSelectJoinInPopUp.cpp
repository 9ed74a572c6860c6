/*
 * Loads the stored choice, sets the matching toggle and sends the player's choice back.
 * bJoinInOnInit links these steps: OnSelect does nothing while it is empty, and a change is
 * measured against it.
 */
#include "client/guild/war/GuildWarSelectJoinInPopUp.h"

#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Toggle.h"

namespace game {

void GuildWarSelectJoinInPopUp::Initialize() {
    object().show();
    start(Initializing());
}

Task<> GuildWarSelectJoinInPopUp::Initializing() {
    // Forgets the answer of the last opening. Otherwise a failed request would look answered, and
    // OnSelect would work while the new answer is loading.
    bJoinInOnInit.reset();
    const BusySign busy;
    // Uses the callback, which is called only if the server has answered. The returned value is false for "no", but
    // also if the request has failed.
    co_await user().guild().GetGuildWarJoinIn(tiedToTask([this](bool joins) { bJoinInOnInit = joins; }));
    if (!bJoinInOnInit) co_return OnClose();
    if (const Ref<Toggle>& choice = *bJoinInOnInit ? JoinIn : DoNotJoinIn) choice->set(true);
}

void GuildWarSelectJoinInPopUp::OnSelect() {
    if (bJoinInOnInit && JoinIn && !isSending) start(SetGuildWarJoinIn());
}

Task<> GuildWarSelectJoinInPopUp::SetGuildWarJoinIn() {
    // Covers the wait for the confirmation, too, so that a second OnSelect can't start another
    // request.
    const During sending(isSending);
    const bool joins = JoinIn->isOn();
    // Only a changed choice needs a confirmation. If the player refuses, the pop-up stays open and
    // nothing is sent.
    if (joins != *bJoinInOnInit && !co_await MessageBox::Confirm(joins ? "Text_GuildWar_JoinInGuildWarConfirm"
                                                                       : "Text_GuildWar_DoNotJoinInGuildWarConfirm"))
        co_return;
    {
        const BusySign busy;
        co_await user().guild().SetGuildWarJoinIn(joins);
    }
    OnClose();
}

void GuildWarSelectJoinInPopUp::OnClose() { object().hide(); }

REGISTER(GuildWarSelectJoinInPopUp, Component) {
    FIELDS(JoinIn, DoNotJoinIn);
    OPERATIONS(OnSelect, OnClose);
}

} // namespace game

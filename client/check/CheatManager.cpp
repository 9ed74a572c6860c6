/*
 * Runs the cheat panel: a kind is picked in TypeSlot, the fields in Values take their meaning from
 * it, and OnCheat sends both to the server. Initialize closes the panel at once outside developer
 * mode; otherwise it offers the kinds by their enum names. Type_Submit keeps the kind for
 * CheatProcess, which closes the panel after the request.
 */
#include "client/check/CheatManager.h"

#include <array>

#include "client/lobby/MiddleMenuScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/platform/Console.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/Screens.h"
#include "engine/widgets/TextInput.h"

namespace game {

void CheatManager::Initialize() {
    if (!ServerInfo::Current().DevMode) return Onclose();
    std::vector<std::string> kinds;
    for (auto& member : enumTable<CHEAT_TYPE>().members()) kinds.push_back(member.name);
    TypeSlot->AddList(kinds);
    Type_Submit("");
}

void CheatManager::Type_Submit(const std::string& text) {
    // Text that is no exact name of a kind, such as the "" from Initialize, gives 0, which is
    // NONE; OnCheat then sends nothing.
    cheatType = static_cast<CHEAT_TYPE>(enumTable<CHEAT_TYPE>().exact(text).value_or(0));
    for (auto& value : Values) value->Initialize(cheatType);
}

void CheatManager::OnCheat() { start(CheatProcess()); }

Task<> CheatManager::CheatProcess() {
    std::array<std::string, 4> cheatKey;
    // Values without a field stay empty strings, since the request takes four texts.
    for (size_t i = 0; i < std::min(cheatKey.size(), Values.size()); i++) cheatKey[i] = Values[i]->input->text();
    if (cheatType != CHEAT_TYPE::NONE)
        co_await user().account().TestSetup(enumText(cheatType), cheatKey[0], cheatKey[1], cheatKey[2], cheatKey[3],
                                            {});
    Onclose();
}

void CheatManager::OnArenaTwo() {
    Onclose();
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    auto* menu = lobby ? lobby->object().below<MiddleMenuScript>(Hidden::Include) : nullptr;
    if (menu) menu->OnArenaTwoButton();
}

void CheatManager::Onclose() { CloseScreen(object()); }

static const ConsoleCommand openCheats("Cheats", [] { OpenPopup("CheatManager"); });

REGISTER(CheatManager, Component) {
    FIELDS(TypeSlot, Values);
    OPERATIONS(Initialize, Type_Submit, OnCheat, OnArenaTwo, Onclose);
}

} // namespace game

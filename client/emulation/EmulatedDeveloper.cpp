#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::TestSetup(std::string cheat, std::string value0, std::string value1,
                                            std::string value2, std::string value3,
                                            Callback<bool> responseSuccess) {
    return NotEmulated("TestSetup");
}

Task<> UserDataManagerStandalone::TestGetHero(int vnum, Callback<bool> responseSuccess) {
    return NotEmulated("TestGetHero");
}

Task<> UserDataManagerStandalone::GetTableDatas(
    Callback<Shared<OrderedMap<std::string, std::string>>> response) {
    return NotEmulated("GetTableDatas");
}

Task<> UserDataManagerStandalone::Cheat(std::string cheat, std::vector<std::string> arguments) {
    return NotEmulated("Cheat");
}

Task<> UserDataManagerStandalone::GetTutorialValues() {
    return NotEmulated("GetTutorialValues");
}

Task<> UserDataManagerStandalone::SetTutorialValue(TUTORIAL_TYPE type, int value) {
    return NotEmulated("SetTutorialValue");
}

} // namespace game

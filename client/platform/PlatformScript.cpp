#include "client/platform/PlatformScript.h"

#include "client/model/PlayerPrefsScript.h"

namespace game {

std::string PlatformScript::PushToken() {
    return {};
}
std::string PlatformScript::GetInstallReferrer() {
    return PlayerPrefsScript::GetString("referrer").value_or(std::string());
}

} // namespace game

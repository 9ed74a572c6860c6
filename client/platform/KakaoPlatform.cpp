#include "client/platform/KakaoPlatform.h"

namespace game {

// There is no session of that platform on this machine.
Task<> KakaoPlatform::LogoutProcess() { co_await nextFrame(); }

} // namespace game

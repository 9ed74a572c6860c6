#include "client/platform/KakaoPlatform.h"

namespace game {

Task<> KakaoPlatform::LogoutProcess() { co_await nextFrame(); }

} // namespace game

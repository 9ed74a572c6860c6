// The copy of the mail box on this device.
#include "client/net/UserDataManagerNetwork.h"
#include "engine/store/Files.h"

namespace game {

void UserDataManagerNetwork::DeleteMailBoxLocal() {
    Files::remove(Files::dataFolder() + "/mail.json");
}

} // namespace game

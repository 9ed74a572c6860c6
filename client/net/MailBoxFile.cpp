// The copy of the mail box in a file on the device.
#include "client/net/UserDataManagerNetwork.h"
#include "client/platform/PlatformScript.h"
#include "client/records/SocialRecords.h"
#include "engine/base/Log.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"

namespace game {

using Mails = std::vector<Shared<MailInformation>>;

static std::string path() { return PlatformScript::GetPersistentDataPath() + "/mail.json"; }

void UserDataManagerNetwork::SaveMailBoxToLocal() const {
    Mails mails;
    for (auto& [id, mail] : *mailInfos) mails.push_back(mail);
    Files::write(path(), toJson(mails));
}

void UserDataManagerNetwork::DeleteMailBoxLocal() { Files::remove(path()); }

// A missing or damaged file counts as an empty mail box.
void UserDataManagerNetwork::LoadMailBoxFromLocal() {
    mailInfos->clear();
    Mails mails;
    if (!Files::exists(path()) || !tryFromJson(Files::read(path()), mails)) return;
    std::string ids;
    for (auto& mail : mails) {
        if (!mail || mail->EXPIRED()) continue;
        mailInfos->set(mail->id, mail);
        ids += (ids.empty() ? "" : ",") + std::to_string(mail->id);
    }
    log::info("Mail Cached : {0}", ids);
}

} // namespace game

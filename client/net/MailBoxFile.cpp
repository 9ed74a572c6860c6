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

// A full or damaged disk only causes a warning, since the server has the mails, too.
template <class F>
static void tryWithFile(F work) {
    try {
        work();
    } catch (const FileError& error) {
        log::warning("{0}", error.what());
    }
}

void UserDataManagerNetwork::SaveMailBoxToLocal() const {
    Mails mails;
    for (auto& [id, mail] : *mailInfos) mails.push_back(mail);
    tryWithFile([&] { Files::write(path(), toJson(mails)); });
}

void UserDataManagerNetwork::DeleteMailBoxLocal() {
    tryWithFile([] { Files::remove(path()); });
}

// A missing or damaged file counts as an empty mail box.
void UserDataManagerNetwork::LoadMailBoxFromLocal() {
    mailInfos->clear();
    Mails mails;
    std::string text;
    tryWithFile([&] { text = Files::exists(path()) ? Files::read(path()) : ""; });
    if (!tryFromJson(text, mails)) return;
    std::string ids;
    for (auto& mail : mails) {
        if (!mail || mail->EXPIRED()) continue;
        mailInfos->set(mail->id, mail);
        ids += (ids.empty() ? "" : ",") + std::to_string(mail->id);
    }
    log::info("Mail Cached : {0}", ids);
}

} // namespace game

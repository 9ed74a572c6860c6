#include "client/model/OpenedNews.h"

#include "client/model/PlayerSession.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

static const SessionState forgets(OpenedNews::arePostponed);

static std::vector<std::string> waiting() {
    const std::string keys = PlayerPrefsScript::GetString(StoredKeys::OpenedNews).value_or("");
    return keys.empty() ? std::vector<std::string>() : split(keys, ' ');
}

void OpenedNews::add(const std::vector<std::string>& keys) {
    auto all = waiting();
    all.insert(all.end(), keys.begin(), keys.end());
    if (!keys.empty()) PlayerPrefsScript::SetString(StoredKeys::OpenedNews, joined(all, " "));
}

std::string OpenedNews::take() {
    auto texts = waiting();
    if (!texts.empty()) PlayerPrefsScript::DeleteKey(StoredKeys::OpenedNews);
    for (auto& text : texts) text = localized(text);
    return joined(texts, "\n\n");
}

} // namespace game

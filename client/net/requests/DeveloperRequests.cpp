// Cheats and table downloads for developers.
#include "client/net/Ask.h"
#include "client/net/requests/NetworkAccountRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/settings/Keys.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace game {
namespace {

struct TestGetHeroResult : DefaultResult {
    Shared<CharacterInformation> newCharacter;
};
struct TableDataResult : DefaultResult {
    OrderedMap<std::string, std::string> data; // CSV texts by table name, in Base64
};

} // namespace

Request<bool> NetworkAccountRequests::TestSetup(std::string cheat, std::string value0, std::string value1,
                                                std::string value2, std::string value3,
                                                Callback<bool> responseSuccess) {
    if (Keys::Get().developer.empty()) co_return responseSuccess(false);
    NetworkForm form("test/testCheat");
    form.AddField("testId", Keys::Get().developer);
    form.AddField("cheat", cheat);
    for (auto& value : {value0, value1, value2, value3}) form.AddField("cheat_args[]", value);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) Refused(*answer);
    responseSuccess(answer->r);
}

Request<bool> NetworkAccountRequests::TestGetHero(int vnum, Callback<bool> responseSuccess) {
    NetworkForm form("testGetHeroOne");
    form.AddField("vnum", vnum);
    auto answer = co_await Ask<TestGetHeroResult>(form);
    if (!answer->r) Refused(*answer);
    auto hero = answer->r ? answer->newCharacter : nullptr;
    if (hero) charInfo->set(hero->id, hero);
    responseSuccess(hero != nullptr);
}

Request<Shared<OrderedMap<std::string, std::string>>> NetworkAccountRequests::GetTableDatas(
    Callback<Shared<OrderedMap<std::string, std::string>>> response) {
    auto tables = make<OrderedMap<std::string, std::string>>();
    if (Keys::Get().developerTables.empty()) co_return response(tables);
    auto res = co_await ServerRequest(NetworkForm(), Keys::Get().developerTables); // this server needs no request name
    auto answer = GetResultData<TableDataResult>(*res);
    if (!answer) co_return co_await NetworkFail();
    if (!answer->r) {
        Refused(*answer);
        co_return response(tables);
    }
    for (auto& [name, text] : answer->data) {
        try {
            tables->set(name, fromBase64(text));
        } catch (const Error& error) {
            log::error("[GetTableDatas] {0}: {1}", name, error.what());
        }
    }
    csv_tables = tables;
    response(tables);
}

Request<> NetworkAccountRequests::Cheat(std::string cheat, std::vector<std::string> arguments) { co_await nextFrame(); }
Request<> NetworkAccountRequests::GetTutorialValues() { throw NotImplementedError("GetTutorialValues"); }
Request<> NetworkAccountRequests::SetTutorialValue(TUTORIAL_TYPE type, int value) {
    throw NotImplementedError("SetTutorialValue");
}

RECORD_FROM(TestGetHeroResult, DefaultResult) { FIELDS(newCharacter); }
RECORD_FROM(TableDataResult, DefaultResult) { FIELDS(data); }

} // namespace game

#pragma once

#include <string>
#include <string_view>

#include "client/net/NetworkForm.h"
#include "engine/core/Task.h"
#include "engine/store/Json.h"

namespace game {

// The state of one request and its answer.
class NetworkResponse {
public:
    bool isDone = false;    // the last attempt has brought an answer
    std::string jsonString; // the decoded answer
    int reqKey = 0;         // number of the request, by which the server recognises a form that is sent again
    int retryCount = 0;
    bool knowsPlayer = true; // false: the answer has no account data, for example after a version check

    bool isSuccess() const { return isDone; }

    // Reads jsonString into a new record. Throws an Error if the text does not fit the record; returns null for the
    // text "null".
    template <class T>
    Shared<T> ResultToObject() const {
        Shared<T> record;
        engine::detail::readJson(jsonString, typeOf<Shared<T>>(), &record, Habits());
        return record;
    }
    // PHP scripts write the answers: a null member counts as left out, and [] can stand for an empty map or record.
    static engine::detail::JsonHabits Habits() { return {.skipsNulls = true, .emptyLists = true}; }
};

class NetworkUtilFunctions {
public:
    static constexpr int Retry_MaxCount = 2; // attempts before the player is asked whether to retry
    static constexpr int Retry_ConnectTimeOut = 5;
    static constexpr int Retry_TimeOut = 15;

    // The keys that scramble forms and answers. DefaultCryptKey is fixed, and part of the packaged settings. CryptKey
    // is the session key, which arrives with answers, or DefaultCryptKey as long as there is none.
    static const std::string& DefaultCryptKey();
    static const std::string& CryptKey();
    static void SetCryptKey(std::string key); // empty: back to the fixed key

    static std::string EncodeString(std::string_view v, std::string_view key = {}); // empty key: the session key
    // Throws a FormatError if v was encoded with another key.
    static std::string DecodeString(std::string_view v, std::string_view key = {});

    // Sends the form again and again until a readable answer arrives or the player quits. With ignoreHandling, it gives
    // up after Retry_MaxCount attempts. If the server no longer knows the session, a box tells the player, the title is
    // loaded, and this task is stopped together with all tasks that wait for it.
    static Task<> ServerRequest(Shared<NetworkForm> networkForm, Shared<NetworkResponse> res, std::string targetURL,
                                RequestOptions options = {});
    // Asks the player in a box whether to retry, and waits until he agrees. If he quits the game, the task never ends.
    static Task<> AskWhetherToRetry(std::string text = "Error_NetworkFail");
};

} // namespace game

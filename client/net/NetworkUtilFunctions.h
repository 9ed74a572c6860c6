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
    std::string jsonString; // the answer, unscrambled
    int reqKey = 0;         // number of the request: the server recognises a form that is sent again
    int retryCount = 0;
    bool knowsPlayer = true; // false: the answer has no account data, for example that to a version check

    bool isSuccess() const { return isDone; }

    // Reads jsonString into a new record. Throws an Error if the text does not fit the record; returns null for the
    // text "null".
    template <class T>
    Shared<T> ResultToObject() const {
        Shared<T> record;
        engine::detail::readJson(jsonString, typeOf<Shared<T>>(), &record, Habits());
        return record;
    }
    // Answers are written in PHP: members that are null count as left out, and an empty map or record can come as [].
    static engine::detail::JsonHabits Habits() { return {.skipsNulls = true, .emptyLists = true}; }
};

class NetworkUtilFunctions {
public:
    static constexpr int Retry_MaxCount = 2; // attempts before the player is asked whether to retry
    static constexpr int Retry_ConnectTimeOut = 5;
    static constexpr int Retry_TimeOut = 15;

    // Secrets shared with the server. The fixed key is in the packaged settings, the session key arrives with answers.
    static const std::string& DefaultCryptKey();
    static const std::string& CryptKey();
    static void SetCryptKey(std::string key); // empty: back to the fixed key

    static std::string EncodeString(std::string_view v, std::string_view key = {}); // empty key: the session key
    static std::string DecodeString(std::string_view v,
                                    std::string_view key = {}); // throws FormatError if v was encoded with another key

    // Sends the form again and again until a readable answer arrives or the player quits. Reports (ignoreHandling) are
    // given up after Retry_MaxCount attempts. If the server no longer knows the session, a box tells the player, the
    // title is loaded, and this task is stopped together with all tasks that wait for it.
    static Task<> ServerRequest(Shared<NetworkForm> networkForm, Shared<NetworkResponse> res, std::string targetURL,
                                bool ignoreHandling, bool ignoreDecoding);
    // Returns if the player wants to retry, or if a scene load destroys the box. If he quits, it never returns.
    static Task<> AskWhetherToRetry(std::string text = "Error_NetworkFail");
};

} // namespace game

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
    bool isDone = false;    // the last send succeeded
    std::string jsonString; // the answer, unscrambled
    int reqKey = 0;         // lets the server recognise a resend
    int retryCount = 0;
    bool knowsPlayer = true; // false: the answer says nothing about the account, such as that to a version check

    bool isSuccess() const { return isDone; }

    // Reads jsonString into a new record. Throws an Error if the text does not fit; returns null for "null".
    template <class T>
    Shared<T> ResultToObject() const {
        Shared<T> record;
        engine::detail::readJson(jsonString, typeOf<Shared<T>>(), &record, Habits());
        return record;
    }
    // Answers are written in PHP: what is null counts as left out.
    static engine::detail::JsonHabits Habits() { return {.skipsNulls = true, .emptyLists = true}; }
};

class NetworkUtilFunctions {
public:
    static constexpr int Retry_MaxCount = 2; // sends before the player is asked whether to retry
    static constexpr int Retry_ConnectTimeOut = 5;
    static constexpr int Retry_TimeOut = 15;

    // Secrets shared with the server. The fixed key is in the packaged settings, the session key arrives with answers.
    static const std::string& DefaultCryptKey();
    static const std::string& CryptKey();
    static void SetCryptKey(std::string key); // empty: the fixed key

    static std::string EncodeString(std::string_view v, std::string_view key = {}); // empty key: the session key
    static std::string DecodeString(std::string_view v,
                                    std::string_view key = {}); // throws FormatError if v was encoded with another key

    // Sends the form until a readable answer arrives or the player quits. If the server no longer knows the session, a
    // box tells the player, the title is loaded, and this task is stopped together with all tasks that wait for it.
    static Task<> ServerRequest(Shared<NetworkForm> networkForm, Shared<NetworkResponse> res, std::string targetURL,
                                bool ignoreHandling, bool ignoreDecoding);
    // Returns unless he quits; a scene load counts as a retry.
    static Task<> AskWhetherToRetry(std::string text = "Error_NetworkFail");
};

} // namespace game

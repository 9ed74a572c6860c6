#pragma once

#include <string>
#include <string_view>

#include "client/net/NetworkForm.h"
#include "engine/core/Task.h"

namespace game {

// One request's way to the server and back.
class NetworkResponse {
public:
    bool isDone = false;    // the last send ended well
    std::string jsonString; // the answer, unscrambled
    int reqKey = 0;         // the number by which the server knows a resend
    int retryCount = 0;
};

class NetworkUtilFunctions {
public:
    static constexpr int Retry_MaxCount = 2; // sends before the player is asked
    static constexpr int Retry_ConnectTimeOut = 5;
    static constexpr int Retry_TimeOut = 15;

    // Secrets shared with the server. The fixed one is in the packaged settings; the session's comes with
    // answers.
    static const std::string& DefaultCryptKey();
    static const std::string& CryptKey();
    static void SetCryptKey(std::string key); // empty: back to the fixed one

    static std::string EncodeString(std::string_view v, std::string_view key = {}); // no key: the session's
    static std::string DecodeString(std::string_view v,
                                    std::string_view key = {}); // FormatError when it was another key

    // Sends until the answer can be read or the player gives up. When the server has forgotten the session, the player is
    // told and gets back to the title; this task and all that wait for it are stopped.
    static Task<> ServerRequest(Shared<NetworkForm> networkForm, Shared<NetworkResponse> res, std::string targetURL,
                                bool ignoreHandling, bool ignoreDecoding);
};

} // namespace game

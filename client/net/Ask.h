#pragma once

#include "client/net/NetworkUtilFunctions.h"
#include "client/net/UserDataManagerNetwork.h"
#include "engine/store/Json.h"

namespace game {

template <class Result>
Shared<Result> UserDataManagerNetwork::GetResultData(const NetworkResponse& res) {
    auto answer = make<Result>();
    if (!ReadAnswer(res, typeOf<Result>(), answer.get())) return nullptr;
    TakeEnvelope(*answer, res.knowsPlayer);
    return answer;
}

template <class Result, class... Members>
Task<Shared<Result>> UserDataManagerNetwork::Ask(NetworkForm form, Members... needed) {
    return AskOr<Result>({}, std::move(form), needed...);
}

template <class Result, class... Members>
Task<Shared<Result>> UserDataManagerNetwork::AskOr(Callback<> unreadable, NetworkForm form, Members... needed) {
    const std::string act = form.GetField("act");
    auto res = co_await ServerRequest(std::move(form));
    auto answer = GetResultData<Result>(*res);
    if (!answer) {
        unreadable();
        co_await NetworkFail();
    }
    const auto has = [&](auto member) {
        const bool isThere = static_cast<bool>((*answer).*member);
        if (!isThere) LogMissing(act, *registered<Result>, answer.get(), &((*answer).*member));
        return isThere;
    };
    if (answer->r && !(has(needed) && ...)) {
        answer->r = false;
        answer->e = "Error_BadAnswer";
    }
    co_return answer;
}

} // namespace game

// A call to the game server that a routine waits for.
//
//   AsyncServerRequest request([&](ServerApiCallbacks callbacks) { api->getUserInfoFromServer(callbacks); });
//   co_yield request;
//   if (!request.hasError()) read(request.response());
#pragma once

#include "core/ports/ServerApiCallbacks.h"

namespace game {

class AsyncServerRequest {
public:
    template<class Request> explicit AsyncServerRequest(Request&& request) {
        request(ServerApiCallbacks{
            [result = result_](const JSONNode& answer) { result->response = answer; },
            [result = result_](const ServerApiError& error) { result->error = readable(error); }});
    }

    bool keepWaiting() const { return hasError() && !result_->error; }
    bool hasError() const { return !result_->response; } // also as long as there is no answer
    JSONNode response() const { return result_->response.value_or(nullptr); }
    ServerApiError error() const { return result_->error.value_or(ServerApiError()); }

private:
    // The server may describe a failure by a document of its own.
    static ServerApiError readable(const ServerApiError& error);

    struct Result {
        std::optional<JSONNode> response;
        std::optional<ServerApiError> error;
    };
    std::shared_ptr<Result> result_ = std::make_shared<Result>();
};

}

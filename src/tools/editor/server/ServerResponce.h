// Hands an answer on: the text and no error, or no text and an error. Half an answer is none.
#pragma once

#include "net/NetworkRequest.h"
#include "tools/editor/server/IServerError.h"

namespace game::editor {

class ServerResponce {
public:
    using Callback = Action<std::string, std::shared_ptr<IServerError>>;

    explicit ServerResponce(Callback cb) : cb_(std::move(cb)) {}
    void operator()(const NetworkResponse& response) const {
        auto error = errorOf(response);
        cb_(error ? "" : response.answer, error);
    }

    static std::shared_ptr<IServerError> errorOf(const NetworkResponse& response); // null: it's a good one

private:
    Callback cb_;
};

}

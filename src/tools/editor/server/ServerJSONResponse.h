// The same as ServerResponce, with the answer as JSON.
#pragma once

#include "core/json/JSONNode.h"
#include "tools/editor/server/ServerResponce.h"

namespace game::editor {

class ServerJSONResponse {
public:
    using Callback = Action<JSONNode, std::shared_ptr<IServerError>>;

    explicit ServerJSONResponse(Callback cb) : cb_(std::move(cb)) {}
    void operator()(const NetworkResponse& response) const {
        auto error = ServerResponce::errorOf(response);
        // The text is parsed only once errorOf has found nothing wrong, so whoever gets an error
        // gets a default node with it.
        cb_(error ? JSONNode() : JSONNode::parse(response.answer), error);
    }

private:
    Callback cb_;
};

}

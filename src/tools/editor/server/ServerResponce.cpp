/*
 * Decides in one place whether an answer can be used; the text and the JSON callback both go by
 * it.
 */
#include "tools/editor/server/ServerResponce.h"

#include "core/json/JSON.h"

namespace game::editor {

std::shared_ptr<IServerError> ServerResponce::errorOf(const NetworkResponse& response) {
    if (!response.isSuccess())
        return std::make_shared<BaseServerError>(response.error.empty() ? "no answer" : response.error);
    // An empty answer is an error even when the request itself succeeded.
    if (response.answer.empty() || !JSON::isWhole(response.answer))
        return std::make_shared<BaseServerError>("half of the answer is missing");
    return nullptr;
}

}

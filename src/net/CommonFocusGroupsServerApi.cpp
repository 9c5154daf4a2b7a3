/*
 * Sends a change of group past the queue of sendAuthorizedRequest and sorts the answer into yes,
 * no and unknown.
 */
#include "net/CommonFocusGroupsServerApi.h"

namespace game {

void CommonFocusGroupsServerApi::changeFG(Action<std::optional<bool>> done, const std::string& newFGId,
                                          const std::string& oldFGId) {
    auto onAnswer = [done](const NetworkResponse& response) {
        int code = response.responseCode;
        // With 0, 401 or 500 and above nobody knows what became of the change; another failure,
        // such as 404, is a plain no.
        if (code == 0 || code == 401 || code >= 500) return done({});
        if (!response.isSuccess()) return done(false);
        processAnswer(response.answer, {[done] { done(true); },
                                        [done](const ServerApiError& error) {
                                            // These two came with a success code, so the server
                                            // may have agreed all the same.
                                            bool isCut = error == emptyAnswerServerApiError ||
                                                         error == badAnswerServerApiError;
                                            done(isCut ? std::nullopt : std::optional(false));
                                        }});
    };
    sendForm("/mobile/user/switch-focus-group",
             {{"_method", "POST"}, {"prevFocusGroup", oldFGId}, {"nextFocusGroup", newFGId}}, onAnswer);
}

}

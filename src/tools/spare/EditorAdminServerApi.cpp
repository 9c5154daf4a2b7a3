/*
 * Sends login and password as JSON and hands the server names from the answer to a callback. A
 * refused address, a failed request and a finished one all end in onServerListLoaded, so the
 * callback hears of each in the same way.
 */
#include "tools/spare/EditorAdminServerApi.h"

#include "core/json/JSONNode.h"
#include "core/steplets/StepletRunner.h"
#include "engine/libs/Web.h"
#include "tools/editor/server/BaseServerApi.h"

namespace game::editor {

void EditorAdminServerApi::getAllowedServerList(const std::string& login, const std::string& password,
                                                Callback callback) const {
    // Comes before the login is put into a request. The callback then runs before this method
    // returns.
    if (!BaseServerApi::isSafe(url_))
        return onServerListLoaded("", std::make_shared<BaseServerError>("no safe way to " + url_), callback);
    JSONClass json;
    json.add("login", login);
    json.add("password", password);
    std::string text = json.toString();
    WebRequest request = Web::put(url_, Bytes(text.begin(), text.end()), "application/json");
    StepletRunner::immortalInstance()->runSteplet(waitForAnswer(request, callback));
}

// Static, with its own request and callback, so it can outlast the object that started it.
Steplet EditorAdminServerApi::waitForAnswer(WebRequest request, Callback callback) {
    request.send();
    do co_yield nullptr;
    while (!request.done());
    std::shared_ptr<IServerError> error;
    if (request.isConnectionError() || request.isHttpError())
        error = std::make_shared<BaseServerError>(request.errorText());
    onServerListLoaded(request.text(), error, callback);
}

void EditorAdminServerApi::onServerListLoaded(const std::string& answer,
                                              const std::shared_ptr<IServerError>& error,
                                              const Callback& callback) {
    // After an error the node stays empty and the callback gets false; an empty array gives true
    // and no servers.
    JSONNode json = error ? JSONNode() : JSONNode::parse(answer);
    std::vector<std::string> servers;
    for (const JSONNode& name : json.childs()) servers.push_back(name.value());
    bool isList = json.isArray();
    callback(isList, isList ? servers : std::vector<std::string>());
}

}

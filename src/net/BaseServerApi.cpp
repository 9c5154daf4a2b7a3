/*
 * Sends requests to one server with the headers and token that belong to it, and turns what comes
 * back into either a parsed document or an error. Calls with ServerApiCallbacks go through
 * answering() and processAnswer(); those with a NetworkResponse action skip both and get the raw
 * response. The tokens are kept in one map for all endpoints, so a token set by one also serves
 * the others on the same host.
 */
#include "net/BaseServerApi.h"

#include "core/json/JSON.h"
#include "engine/base/PrivateTexts.h"
#include "engine/base/Workers.h"

namespace game {

const ServerApiError BaseServerApi::emptyAnswerServerApiError{"", "answer is null or empty string"},
    BaseServerApi::badAnswerServerApiError{"", "answer is not json"},
    BaseServerApi::networkErrorServerApiError{"", "network error"},
    BaseServerApi::notAuthServerApiError{"", "not auth"},
    BaseServerApi::iAmATeapotServerApiError{"", "I'm a teapot"};

namespace {

// Some codes get one of the fixed errors, so that callers can compare against them and needn't
// read the text. Any other failure keeps the server's own answer as its description, which
// AsyncServerRequest::readable can look into.
ServerApiError errorOf(const NetworkResponse& response) {
    if (response.responseCode == 418) return BaseServerApi::iAmATeapotServerApiError;
    if (response.responseCode == 401) return BaseServerApi::notAuthServerApiError;
    if (response.responseCode >= 500) return BaseServerApi::networkErrorServerApiError;
    return {response.error, response.answer};
}

}

NetworkRequest::Fields BaseServerApi::headersFor(const std::string& url) {
    // Web sockets use the token of the same host's HTTP address: "ws:" becomes "http:", and "wss:"
    // becomes "https:".
    std::string address = url.starts_with("ws") ? "http" + url.substr(2) : url;
    NetworkRequest::Fields headers{{"Accept", "application/json"}};
    for (auto& [host, token] : tokens_)
        if (address.starts_with(host + "/")) headers["Authorization"] = "Bearer " + token;
    return headers;
}

void BaseServerApi::sendNetworkRequest(const std::string& urlPath, RequestType requestType,
                                       const std::string& data, Action<NetworkResponse> done) const {
    // Indexed by the value of RequestType, so the order must be that of the enum.
    static constexpr std::array<const char*, 4> names{"GET", "POST", "PUT", "DELETE"};
    std::string name = names[int(requestType)];
    NetworkRequest::Fields fields{{"_method", Text::lower(name)}};
    // An empty text is left out of the form altogether, rather than sent as an empty field.
    if (!data.empty()) fields["data"] = data;
    std::string url = hostUrl_ + urlPath;
    NetworkRequest(headersFor(url), longestAnswer()).send(url, name, fields, std::move(done));
}

Action<NetworkResponse> BaseServerApi::answering(ServerApiCallbacks callbacks) {
    return [callbacks = std::move(callbacks)](const NetworkResponse& response) {
        if (response.isSuccess())
            processAnswer(response.answer, callbacks);
        else
            callbacks.fail(errorOf(response));
    };
}

void BaseServerApi::sendNetworkRequest(const std::string& urlPath, RequestType requestType,
                                       const std::string& data, ServerApiCallbacks callbacks) const {
    sendNetworkRequest(urlPath, requestType, data, answering(std::move(callbacks)));
}

void BaseServerApi::sendForm(const std::string& urlPath, const NetworkRequest::Fields& fields,
                             Action<NetworkResponse> done) const {
    std::string url = hostUrl_ + urlPath;
    NetworkRequest(headersFor(url), longestAnswer()).send(url, "POST", fields, std::move(done));
}

void BaseServerApi::setToken(const std::string& token) const {
    PrivateTexts::add(token);
    // A new token replaces the host's old one. The map is static, which is why a const method can
    // change it.
    tokens_[hostUrl_] = token;
}

// An empty answer fails at once, on the caller's thread; any other is parsed by a worker, so the
// callbacks run after this method has returned.
void BaseServerApi::processAnswer(const std::string& answer, ServerApiCallbacks callbacks) {
    if (answer.empty()) return callbacks.fail(emptyAnswerServerApiError);
    // The job holds its own copy of the answer, as the caller's text may be gone by the time it
    // runs. Null stands for a text that isn't whole JSON.
    Workers::run([answer] { return JSON::isWhole(answer) ? JSONNode::parse(answer) : nullptr; },
                 [callbacks = std::move(callbacks)](const JobResult<JSONNode>& parsed) {
                     if (parsed.error() || *parsed == nullptr) return callbacks.fail(badAnswerServerApiError);
                     const JSONNode& json = *parsed;
                     // A response can succeed as a request and still carry an "error" object,
                     // which then counts as a failure.
                     if (JSON::isNull(json, "error")) return callbacks.success(json);
                     JSONNode error = json["error"];
                     callbacks.fail({error["type"].value(), error["description"].value()});
                 });
}

}

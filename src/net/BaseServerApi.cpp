#include "net/BaseServerApi.h"

#include "core/json/JSON.h"
#include "engine/base/Workers.h"

namespace game {

const ServerApiError BaseServerApi::EmptyAnswerServerApiError{"", "answer is null or empty string"},
    BaseServerApi::BadAnswerServerApiError{"", "answer is not json"},
    BaseServerApi::NetworkErrorServerApiError{"", "network error"},
    BaseServerApi::NotAuthServerApiError{"", "not auth"},
    BaseServerApi::IAmATeapotServerApiError{"", "I'm a teapot"};

namespace {

ServerApiError errorOf(const NetworkResponse& response) {
    if (response.responseCode == 418) return BaseServerApi::IAmATeapotServerApiError;
    if (response.responseCode == 401) return BaseServerApi::NotAuthServerApiError;
    if (response.responseCode >= 500) return BaseServerApi::NetworkErrorServerApiError;
    return {response.error, response.answer};
}

}

void BaseServerApi::SendNetworkRequest(const std::string& urlPath, RequestType requestType,
                                       const std::string& data, Action<NetworkResponse> done) const {
    static constexpr std::array<const char*, 4> names{"GET", "POST", "PUT", "DELETE"};
    std::string name = names[int(requestType)];
    NetworkRequest::Fields headers{{"Accept", "application/json"}}, fields{{"_method", Text::lower(name)}};
    if (auto token = tokens_.find(hostUrl_); token != tokens_.end())
        headers["Authorization"] = "Bearer " + token->second;
    if (!data.empty()) fields["data"] = data;
    NetworkRequest(headers).send(hostUrl_ + urlPath, name, fields, std::move(done));
}

void BaseServerApi::SendNetworkRequest(const std::string& urlPath, RequestType requestType,
                                       const std::string& data, ServerApiCallbacks callbacks) const {
    SendNetworkRequest(
        urlPath, requestType, data,
        Action<NetworkResponse>([callbacks = std::move(callbacks)](const NetworkResponse& response) {
            if (response.IsSuccess())
                ProcessAnswer(response.answer, callbacks);
            else
                callbacks.fail(errorOf(response));
        }));
}

void BaseServerApi::ProcessAnswer(const std::string& answer, ServerApiCallbacks callbacks) {
    if (answer.empty()) return callbacks.fail(EmptyAnswerServerApiError);
    Workers::run([answer] { return JSONNode::Parse(answer); },
                 [callbacks = std::move(callbacks)](const JobResult<JSONNode>& parsed) {
                     if (parsed.error() || *parsed == nullptr) return callbacks.fail(BadAnswerServerApiError);
                     const JSONNode& json = *parsed;
                     if (JSON::IsNull(json, "error")) return callbacks.success(json);
                     JSONNode error = json["error"];
                     callbacks.fail({error["type"].Value(), error["description"].Value()});
                 });
}

}

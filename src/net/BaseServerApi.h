// An endpoint of the game server. What all of them share: the form of requests, answers and errors, and the token of the
// log-in, which goes to that server only.
#pragma once

#include "core/ports/IAuthorizedServerApi.h"
#include "net/NetworkRequest.h"

namespace game {

class BaseServerApi : public virtual IServerApi {
public:
    explicit BaseServerApi(std::string hostUrl) : hostUrl_(std::move(hostUrl)) {}

    static const ServerApiError emptyAnswerServerApiError, badAnswerServerApiError,
        networkErrorServerApiError, notAuthServerApiError, iAmATeapotServerApiError;

    // The headers that a request to this address carries: the token only goes to the server that gave it.
    static NetworkRequest::Fields headersFor(const std::string& url);

protected:
    // `data` is a JSON text as a rule; a GET sends none. The answer is the parsed document.
    void sendNetworkRequest(const std::string& urlPath, RequestType requestType, const std::string& data,
                            ServerApiCallbacks callbacks) const;
    // The same with the answer as it came.
    void sendNetworkRequest(const std::string& urlPath, RequestType requestType, const std::string& data,
                            Action<NetworkResponse> done) const;
    // With a form of its own.
    void sendForm(const std::string& urlPath, const NetworkRequest::Fields& fields,
                  Action<NetworkResponse> done) const;
    static void processAnswer(const std::string& answer, ServerApiCallbacks callbacks);

    void setToken(const std::string& token) const;
    virtual size_t longestAnswer() const { return 1 << 20; } // bytes

private:
    static Action<NetworkResponse> answering(ServerApiCallbacks callbacks);
    static inline std::map<std::string, std::string> tokens_; // by host

    const std::string hostUrl_;
};

}

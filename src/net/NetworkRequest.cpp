/*
 * Builds web requests from a method, an address, headers and fields, and follows each in a steplet
 * until it is over. send() keeps the whole call in transfer_, so that retry() can run it again;
 * sendForm() moves its body away and leaves transfer_ as it was. Both end in transfer(), which
 * logs the outcome and then tells the receiver. The steplets belong to the immortal runner and
 * hold their own request and receiver, so they don't need the NetworkRequest that began them.
 */
#include "net/NetworkRequest.h"

#include "core/log/DebugConsole.h"
#include "core/log/DebugModel.h"
#include "core/steplets/StepletRunner.h"
#include "core/util/StringTools.h"
#include "engine/base/Text.h"
#include "engine/libs/Web.h"

namespace game {

namespace {

constexpr const char* formType = "application/x-www-form-urlencoded";

std::string lengthOf(const std::string& text) { return Text::toText(text.size()) + " bytes"; }

// Without a password.
std::string shown(std::string url) {
    // "/login?password=abc&v=2" is logged as "/login?password=…&v=2". If the password comes last,
    // find() gives npos, and the minimum turns that into the end of the text.
    constexpr std::string_view secret = "password=";
    if (size_t start = url.find(secret); start != url.npos) {
        start += secret.size();
        url.replace(start, std::min(url.find('&', start), url.size()) - start, "…");
    }
    return url;
}

// What is sent and answered stays out of the log: it holds what the player has typed, and what logs in as him.
void logRequest(const std::string& url, const NetworkRequest::Fields& fields) {
    if (!DebugModel::enableVexelLogs) return;
    std::string line = "request url: " + shown(url);
    for (auto& [name, value] : fields) line += " [" + name + "] => " + lengthOf(value);
    DebugConsole::log(line);
}

void logResponse(const std::string& url, const NetworkResponse& response) {
    bool hasFailed = response.responseCode >= 400;
    if (hasFailed && !DebugModel::logNetworkErrors) return;
    DebugConsole::log(shown(url) + " answer: " + Text::toText(response.responseCode) + ", " +
                          lengthOf(response.answer),
                      hasFailed ? LogType::Warning : LogType::Log);
}

WebRequest makeRequest(const std::string& method, const std::string& url,
                       const NetworkRequest::Fields& headers, size_t mostBytes) {
    WebRequest request = Web::request(method, url);
    request.limit(mostBytes);
    for (auto& [name, value] : headers) request.header(name, value);
    return request;
}

Steplet transfer(WebRequest request, Action<NetworkResponse> done) {
    request.send();
    // Yields at least once, even if the request is over at once, so that the receiver isn't called
    // before the first wait.
    do co_yield nullptr;
    while (!request.done());
    // A connection error counts as code 0, whatever status() says, so a receiver can tell it from
    // a refusal by the server.
    NetworkResponse response{request.isConnectionError() ? 0 : request.status(), request.text(),
                             request.errorText()};
    logResponse(request.url(), response);
    done(response);
}

}

void NetworkRequest::send(const std::string& url, const std::string& requestType, const Fields& fields,
                          Action<NetworkResponse> done, bool dontUseLegacy) {
    // Everything is captured by value, as retry() may run long after the arguments of send() are
    // gone. Each run hands a copy of the receiver on and keeps its own for the next.
    transfer_ = [=, headers = headers_, mostBytes = mostBytes_, done = std::move(done)] {
        logRequest(url, fields);
        bool isGet = requestType == "GET";
        WebRequest request =
            makeRequest(dontUseLegacy || isGet ? requestType : "POST", url, headers, mostBytes);
        if (dontUseLegacy) {
            auto data = fields.find("data");
            // A field "data" that is absent or empty becomes an empty object, because an empty
            // text isn't valid JSON.
            request.body(data == fields.end() || data->second.empty() ? "{}" : data->second,
                         "application/json");
        } else if (!isGet) {
            request.body(StringTools::escapeAndSerialize(fields, false), formType);
        }
        StepletRunner::immortalInstance()->runSteplet(transfer(request, done));
    };
    transfer_();
}

void NetworkRequest::sendForm(const std::string& url, Bytes form, Action<NetworkResponse> done) {
    WebRequest request = makeRequest("POST", url, headers_, mostBytes_);
    request.body(std::move(form), formType);
    StepletRunner::immortalInstance()->runSteplet(transfer(request, std::move(done)));
}

}

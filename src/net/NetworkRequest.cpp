#include "net/NetworkRequest.h"

#include "core/log/DebugConsole.h"
#include "core/log/DebugModel.h"
#include "core/steplets/StepletRunner.h"
#include "core/util/StringTools.h"
#include "engine/base/Text.h"
#include "engine/libs/Web.h"

namespace game {

namespace {

void logRequest(const std::string& url, const NetworkRequest::Fields& fields) {
    if (!DebugModel::enableVexelLogs) return;
    std::string line = "request url: " + url;
    for (auto& [name, value] : fields) line += " [" + name + "] => " + NetworkRequest::forLog(value);
    DebugConsole::log(line);
}

void logResponse(const std::string& url, const NetworkResponse& response) {
    std::string line = url + " answer: " + Text::toText(response.responseCode) + " " +
                       NetworkRequest::forLog(response.answer);
    if (response.responseCode < 400)
        DebugConsole::log(line);
    else if (DebugModel::logNetworkErrors)
        Log::error(line);
}

Steplet transfer(WebRequest request, Action<NetworkResponse> done) {
    request.send();
    do co_yield nullptr;
    while (!request.done());
    NetworkResponse response{request.isConnectionError() ? 0 : request.status(), request.text(),
                             request.errorText()};
    logResponse(request.url(), response);
    done(response);
}

}

void NetworkRequest::send(const std::string& url, const std::string& requestType, const Fields& fields,
                          Action<NetworkResponse> done, bool dontUseLegacy) {
    transfer_ = [=, headers = headers_, mostBytes = mostBytes_, done = std::move(done)] {
        logRequest(url, fields);
        bool isGet = requestType == "GET";
        WebRequest request = Web::request(dontUseLegacy || isGet ? requestType : "POST", url);
        request.limit(mostBytes);
        for (auto& [name, value] : headers) request.header(name, value);
        if (dontUseLegacy) {
            auto data = fields.find("data");
            request.body(data == fields.end() || data->second.empty() ? "{}" : data->second,
                         "application/json");
        } else if (!isGet) {
            request.body(StringTools::escapeAndSerialize(fields, false), "application/x-www-form-urlencoded");
        }
        StepletRunner::immortalInstance()->runSteplet(transfer(request, done));
    };
    transfer_();
}

std::string NetworkRequest::forLog(const std::string& text) {
    constexpr size_t most = 2000;
    if (text.size() > most) return "so large";
    std::string line = text;
    constexpr std::string_view key = "\"token\"";
    for (size_t at = 0; (at = line.find(key, at)) != line.npos; at += key.size()) {
        size_t start = line.find_first_not_of(" :", at + key.size());
        if (start == line.npos) break;
        if (line[start] == '"') ++start;
        size_t end = line.find_first_of("\",} ", start);
        line.replace(start, end == line.npos ? end : end - start, "***");
    }
    return line;
}

}

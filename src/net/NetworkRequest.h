// One exchange with a server of the game.
//
//   NetworkRequest({{"Accept", "application/json"}}).send(url, "POST", {{"data", text}}, {this, &Sender::onResponse});
//
// A server that falls silent or never comes to an end is given up; a slow one isn't. Only a response 200 is a success.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/base/Bytes.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Steplet.h"

namespace game {

struct NetworkResponse {
    int responseCode = 0; // 0: no answer came
    std::string answer, error;
    bool isSuccess() const { return responseCode == 200; }
};

class NetworkRequest {
public:
    using Fields = OrderedMap<std::string, std::string>;

    static constexpr size_t longestAnswer = 32 << 20; // bytes

    explicit NetworkRequest(Fields headers = {}, size_t mostBytes = longestAnswer)
        : headers_(std::move(headers)), mostBytes_(mostBytes) {}

    // Sends the same again, to the same receiver.
    void retry() const { transfer_(); }

    // A GET has no body, everything else is sent as a POST with a form. `dontUseLegacy` sends the method as it is, with
    // the field "data" as a JSON body. Answers once, in a later frame.
    void send(const std::string& url, const std::string& requestType, const Fields& fields,
              Action<NetworkResponse> done, bool dontUseLegacy = false);
    // A POST with a form as StringTools::escapeAndSerialize() gives it: long ones are written beside the main thread, and handed
    // on, so that retry() has nothing to send again.
    void sendForm(const std::string& url, Bytes form, Action<NetworkResponse> done);

private:
    Fields headers_;
    size_t mostBytes_;  // of the answer
    Action<> transfer_; // the last one
};

}

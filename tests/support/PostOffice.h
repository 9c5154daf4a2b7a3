// The game server as far as friends and letters go, where a test writes the answers. It notes each call as docs/server.md has it:
// "GET /mobile/request", "DELETE /mobile/user-requests?id=12".
#pragma once

#include "core/json/JSONNode.h"
#include "net/CommonPlayerProgressProviderServerApi.h"
#include "net/CommonSocialRequestModelProviderServerApi.h"

namespace game {

// Answers the game's API classes in place of a server. A Counter passes each authorized request to
// take(), which notes it in `calls`, lets onCall look at it and then picks the text from
// `answers`. The static functions build the JSON for such texts: goods() goes into letter(), and
// that into letters(). Counters of both kinds may share one office, and then `calls` keeps the
// order across them.
class PostOffice {
public:
    std::vector<std::string> calls; // with what they sent behind a blank
    // The answer to a call, by the beginning of it; "" fails, none stays silent. The longest beginning counts.
    std::map<std::string, std::string> answers{{"GET /mobile/request", letters("", "")},
                                               {"GET /mobile/progress", "[]"},
                                               {"POST /mobile/user-requests", "[]"},
                                               {"DELETE /mobile/user-requests", "[]"}};

    // Runs after the call is noted and before its answer is looked up, so it can still change
    // `answers` for this very call.
    std::function<void(const std::string& call)> onCall;

    static constexpr const char* kinds = R"([{"type": "ask_life", "id": 1, "cooldown": 86400},
        {"type": "send_life", "id": 2, "cooldown": 86400}, {"type": "send_moves", "id": 3, "cooldown": 86400},
        {"type": "send_coins", "id": "4", "cooldown": 604800}, {"type": "ask_invite", "id": 5},
        {"type": "send_invite", "id": 6}, {"type": "thank_moves", "id": 9}, {"type": "thank_coins", "id": 10},
        {"type": "send_rum", "id": 12}])";
    static std::string letters(const std::string& incoming, const std::string& outgoing) {
        return R"({"requests": )" + std::string(kinds) + R"(, "incomingRequests": [)" + incoming +
               R"(], "outgoingRequests": [)" + outgoing + "]}";
    }
    // `kind` is an id from `kinds`, not the letter's own: letter(12, 2, "greta") is letter 12, of
    // the type send_life. Who passes several letters or goods puts the commas between them.
    static std::string letter(int id, int kind, const std::string& from, const std::string& goods = "") {
        return R"({"request_id": )" + std::to_string(kind) + R"(, "id": )" + std::to_string(id) +
               R"(, "to": "me", "user": {"uid": ")" + from + "\"}" +
               (goods.empty() ? "" : R"(, "modifications": [)" + goods + "]") + "}";
    }
    static std::string goods(const std::string& resource, int count) {
        return R"({"id": 1, "model_name": "resource", "model_id": ")" + resource +
               R"(", "field_name": "count", "field_delta": )" + std::to_string(count) + "}";
    }

    int count(const std::string& beginning) const {
        return int(std::ranges::count_if(calls, [&](auto& call) { return call.starts_with(beginning); }));
    }

    void take(const std::string& route, RequestType type, const ServerApiCallbacks& callbacks,
              const std::string& data) {
        // The names have to stand in the order of RequestType's values, for the cast below uses
        // the value as an index.
        static constexpr std::array names{"GET ", "POST ", "PUT ", "DELETE "};
        std::string call = names.at(size_t(type)) + route;
        calls.push_back(call + (data.empty() ? "" : " " + data));
        if (onCall) onCall(calls.back());
        const std::string* text = nullptr;
        // A map goes through its keys in order, and a beginning sorts before whatever extends it:
        // "GET /mobile/request" comes before "GET /mobile/request?id=1", so the last match is the
        // longest.
        for (auto& [beginning, answer] : answers)
            if (call.starts_with(beginning)) text = &answer; // the longest comes last
        if (!text) return;
        text->empty() ? callbacks.fail({"", "network error"}) : callbacks.success(JSONNode::parse(*text));
    }

    template<class Api> class Counter : public Api {
    public:
        explicit Counter(std::shared_ptr<PostOffice> office) : Api("", nullptr), office_(std::move(office)) {}
        // Only the sending is replaced; how a request is built and its answer read stays as Api
        // has it.
        void sendAuthorizedRequest(const std::string& route, RequestType type, ServerApiCallbacks callbacks,
                                   const std::string& data, double) override {
            office_->take(route, type, callbacks, data);
        }

    private:
        std::shared_ptr<PostOffice> office_;
    };
    using Letters = Counter<CommonSocialRequestModelProviderServerApi>;
    using Progress = Counter<CommonPlayerProgressProviderServerApi>;
};

}

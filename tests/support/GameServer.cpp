/*
 * Plays the server's side of log-in, syncing of changes and stored prefs, and spoils its answers
 * as the test wishes. answer() takes each request apart, sends log-ins to logIn() and the others
 * through the faults to process(), which hands changes to take() and questions about them to
 * give(). The changes stay in memory as texts in order of arrival. process() and the public
 * methods that touch them hold the mutex; take() and give() expect it to be held already, since it
 * can't be locked twice.
 */
#include "tests/support/GameServer.h"

#include "engine/base/Text.h"

namespace game {

using engine::WebServer;

namespace {

// "%5B" becomes "[", as 5B is 91. Two hex digits have to follow each "%", otherwise stoi may
// throw. A "+" stays as it is.
std::string unescape(const std::string& text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); i++)
        if (text[i] == '%') {
            plain += char(std::stoi(text.substr(i + 1, 2), nullptr, 16));
            i += 2;
        } else {
            plain += text[i];
        }
    return plain;
}

// "_method=put&data=%5B%5D"
std::string field(const std::string& form, const std::string& name) {
    // Split before unescaping, so that an escaped "&" within a value doesn't end it. A missing
    // field gives "".
    for (auto& pair : Text::split(form, "&"))
        if (pair.starts_with(name + "=")) return unescape(pair.substr(name.size() + 1));
    return "";
}

}

// `server_` is the last member, so all that answer() uses is there before it and outlives it.
GameServer::GameServer() : server_([this](const WebServer::Request& request) { return answer(request); }) {}

std::string GameServer::answer(const WebServer::Request& request) {
    ++requests;
    auto words = Text::split(request.line, " ");
    std::string method = field(request.body, "_method"), data = field(request.body, "data");
    // `_method` in the form goes before the verb of the request line: a POST with "_method=put"
    // counts as put.
    if (method.empty()) method = Text::lower(words[0]);
    // Comes before the faults, so none of them stops a log-in, which is also what ends OldSession.
    if (words[1] == "/mobile/auth") return logIn(JSONNode::parse(data));

    // Faults up to here leave the request undone. Those after process() spoil only the answer, so
    // the changes are stored although the game can't tell.
    if (fault == Fault::Silence) return "";
    if (fault == Fault::ErrorStatus) return WebServer::answer(503, "sorry");
    if (fault == Fault::OldSession) return WebServer::answer(401, "");
    if (fault == Fault::Slow) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    std::string text = process(method, words[1], data);
    while (isHolding) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    if (fault == Fault::CutConnection) return WebServer::cut;
    if (fault == Fault::WrongAnswer)
        return WebServer::answer(200, R"({"received": -1, "modifications": "?"})");
    if (fault == Fault::EmptyAnswer) return WebServer::answer(200, R"({"received": 0, "modifications": []})");
    if (fault == Fault::WrongChanges)
        return WebServer::answer(200, R"({"received": 0, "modifications": [1, null, {}]})");
    if (fault == Fault::Stranger)
        return WebServer::answer(200, R"({"modifications": [{"device_id": "x", "id": 1, "model_name": "gold",
            "model_type": "Resources", "field_name": "count", "field_value": "", "field_delta": "300000",
            "apply_time": 1700000000, "is_string": false}]})");
    if (fault == Fault::HalfAnswer) return WebServer::answer(200, text.substr(0, text.size() / 2));
    // process() returns an empty text for a path it doesn't know.
    return text.empty() ? WebServer::answer(404, "") : WebServer::answer(200, text);
}

std::string GameServer::process(const std::string& method, const std::string& path, const std::string& data) {
    std::lock_guard lock(mutex_);
    if (path.starts_with("/mobile/modifications")) {
        if (method != "put") {
            asked_.push_back(data);
            return give(JSONNode::parse(data));
        }
        lastReceived_ = data;
        return take(JSONNode::parse(data));
    }
    if (path == "/mobile/user-persistent-prefs") {
        JSONNode prefs = JSONNode::parse(prefs_);
        if (method == "put") prefs.include(JSONNode::parse(data));
        return prefs_ = prefs.toString();
    }
    return path == "/ping" ? "{}" : "";
}

std::string GameServer::logIn(const JSONNode& data) {
    ++logIns;
    auto oldSession = Fault::OldSession;
    // Lifts only OldSession; another fault that the test has set stays.
    fault.compare_exchange_strong(oldSession, Fault::None);
    JSONClass answer;
    // There is no token until the game logs in again with a mergeDirection.
    if (mergeRank && !data.containsKey("mergeDirection")) {
        answer["mergeRequired"] = true;
        answer["deviceUserRank"] = 5;
        answer["serverUserRank"] = int(mergeRank);
    } else {
        answer["token"] = data["deviceId"].value();
        if (giftSum) answer["knowsGiftSum"] = true;
    }
    if (userId) {
        answer["userId"] = int(userId);
        answer["rank"] = 0;
    }
    return WebServer::answer(200, answer.toString());
}

// A change is known by device and number, such as "phone 7". Sent again with the same text it is
// ignored; with another text it counts as a conflict and the first one stays. `received` counts
// the repeated ones too.
std::string GameServer::take(const JSONNode& changes) {
    for (auto& change : changes.childs()) {
        std::string key = change["device_id"].value() + " " + change["id"].value(), text = change.toString();
        auto known = std::ranges::find(changes_, key, [](auto& one) { return one.first; });
        if (known == changes_.end())
            changes_.emplace_back(key, text);
        else if (known->second != text)
            ++conflicts;
    }
    JSONClass answer;
    answer["received"] = changes.count();
    return answer.toString();
}

// Gives the changes with a number above the last one the game names for their device. After "3"
// for a device, its change 4 is sent and 3 isn't. A device that isn't named starts at 0.
std::string GameServer::give(const JSONNode& latest) const {
    JSONClass answer;
    std::map<std::string, int> known;
    bool isSummed = false;
    for (auto& device : latest.childs()) {
        std::string name = device["device_id"].value(), last = device["last_modification"].value();
        known[name] = Text::parse<int>(last).value_or(0);
        // The entry "gifts" carries a sum, not a number of a change. Once it is there, changes of
        // devices "gift:..." are held back, and a sum other than giftSum is answered with
        // needsGifts.
        if (name != "gifts") continue;
        isSummed = true;
        if (last != Text::toText(unsigned(giftSum))) answer["needsGifts"] = true;
    }
    JSONArray later;
    for (auto& [key, text] : changes_) {
        JSONNode change = JSONNode::parse(text);
        std::string device = change["device_id"].value();
        if (change["id"].asInt() > known[device] && !(isSummed && device.starts_with("gift:")))
            later.add(change);
    }
    answer["modifications"] = later;
    return answer.toString();
}

void GameServer::forget() {
    std::lock_guard lock(mutex_);
    changes_.clear();
    fault = Fault::OldSession;
}

// Goes through take(), so a repeated or contradicting number is treated as if it had come from the
// game.
void GameServer::add(const JSONNode& change) {
    std::lock_guard lock(mutex_);
    JSONArray changes;
    changes.add(change);
    take(changes);
}

JSONArray GameServer::changes() const {
    std::lock_guard lock(mutex_);
    JSONArray all;
    for (auto& [key, text] : changes_) all.add(JSONNode::parse(text));
    return all;
}

std::vector<std::string> GameServer::asked() const {
    std::lock_guard lock(mutex_);
    return asked_;
}

std::string GameServer::lastReceived() const {
    std::lock_guard lock(mutex_);
    return lastReceived_;
}

}

/*
 * Plays the server of tournaments for tests, without any network. Requests are only written down
 * when sent; answer() later takes them in order, lets process() change the state and make a text,
 * and reply() turns that text into success or failure. `fate` decides whether a tournament call is
 * lost, answered or kept until release(). Tests set the state through the fields and read back
 * what was sent.
 */
#include "tests/live/tournaments/ScriptedServer.h"

#include "engine/base/Text.h"

namespace game {

static constexpr const char* pathOfTournaments = "/tournament/";

void ScriptedServer::sendAuthorizedRequest(const std::string& route, RequestType requestType,
                                           ServerApiCallbacks callbacks, const std::string& data, double) {
    calls_.push_back({route, requestType, std::move(callbacks), data});
    // Counts the scores that are sent but not replied to. Late ones stay in the count until
    // release(), so `mostOnTheWay` shows whether the game ever sent a second before the first was
    // settled.
    if (requestType == RequestType::PUT && route.starts_with(pathOfTournaments))
        mostOnTheWay = std::max(mostOnTheWay, ++onTheWay);
}

void ScriptedServer::answer() {
    // The list is swapped out first, because a callback may send again: the new call lands in the
    // empty list and waits for the next answer().
    for (auto& call : std::exchange(calls_, {})) {
        bool isAboutTournament = call.route.starts_with(pathOfTournaments);
        Fate now = isAboutTournament ? fate : Fate::Answered;
        // A lost call never reaches process() and changes nothing. A late one is counted here at
        // once; only its reply waits.
        std::string text = now == Fate::Lost ? "" : process(call);
        // Replaces only the text: process() has already run, so the state has moved on as usual.
        if (isAboutTournament && instead && call.route.find(id) != call.route.npos) text = instead();
        if (now == Fate::Late)
            late_.emplace_back(call, text);
        else
            reply(call, now == Fate::Answered ? text : "");
    }
}

void ScriptedServer::release() {
    for (auto& [call, text] : std::exchange(late_, {})) reply(call, text);
}

void ScriptedServer::reply(const Call& call, const std::string& text) {
    // Lowered before the callback, which may send the next score at once. The count then goes 1,
    // 0, 1 and the highest stays 1.
    if (call.type == RequestType::PUT && call.route.starts_with(pathOfTournaments)) --onTheWay;
    if (text.empty())
        call.callbacks.fail({"", "network error"});
    else if (text == "too late")
        call.callbacks.fail({text, "it takes nobody any more"});
    else if (text == "unknown")
        call.callbacks.fail(BaseServerApi::iAmATeapotServerApiError);
    else
        call.callbacks.success(JSONNode::parse(text));
}

std::string ScriptedServer::process(const Call& call) {
    if (call.route == "/mobile/user-persistent-prefs") {
        JSONNode all = JSONNode::parse(prefs);
        // Only the keys that were sent are replaced; the others keep their values.
        if (call.type == RequestType::PUT) all.include(JSONNode::parse(call.data)); // what has changed
        return prefs = all.toString();
    }
    if (call.route == pathOfTournaments)
        return isCounted ? "[]" : R"([{"id": ")" + id + R"(", "event_id": ")" + kind + "\"}]";
    // Has to come before the comparison with `id` below, where this route would be taken for an
    // unknown tournament.
    if (call.route == "/tournament/league")
        return R"({"league": ")" + league + R"(", "prev_league": ")" + leagueBefore +
               R"(", "tournament_id": ")" + lastCounted + "\"}";
    if (!call.route.starts_with(pathOfTournaments)) return "{}";
    // What follows a question mark doesn't count. Without one, find() gives npos and substr()
    // keeps the whole route.
    if (call.route.substr(0, call.route.find('?')) != pathOfTournaments + id) return "unknown";
    if (call.type == RequestType::POST) {
        // Fails before `stage` is set, so a lost join leaves no trace here.
        if (losesJoins) return "";
        // Closed only to newcomers: whoever has joined already gets the tournament again.
        if (isClosed && !stage) return "too late";
        stage = 1;
    }
    if (call.type == RequestType::PUT) {
        int points = 0;
        // Every score that can be read is noted in `sent`, even if it comes too late to be added
        // to `score`.
        if (std::sscanf(call.data.c_str(), "{\"incScore\": %d }", &points) == 1) sent.push_back(points);
        if (stage && !isCounted) score += points;
    }
    return tournament();
}

// The name goes into the JSON as it is, so it must contain no quotation marks or backslashes.
static std::string person(const std::string& name, int score) {
    return R"({"game_name": ")" + name + R"(", "photo": "", "league": "Wood", "score": )" +
           std::to_string(score) + R"(, "goldenTicket": false})";
}

std::string ScriptedServer::tournament() const {
    static constexpr const char* prizes = R"({
        "total-award": {"place1": "tour_1_low", "place2": "tour_2_low", "place3": "tour_3_low",
            "place10": "tour_10_low", "other": "tour_20_low",
            "battle_pass_award": {"1": 12, "2": 10, "3": 8, "10": 4, "other": 2}},
        "qualify-award": {"stage": 0, "scores": 100, "award": "tour_join", "step": 1},
        "team-award": [{"stage": 1, "scores": 1000, "award": "tour_chest_1", "step": 1},
            {"stage": 1, "scores": 90000, "award": "tour_chest_2", "step": 2}]})";
    std::string text = R"({"id": ")" + id + R"(", "event_id": ")" + kind + R"(", "end_date": ")" + end +
                       R"(", "next_date": ")" + next + R"(", "stage": )" + std::to_string(stage) +
                       R"(, "counted": )" + (isCounted ? "true" : "false") + R"(, "team_stat": )";
    // Before joining there is no team, just an empty object. Afterwards "0" is the player and "1"
    // the other member.
    text += stage ? R"({"teamId": "t", "groupId": "g", "0": )" + person("", score) + R"(, "1": )" +
                        person("Marta", othersScore) + "}"
                  : "{}";
    text += R"(, "settings": {)";
    // Each league ends with a comma, which is valid only because "conditions" always follows as
    // the last entry.
    for (const char* one : {"Wood", "Iron"}) text += "\"" + std::string(one) + "\": " + prizes + ", ";
    return text + R"("conditions": {"questShowFrom": "", "levelShowFrom": 24, "levelsTillEnd": 5}}})";
}

}

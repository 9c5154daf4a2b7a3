/*
 * Turns the editor's calls into POST requests and sees to it that each is answered once. The
 * public methods choose a path, a method and a body; callRest() and callAdmin() build the address
 * for one of two interfaces, and send() adds login and password and starts the request. Beside the
 * request runs a timer, and both hold the same OneAnswer: whichever comes first gives it, and the
 * other is ignored.
 */
#include "tools/editor/server/BaseServerApi.h"

#include "core/steplets/StepletRunner.h"
#include "core/util/StringTools.h"
#include "engine/base/Stopwatch.h"

namespace game::editor {

namespace {

constexpr double patience = 10; // seconds

// One answer: that of the server, or that there is none.
class OneAnswer {
public:
    explicit OneAnswer(Action<NetworkResponse> receiver) : receiver_(std::move(receiver)) {}
    void give(const NetworkResponse& response) {
        // The mark is set before the receiver runs, so a receiver that leads back here finds it
        // set. No lock guards it: the request's answer and the timer have to come on one thread.
        if (!std::exchange(isGiven_, true)) receiver_(response);
    }

    bool isGiven() const { return isGiven_; }

private:
    Action<NetworkResponse> receiver_;
    bool isGiven_ = false;
};

// Ends early once the server has answered. The request isn't cancelled after 10 s; an answer at 11
// s is dropped by give(). The parameter is no reference, as the coroutine outlives the call that
// made it.
Steplet giveUp(std::shared_ptr<OneAnswer> answer) {
    for (Stopwatch watch; watch.seconds() < patience && !answer->isGiven();) co_yield nullptr;
    answer->give({0, "", "the editor's server says nothing"});
}

// The yield puts the answer off, so that a refused call isn't answered from within send() either.
Steplet refuse(std::shared_ptr<OneAnswer> answer, std::string why) {
    co_yield nullptr;
    answer->give({0, "", why});
}

// Each id replaces the first `{}` that is left: 3 and 7 make `/season/{}/episode/{}` into
// `/season/3/episode/7`. There must be as many ids as places: with one too many, replace() throws
// std::out_of_range.
std::string path(const char* pattern, std::initializer_list<int> ids) {
    std::string path = pattern;
    for (int id : ids) path.replace(path.find("{}"), 2, std::to_string(id));
    return path;
}

}

bool BaseServerApi::isSafe(std::string_view address) {
    if (address.starts_with("https://")) return true;
    constexpr std::string_view here = "http://127.0.0.1";
    if (!address.starts_with(here)) return false;
    address.remove_prefix(here.size());
    // Behind the host only digits, with or without a colon before them, may stand, then the end or
    // a slash. `:8080/` passes, while `.else/` stops at the dot and `:80@else/` at the `@`. A mere
    // test of the prefix would let both through, and the password would go to another host.
    size_t end = address.find_first_not_of("0123456789", address.starts_with(':') ? 1 : 0);
    return end == address.npos || address[end] == '/';
}

void BaseServerApi::callRest(const std::string& path, const char* method,
                             const std::optional<std::string>& data, Receiver receiver) const {
    // The `?` opens the query, to which send() adds the login.
    send(settings_.url + urlPath + path + "?", {}, method, data, receiver);
}

void BaseServerApi::callAdmin(const std::string& route, const char* method,
                              const std::optional<std::string>& data, Receiver receiver) const {
    // The route is itself part of a query, so more follows with `&`: `level/view&id=5` becomes
    // `?r=level_editor/level/view&id=5&` and then the login.
    send(settings_.newUrl + "/index.php?r=level_editor/" + route + "&",
         {{headerApiKey, settings_.newApiKey}, {headerApiUsername, authorization_.username}}, method, data,
         receiver);
}

void BaseServerApi::send(const std::string& address, const NetworkRequest::Fields& headers,
                         const char* method, const std::optional<std::string>& data,
                         const Receiver& receiver) const {
    auto answer = std::make_shared<OneAnswer>(receiver);
    auto runner = StepletRunner::immortalInstance();
    // Has to come before the request, as login and password stand in the address.
    if (!isSafe(address)) {
        runner->runSteplet(
            refuse(answer, "there is no editor server " + settings_.name + ", or no safe way to it"));
        return;
    }
    // The method that is meant travels as a form field, for the request itself is a POST in each
    // case.
    NetworkRequest::Fields fields{{"_method", method}};
    if (data) fields["data"] = *data;
    // Unescaped, an `&` in the password would cut it short. The callback holds the answer and not
    // this object, which may be gone when the response comes.
    NetworkRequest(headers).send(address + "login=" + StringTools::escape(settings_.login) +
                                     "&password=" + StringTools::escape(settings_.password),
                                 "POST", fields,
                                 [answer](const NetworkResponse& response) { answer->give(response); });
    runner->runSteplet(giveUp(answer));
}

void BaseServerApi::loadAllModels(Answer cb) { callAdmin("models", "get", {}, ServerResponce(cb)); }

void BaseServerApi::createLvl(const Text& serializedLvl, int seasonId, int episodeId, Answer cb) {
    callRest(path("/season/{}/episode/{}/level", {seasonId, episodeId}), "post", serializedLvl,
             ServerResponce(cb));
}
void BaseServerApi::saveLvl(const Text& serializedLvl, int, int, int lvlId, Answer cb) {
    // The level's id is enough for this route; season and episode aren't sent.
    callAdmin(path("level/save&id={}", {lvlId}), "put", serializedLvl, ServerResponce(cb));
}
void BaseServerApi::deleteLvl(int seasonId, int episodeId, int lvlId, Answer cb) {
    callRest(path("/season/{}/episode/{}/level/{}", {seasonId, episodeId, lvlId}), "delete", {},
             ServerResponce(cb));
}

void BaseServerApi::createEpisode(const Text& serializedEpisode, int seasonId, Answer cb) {
    callRest(path("/season/{}/episode", {seasonId}), "post", serializedEpisode, ServerResponce(cb));
}
void BaseServerApi::saveEpisode(const Text& serializedEpisode, int seasonId, int episodeId, Answer cb) {
    callRest(path("/season/{}/episode/{}", {seasonId, episodeId}), "put", serializedEpisode,
             ServerResponce(cb));
}
void BaseServerApi::deleteEpisode(int seasonId, int episodeId, Answer cb) {
    callRest(path("/season/{}/episode/{}", {seasonId, episodeId}), "delete", {}, ServerResponce(cb));
}

void BaseServerApi::createSeason(const Text& serializedSeason, Answer cb) {
    callRest("/season", "post", serializedSeason, ServerResponce(cb));
}
void BaseServerApi::saveSeason(const Text& serializedSeason, int seasonId, Answer cb) {
    callRest(path("/season/{}", {seasonId}), "put", serializedSeason, ServerResponce(cb));
}
void BaseServerApi::deleteSeason(int seasonId, Answer cb) {
    callRest(path("/season/{}", {seasonId}), "delete", {}, ServerResponce(cb));
}

void BaseServerApi::saveSelector(const Text& serializedLvl, int, int, int, int selectorId, Answer cb) {
    callAdmin(path("level/save-adaptation&id={}", {selectorId}), "put", serializedLvl, ServerResponce(cb));
}
void BaseServerApi::createInGameSelector(const Text& serializedSelector, int, int, int, Answer cb) {
    // The three ids aren't sent: the text alone goes along.
    callAdmin("level/create-adaptation", "put", serializedSelector, ServerResponce(cb));
}
void BaseServerApi::deleteInGameSelector(int seasonId, int episodeId, int lvlId, int selectorId, Answer cb) {
    callRest(
        path("/season/{}/episode/{}/level/{}/level-adaptation/{}", {seasonId, episodeId, lvlId, selectorId}),
        "delete", {}, ServerResponce(cb));
}

void BaseServerApi::cloneModels(const Text& dstHost, const std::vector<std::string>& lvlNames, Answer cb) {
    JSONClass json;
    json.add("server", dstHost);
    JSONArray levels;
    for (const std::string& name : lvlNames) levels.add(name);
    json.add("levels", levels);
    callRest("/level/load", "put", json.toString(), ServerResponce(cb));
}

void BaseServerApi::loadLvl(int lvlId, ServerJSONResponse::Callback cb) {
    callAdmin(path("level/view&id={}", {lvlId}), "get", {}, ServerJSONResponse(cb));
}
void BaseServerApi::loadLvlBySelector(int inGameModelSelectorId, ServerJSONResponse::Callback cb) {
    callAdmin(path("level/view-adaptation&id={}", {inGameModelSelectorId}), "get", {},
              ServerJSONResponse(cb));
}

}

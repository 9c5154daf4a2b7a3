// The tournaments of the game server: docs/server.md says what it answers.
#pragma once

#include "engine/libs/Web.h"
#include "net/CommonAuthorizedServerApi.h"

namespace game {

// Each call names what follows "/tournament/" in the route; changes of scores and of the league
// also carry a JSON object with a single field.
class TournamentsServerApi : public CommonAuthorizedServerApi {
public:
    using CommonAuthorizedServerApi::CommonAuthorizedServerApi;

    // Nothing follows the path here, so the route is "/tournament/" with its slash.
    void getCurrentTournaments(ServerApiCallbacks callbacks) { get("", std::move(callbacks)); }
    // Id 7 with settings gives "/tournament/7?withSettings=true". The query is added after the
    // escaping, or its question mark would be escaped too.
    void getTournamentSettings(ServerApiCallbacks callbacks, const std::string& id, bool withSettings) {
        get(escaped(id) + (withSettings ? "?withSettings=true" : ""), std::move(callbacks));
    }
    void addPlayerToTournament(ServerApiCallbacks callbacks, const std::string& id) {
        sendAuthorizedRequest(path + escaped(id), RequestType::POST, std::move(callbacks));
    }
    // For 5 the body is {"incScore": 5 }: a number needs no quotes.
    void incPlayersScores(ServerApiCallbacks callbacks, const std::string& id, int scores) {
        put(escaped(id), "incScore", std::to_string(scores), std::move(callbacks));
    }
    void getLeagueInfo(ServerApiCallbacks callbacks) { get(league, std::move(callbacks)); }

    // For trying things out.
    void debugSetPlayersScores(ServerApiCallbacks callbacks, const std::string& id, int scores) {
        put(escaped(id), "setScore", std::to_string(scores), std::move(callbacks));
    }
    // put() takes the value as it stands, so the quotes around the name are added here.
    void debugSetLeague(ServerApiCallbacks callbacks, const std::string& name) {
        put(league, "league", "\"" + JSONNode(name).toString() + "\"", std::move(callbacks));
    }

private:
    static constexpr const char *path = "/tournament/", *league = "league";

    static std::string escaped(const std::string& id) { return Web::escape(id); }
    void get(const std::string& what, ServerApiCallbacks callbacks) {
        sendAuthorizedRequest(path + what, RequestType::GET, std::move(callbacks));
    }
    // `value` must already be valid JSON, as it is neither quoted nor escaped here.
    void put(const std::string& what, const std::string& name, const std::string& value,
             ServerApiCallbacks callbacks) {
        sendAuthorizedRequest(path + what, RequestType::PUT, std::move(callbacks),
                              "{\"" + name + "\": " + value + " }");
    }
};

}

// Asks the server at each change of scene and after each log-in which tournaments run, and hands each to the controller of
// its kind. The controllers are the nodes below its own, in the order of their event ids.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Steplet.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "live/tournaments/core/RuxaBaseTournamentController.h"

namespace game {

class TournamentsManager : public Scriptlet, public ITournamentsManager {
public:
    static constexpr const char* newTournamentTopic = "newTournament{0}";

    bool isInited() const override { return isInited_; }
    const std::vector<Ref<BaseTournamentController>>& tournamentControllers() const override {
        return controllers_;
    }
    Ref<BaseTournamentController> getCurrentTournamentByEventID(const std::string& eventId) const override;
    void tryUpdateState() override;

    std::vector<Ref<BaseTournamentController>> getActiveTournaments() const;
    std::string getPreLoseInfoPopup(Ref<BaseTournamentController>& whose) const override;
    static std::string topicFor(std::chrono::seconds utcOffset); // of the messages about a new one

    void onStart() override { startSteplet(start()); }
    static void describe(Describe<TournamentsManager>&);

private:
    Steplet start();
    void onLogIn(const JSONNode& answer);
    void onCurrentTournaments(const JSONNode& answer);

    std::vector<Ref<BaseTournamentController>> controllers_;
    bool isInited_ = false, isAsking_ = false;
};

}

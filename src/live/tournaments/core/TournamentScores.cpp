#include "live/tournaments/core/TournamentScores.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"

namespace game {

static std::shared_ptr<TournamentsServerApi> server() { return serverApi<TournamentsServerApi>(); }

int TournamentScores::won() const { return D::i<IPersistentPrefs>()->getSum(key_); }

void TournamentScores::add(int scores) {
    D::i<IPersistentPrefs>()->addToSum(key_, scores);
    changed.raise(waiting());
}

void TournamentScores::setKnown(int score) {
    isKnown_ = true;
    if (std::exchange(known_, score) != score) changed.raise(waiting());
}

void TournamentScores::send() {
    if (isSending_ || !waiting() || !server()) return;
    isSending_ = true;
    server()->getTournamentSettings(answering(&TournamentScores::onAsked), id_, false);
}

ServerApiCallbacks TournamentScores::answering(Handler handler) {
    return {.success = {this, handler}, .fail = {this, &TournamentScores::fail}};
}

bool TournamentScores::hear(const JSONNode& data) {
    isKnown_ = false;
    answered.raise(data);
    return isKnown_;
}

void TournamentScores::onAsked(const JSONNode& data) {
    auto self = shared_from_this(); // the answer may be the end of it
    if (!hear(data)) return fail({"", "no score"});
    sentOf_ = won();
    if (int scores = waiting())
        server()->incPlayersScores(answering(&TournamentScores::onTaken), id_, scores);
    else
        isSending_ = false;
}

void TournamentScores::onTaken(const JSONNode& data) {
    auto self = shared_from_this();
    hear(data);
    isSending_ = false;
    if (won() != sentOf_) send(); // more came meanwhile
}

void TournamentScores::fail(const ServerApiError& error) {
    auto self = shared_from_this();
    isSending_ = false;
    failed.raise(error);
    Action<> again{this, &TournamentScores::send};
    StepletRunner::immortalInstance()->cancelDelayedCall(again);
    StepletRunner::immortalInstance()->delayedCall(again, retryInterval, true);
}

}

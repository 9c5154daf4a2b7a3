#include "live/tournaments/core/TournamentScores.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "data/userdata/DelayedChanges.h"
#include "engine/base/Text.h"

namespace game {

static constexpr const char *waitingKey = "_scores:", *sentKey = "_sent";

void TournamentScores::begin(const std::string& id, const std::string& prefix) {
    id_ = id;
    prefix_ = prefix;
    known_ = 0;
    isSending_ = false;
}

int TournamentScores::waiting() const {
    return id_.empty() ? 0 : D::i<IPersistentPrefs>()->getInt(prefix_ + waitingKey, 0);
}

void TournamentScores::setWaiting(int scores) {
    if (id_.empty() || scores == waiting()) return;
    D::i<IPersistentPrefs>()->setInt(prefix_ + waitingKey, scores);
    changed.raise(scores);
}

auto TournamentScores::sentBefore() const -> std::optional<Sent> {
    auto words = Text::split(D::i<IPersistentPrefs>()->getString(prefix_ + sentKey, ""), " ");
    if (words.size() != 2) return {};
    return Sent{Text::parse<int>(words[0]).value_or(0), Text::parse<int>(words[1]).value_or(0)};
}

void TournamentScores::send() {
    auto servers = D::i<IServerApiManager>();
    auto api = servers ? servers->getServerApi<TournamentsServerApi>() : nullptr;
    if (!api || id_.empty() || isSending_) return;
    ServerApiCallbacks answer{.success = {this,
                                          [this, id = id_](const JSONNode& data) {
                                              if (id == id_) onAnswered(data);
                                          }},
                              .fail = {this, [this](const ServerApiError& error) {
                                           isSending_ = false;
                                           failed.raise(error);
                                       }}};
    int scores = waiting();
    if (sentBefore()) {
        isSending_ = true;
        api->getTournamentSettings(answer, id_, false);
    } else if (scores) {
        isSending_ = true;
        D::i<IPersistentPrefs>()->setString(prefix_ + sentKey, Text::format("{0} {1}", known_, scores));
        api->incPlayersScores(answer, id_, scores);
    }
}

void TournamentScores::onAnswered(const JSONNode& data) {
    isSending_ = false;
    answered.raise(data);
    if (id_.empty()) return; // it is over
    if (auto sent = sentBefore()) {
        Lock together = D::i<DelayedChanges>() ? D::i<DelayedChanges>()->lock() : Lock();
        D::i<IPersistentPrefs>()->setString(prefix_ + sentKey, "");
        if (known_ >= sent->had + sent->amount) setWaiting(std::max(0, waiting() - sent->amount));
    }
    send(); // what was won meanwhile
}

}

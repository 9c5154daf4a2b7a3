// The game's tunable values: offers, bonuses, events, prices.
//
// They come from "parameters.json", first as it was shipped or last downloaded, then anew from the server, if there is
// one, in a quiet moment. A member "overrides" changes them for single focus groups:
//
//   {"maxLives": 5, "overrides": {"12": {"maxLives": 7}, "31": "group31.json"}}
//
// Loading waits for the player's profile, which knows the group.
#pragma once

#include "core/ports/IStartService.h"
#include "data/parameters/GameParametersCollection.h"
#include "engine/base/Event.h"
#include "engine/base/Steplet.h"
#include "engine/base/Type.h"

namespace game {

class GameParameters : public std::enable_shared_from_this<GameParameters>, public IStartService {
public:
    static constexpr const char* filename = "parameters.json";
    static constexpr double retryInterval = 60; // seconds between two questions to a server that fails

    explicit GameParameters(bool updateFromServer = true) : updateFromServer_(updateFromServer) {}
    ~GameParameters() { loading_.stop(); }

    void make() override;
    bool isReadyForLobby() const override { return isLoaded_; }
    void restartLoading(); // also when the player's focus group has changed
    void change(const std::string& key, const JSONNode& value); // until then

    const GameParametersCollection& data() const { return data_; }
    bool isLoaded() const { return isLoaded_; }
    Event<> onChanged; // after each loading, the first one included

    static void describe(Describe<GameParameters>&);

private:
    static Steplet load(std::weak_ptr<GameParameters> parameters, bool updateFromServer);
    void deliver(const std::string& document, const std::string& focusGroup);

    const bool updateFromServer_;
    GameParametersCollection data_;
    bool isLoaded_ = false;
    Steplet loading_;
};

}

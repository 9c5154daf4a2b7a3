// Something that the lobby shows or does by itself once it is quiet: LobbyIdleScenario runs one at a time.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

// What comes before what. From the parcel on each is a window that nobody asked for, but for the rank.
enum class LobbyTurn {
    Bought,     // or by a link
    Earned,     // in the last level
    Parcel,     // of the day
    Rank,       // earned, too, but it can wait
    EndsSoon,   // an event of some hours begins
    Tournament, // it can be joined for two days
    Over,       // an event's summary
    Order,      // one that can be filled
    Begins,
    Offer,
    Question
};

class IScenarioItem {
public:
    virtual ~IScenarioItem() = default;

    virtual bool isRemovable() const = 0;     // runs once; others are asked again and again
    virtual bool isPopupScenario() const = 0; // opens a popup, which the game's parameters may forbid
    virtual LobbyTurn turn() const { return isPopupScenario() ? LobbyTurn::Offer : LobbyTurn::Earned; }
    virtual bool checkCondition() = 0; // whether it wants to run now
    virtual void execute() = 0;        // ends with executionFinished, at once or later

    Event<IScenarioItem*> executionFinished;
};

}

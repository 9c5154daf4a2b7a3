// Gives the people of the island something to do when nobody needs them. A conversation takes their time; as long as
// nobody is registered, nobody idles.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/base/Lock.h"

namespace game {

class IIdleManager {
public:
    virtual ~IIdleManager() = default;

    Event<> allIdleActivityStopped; // what hardStopAllIdleActivity leads to, a frame later

    virtual const std::string& mainCharacterName() const = 0; // the one who goes where the player taps
    // Who is busy starts nothing. With `isUserInteraction` the player can't disturb them for a while either.
    virtual void markBusy(const std::string& characterName, bool isUserInteraction) = 0;
    virtual void markFree(const std::string& characterName) = 0;
    virtual bool isCharacterBusy(const std::string& characterName) const = 0;
    virtual void hardStopAllIdleActivity() = 0;
    // Nobody starts anything as long as the token lives.
    [[nodiscard]] virtual Lock stopIdleManager() = 0;
};

}

// Brings in what the player's other devices did, for whoever wants to show the newest progress.
//
//   co_yield WaitForSyncOperation().Do();
//
// It ends at once when the game server can't be asked, and in any case after a while: then the game goes on with what is
// on this device.
#pragma once

#include "core/util/IAwaitable.h"

namespace game {

class WaitForSyncOperation : public IAwaitable {
public:
    // Seconds: the player is told that it takes long, and then that it takes too long.
    static constexpr double LONG_SYNC_WARNING_TIME = 15, TOO_LONG_SYNC_WARNING_TIME = 40, TIME_LIMIT = 60;

    Steplet Do() override;
};

}

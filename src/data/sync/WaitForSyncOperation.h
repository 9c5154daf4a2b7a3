// Brings in what the player's other devices did, for whoever wants to show the newest progress.
//
//   co_yield WaitForSyncOperation().execute();
//
// It ends at once when the game server can't be asked, and in any case after a while: then the game goes on with what is
// on this device.
#pragma once

#include "core/util/IAwaitable.h"

namespace game {

class WaitForSyncOperation : public IAwaitable {
public:
    // Seconds: the player is told that it takes long, and then that it takes too long.
    static constexpr double longSyncWarningTime = 15, tooLongSyncWarningTime = 40, timeLimit = 60;

    Steplet execute() override;
};

}

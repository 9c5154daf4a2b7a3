// Takes the player's progress off this device. The consent, the settings, the account, name and face, what was bought for
// money and isn't spent, the PurchaseJournal and kept snapshots stay, and what waits here for others who play on this device.
// For tools: without `doNotDestroy` it is there in builds for developers only.
#pragma once

#include "data/wipe/Wipe.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ClearProgress : public Scriptlet {
public:
    bool doNotDestroy = false;

    void cleanClick() { clean(true); }
    void clean(bool quitApp);
    // The game has to end after it. True once it will be done whatever happens.
    static bool forget();
    // Likewise all of the player, but for what waits here for others.
    static bool forgetPlayer();

    // One half of it each, while the game goes on.
    static void clearDatabases();
    static void clearLocalProgress(); // the settings

    void onStart() override;
    static void describe(Describe<ClearProgress>&);
};

}

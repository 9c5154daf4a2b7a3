// Forgets the player, or only the progress: the game server first, then this device. After that a last window is left, whose
// button ends the game.
//
// Once the player has agreed it will be done, also when the game is killed on the way: the next start goes on. When the
// server refuses or can't be reached, everything is as before. And when another device has deleted, this one asks.
#pragma once

#include "core/ports/IStartService.h"
#include "core/ports/ServerApiCallbacks.h"
#include "engine/base/Lock.h"
#include "engine/base/Steplet.h"
#include "engine/base/Type.h"

namespace game {

class CommonAuthorizationServerApi;

class Deletion : public IStartService, public std::enable_shared_from_this<Deletion> {
public:
    enum class What { Data, Progress };
    static constexpr double patience = 10, // seconds for which the player waits
        retryPause = 30;                   // while nobody does
    static constexpr const char* noInternetPopup = "SyncPopups/NoInternetPopup/fm_NoInternetPopup";

    // `failed`: nothing has changed, and the game goes on.
    void begin(What what, Action<> failed = &Deletion::sayNoInternet);
    static void sayNoInternet();

    void make() override;
    static void describe(Describe<Deletion>&);

private:
    Steplet run(What what, Action<> failed);
    static Steplet askServer(What what, double seconds, std::shared_ptr<bool> isForgotten);
    Steplet goOn(What what);
    Steplet settle(What what);
    void onDeletedElsewhere(const std::string& word);
    Steplet askPlayer(What what);
    Steplet forgetHere(What what);

    std::shared_ptr<CommonAuthorizationServerApi> session_; // null without a game server
    bool isRunning_ = false, isForgottenThere_ = false;
};

}

// One run of the game on one device. Time goes faster there than for the server, but not so fast that it seems to hang.
#pragma once

#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "data/gem/BaseGEManager.h"
#include "data/sync/UserDataReloader.h"
#include "data/sync/WaitForSyncOperation.h"
#include "tests/data/userdata/GameRun.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

// Puts a BaseGEManager on top of the models and user data of a GameRun, registers it together with
// a reloader, and loads in the constructor, so the object is ready for play at once. The waiting
// methods all go through until(), which runs frame after frame until their condition holds.
class OnlineRun : public GameRun {
public:
    explicit OnlineRun(const std::filesystem::path& folder, const std::string& server = "",
                       const UserDataTypes& more = {}, void (*addModels)(GameRun&) = nullptr)
        : GameRun(folder, server, more) {
        // Has to come before load(), so that the added models are there when their data is brought
        // in.
        if (addModels) addModels(*this);
        auto gem = ComponentProvider::instance()->node()->add<BaseGEManager>();
        gem->setModelManager(models);
        gem->setUserDataManager(manager);
        ComponentProvider::registerComponent<AbstractGEManager>(gem);
        ComponentProvider::registerComponent<IUserDataReloader>(std::make_shared<UserDataReloader>());
        load();
    }
    // Gives up after 20,000 frames, about 78 seconds of game time at 1/256 each. A failed
    // assertion leaves only this method, and the caller goes on.
    void until(const std::function<bool()>& isDone) {
        for (int i = 0; i < 20'000 && !isDone(); i++) frame();
        ASSERT_TRUE(isDone());
    }
    void frame(double dt = 1 / 256.0) {
        game.frames(1, dt);
        usleep(50); // for the server
    }
    std::shared_ptr<IAuthorizationServerApi> session() { return serverApi<IAuthorizationServerApi>(); }
    void logIn() {
        // Shared, because the listener may still be on the event when this method has returned.
        auto isDone = std::make_shared<bool>(false);
        session()->loginSuccessCompletedEvent().add([isDone](const JSONNode&) { *isDone = true; });
        session()->login(false);
        until([&] { return *isDone; });
    }
    // Starts nothing itself, it just waits until the storage lists nothing as unsynced.
    void send() {
        until([&] { return storage->data()["unsynced"].count() == 0; });
    }
    void fetch() {
        Steplet waiting = WaitForSyncOperation().execute();
        until([&] { return waiting.hasEnded(); });
    }
};

}

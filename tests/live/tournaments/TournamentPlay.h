// The game as it ships, with a player of 24 won levels and the server of a test. It waits in an empty scene, where nothing
// happens by itself.
#pragma once

#include "core/acts/Act.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/prefs/ServerSidePrefs.h"
#include "engine/scene/Scenes.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "live/tournaments/kinds/CollectTournamentController.h"
#include "net/BaseServerApiManager.h"
#include "tests/live/tournaments/ScriptedServer.h"
#include "tests/support/OpenSession.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"

#include <unistd.h>

namespace game {

// Runs the game with its real content on a given folder, but with a scripted server and an open
// session. The constructor sets the progress and the clock, loads the game, puts the test's
// servers in place and waits for the tournaments before it moves to the empty scene. After that
// time passes only through frames(), which lets the server answer after each one.
class TournamentPlay {
public:
    using States = BaseTournamentController::States;

    // The next one with the same folder is a restart.
    TournamentPlay(const std::filesystem::path& folder, std::shared_ptr<ScriptedServer> gameServer,
                   const char* time = "2027-02-02 12:00")
        : server(std::move(gameServer)), engine(options(folder)) {
        Act::of({"won", "24"})->begin();
        // Set before anything is loaded, so that the tournaments never start from the device's own
        // time.
        setClock(time);
        Scenes::load("Preloader");
        while (!D::i<ServerSidePrefs>()) engine.frames(1);
        auto servers = std::make_shared<BaseServerApiManager>();
        servers->registrateServerApi(session);
        servers->registrateServerApi(server);
        ComponentProvider::registerComponent<IServerApiManager>(servers);
        // The preferences loaded so far were made with the game's own servers. New ones are
        // registered and then tied to the servers of the test.
        auto prefs = std::make_shared<ServerSidePrefs>();
        ComponentProvider::registerComponent<ServerSidePrefs>(prefs);
        prefs->init(*servers);
        // The limit ends a start that never becomes ready. Frames are needed here because the
        // manager waits for answers.
        for (int i = 0; i < 3000 && !(D::i<ITournamentsManager>() && D::i<ITournamentsManager>()->isInited());
             ++i)
            frames(1);
        breakOffTalk();
        Scenes::load("tmp");
        frames(10);
        ask();
    }

    static void setClock(const char* time) { setClock(*parseDateTime(time, "yyyy-MM-dd HH:mm")); }
    static void setClock(DateTime utc) {
        DateTimeProvider::reset(); // the same correction as before wouldn't be stored again
        DateTimeProvider::setUtcNow(utc);
    }
    void frames(int count, double dt = 1 / 64.0) {
        // One frame at a time, since calls made in it are answered only between frames.
        for (int i = 0; i < count; ++i) {
            engine.frames(1, dt);
            server->answer();
        }
    }
    // Quarter-second steps make long waits cheap: 100 seconds take 400 frames instead of 6400.
    void seconds(int count) { frames(count * 4, 0.25); }
    void ask() { // as in each new scene
        D::i<ITournamentsManager>()->tryUpdateState();
        frames(5);
    }
    // Looked up by the server's present kind on each call, so a test that changes the kind has to
    // start the game again first.
    Ref<BaseTournamentController> tournament() const {
        return D::i<ITournamentsManager>()->getCurrentTournamentByEventID(server->kind);
    }
    States state() const { return tournament()->currentState(); }

    std::shared_ptr<ScriptedServer> server;
    std::shared_ptr<OpenSession> session = std::make_shared<OpenSession>();
    // Declared last, so it is built after the server and the session and destroyed before them.
    TestGame engine;

private:
    static Options options(const std::filesystem::path& folder) {
        Options options = TestGame::withContent();
        options.data = folder;
        return options;
    }
};

}

// The game as it ships, with friends and a post office. It waits in an empty scene, where nothing happens by itself.
#pragma once

#include "core/acts/Act.h"
#include "engine/scene/Scenes.h"
#include "goods/claims/PlayerWallet.h"
#include "net/BaseServerApiManager.h"
#include "social/friends/UserProgressController.h"
#include "social/letters/SocialRequestController.h"
#include "tests/support/FriendlyNetwork.h"
#include "tests/support/OpenSession.h"
#include "tests/support/PostOffice.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"

namespace game {

// Starts the whole game, leaves for the given scene and only then registers a network, a session
// and a post office that the test controls. A test sets what these say, through receive() or the
// public fields, and lets the real controllers work on it. receive(), take() and send() run
// settle() before they return, so what the game did can be read right after them.
class SocialPlay {
public:
    explicit SocialPlay(const std::filesystem::path& folder = {}, const char* scene = "tmp",
                        Display display = Display::None)
        : engine(options(folder, display)) {
        Act::of({"won", "24"})->begin();
        Scenes::load("Preloader");
        // Up to 60 seconds of game time, in steps of 0.1, until the progress controller is there.
        for (int i = 0; i < 600 && !D::i<UserProgressController>(); ++i) engine.seconds(0.1);
        breakOffTalk();
        Scenes::load(scene);
        engine.frames(10);
        network->meet();
        ComponentProvider::registerComponent<ISocialNetworkService>(network);
        auto servers = std::make_shared<BaseServerApiManager>();
        servers->registrateServerApi(session);
        servers->registrateServerApi(std::make_shared<PostOffice::Letters>(office));
        servers->registrateServerApi(std::make_shared<PostOffice::Progress>(office));
        ComponentProvider::registerComponent<IServerApiManager>(servers);
        // Comes last, when the network and the servers are registered, so that both controllers
        // start with these.
        letters()->make();
        progress()->make();
    }

    static Ref<SocialRequestController> letters() { return D::i<SocialRequestController>(); }
    static Ref<UserProgressController> progress() { return D::i<UserProgressController>(); }
    static int has(const std::string& resource) { return PlayerWallet::of(resource)->balance(); }
    static void set(const std::string& resource, int count) {
        // The wallet takes differences: from 3 to 5 it adds 2, from 5 to 3 it adds -2.
        PlayerWallet::add(resource, count - has(resource));
    }

    // These letters lie in the box, and the game has looked.
    void receive(const std::string& incoming, const std::string& outgoing = "") {
        // The answer stays, so later looks into the box find the same letters until the next
        // receive().
        office->answers["GET /mobile/request"] = PostOffice::letters(incoming, outgoing);
        letters()->loadRequests();
        settle();
    }
    // Files are written beside the game.
    void settle() {
        // Frames alone may pass faster than a file is written; the sleeps give at least 40
        // milliseconds of real time.
        for (int i = 0; i < 40; ++i) {
            engine.frames(1);
            usleep(1000);
        }
    }
    // False: it didn't work. Nothing: nobody has answered yet.
    std::optional<bool> take(const UserRequests& letters) {
        // Shared with the callback, which may come after this function has returned; a plain local
        // would be gone by then.
        auto answer = std::make_shared<std::optional<bool>>();
        SocialPlay::letters()->deleteRequests(letters, Action<bool>([answer](bool is) { *answer = is; }));
        settle();
        return *answer;
    }
    std::optional<bool> send(const std::string& type, const std::vector<std::string>& to) {
        SocialUsers people;
        for (auto& uid : to) people.push_back(network->person(uid));
        auto answer = std::make_shared<std::optional<bool>>();
        letters()->sendRequest(type, people, Action<bool>([answer](bool is) { *answer = is; }));
        settle();
        return *answer;
    }

    // These three stand before `engine`, so they are made before the game and destroyed after it.
    std::shared_ptr<FriendlyNetwork> network = std::make_shared<FriendlyNetwork>();
    std::shared_ptr<PostOffice> office = std::make_shared<PostOffice>();
    std::shared_ptr<OpenSession> session = std::make_shared<OpenSession>();
    TestGame engine;

private:
    static Options options(const std::filesystem::path& folder, Display display) {
        Options options = TestGame::withContent();
        options.data = folder;
        options.display = display;
        return options;
    }
};

}

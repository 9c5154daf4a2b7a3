/*
 * Measures the friends list with two hundred friends in it: opening it, scrolling it, and
 * scrolling it while pictures arrive from a local web server. ManyFriends builds the whole setting
 * in its constructor, with a network and a post office that answer from memory, and the benchmarks
 * then step its engine themselves. Scrolling is timed frame by frame on the main thread. The least
 * time of each frame index is kept over the runs, and the largest of these is reported, so a
 * hiccup in one run doesn't count.
 */
#include "benchmarks/MainThreadClock.h"
#include "benchmarks/WithPicture.h"
#include "core/acts/Act.h"
#include "core/settings/CustomBuildSettings.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Files.h"
#include "engine/scene/Scenes.h"
#include "net/BaseServerApiManager.h"
#include "net/social/FacebookUser.h"
#include "social/friends/UserProgressController.h"
#include "social/letters/SocialRequestController.h"
#include "social/windows/FriendsPopup.h"
#include "social/windows/LongList.h"
#include "tests/support/FriendlyNetwork.h"
#include "tests/support/OpenSession.h"
#include "tests/support/PostOffice.h"
#include "tests/support/WebServer.h"
#include "ui/popups/PopupManager.h"

#include <benchmark/benchmark.h>

namespace game {

namespace {

constexpr double frame = 1 / 60.0;

Options online() {
    Options options = withPicture();
    options.network = true;
    return options;
}

// On the island, with two hundred friends.
class ManyFriends {
public:
    ManyFriends() {
        Act::of({"won", "24"})->begin();
        // The scene loads while frames pass, so the engine is stepped until the progress
        // controller can be had; the calls further down need it.
        Scenes::load("Preloader");
        while (!D::i<UserProgressController>()) engine.step(frame);
        std::string all;
        network->playing.clear();
        for (int i = 0; i < 200; ++i) {
            std::string uid = "f" + std::to_string(i);
            network->playing.push_back(uid);
            network->person(uid)->setName("Friend " + std::to_string(i));
            // A comma goes before each entry but the first, so the text becomes a valid list once
            // the brackets are put around it. Ranks repeat after 90 friends: friend 95 has rank 5.
            all += (i ? R"(,{"uid": ")" : R"({"uid": ")") + uid + R"(", "rank": )" + std::to_string(i % 90) +
                   R"(, "isStuck": false})";
        }
        office->answers["GET /mobile/progress?"] = "[" + all + "]";
        network->meet();
        // The network and the servers are registered before make() runs on the two controllers, so
        // whatever these look up from then on is what was set up here.
        ComponentProvider::registerComponent<ISocialNetworkService>(network);
        auto servers = std::make_shared<BaseServerApiManager>();
        servers->registrateServerApi(std::make_shared<OpenSession>());
        servers->registrateServerApi(std::make_shared<PostOffice::Letters>(office));
        servers->registrateServerApi(std::make_shared<PostOffice::Progress>(office));
        ComponentProvider::registerComponent<IServerApiManager>(servers);
        D::i<SocialRequestController>()->make();
        D::i<UserProgressController>()->make();
        // Sixteen rounds of one second clear the screen of what the start brings up: a running
        // conversation is skipped if the button can be pressed, and the popup on top is closed.
        // Otherwise one of these could be taken for the friends popup later.
        for (int i = 0; i < 16; ++i) {
            auto skip = Act::of({"press", "Skip"});
            if (DialogueManager::isConversationActive() && skip->obstacle().empty()) skip->begin();
            pass(1);
            PopupManager::instance()->closeActivePopup();
        }
        pass(1);
    }
    // This runs before the members are destroyed, so the registered components are let go while
    // the engine, the network and the office still exist.
    ~ManyFriends() { ComponentProvider::clear(); }

    // Whose pictures have to be fetched anew.
    void introduce(const std::string& server, int turn) {
        // The turn is part of the picture's address: friend f7 has f7-0.png in the first turn and
        // f7-1.png in the second. A picture kept from an earlier turn therefore can't stand in for
        // the new one.
        for (auto& uid : network->playing) {
            JSONClass data;
            data["id"] = uid;
            data["name"] = "Friend " + uid;
            data["installed"] = true;
            data["picture"].asObject()["data"].asObject()["url"] =
                server + "/" + uid + "-" + std::to_string(turn) + ".png";
            auto one = std::make_shared<FacebookUser>();
            one->parse(data);
            network->introduce(one);
        }
        network->meet();
        pass(1);
    }
    void pass(double seconds) {
        // The count is cut to a whole number; one second makes 60 frames.
        for (int i = 0; i < int(seconds / frame); ++i) engine.step(frame);
    }
    void close() {
        PopupManager::instance()->closeActivePopup();
        pass(1);
    }

    // The engine comes first because members are built in this order and destroyed in reverse: it
    // exists before the network and the office, and outlives these two pointers.
    Engine engine{online()};
    std::shared_ptr<FriendlyNetwork> network = std::make_shared<FriendlyNetwork>();
    std::shared_ptr<PostOffice> office = std::make_shared<PostOffice>();
};

// From the tap to the first picture with the list in it.
void openFriends(benchmark::State& state) {
    ManyFriends play;
    for (auto _ : state) {
        PopupManager::instance()->openPopup(FriendsPopup::blueprintName);
        // Any active popup ends the wait, so none may be left open from the round before; close()
        // sees to that outside the measured time. One more frame then draws the list.
        do play.engine.step(frame);
        while (!PopupManager::instance()->activePopup());
        play.engine.step(frame);
        state.PauseTiming();
        play.close();
        state.ResumeTiming();
    }
}
BENCHMARK(openFriends)->Iterations(5)->Unit(benchmark::kMillisecond);

// To the end of the list and back; each frame at its best of three runs.
void scrollFriends(benchmark::State& state) {
    constexpr int frames = 240;
    std::vector<double> best(frames, 1);
    ManyFriends play;
    for (auto _ : state) {
        PopupManager::instance()->openPopup(FriendsPopup::blueprintName);
        play.pass(1);
        auto content =
            PopupManager::instance()->activePopup()->node()->inChildren<LongList>()->scrollView->content;
        for (int i = 0; i < frames; ++i) {
            // The sine goes through half a wave in 240 frames: 0 at the start, about 18,000 near
            // frame 119, and close to 0 again at the end, since 239 / 76 is nearly pi.
            content->setAnchoredPosition({0, 18'000 * std::sin(float(i) / 76)});
            double before = mainThreadSeconds();
            play.engine.step(frame);
            best[size_t(i)] = std::min(best[size_t(i)], mainThreadSeconds() - before);
        }
        play.close();
    }
    state.counters["slowest_ms"] = std::ranges::max(best) * 1000;
}
BENCHMARK(scrollFriends)->Iterations(3)->Unit(benchmark::kMillisecond);

// The same while all faces arrive, about one a frame.
void scrollWhilePicturesArrive(benchmark::State& state) {
    // Atomic, so that requests may be counted on another thread than the one that reads the
    // number. It is declared before the server, whose handler refers to it, and so outlives it.
    std::atomic<int> asked = 0;
    WebServer server([&](const WebServer::Request&) {
        // Read once, at the first request, so later answers don't wait for the disk.
        static const std::string face = Files::read(withPicture().content + "/friends/greta.png").value();
        ++asked;
        return WebServer::answer(200, face);
    });
    std::string address = server.url("");
    constexpr int frames = 480;
    std::vector<double> best(frames, 1);
    // Goes up with each run, so each run asks for pictures under new addresses.
    int turn = 0;
    ManyFriends play;
    CustomBuildSettings::instance()->releaseServers.serverUrl =
        CustomBuildSettings::instance()->debugServers.serverUrl = address; // pictures may come from there
    for (auto _ : state) {
        play.introduce(address, turn++);
        PopupManager::instance()->openPopup(FriendsPopup::blueprintName);
        play.pass(1); // only rows that are seen ask for their pictures
        auto content =
            PopupManager::instance()->activePopup()->node()->inChildren<LongList>()->scrollView->content;
        for (int i = 0; i < frames; ++i) {
            // The same way as in scrollFriends, at half the speed: 479 / 152 is again nearly pi,
            // now over 480 frames.
            content->setAnchoredPosition({0, 18'000 * std::sin(float(i) / 152)});
            // Only the step lies between the two readings of the clock; the pause for the server
            // comes after them and doesn't count as part of the frame.
            double before = mainThreadSeconds();
            play.engine.step(frame);
            best[size_t(i)] = std::min(best[size_t(i)], mainThreadSeconds() - before);
            usleep(4000); // for the server
        }
        play.close();
    }
    state.counters["slowest_ms"] = std::ranges::max(best) * 1000;
    // The sum over all runs, not the number for one run.
    state.counters["pictures"] = double(asked);
}
BENCHMARK(scrollWhilePicturesArrive)->Iterations(3)->Unit(benchmark::kMillisecond);

}

}

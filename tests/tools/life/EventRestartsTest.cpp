// Live events whose game is killed at each stage of a run. Whoever starts again finds each as it was, gets each gift once, and has
// the next event when it is due.
//
// All events run at once. At each stage the player's folder is kept, and the game goes on until it has nothing more to show. Who
// starts from the kept folder has to arrive at the same, and sees no gift or summary again that was closed before. With a game server
// in reach it's the same, also when its answers take up to 20 seconds.
#include "core/ports/ILobbyCycleController.h"
#include "core/ports/IServerApiManager.h"
#include "data/entities/Player.h"
#include "data/resources/ResourceModel.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "goods/claims/PlayerWallet.h"
#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/episodes/EpisodesEvent.h"
#include "live/events/skyrace/SkyRaceEvent.h"
#include "live/events/streak/StreakEvent.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "net/CommonAuthorizationServerApi.h"
#include "tests/support/EventPlay.h"
#include "tests/support/GameServer.h"
#include "tests/tools/life/PlayedGame.h"
#include "tests/tools/life/Processes.h"
#include "tools/runs/WebDelay.h"

namespace game {

namespace {

// The game server that a phone reaches, or none. What it knows lies in the phone's folder, so that it's kept with that.
class Reach {
public:
    enum class Server { None, Near, Slow };

protected:
    Reach(const std::filesystem::path& folder, Server kind) : file_(folder / "server.json") {
        if (kind == Server::None) return;
        server_ = std::make_unique<GameServer>();
        for (auto& change : JSONNode::parse(Files::read(file_).value_or("[]")).childs()) server_->add(change);
        WebDelay::set([longest = kind == Server::Slow ? 20 : 0.4, chance = Random(1)]() mutable {
            return chance.range(0., longest);
        });
    }
    std::string address() const { return server_ ? server_->url() : ""; }
    void saveServer() const {
        if (server_) Files::replace(file_, server_->changes().toString());
    }
    // The log-in is through, and what the server knows is here.
    bool hasHeardServer() const {
        return !server_ ||
               (serverApi<CommonAuthorizationServerApi>()->currentSessionState() == SessionState::Opened &&
                !Player::data()->isServerSyncInProgress());
    }

private:
    const std::filesystem::path file_;
    std::unique_ptr<GameServer> server_;
};

class Events : public Reach, public EventPlay {
public:
    enum class Stage { HalfWay, GiftDue, Won };
    using Windows = std::multiset<std::string>;

    Events(const std::filesystem::path& folder, DateTime time, Server server)
        : Reach(folder, server),
          EventPlay(folder, toText(time, "yyyy-MM-dd HH:mm").c_str(), 60, false, address()) {
        Device::facts().online = true;  // else there is no wind for the race
        Visit::instance()->allow(1000); // all that there is to see comes in one visit
        visit();
    }
    static std::vector<Ref<BaseSinglePlayerEvent>> running() {
        auto all = D::i<SinglePlayerEventManager>()->events();
        std::erase_if(all, [](auto& event) { return !event->isActive(); });
        return all;
    }
    void save() {
        bool isSaved = false;
        Player::data()->whenSaved([&] { isSaved = true; });
        while (!isSaved) engine.frames(1);
        saveServer();
    }

    // Reads and closes the windows that come, until nothing more does.
    void goOn(const std::function<void(const std::string& window)>& onWindow) {
        Ref<Popup> last;
        int patience = 10'000;
        for (int quiet = 0; quiet < 16 && --patience; ++quiet) {
            listen(0.5);
            if (isBusy()) quiet = 0;
            auto popup = PopupManager::instance()->activePopup();
            if (!popup) continue;
            if (popup != last) {
                onWindow(popup->node()->name);
                listen(3);
            }
            last = popup;
            PopupManager::instance()->closeActivePopup();
        }
        EXPECT_TRUE(patience) << "something never ends";
    }
    bool isBusy() const { // also with what is read beside the game
        auto isOnTheWay = [](auto& event) { return !event->isReallyActivated(); };
        return PopupManager::instance()->isPopupOpenedOrOpening() || S::di<LobbyIdleScenario>()->running() ||
               S::di<ILobbyCycleController>()->isSomethingHappening() ||
               std::ranges::any_of(running(), isOnTheWay) || !hasHeardServer();
    }

    static void bring(const Ref<BaseSinglePlayerEvent>& event, Stage stage);
    static std::string picture();
};

// By won levels, and by what follows from them.
void Events::bring(const Ref<BaseSinglePlayerEvent>& event, Stage stage) {
    if (auto feast = event.as<EpisodesEvent>()) {
        auto win = [&](int levels) {
            for (; levels > 0; --levels) {
                feast->onFirstMove();
                feast->onLevelWon();
            }
        };
        if (stage != Stage::Won) return win(stage == Stage::HalfWay ? 1 : 2);
        while (feast->unfinishedLevelsExists()) {
            win(feast->maxProgress());
            feast->completeEpisode();
        }
    } else if (auto voyage = event.as<BattlePassEvent>()) {
        voyage->setTutorialShowedValue(BattlePassEvent::tutorName, true);
        voyage->addScore(stage == Stage::HalfWay ? 3 : stage == Stage::GiftDue ? 1 : 200);
    } else if (event.as<SkyRaceEvent>()) {
        event->debugSetProgress(stage == Stage::HalfWay ? 3 : event->maxProgress());
    } else if (auto tailwind = event.as<StreakEvent>()) {
        tailwind->onFirstMove();
        tailwind->onLevelWon();
    } else if (auto other = event.as<SinglePlayerEventWithSubTargets>()) {
        int first = other->subRewards[0].levelProgress;
        other->setLevelsProgress(stage == Stage::HalfWay   ? first - 1
                                 : stage == Stage::GiftDue ? first
                                                           : other->maxProgress());
        while (stage == Stage::Won && other->receiveCurrentReward()) {
        }
    }
}

// How each event stands, and what the player has.
std::string Events::picture() {
    std::string text;
    for (auto& event : running())
        text += Text::format("{0}: {1}, {2} of {3}{4}\n", event->name(), event->levelsProgress(),
                             event->doneInRun(), event->allInRun(), event->isFinished() ? ", over" : "");
    for (auto& resource : D::i<AbstractGEManager>()->getModelManager()->getModels<ResourceModel>())
        if (int amount = PlayerWallet::of(resource->name())->value(); amount && resource->name() != "life")
            text += Text::format("{0}: {1}\n", resource->name(), amount);
    return text;
}

}

class EventRestartsTest : public testing::Test {
protected:
    using Server = Events::Server;
    using Stage = Events::Stage;
    struct Kept { // the folder root/<its place>; beside it stands what comes of it
        std::string stage;
        DateTime time; // of the next start
        Events::Windows windows;
    };

    ~EventRestartsTest() override { std::filesystem::remove_all(root); }

    std::filesystem::path place(int number, const char* end = "") const {
        return root / (std::to_string(number) + end);
    }
    void keep(Events& play, const std::string& stage) {
        play.save();
        open.push_back({stage, DateTimeProvider::now() + std::chrono::minutes(1), {}});
        PlayedGame::copy(folder, place(count + int(open.size())));
    }
    void goOn(Events& play, const std::string& stage, bool keepsWindows = false) {
        keep(play, stage);
        play.visit();
        play.goOn([&](const std::string& window) {
            if (keepsWindows) keep(play, stage + ", " + window);
            for (auto& one : open) one.windows.insert(window);
            seen.insert(window);
        });
        for (auto& one : std::exchange(open, {})) tellWhatComes(one);
    }
    void tellWhatComes(const Kept& kept) {
        std::string text = kept.stage + "\n" + toText(kept.time) + "\n";
        for (auto& window : kept.windows) text += window + " ";
        Files::replace(place(++count, ".txt"), text + "\n" + Events::picture());
    }
    void live(Server server);     // and is kept at each stage
    std::string whatCame() const; // after each stage, whatever the time
    void startFrom(int number, Server server) const;
    void startFromEach(std::initializer_list<Server> servers); // with one after the other

    const std::filesystem::path root = testing::TempDir() + "restarts-" + std::to_string(getpid()),
                                folder = root / "player";
    std::vector<Kept> open; // whose end is still to come
    Events::Windows seen;
    int& count = shared<int>();
    int& whereGiftsAreDue = shared<int>();
};

std::string EventRestartsTest::whatCame() const {
    std::string all;
    for (int i = 1; i <= count; ++i) {
        auto lines = Text::split(Files::read(place(i, ".txt")).value_or(""), "\n");
        if (lines[0].find(", ") != std::string::npos) continue; // begins at a window; their order may differ
        lines.erase(lines.begin() + 1);
        all += Text::replace(Text::join(lines, "\n"), "explain ", ""); // of friends, who need a server
    }
    return all;
}

void EventRestartsTest::startFrom(int number, Server server) const {
    auto text = *Files::read(place(number, ".txt"));
    auto lines = Text::split(text, "\n");
    SCOPED_TRACE(lines[0]);
    Events::Windows expected;
    for (auto& window : Text::split(lines[2], " ")) expected.insert(window);
    Events play(place(number), *parseDateTime(lines[1]), server);
    std::vector<std::string> own; // windows that may come again
    for (auto& event : D::i<SinglePlayerEventManager>()->events())
        own.push_back(event->mainPopupName.substr(event->mainPopupName.find('/') + 1));
    play.goOn([&](const std::string& window) {
        if (auto one = expected.find(window); one != expected.end())
            expected.erase(one);
        else
            EXPECT_TRUE(std::ranges::count(own, window)) << window << " comes again";
    });
    EXPECT_EQ(play.picture(), Text::join(std::vector(lines.begin() + 3, lines.end()), "\n"));
}

void EventRestartsTest::live(Server server) {
    auto endOfRun = at("2027-02-08 10:00");
    End end = runInProcess([&] {
        Events play(folder, at("2027-02-05 12:00"), server);
        auto events = D::i<SinglePlayerEventManager>();
        for (auto& event : events->events()) {
            if (event->name() == "cascade") continue; // comes once the Captain's first list is over
            events->tryDeactivateEvent(event);
            events->debugActivateEvent(event, endOfRun += std::chrono::minutes(10));
        }
        goOn(play, "begun");
        for (auto [stage, name] : {std::pair(Stage::HalfWay, "half way"),
                                   {Stage::GiftDue, "a gift is due"},
                                   {Stage::Won, "won to the end"}}) {
            for (auto& event : play.running()) play.bring(event, stage);
            if (stage == Stage::GiftDue) whereGiftsAreDue = count + 1;
            goOn(play, name, stage == Stage::GiftDue);
        }
        DateTimeProvider::setNow(at("2027-02-07 12:00"));
        goOn(play, "the pause before the next ones");
    });
    ASSERT_EQ(end, End::Normal);

    // Time runs out for one after the other, while its window is open.
    end = runInProcess([&] {
        PlayedGame::copy(place(whereGiftsAreDue), folder);
        Events play(folder, at("2027-02-08 10:00"), server);
        for (auto& event : play.running()) {
            event->openMainPopup();
            play.engine.seconds(2);
            DateTimeProvider::setNow(event->endDateTime() + std::chrono::seconds(1));
            play.engine.seconds(2);
            goOn(play, event->name() + " runs out", true);
        }
        DateTimeProvider::setNow(at("2027-02-08 14:00"));
        goOn(play, "all time is over");
        PlayedGame::copy(place(whereGiftsAreDue), place(count + 1));
        tellWhatComes({"all time runs out while the game is closed", at("2027-02-08 14:00"), seen});
    });
    ASSERT_EQ(end, End::Normal);
}

void EventRestartsTest::startFromEach(std::initializer_list<Server> servers) {
    std::deque<pid_t> starts;
    auto wait = [&] {
        EXPECT_EQ(endOf(starts.front()), End::Normal);
        starts.pop_front();
    };
    for (int i = 1; i <= count; ++i) {
        constexpr size_t atOnce = 4;
        if (starts.size() == atOnce) wait();
        starts.push_back(beginProcess([&] { startFrom(i, servers.begin()[size_t(i) % servers.size()]); }));
    }
    while (!starts.empty()) wait();
    EXPECT_GT(count, 30);
}

TEST_F(EventRestartsTest, eachEventGoesOnFromEachStageOfItsRun) {
    live(Server::None);
    startFromEach({Server::None});
}

TEST_F(EventRestartsTest, eachEventGoesOnFromEachStageWithAServerInReach) {
    live(Server::None);
    auto alone = whatCame();
    std::filesystem::remove_all(root);
    seen.clear();
    count = 0;
    live(Server::Near);
    EXPECT_EQ(whatCame(), alone);
    startFromEach({Server::Near, Server::Slow}); // in turn
}

}

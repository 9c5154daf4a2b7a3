// What is reported, with the real collector: it hangs up, takes batches twice, answers half, an error or never; the disk is full
// for a while, there is no network for hours, and the game is killed again and again. More kills:
//
//   build/test_tools_life --ends 1000 --gtest_filter=ReportsTest.*
#include "core/eventbus/GameEventManager.h"
#include "core/json/JSONNode.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/profile/UserProfileSessionInfoController.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "engine/base/Workers.h"
#include "engine/libs/Web.h"
#include "telemetry/collector/ServerApiV2AnalyticsTracker.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/ServerProgram.h"
#include "tests/support/TestFolder.h"
#include "tests/support/TestGame.h"
#include "tests/tools/life/Endurance.h"
#include "tests/tools/life/Processes.h"

namespace game {

class ReportsTest : public testing::Test {
protected:
    struct Journal { // of all runs together
        int events = 0;
        std::array<double, 1'000'000> times; // when each happened
        double end = 0;                      // of the last run
    };

    ~ReportsTest() override { munmap(&journal, sizeof(Journal)); }

    static double now() {
        return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
    }

    // A run of the game in which something happens all the time.
    class Run {
    public:
        explicit Run(ReportsTest& test) : journal_(test.journal), game_(options(test.root / "phone")) {
            Workers::start(2);
            CustomBuildSettings::instance()->releaseServers.eventServerUrl = test.collector.url();
            ComponentProvider::registerComponent<UserProfileSessionInfoController>(
                std::make_shared<UserProfileSessionInfoController>());
            ComponentProvider::registerInSingleScope<GameEventManager>();
            tracker_ = SceneNode::create("Tracker")->add<ServerApiV2AnalyticsTracker>();
            tracker_->forceSendAfter = {"milestone"};
            tracker_->initialize();
        }
        // The game gives up a silent server after 20 seconds of its own time, and this one needs some frames to answer.
        void pass(int frames, double seconds = 0.05, int eventEach = 1) {
            for (int i = 0; i < frames; ++i) {
                if (i % eventEach == 0) report();
                game_.frames(1, seconds);
                if (Web::isOnline()) usleep(300);
            }
        }
        [[noreturn]] void kill() {
            journal_.end = now();
            ::raise(SIGKILL);
            std::abort();
        }

    private:
        static Options options(const std::filesystem::path& folder) {
            Options options = Options::test();
            options.data = folder;
            options.network = true;
            return options;
        }
        void report() {
            BaseAnalyticsTracker::Texts arguments{{"deed", Text::toText(journal_.events)}};
            journal_.times.at(size_t(journal_.events++)) = now();
            tracker_->track(journal_.events % 20 ? "deed" : "milestone", arguments, 0);
        }

        Journal& journal_;
        TestGame game_;
        Ref<ServerApiV2AnalyticsTracker> tracker_;
    };

    // What the collector has, in the order in which it came.
    std::vector<int> arrived() const {
        std::vector<int> deeds;
        std::error_code none;
        for (auto& file : std::filesystem::directory_iterator(root / "server/events", none))
            for (auto& line : Text::split(Files::read(file.path()).value_or(""), "\n"))
                if (!line.empty())
                    for (auto& event : JSONNode::parse(line)["events"].childs())
                        deeds.push_back(event["args"]["deed"].asInt());
        return deeds;
    }

    TestFolder folder{"reports"};
    const std::filesystem::path& root = folder.path;
    Journal& journal = shared<Journal>();
    ServerProgram collector{root / "server"};
};

TEST_F(ReportsTest, eachEventArrivesOnceAndInItsOrderWhateverHappens) {
    constexpr std::array faults{"lost", "twice", "cut", "error", "silence", ""};
    Random chance{Endurance::seed};
    struct Loss {
        int first, end; // of the events that a kill may have cost
        double time;
    };
    std::vector<Loss> runs;
    for (int i = 0; i < Endurance::ends; ++i) {
        collector.setFault(faults[size_t(i) % faults.size()]);
        int begin = journal.events, frames = chance.range(1, 150);
        bool isOffline = i % 10 == 3, isDiskFull = i % 10 == 8;
        End end = runInProcess([&] {
            Run run(*this);
            if (isOffline) {
                Web::setOnline(false);
                run.pass(7200, 1, 20);
                Web::setOnline(true);
            }
            if (isDiskFull) {
                run.pass(10);
                FaultyDisk::watch(root / "phone");
                FaultyDisk::then = FaultyDisk::Fault::Full;
                run.pass(40);
                FaultyDisk::then = FaultyDisk::Fault::None;
                run.pass(100);
            }
            run.pass(frames);
            run.kill();
        });
        ASSERT_EQ(end, End::Killed);
        runs.push_back({begin, journal.events, journal.end});
    }
    collector.setFault("");
    EXPECT_EQ(runInProcess([&] {
                  Run run(*this);
                  auto isAllThere = [&, last = journal.events - 1] {
                      auto deeds = arrived();
                      return !deeds.empty() && deeds.back() > last;
                  };
                  for (int i = 0; i < 3000 && !isAllThere(); ++i) {
                      run.pass(10, 0.05, 10);
                      Web::wait(5); // however slow the machine is
                  }
              }),
              End::Normal);
    EXPECT_EQ(collector.complaints(), "");

    std::vector<int> deeds = arrived();
    EXPECT_TRUE(std::ranges::is_sorted(deeds, std::less_equal())) << "one is there twice, or out of order";
    std::set<int> known(deeds.begin(), deeds.end());
    EXPECT_FALSE(known.empty() || *known.rbegin() < runs.back().end) << "what came last is on its way still";
    std::vector<double> costs; // seconds of each run
    for (auto& [first, end, time] : runs) {
        int lost = end;
        while (lost > first && !known.contains(lost - 1)) --lost;
        costs.push_back(lost == end ? 0 : time - journal.times[size_t(lost)]);
        for (int i = first; i < lost; ++i)
            ASSERT_TRUE(known.contains(i)) << i << " of " << first << " to " << end;
    }
    std::ranges::sort(costs);
    EXPECT_LT(costs[costs.size() * 9 / 10], 0.2)
        << "a kill costs too much"; // a busy machine is forgiven a few
}

}

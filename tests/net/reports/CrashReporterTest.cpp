/*
 * Checks what the crash reporter sends or saves after logged exceptions, a main thread that stood
 * still and processes that died. A test opens a game on a data folder, starts a reporter, causes a
 * fault and steps the game until the report is on the local server's disk or in the file for the
 * last report. For deaths a forked child fails and the parent then opens a game on the same
 * folder, as the next start would. Private values carry the word "secret", so one search of the
 * report finds them.
 */
#include "net/reports/CrashReporter.h"
#include "core/settings/DeviceIDHelper.h"
#include "engine/base/BlackBox.h"
#include "engine/base/Files.h"
#include "engine/device/sdk/Sdk.h"
#include "net/CommonAuthorizationServerApi.h"
#include "tests/support/KnownPlayer.h"
#include "tests/support/ServerProgram.h"
#include "tests/support/TestFolder.h"
#include "tests/support/TestGame.h"
#include "tests/support/WaitFor.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace game {

// Both ids contain the word that the report is searched for after a crash.
struct KnownDevice : IdentitySdk {
    std::string advertisingId() const override { return "secret-advertising"; }
    std::string appleId() const override { return "secret-apple"; }
};

// The reports go to a real server, which refuses those that aren't as described.
class CrashReporterTest : public testing::Test {
protected:
    void SetUp() override { std::filesystem::create_directories(data); }

    Options options() const {
        Options options = Options::test();
        options.data = data;
        options.network = true;
        return options;
    }
    // An empty address stands for a build without a server, where the report is expected as a file
    // in the data folder.
    std::shared_ptr<CrashReporter> start(const std::string& url) const {
        CrashReporterMessage::Source source{"key", "release", "1.2.3"};
        auto reporter = std::make_shared<CrashReporter>(url, source);
        reporter->init();
        return reporter;
    }
    // All that the server has, as one text.
    std::string reports(int count = 1) const {
        std::string text;
        int found = 0;
        // With an error code, a folder that doesn't exist yet counts as no reports instead of
        // throwing.
        std::error_code none;
        for (auto& file : std::filesystem::directory_iterator(folder / "server/reports", none)) {
            text += Files::read(file.path()).value_or("");
            ++found;
        }
        // The text comes back only when the number of files is exactly the one asked for. So a
        // non-empty reports() also says that there is no second report, and reports(2) that there
        // is no third.
        return found == count ? text : "";
    }
    template<class Condition> static void until(TestGame& game, Condition isDone) {
        EXPECT_TRUE(waitFor(game, isDone));
    }

    // The name makes the paths below it contain "secret" too. The order of these members matters:
    // folder refers into person, and data and server are built from folder.
    TestFolder person{"secret-person"};
    const std::filesystem::path& folder = person.path;
    const std::filesystem::path data = folder / "data";
    ServerProgram server{folder / "server"};
};

TEST_F(CrashReporterTest, whatTheGameSurvivesIsReportedAtOnceButNotEachTime) {
    TestGame game(options());
    auto reporter = start(server.url());
    DebugConsole::log("the tide comes in");
    // The first exception comes from another thread, and the one logged right after it on the main
    // thread must not bring a report of its own.
    std::thread([] { Log::exception(Error("no sea")); }).join();
    Log::exception(Error("no sand"));
    until(game, [&] { return !reports().empty(); });
    EXPECT_NE(reports().find("the tide comes in"), std::string::npos);
    EXPECT_NE(reports().find("CrashReporterTest.cpp"), std::string::npos) << "the stack";
    game.seconds(59);
    // 59 seconds on, this one is still too early for a new report. Two more seconds make 61, so
    // the next one is sent. Exactly two reports in the end show that "no sand" and "no shells" had
    // none to themselves.
    Log::exception(Error("no shells"));
    game.seconds(2);
    Log::exception(Error("no gulls"));
    until(game, [&] { return !reports(2).empty(); });
    EXPECT_EQ(server.complaints(), "");
}

TEST_F(CrashReporterTest, theNamesOfCallsAreLookedUpForAReportOnly) {
    TestGame game(options());
    DebugConsole::init(false, false, false); // as in the game that ships
    std::string heard;
    auto listener = Action<std::string, std::string, LogType>(
        [&](const std::string&, const std::string& stack, LogType) { heard += stack; });
    // The listener writes to a local string, so it has to be removed before the test ends.
    DebugConsole::logMessageReceivedThreaded.add(listener);
    auto reporter = start("");
    DebugConsole::log("no sand", LogType::Error);
    DebugConsole::log(Error("no sea"));
    until(game, [&] { return std::filesystem::exists(data / CrashReporter::lastReportFileName); });
    DebugConsole::logMessageReceivedThreaded.remove(listener);
    // The switches were turned off through a static call, so they are turned on again here and not
    // left to the next test.
    DebugConsole::init(true, true, true);
    // What listeners hear has bare offsets, marked by a plus, and no names of functions. The names
    // are expected in the report's file, where the first call after the message is the one that
    // logged it.
    EXPECT_NE(heard.find("+"), heard.npos);
    EXPECT_EQ(heard.find("CrashReporterTest"), heard.npos) << heard;
    std::string report = *Files::read(data / CrashReporter::lastReportFileName);
    EXPECT_NE(report.find("no sea :: game::CrashReporterTest"), report.npos) << report;
}

TEST_F(CrashReporterTest, withoutAServerTheReportStaysWithThePlayer) {
    TestGame game(options());
    auto reporter = start("");
    Log::exception(Error("no sea"));
    until(game, [&] { return std::filesystem::exists(data / CrashReporter::lastReportFileName); });
    EXPECT_NE(Files::read(data / CrashReporter::lastReportFileName)->find("no sea"), std::string::npos);
}

TEST_F(CrashReporterTest, aMainThreadThatStoodStillIsReportedOnceItGoesOn) {
    // With these limits a sleep of one second is well past both the suspicious and the reported
    // length.
    Sdk::watchdog().suspicious = 0.1;
    Sdk::watchdog().reported = 0.3;
    TestGame game(options());
    Sdk::watchdog().isNeeded = true; // as where a person plays
    auto reporter = start(server.url());
    for (int tries = 0; tries < 60 && reports().empty(); ++tries) { // until the machine has had time for it
        std::this_thread::sleep_for(std::chrono::seconds(1));       // also when the watchdog looks at it
        // The report is expected once the main thread goes on, so frames and web traffic must run
        // after each stall. The first report ends both loops.
        for (int i = 0; i < 200 && reports().empty(); ++i) {
            game.frames(1, 0.01);
            Web::wait(0.01);
        }
    }
    EXPECT_NE(reports().find("Possible ANR detected"), std::string::npos);
    // The stack has to show the place where the thread slept, which is in this file.
    EXPECT_NE(reports().find("CrashReporterTest.cpp"), std::string::npos) << "where it stood: " << reports();
    EXPECT_EQ(server.complaints(), "");
}

TEST_F(CrashReporterTest, aSlowMachineIsNoFaultWhereTimePassesInSteps) {
    Sdk::watchdog().suspicious = 0.1;
    Sdk::watchdog().reported = 0.3;
    TestGame game(options());
    auto reporter = start("");
    // The same stall in real time as above, but isNeeded isn't set here, and the game's time moves
    // on only as the test steps it.
    usleep(1'000'000);
    game.seconds(2);
    EXPECT_FALSE(reporter->hasFailed());
}

// How a program ends, and what the report has to say of it.
struct End {
    const char* name;
    void (*end)();
    const char* cause;
};
// The volatile keeps the write in the program although nobody reads its result.
static void readNothing() { *static_cast<volatile int*>(nullptr) = 1; }
// Being noexcept, it turns the exception into std::terminate here, before the test framework can
// catch it. The throw lies a few calls deeper, and the report must name this function all the
// same.
static void throwUncaught() noexcept {
    std::function<void()> fail = [] { throw Error("no sea"); };
    fail();
}
// No machine has 2^62 bytes to give, so reserve() throws a standard exception, and noexcept ends
// the process. The expected cause, "std::", leaves open which exception it is.
static void allocateTooMuch() noexcept { std::vector<char>().reserve(size_t(1) << 62); }
// Never returns, so the parent has to kill the child. The short limit lets the watchdog note the
// stall soon.
static void hang() {
    Sdk::watchdog().suspicious = 0.3;
    Sdk::watchdog().start();
    for (;;) usleep(1'000);
}

class CrashReporterEndTest : public CrashReporterTest, public testing::WithParamInterface<End> {};

// The child logs in, logs its secrets and dies. The parent then plays the next start on the same
// data folder, and checks that the report names cause and function, keeps the log and holds
// nothing private.
TEST_P(CrashReporterEndTest, theNextStartReportsItAndNobodyWhoThePlayerIs) {
#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)
    GTEST_SKIP() << "such a build looks after crashes itself";
#endif
    pid_t child = fork();
    if (child == 0) {
        setenv("HOME", folder.c_str(), 1);
        TestGame game(options());
        auto player = KnownPlayer::registered("secret-social");
        player->token = "secret-word";
        Sdk::set(std::make_unique<KnownDevice>());
        auto reporter = start(server.url());
        auto session = std::make_shared<CommonAuthorizationServerApi>(server.url(), DeviceIDHelper::get());
        session->login(false);
        // An opened session gives the child a real token that could end up in a report.
        until(game, [&] { return session->currentSessionState() == SessionState::Opened; });
        std::string token = BaseServerApi::headersFor(server.url() + "/")["Authorization"];
        // The header has the form "scheme token", and what follows the space is kept. It goes
        // through a file because the parent doesn't see what the child has in memory after the
        // fork.
        Files::replace(folder / "token", token.substr(token.find(' ') + 1));
        // Puts the secrets into the log that the report quotes. Later the message has to be there
        // and its secret not.
        for (auto& secret : {DeviceIDHelper::get(), token, player->user()->id(), player->token,
                             Sdk::identity().appleId(), Sdk::identity().advertisingId(), data.string()})
            DebugConsole::log("a careless message: " + secret);
        GetParam().end();
        // Reached only if end() returns. It leaves without the framework's clean-up, and the exit
        // without a signal fails the parent's assertion.
        std::_Exit(0);
    }
    if (GetParam().end == hang) {
        // The parent reads the child's record from the shared folder and kills the child only when
        // a stack is in it. Killed earlier, the hang would leave nothing to report.
        auto isNoted = [&] {
            auto record = BlackBox::read(data / "this_run");
            return record && !record->stack.empty();
        };
        for (int i = 0; i < 60'000 && !isNoted(); ++i) usleep(1'000);
        usleep(100'000); // what it does last
        kill(child, SIGKILL);
    }
    int status = 0;
    waitpid(child, &status, 0);
    // A signal is how these ends look from outside: the bad write, the abort after std::terminate,
    // or the kill above. A plain exit would mean that the child never got to its end.
    ASSERT_TRUE(WIFSIGNALED(status));

    TestGame game(options());
    auto reporter = start(server.url());
    reporter->reportLastRun();
    until(game, [&] { return !reports().empty(); });
    std::string report = reports();
    EXPECT_NE(report.find(GetParam().cause), std::string::npos) << report;
    EXPECT_NE(report.find(GetParam().name), std::string::npos) << "the function: " << report;
    EXPECT_NE(report.find("a careless message"), std::string::npos);
    // One search covers the folder, the player, the player's token and the ids of the kit. The
    // device id and the session's token don't carry the word, so they are looked for one by one
    // below.
    EXPECT_EQ(report.find("secret"), std::string::npos) << report;
    EXPECT_EQ(report.find(DeviceIDHelper::get()), std::string::npos);
    EXPECT_EQ(report.find(*Files::read(folder / "token")), std::string::npos);
    // The anonymous form of the device id is the one that may be in the report, and has to be.
    EXPECT_NE(report.find(DeviceIDHelper::getAnonymous()), std::string::npos);
    EXPECT_EQ(server.complaints(), "");

    // Once this file is gone the last run is dealt with, and a second call must find nothing to
    // send. A second report would make reports() empty.
    until(game, [&] { return !std::filesystem::exists(data / "broken_run"); });
    reporter->reportLastRun();
    game.seconds(1);
    EXPECT_FALSE(reports().empty()) << "only one";
}

INSTANTIATE_TEST_SUITE_P(Ends, CrashReporterEndTest,
                         testing::Values(End{"readNothing", readNothing, "Segmentation fault"},
                                         End{"throwUncaught", throwUncaught, "Error: no sea"},
                                         End{"allocateTooMuch", allocateTooMuch, "std::"},
                                         End{"hang", hang, "The main thread hangs"}),
                         [](auto& info) { return std::string(info.param.name); });

}

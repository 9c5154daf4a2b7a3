/*
 * Checks how the game finds out that a newer version is there and how it asks the player to
 * update, with the server's answers written by hand. A check starts with startChecking, takes a
 * few frames and leaves its result to the static isUpdateRequired, which weighs the newest known
 * version against the installed one and the connection. askForUpdate builds on that result and
 * keeps its question open until it is closed or the version is taken back.
 */
#include "app/startup/UpdateChecker.h"

#include "core/settings/CustomBuildSettings.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "engine/libs/Web.h"
#include "tests/support/TestGame.h"
#include "tests/support/TestPopups.h"
#include "ui/popups/QuestionPopupInvoker.h"

#include <gtest/gtest.h>

namespace game {

class UpdateCheckerTest : public testing::Test {
protected:
    UpdateCheckerTest() {
        auto settings = CustomBuildSettings::instance();
        settings->storeUrl = "https://store.example/nearly";
        settings->releaseServers.assetServerUrl = "https://assets.example";
        Device::facts().online = true;
        checker = SceneNode::create("Checker")->add<UpdateChecker>();
    }
    ~UpdateCheckerTest() override {
        // The answers and the settings are not the fixture's own, so they are emptied here, before
        // the next test can meet them.
        Web::answer({});
        CustomBuildSettings::instance()->storeUrl.clear();
        CustomBuildSettings::instance()->releaseServers = {};
    }
    // Runs one whole check. Four frames are enough for the answer to arrive, and the state Idle
    // proves that the check is over before its result is read.
    bool isRequired(const std::string& installed, const std::string& answer) {
        Device::facts().appVersion = installed;
        // The text is copied into the handler, which stays in place after this method has returned
        // and answers later requests too.
        Web::answer([answer](const WebRequest&) { return WebAnswer{.status = 200, .body = answer}; });
        checker->startChecking();
        game.frames(4);
        EXPECT_EQ(checker->state(), UpdateChecker::CheckerState::Idle);
        return UpdateChecker::isUpdateRequired();
    }

    TestGame game;
    Ref<UpdateChecker> checker;
};

TEST_F(UpdateCheckerTest, comparesVersionsNumberByNumber) {
    // The parts are compared as numbers, so 10 is more than 2. When one version merely lacks the
    // last part, the shorter one is the older: 1.4 has to move to 1.4.0, but not the other way
    // round. The installed version is found inside other words, and answers without a dot, such as
    // 2 or two, require nothing.
    for (auto [installed, newest, isNewer] : {std::tuple("1.4.2", "1.4.10", true),
                                              {"1.4", "1.4.0", true},
                                              {"1.4.0", "1.4", false},
                                              {"Version 1.4.2 (512)", "1.4.2", false},
                                              {"1.4.2", "2", false},
                                              {"1.4.2", "two", false}})
        EXPECT_EQ(isRequired(installed, "{\"version\": \"" + std::string(newest) + "\"}"), isNewer)
            << installed << " " << newest;
    EXPECT_FALSE(isRequired("1.0.0", "<html>"));
}

TEST_F(UpdateCheckerTest, aVersionThatWasAnnouncedByMistakeKeepsNobodyOutForLong) {
    std::string log;
    // Kept by name so that it can be removed at the end: it writes to the local log, which is gone
    // after the test.
    auto listener = Action<std::string, std::string, Log::Level>(
        [&](const std::string& text, const std::string&, Log::Level) { log += text + "\n"; });
    Log::received.add(listener);
    auto popups = TestPopups::create();
    SceneNode::create("Asker")->add<QuestionPopupInvoker>();
    for (bool isTakenBack : {false, true}) {
        EXPECT_TRUE(isRequired("1.0.0", "{\"version\": \"1.1\"}"));
        // The question stays open for a minute and then ends in one of two ways. If the server
        // takes the version back, nobody here calls startChecking, so the question itself must ask
        // again and notice it within 11 seconds.
        Steplet question = checker->startSteplet(UpdateChecker::askForUpdate());
        game.seconds(60);
        EXPECT_EQ(popups->names(), std::vector<std::string>{"QuestionPopup"});
        if (isTakenBack)
            Web::answer([](const WebRequest&) { return WebAnswer{200, "{\"version\": \"1.0.0\"}"}; });
        else
            popups->close();
        game.seconds(11);
        EXPECT_FALSE(question.isRunning());
        // The store's address must be in the log exactly when the player closed the question. If
        // the version was taken back, the player must not be sent to the store.
        EXPECT_EQ(log.find("store.example") == log.npos, isTakenBack) << log;
        log.clear();
    }
    Log::received.remove(listener);
}

TEST_F(UpdateCheckerTest, theNextStartKnowsItAndLetsThosePastWhoAreOffline) {
    EXPECT_TRUE(isRequired("1.0.0", "{\"version\": \"1.1\"}"));
    // Neither answer names a version: the first is a failed request, the second an error in JSON.
    // The 1.1 learned before must outlast both.
    for (const WebAnswer& failure : {WebAnswer{.status = 0}, {.body = R"({"error": {"type": "busy"}})"}}) {
        Web::answer([=](const WebRequest&) { return failure; });
        checker->startChecking();
        game.frames(4);
        EXPECT_TRUE(UpdateChecker::isUpdateRequired()) << "what is known stays";
    }
    Device::facts().online = false;
    EXPECT_FALSE(UpdateChecker::isUpdateRequired());
    // Back online, so that the false below comes from the version and not from the missing
    // connection. The installed 1.1.0 is not older than the known 1.1, and no new check is needed
    // to see it.
    Device::facts().online = true;
    Device::facts().appVersion = "1.1.0";
    EXPECT_FALSE(UpdateChecker::isUpdateRequired()) << "done";
}

}

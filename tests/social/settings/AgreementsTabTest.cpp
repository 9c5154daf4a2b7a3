/*
 * Checks what happens after a player asks for a copy of their data: the screen is locked until the
 * server answers or time runs out, then either a page opens or a popup tells of the failure.
 * CopyingServer holds the answer back, LockedScreen shows whether the lock is still held, and the
 * log tells which page would have been opened. All of these are registered before the tab is
 * created, and one helper runs each case from the request to the result.
 */
#include "social/settings/AgreementsTab.h"

#include "core/settings/CustomBuildSettings.h"
#include "engine/base/Log.h"
#include "net/BaseServerApiManager.h"
#include "net/UserInteractionServerApi.h"
#include "social/consent/Deletion.h"
#include "tests/support/OpenSession.h"
#include "tests/support/TestGame.h"
#include "tests/support/TestPopups.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Answers when it is told to.
class CopyingServer : public UserInteractionServerApi {
public:
    CopyingServer() : UserInteractionServerApi("https://game.example", std::make_shared<OpenSession>()) {}
    void sendAuthorizedRequest(const std::string&, RequestType, ServerApiCallbacks callbacks,
                               const std::string&, double) override {
        asked = std::move(callbacks);
    }
    // The callbacks of the latest request. Nothing happens until the test calls one of them.
    ServerApiCallbacks asked;
};

// The screen, and whether somebody keeps the player's fingers off it.
class LockedScreen : public IUILocker {
public:
    Lock lockGui(bool) override { return holders.lock(); }
    // Counts as locked while somebody still keeps a Lock that lockGui has handed out.
    Lockable holders;
};

}

TEST(AgreementsTab, whoAsksForACopyWaitsTenSecondsAtMost) {
    TestGame game;
    auto popups = TestPopups::create();
    auto screen = std::make_shared<LockedScreen>();
    ComponentProvider::registerComponent<IUILocker>(screen);
    auto servers = std::make_shared<BaseServerApiManager>();
    auto server = std::make_shared<CopyingServer>();
    servers->registrateServerApi(server);
    ComponentProvider::registerComponent<IServerApiManager>(servers);
    CustomBuildSettings::instance()->releaseServers.serverUrl = "https://game.example";
    auto page = SceneNode::create("Page")->add<AgreementsTab>();

    std::vector<std::string> opened;
    // Opening a page leaves this line in the log, and the rest of the line is the address.
    const std::string starting = "would start xdg-open ";
    Action<std::string, std::string, Log::Level> listener(
        [&](const std::string& text, const std::string&, Log::Level) {
            if (text.starts_with(starting)) opened.push_back(text.substr(starting.size()));
        });
    Log::received.add(listener);
    // Gives whether the screen is free again, and the opened address. An empty address means that
    // the failure popup came, and a question mark that neither came. The popup is closed so that
    // the next case starts without one.
    auto ask = [&](const std::function<void()>& answer) {
        opened.clear();
        page->unloadMyData();
        game.seconds(1);
        // A second has passed without an answer, and the lock must still be held.
        EXPECT_TRUE(screen->holders.isLocked());
        answer();
        game.frames(2);
        bool isFree = !screen->holders.isLocked(),
             hasFailed = popups->isPopupOpened(Deletion::noInternetPopup);
        if (hasFailed) popups->close();
        return std::pair(isFree, hasFailed ? "" : opened.empty() ? "?" : opened[0]);
    };
    using Result = std::pair<bool, std::string>;
    auto copyAt = [&](const char* url) {
        return [=] {
            JSONClass answer;
            answer["url"] = url;
            server->asked.success(answer);
        };
    };
    EXPECT_EQ(Result(ask(copyAt("https://game.example/copies/7.html"))),
              Result(true, "https://game.example/copies/7.html"));
    // A path without a host is completed with the address of the server.
    EXPECT_EQ(Result(ask(copyAt("/copies/7.html"))), Result(true, "https://game.example/copies/7.html"));
    // This address begins with the same letters as the server's but names another host, so
    // comparing beginnings isn't enough to tell them apart.
    EXPECT_EQ(Result(ask(copyAt("https://game.example.evil/7"))), Result(true, "")) << "a stranger's page";
    EXPECT_EQ(Result(ask([&] { server->asked.fail({"Unknown", "no"}); })), Result(true, ""));
    // Together with the second inside ask, 11 seconds pass, which is beyond the limit of ten.
    EXPECT_EQ(Result(ask([&] { game.seconds(10); })), Result(true, "")) << "silence";
    // The listener refers to variables of this test, so it has to be gone before they are.
    Log::received.remove(listener);
}

}

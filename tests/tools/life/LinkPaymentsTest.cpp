// What a link brings, with an end of the program at every single call that changes a file: the gift or its link is there.
#include "core/json/JSONNode.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "engine/base/Files.h"
#include "engine/libs/Web.h"
#include "engine/ui/Button.h"
#include "net/FMServerApiManager.h"
#include "outreach/links/GiftDeepLinkPopup.h"
#include "tests/support/EventPlay.h"
#include "tests/support/FaultyDisk.h"
#include "tests/tools/life/Processes.h"

namespace game {

namespace {

// Both amounts that the gift changes are compared as one value, so a save with the gold but
// without the hammer equals neither the state before the gift nor the one after it.
struct LinkSave {
    int gold, hammers;
    bool operator==(const LinkSave&) const = default;
};
// GoogleTest finds this through the namespace of LinkSave, so it has to stay beside the struct for
// a failed EXPECT_EQ to print amounts instead of bytes.
void PrintTo(const LinkSave& save, std::ostream* out) {
    *out << save.gold << " gold, " << save.hammers << " hammers";
}

}

TEST(LinkPaymentsTest, anEndAtAnyCallThatChangesAFileNeitherLosesTheGiftOfALinkNorGivesItTwice) {
    const std::filesystem::path folder = testing::TempDir() + "links-" + std::to_string(getpid());
    End end = runInProcess([&] {
        EventPlay play(folder, "2027-02-03 10:00", 30);
        play.windows(10);
        // What a start after an end at this moment would find.
        auto saved = [&] {
            // Read from the disk and not from the running game, since only what is written
            // survives an end. A missing file is parsed as an empty object.
            JSONNode resources = JSONNode::parse(Files::read(folder / "ud.json").value_or("{}"))["resources"];
            return LinkSave{resources["gold"]["count"].asInt(), resources["boostHammer"]["count"].asInt()};
        };
        // The link counts as waiting as long as its id stands anywhere in the prefs.
        auto isWaiting = [&] {
            return Files::read(folder / "prefs").value_or("").find("welcome") != std::string::npos;
        };
        // 100 gold and 1 hammer are the modifications in the web answer below; the two places have
        // to change together.
        const LinkSave before = saved(), after{before.gold + 100, before.hammers + 1};

        bool isUsed = false;
        Web::answer([&](const WebRequest& request) -> WebAnswer {
            const std::string& url = request.url();
            if (url.ends_with("/auth")) return {200, R"({"token": "a", "userId": 5})"};
            if (url.find("/deeplink/") == url.npos) return {200, R"({"modifications": []})"};
            // The order of these checks matters: an address without /deeplink/ has been answered
            // above, so one that lacks the colon here is the report that the gift was taken. At
            // that moment the gift must already be in ud.json.
            if (url.find("/deeplink/:") == url.npos) {
                EXPECT_EQ(saved(), after) << "the server hears of it before it is safe";
                isUsed = true;
                return {200, R"({"id": "welcome"})"};
            }
            // Once the report has come, the same lookup also says "used", which is what the second
            // opening of the link at the end meets.
            return {200, std::string(isUsed ? R"({"used": "yes", )" : "{") +
                             R"("typeOf": "gift", "popup": "DeepLinkPopups/GiftDeepLink", "modifications":
                                [{"resource": "gold", "count": "100"}, {"resource": "boostHammer", "count": "1"}]})"};
        });
        auto servers = std::make_shared<FMServerApiManager>("http://game", "phone");
        ComponentProvider::registerComponent<IServerApiManager>(servers);
        servers->getServerApi<IAuthorizationServerApi>()->login(false);

        // Gives null after 40 rounds without the popup; the last step of the test counts on that.
        auto waitForGift = [&] {
            Ref<GiftDeepLinkPopup> popup;
            for (int i = 0; i < 40 && !popup; ++i) {
                play.listen(0.5);
                popup = PopupManager::instance()->activePopup().as<GiftDeepLinkPopup>();
            }
            return popup;
        };
        // Frames alone pass too quickly for a writer on another thread: 300 sleeps of 1 ms give it
        // at least 0.3 s of real time.
        auto waitForDisk = [&] {
            for (int i = 0; i < 300; ++i) { // files are written beside the game
                play.engine.frames(1);
                usleep(1000);
            }
        };
        Act::of({"link", "olvexlinkfb://id=welcome"})->begin();
        auto popup = waitForGift();
        ASSERT_TRUE(popup);
        // Lets the earlier writes finish, so that the link is on the disk before it is looked for,
        // and so that the hook below sees the changes of the taps.
        waitForDisk();
        EXPECT_TRUE(isWaiting());
        EXPECT_EQ(saved(), before);
        FaultyDisk::watch(folder);
        int changes = 0;
        // Runs before a call, so it sees what the previous one left. The result of the last call
        // is checked after the hook is taken off.
        FaultyDisk::beforeCall = [&] {
            ++changes;
            LinkSave now = saved();
            EXPECT_TRUE(now == after || (now == before && isWaiting())) << now.gold << " " << now.hammers;
        };
        // The second tap reaches the same button, held by the popup reference, and must not add
        // another 100 gold.
        for (int taps = 0; taps < 2; ++taps) popup->node()->at("Panel/Take")->get<Button>()->onClick.raise();
        waitForDisk();
        FaultyDisk::beforeCall = {};
        EXPECT_GT(changes, 0);
        EXPECT_EQ(saved(), after);
        EXPECT_TRUE(isUsed);
        EXPECT_FALSE(isWaiting());
        Act::of({"link", "olvexlinkfb://id=welcome?once=more"})->begin();
        EXPECT_FALSE(waitForGift());
        waitForDisk();
        EXPECT_EQ(saved(), after);
    });
    std::filesystem::remove_all(folder);
    EXPECT_EQ(end, End::Normal);
}

}

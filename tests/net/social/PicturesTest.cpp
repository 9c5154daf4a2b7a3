/*
 * Checks which addresses pictures may come from, how a single picture is loaded and how the
 * pictures of friends are asked for in turn. The web is scripted: addresses that end in "missing"
 * get a 404, others a picture of 12 by 7, and a counter shows whether a request was made at all.
 * The picture source applies the rule about hosts before it loads. The loader of friends' pictures
 * looks at these sources to choose whom to ask, and goes on when a friend raises that loading is
 * complete.
 */
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/libs/Web.h"
#include "net/PictureHosts.h"
#include "net/social/FriendAvatarLoader.h"
#include "net/social/PictureDataSource.h"
#include "tests/support/KnownPlayer.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// A friend who notes when the picture was asked for.
class Friend : public FakeSocialUser {
public:
    Friend(const std::string& id, std::shared_ptr<IPictureDataSource> picture, std::string& asked)
        : FakeSocialUser(id), picture_(std::move(picture)), asked_(asked) {}
    std::shared_ptr<IPictureDataSource> profilePicture() const override { return picture_; }
    // Just notes the id and never says that it is done, so the test decides when the next one's
    // turn comes.
    void loadProfilePicture(int, int) override { asked_ += id(); }

private:
    std::shared_ptr<IPictureDataSource> picture_;
    // Refers to a string of the test, which has to outlive the friends.
    std::string& asked_;
};

class FriendlyNetwork : public KnownPlayer {
public:
    using KnownPlayer::KnownPlayer;
    // Hands a list to whoever listens, as if the network had just loaded it.
    void tell(const SocialUsers& friends) { onFriendsLoaded(friends, FriendsType::InAppFriends); }
};

}

class PicturesTest : public testing::Test {
protected:
    PicturesTest() {
        auto settings = CustomBuildSettings::instance();
        settings->releaseServers.serverUrl = settings->debugServers.serverUrl = "http://127.0.0.1:8080";
        settings->pictureHosts = {"faces.example"};
        Web::answer([this](const WebRequest& request) {
            ++downloads;
            Bytes png = Picture(12, 7).toPng();
            return request.url().ends_with("missing") ? WebAnswer{.status = 404}
                                                      : WebAnswer{.body = {png.begin(), png.end()}};
        });
    }
    // The scripted answer holds a pointer to this fixture, so it must not stay behind.
    ~PicturesTest() override { Web::answer({}); }

    TestGame game;
    int downloads = 0;
};

TEST_F(PicturesTest, comeFromWhereTheBuildOrTheGameServerSaysOnly) {
    // The whole host has to match, not a part of the text. What stands before an "@" is a user's
    // name, so that address leads to evil.example. A longer host or a path with the right name
    // isn't enough either, and port 80801 begins like 8080 but is another. Plain http passes only
    // for the game server's own address and port.
    for (auto& [url, isAllowed] :
         std::map<std::string, bool>{{"https://faces.example/7.png?large", true},
                                     {"https://faces.example", true},
                                     {"http://faces.example/7.png", false},
                                     {"https://faces.example@evil.example/1", false},
                                     {"https://faces.example.evil.example/1", false},
                                     {"https://evil.example/faces.example", false},
                                     {"http://127.0.0.1:8080/network/pictures/greta.png", true},
                                     {"http://127.0.0.1:80801/greta.png", false},
                                     {"http://127.0.0.1/greta.png", false},
                                     {"file:///etc/passwd", false},
                                     {"", false}})
        EXPECT_EQ(PictureHosts::allow(url), isAllowed) << url;
    auto settings = CustomBuildSettings::instance();
    // The same rule with a game server elsewhere: being the configured one doesn't make http
    // acceptable.
    settings->releaseServers.serverUrl = settings->debugServers.serverUrl = "http://game.example";
    EXPECT_FALSE(PictureHosts::allow("http://game.example/greta.png")) << "plain http on this machine only";
}

TEST_F(PicturesTest, eachAskingHasOneAnswer) {
    std::string heard;
    auto load = [&](const std::shared_ptr<PictureDataSource>& picture, const std::string& url = "") {
        // The same picture is loaded several times here. Listeners left from the last time would
        // write their word again, and one answer would look like two.
        picture->pictureLoaded().clear();
        picture->pictureLoadingFailed().clear();
        picture->pictureLoaded().add([&] { heard += "here "; });
        picture->pictureLoadingFailed().add([&] { heard += "failed "; });
        picture->load(url);
        game.frames(20);
        return std::exchange(heard, "");
    };
    auto picture = std::make_shared<PictureDataSource>("https://faces.example/1", true);
    // While loading is prevented, asking brings neither success nor failure, and starts no
    // request.
    EXPECT_EQ(load(picture), "") << "not allowed yet";
    picture->setPreventPictureLoading(false);
    EXPECT_EQ(load(picture), "here ");
    EXPECT_EQ(picture->pictureSize().width, 12);
    EXPECT_EQ(load(picture, "https://faces.example/missing"), "failed ");
    EXPECT_FALSE(picture->isPictureLoaded());
    // A failed load marks the picture as not loaded but keeps the sprite, so there is still
    // something to show.
    EXPECT_TRUE(picture->pictureSprite()) << "the last one stays";
    EXPECT_EQ(downloads, 2);
    // The address is refused before any request, so the counter stays at 2: one for the picture,
    // one for the missing one.
    EXPECT_EQ(load(PictureDataSource::of("http://evil.example/1")), "failed ");
    EXPECT_EQ(downloads, 2);
    // Without an address there is no source at all, so callers have to expect null.
    EXPECT_FALSE(PictureDataSource::of(""));
}

TEST_F(PicturesTest, thoseOfFriendsComeOneAfterTheOtherAlsoWhenOneCantBeHad) {
    std::string asked;
    auto network = std::make_shared<FriendlyNetwork>();
    ComponentProvider::registerComponent<ISocialNetworkService>(network);
    auto there = std::make_shared<PictureDataSource>("https://faces.example/1");
    // This picture is loaded beforehand, so its friend needs no asking.
    there->load();
    game.frames(20);
    auto picture = std::make_shared<PictureDataSource>("https://faces.example/missing");
    SocialUsers friends;
    // The map sorts by id, so friends[2] is "c". "a" has no picture and "b" has one already, which
    // leaves "c" and "d" to be asked.
    for (auto& [id, one] : std::map<std::string, std::shared_ptr<PictureDataSource>>{
             {"a", nullptr}, {"b", there}, {"c", picture}, {"d", picture}})
        friends.push_back(std::make_shared<Friend>(id, one, asked));
    SceneNode::create("Loader")->add<FriendAvatarLoader>();
    network->tell(friends);
    game.frames(3);
    EXPECT_EQ(asked, "") << "nobody is logged in";
    network->enter("ann");
    game.frames(3);
    // "d" isn't asked yet, as "c" hasn't finished.
    EXPECT_EQ(asked, "c");
    friends[2]->profilePictureLoadingComplete().raise(friends[2].get());
    // The first signal of "c" lets "d" go ahead, though the picture was never loaded. The second
    // one must not ask for "d" again.
    friends[2]->profilePictureLoadingComplete().raise(friends[2].get());
    EXPECT_EQ(asked, "cd");
}

}

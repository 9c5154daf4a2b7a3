/*
 * Runs the image loader in a test game whose web answers are scripted, so that a counter of
 * requests tells a download from a picture read from the cache. The fixture's load() asks for one
 * address, lets the game run and returns the size of the sprite, while files() lists the cached
 * pictures in the data folder. Between loads the tests damage or age those files or change the
 * answer, and judge by sizes, the counter and the files that are left.
 */
#include "net/ImageLoader.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/libs/Web.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

static std::string pngOf(int width, int height) {
    Bytes png = Picture(width, height).toPng();
    return {png.begin(), png.end()};
}

class ImageLoaderTest : public testing::Test {
protected:
    void SetUp() override {
        // The answer is read from the member at each request, so a test that assigns a new one
        // changes the next download.
        Web::answer([this](const WebRequest&) {
            ++downloads;
            return answer;
        });
    }
    // Width and height of the sprite; 0 when none came.
    Vec2 load(const std::string& url, int width = ImageLoader::longestSide) {
        std::optional<Vec2> size;
        loader->loadSpriteByUrl(
            url, [&](const Ref<Sprite>& sprite) { size = sprite ? sprite->rect.size() : Vec2(); }, width);
        // The callback writes to a local, so the answer has to come within these frames. An empty
        // optional means no call at all, while a call without a sprite gives 0 by 0.
        game.frames(20);
        EXPECT_TRUE(size) << "always an answer";
        return size.value_or(Vec2());
    }
    std::vector<std::filesystem::path> files() {
        std::vector<std::filesystem::path> files;
        for (auto& file : std::filesystem::directory_iterator(Device::dataFolder()))
            if (file.path().filename().string().starts_with("pictureCache_")) files.push_back(file);
        return files;
    }

    TestGame game;
    Ref<ImageLoader> loader = SceneNode::create("loader")->add<ImageLoader>();
    WebAnswer answer{.body = pngOf(12, 7)};
    int downloads = 0;
};

TEST_F(ImageLoaderTest, aPictureIsFetchedOnceAndAgainWhenItsFileIsDamaged) {
    EXPECT_EQ(load("http://faces/1"), Vec2(12, 7));
    EXPECT_EQ(load("http://faces/1", 4), Vec2(4, 7));
    EXPECT_EQ(downloads, 1);
    ASSERT_EQ(files().size(), 1u);
    // A PNG has 8 bytes of signature and 25 of header chunk, so 30 bytes end within the header and
    // the file can't be decoded.
    Files::replace(files()[0], answer.body.substr(0, 30));
    EXPECT_EQ(load("http://faces/1"), Vec2(12, 7));
    EXPECT_EQ(downloads, 2);
    // The query is part of what tells pictures apart, so this address gets a file of its own.
    EXPECT_EQ(load("http://faces/1?large"), Vec2(12, 7));
    EXPECT_EQ(files().size(), 2u);
}

TEST_F(ImageLoaderTest, ofManyPicturesThoseGoThatWereSeenLongestAgo) {
    load("http://faces/friend");
    auto friends = files();
    // Makes one file more than the limit, each an hour older than the one before and all older
    // than the friend's picture.
    for (size_t i = 0; i <= ImageLoader::mostFiles; i++) {
        auto file = Device::dataFolder() / ("pictureCache_" + std::to_string(i));
        Files::replace(file, "");
        std::filesystem::last_write_time(file, std::filesystem::last_write_time(friends.at(0)) -
                                                   std::chrono::hours(i + 1));
    }
    // Now the friend's picture is the oldest and would go first, unless the next load, though
    // served from the cache, renews its time.
    std::filesystem::last_write_time(friends.at(0), std::filesystem::file_time_type::min());
    load("http://faces/friend"); // seen again
    load("http://faces/new");
    EXPECT_LE(files().size(), ImageLoader::mostFiles + 1);
    EXPECT_TRUE(std::filesystem::exists(friends.at(0)));
}

TEST_F(ImageLoaderTest, aFaceStaysThoughTheGamesOwnServerHasAnotherAddressWithEachStart) {
    auto settings = CustomBuildSettings::instance();
    // The two addresses differ in the port alone. One download for both shows that the cache
    // doesn't tell them apart by the game server's address.
    for (std::string server : {"http://127.0.0.1:4001", "http://127.0.0.1:4002"}) {
        settings->releaseServers.serverUrl = settings->debugServers.serverUrl = server;
        EXPECT_EQ(load(server + "/greta.png"), Vec2(12, 7));
    }
    EXPECT_EQ(downloads, 1);
}

TEST_F(ImageLoaderTest, whatIsNoPictureOrTooLargeDoesNoHarm) {
    std::string giant = pngOf(1, 1);
    // Bytes 16 to 23 of a PNG hold width and height, high byte first. Both become 0x4000, which is
    // 16384, and 16384 * 16384 * 4 bytes are 1 GiB. The length 8 is given because the text
    // contains zero bytes.
    giant.replace(16, 8, std::string("\0\0\x40\0\0\0\x40\0", 8)); // says that it unfolds to a gigabyte
    for (std::string body :
         {std::string(), std::string("<html>"), std::string("\xff\xd8\xff\xe0\0\0\0\0\0\0\0\0", 12), giant,
          pngOf(5000, 1), pngOf(9, 9) + std::string(5 << 20, ' ')}) {
        answer.body = body;
        // The counter goes into the address, so each body is asked for under a new one and can't
        // meet an earlier result.
        EXPECT_EQ(load("http://faces/" + std::to_string(downloads)), Vec2());
    }
    // The body is a good picture this time, so it is the status alone that has to make the load
    // fail.
    answer = {.status = 404, .body = pngOf(1, 1)};
    EXPECT_EQ(load("http://faces/missing"), Vec2());
    EXPECT_TRUE(files().empty());
}

}

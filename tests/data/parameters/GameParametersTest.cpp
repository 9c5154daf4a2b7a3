/*
 * Checks where the game's parameters come from and when they change: a shipped file, a stored copy
 * in the sandbox and an asset server, each with overrides for focus groups. The fixture writes the
 * shipped file, answers web requests from a map by file name, notes what was asked and counts
 * changes. load() makes a new GameParameters as a restart of the game would, so whatever a later
 * load() still sees has been stored on disk. The last two tests need no fixture and check how
 * single values and links are read from JSON.
 */
#include "data/parameters/GameParameters.h"
#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/ports/IServerSyncAllowanceContainer.h"
#include "core/ports/IUserProfileController.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/parameters/PathAndBundleNamePairExtensions.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/libs/Web.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

struct TestGroup : IUserProfileController {
    // While this is false the player's group is unknown, and parameters can't be chosen yet.
    bool isInitialized_ = true;
    std::string group = "12";
    Event<> updated;
    bool isInitialized() const override { return isInitialized_; }
    Event<>& dataUpdated() override { return updated; }
    std::string focusGroupId() const override { return group; }
    void allowQuestFocusGroupChange() override {}
};

class GameParametersTest : public testing::Test {
protected:
    void SetUp() override {
        ComponentProvider::registerComponent<IUserProfileController>(profile);
        Device::facts().shippedFolder = Device::dataFolder() / "shipped";
        // Group 12 has its overrides in place, group 31 names a file that is not shipped, and
        // other groups get the plain values. So maxLives is 7 for group 12 and 5 for the rest.
        Files::replace(
            Device::shippedFolder() / "parameters.json",
            R"({"maxLives": 5, "gold": 1, "overrides": {"12": {"maxLives": 7}, "31": "group31.json"}})");
        Web::answer([this](const WebRequest& request) {
            // One comparison covers two things: the method is POST and the body is empty.
            EXPECT_EQ(request.method() + request.sentText(), "POST");
            // Keeps what follows the last slash, so tests compare file names and not whole
            // addresses.
            asked.push_back(request.url().substr(request.url().rfind('/') + 1));
            // A file that the test hasn't listed gives status 500. Looking with contains() first
            // keeps the lookup from adding an empty entry to the map.
            return answers.contains(asked.back()) ? WebAnswer{200, answers[asked.back()]}
                                                  : WebAnswer{500, ""};
        });
    }
    void TearDown() override {
        // The handler holds a pointer to this fixture and must be gone before the fixture is
        // destroyed.
        Web::answer({});
        // The servers belong to a shared instance; an address left there would make the next test
        // ask a server.
        servers() = {};
    }
    static ServersDescription& servers() { return CustomBuildSettings::instance()->releaseServers; }

    void load(bool updateFromServer = false) {
        parameters = std::make_shared<GameParameters>(updateFromServer);
        // Added before loading starts, so that the first change is counted too.
        parameters->onChanged.add([this] { ++changes; });
        parameters->restartLoading();
        game.frames(20);
    }
    // The default 3 appears in none of the files, so a 3 means that no parameters have been
    // applied.
    int maxLives() { return parameters->data().getInt("maxLives", 3); }

    TestGame game;
    std::shared_ptr<TestGroup> profile = std::make_shared<TestGroup>();
    std::shared_ptr<GameParameters> parameters;
    std::map<std::string, std::string> answers;
    std::vector<std::string> asked;
    int changes = 0;
};

TEST_F(GameParametersTest, theShippedOnesServeWithoutAServer) {
    profile->isInitialized_ = false;
    load(true);
    EXPECT_EQ(changes, 0);
    EXPECT_EQ(maxLives(), 3);
    // The updated event is not raised: the load that waits for the group notices the flag by
    // itself while frames run.
    profile->isInitialized_ = true;
    game.frames(20);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(maxLives(), 7);
    // The override of group 12 replaces only the value it names; "gold" keeps its shipped value.
    EXPECT_EQ(parameters->data().getInt("gold"), 1);

    // Group 13 has no overrides, so the earlier 7 must not linger and the plain 5 returns.
    profile->group = "13";
    parameters->restartLoading();
    game.frames(20);
    EXPECT_EQ(maxLives(), 5);
    // Updating was allowed, but without a server address nothing may be sent.
    EXPECT_TRUE(asked.empty());
}

TEST_F(GameParametersTest, theShippedOnesTakeThePlaceOfADamagedCopy) {
    load();
    // An empty file, one cut off inside a text and one cut off inside a key. A reader that accepts
    // the readable beginning would give 9 lives, so a damaged copy has to be refused as a whole.
    for (const char* damage :
         {"", R"({"maxLives": 9, "gold": 2, "offers": {"first)", R"({"maxLives": 9, "go)"}) {
        auto copy = FileUtils::getSandBoxPathToFile("parameters.json");
        Files::replace(copy, damage);
        load();
        EXPECT_EQ(maxLives(), 7);
        EXPECT_EQ(parameters->data().getInt("gold"), 1);
        // The damaged copy is also replaced on disk, byte for byte, by the shipped file.
        EXPECT_EQ(Files::read(copy), Files::read(Device::shippedFolder() / "parameters.json"));
    }
}

TEST_F(GameParametersTest, newOnesComeFromTheServer) {
    servers().assetServerUrl = "https://assets.test";
    load(true);
    EXPECT_EQ(asked.size(), 1u);
    // The first question was answered with an error. The next comes after a minute: still 1
    // request at 59 seconds, 2 at 61.
    game.seconds(59);
    EXPECT_EQ(asked.size(), 1u);
    game.seconds(2);
    EXPECT_EQ(asked.size(), 2u) << "asks again once a minute";
    EXPECT_EQ(maxLives(), 7);

    answers["parameters.json"] = R"({"maxLives": 9})";
    game.seconds(61);
    // One change for the shipped parameters and one for those from the server. The new file has no
    // overrides, so group 12 now gets the plain 9.
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(maxLives(), 9);
    // No update from the server this time, so the 9 can only come from the stored copy.
    load();
    EXPECT_EQ(maxLives(), 9) << "they are stored";
}

TEST_F(GameParametersTest, whatIsNoFileIsAskedForAgain) {
    servers().assetServerUrl = "https://assets.test";
    profile->group = "31";
    const std::string good = R"({"maxLives": 9, "overrides": {"31": "group31.json"}})";
    // Nothing at all, a web page, JSON that is cut off, and proper JSON that carries an error
    // instead of parameters.
    for (const char* bad : {"", "<html>", R"({"maxLives": 4, "go)", R"({"error": {"type": "wrong path"}})"}) {
        answers = {{"parameters.json", bad}, {"group31.json", bad}};
        load(true);
        EXPECT_EQ(maxLives(), 5) << bad;
        answers["parameters.json"] = good;
        game.seconds(61);
        // The main file is good now, but it names a group file that is still bad. Both count as
        // one update: taking the main file alone would show 9.
        EXPECT_EQ(maxLives(), 5) << bad << " for the group";
        load();
        EXPECT_EQ(maxLives(), 5) << "nothing is stored";
    }
    load(true);
    answers["group31.json"] = R"({"maxLives": 8})";
    game.seconds(61);
    // Once both files are good the update goes through, and the group's 8 lies over the plain 9.
    EXPECT_EQ(maxLives(), 8);
}

TEST_F(GameParametersTest, anAnswerWithoutAnyValueThatTheGameKnowsTakesNoneAway) {
    servers().assetServerUrl = "https://assets.test";
    // An empty object, a key the game doesn't know, and overrides without a plain value. None may
    // replace the parameters in use, so 7 lives and 1 gold stay, even though the last one offers
    // group 12 a single life.
    for (const char* none : {"{}", R"({"minLives": 1})", R"({"overrides": {"12": {"maxLives": 1}}})"}) {
        answers["parameters.json"] = none;
        load(true);
        game.seconds(61);
        load();
        EXPECT_EQ(maxLives(), 7) << none;
        EXPECT_EQ(parameters->data().getInt("gold"), 1) << none;
    }
}

TEST_F(GameParametersTest, newOnesWaitForAQuietMoment) {
    struct Level : IServerSyncAllowanceContainer {
        // Only the permission to change parameters depends on this; syncing with the server is
        // allowed throughout.
        bool isOver = false;
        bool isServerSyncAllowed() const override { return true; }
        bool isParametersUpdateAllowed() const override { return isOver; }
    };
    auto level = std::make_shared<Level>();
    ComponentProvider::registerComponent<IServerSyncAllowanceContainer>(level);
    servers().assetServerUrl = "https://assets.test";
    answers["parameters.json"] = R"({"maxLives": 9})";
    load(true);
    game.seconds(61);
    // The answer has come in by now but is held back, since the level isn't over.
    EXPECT_EQ(maxLives(), 7);
    level->isOver = true;
    // Two frames are enough: the parameters that were held back are applied without waiting a
    // minute for the next request.
    game.frames(2);
    EXPECT_EQ(maxLives(), 9);
}

TEST_F(GameParametersTest, whatCantBeStoredChangesNothing) {
    servers().assetServerUrl = "https://assets.test";
    profile->group = "31";
    answers = {{"parameters.json", R"({"maxLives": 9, "overrides": {"31": "group31.json"}})"},
               {"group31.json", "{}"}};
    // A folder with something in it stands where the group's file has to be written, so storing
    // fails after both files were received.
    std::filesystem::create_directories(FileUtils::getSandBoxPathToFile("parameters") / "group31.json" / "x");
    load(true);
    EXPECT_EQ(asked.size(), 2u);
    // The one change is that of the shipped parameters. Had the main file been applied before the
    // group's file was stored, maxLives would be 9.
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(maxLives(), 5);
    load();
    EXPECT_EQ(maxLives(), 5);
}

TEST_F(GameParametersTest, aGroupMayHaveAFileOfItsOwn) {
    servers().assetServerUrl = "https://assets.test";
    profile->group = "31";
    answers = {{"parameters.json", R"({"maxLives": 5, "overrides": {"31": "ud.json"}})"},
               {"ud.json", R"({"maxLives": 8})"}};
    // The group's file has the same name as a file of the player's. Files of groups are kept in a
    // folder of their own, so this one must remain untouched.
    Files::replace(FileUtils::getSandBoxPathToFile("ud.json"), "the player's progress");
    load(true);
    EXPECT_EQ(maxLives(), 8);
    EXPECT_EQ(Files::read(FileUtils::getSandBoxPathToFile("ud.json")), "the player's progress");

    asked.clear();
    // These names would lead out of that folder. They are refused before a request is made, so
    // each load asks for the main file only, and the stored 8 stays in place of the 1.
    for (const char* name : {"../ud.json", "..", "/ud.json"}) {
        answers["parameters.json"] = R"({"maxLives": 1, "overrides": {"31": ")" + std::string(name) + "\"}}";
        load(true);
    }
    EXPECT_EQ(asked, (std::vector<std::string>(3, "parameters.json")));
    EXPECT_EQ(maxLives(), 8);
}

TEST(PathAndBundleNamePairExtensions, readLinks) {
    JSONNode list = JSONNode::parse(R"(["hut", "Island/Hut", "island"])"),
             object = JSONNode::parse(R"({"s": "hut", "f": "Island/Hut", "b": "island"})");
    // A list in the order of name, path, bundle and an object with keys must give the same link,
    // whichever reader is used.
    for (auto& link : {PathAndBundleNamePairExtensions::fromGameParameters(GameParametersCollection(list)),
                       PathAndBundleNamePairExtensions::fromJson(list.asArray()),
                       PathAndBundleNamePairExtensions::fromJson(object.asObject())})
        EXPECT_EQ(link.toString(), "PathAndBundleNamePair: hut (island:Island/Hut)");
    // An empty list gives an empty path and no exception.
    EXPECT_EQ(PathAndBundleNamePairExtensions::fromJson(JSONArray()).fullPath, "");
}

TEST(GameParametersCollection, givesDefaultsForWhatCantBeRead) {
    Device::facts().platform = Platform::Android;
    GameParametersCollection data(JSONNode::parse(
        R"({"five": "five", "seven": "7", "half": "2,5", "on": "true", "empty": "", "list": ["a", "b"], "price": 1,
            "price_android": 2, "deep": {"down": 4}, "day": "tomorrow"})"));
    EXPECT_EQ(data.getInt("five", 5), 5);
    EXPECT_EQ(data.getInt("seven", 5), 7);
    // The comma is taken as a decimal sign, so the value reads as 2.5; it is no whole number, and
    // getInt falls back to the default.
    EXPECT_EQ(data.getInt("half", 5), 5);
    EXPECT_EQ(data.getFloat("half"), 2.5f);
    EXPECT_TRUE(data.getBool("on"));
    EXPECT_TRUE(data.getBool("missing", true));
    // An empty text counts as missing, and so does an object where a text is asked for.
    EXPECT_EQ(data.getString("empty", "x"), "x");
    EXPECT_EQ(data.getString("deep", "x"), "x");
    // On Android "price_android" goes before "price", so 2 is read and not 1.
    EXPECT_EQ(data.getInt("price"), 2);
    EXPECT_EQ(data["deep"]["down"].asInt(), 4);
    EXPECT_EQ(data["list"].getString(1), "b");
    EXPECT_EQ(data["list"].getString(-1, "x"), "x");
    // A missing key gives an empty collection, so lookups can be chained without checks in
    // between.
    EXPECT_EQ(data["missing"]["too"].count(), 0);
    EXPECT_FALSE(data.hasKey("missing"));
    EXPECT_EQ(data.getDateTime("day", "2020-01-01 00:00:00"), *parseDateTime("2020-01-01"));

    using Path = GameParametersCollection::Path;
    EXPECT_EQ(data.getString(Path{"deep", "down"}), "4");
    EXPECT_EQ(data.getString(Path{"price"}), "2");
    // The path breaks off at its second step, and the default is returned as for a single missing
    // key.
    EXPECT_EQ(data.getString(Path{"deep", "missing", "down"}, "x"), "x");
    EXPECT_EQ(data.getDateTime(Path{"day"}, "2020-01-01 00:00:00"), *parseDateTime("2020-01-01"));

    // Both ways of getting JSON must give a copy: writing 5 into it leaves the collection's own 4
    // as it was.
    for (JSONNode copy : {data["deep"].toJson(), data.toJson("deep")}) {
        EXPECT_EQ(copy["down"].value(), "4");
        copy["down"] = 5;
    }
    EXPECT_EQ(data["deep"].getInt("down"), 4);
    // toJson() takes the key literally and ignores the platform, unlike getInt() above.
    EXPECT_EQ(data.toJson("price").value(), "1") << "of all platforms";
    EXPECT_EQ(data.toJson("missing"), nullptr);
    // The same collection reads 1 now: the platform is looked up at each read and not fixed when
    // the collection is made.
    Device::facts().platform = Platform::Other;
    EXPECT_EQ(data.getInt("price"), 1);
}

}

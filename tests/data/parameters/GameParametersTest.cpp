#include "data/parameters/GameParameters.h"
#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/ports/IUserProfileController.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/libs/Web.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

struct TestGroup : IUserProfileController {
    bool isInitialized = true;
    std::string group = "12";
    Event<> updated;
    bool IsInitialized() const override { return isInitialized; }
    Event<>& DataUpdated() override { return updated; }
    std::string FocusGroupId() const override { return group; }
    void AllowQuestFocusGroupChange() override {}
};

class GameParametersTest : public testing::Test {
protected:
    void SetUp() override {
        ComponentProvider::RegisterComponent<IUserProfileController>(profile);
        Device::facts().shippedFolder = Device::dataFolder() / "shipped";
        Files::replace(
            Device::shippedFolder() / "parameters.json",
            R"({"maxLives": 5, "gold": 1, "overrides": {"12": {"maxLives": 7}, "31": "group31.json"}})");
        Web::answer([this](const WebRequest& request) {
            asked.push_back(request.url().substr(request.url().rfind('/') + 1));
            return answers.contains(asked.back()) ? WebAnswer{200, answers[asked.back()]}
                                                  : WebAnswer{500, ""};
        });
    }
    void TearDown() override {
        Web::answer({});
        servers() = {};
    }
    static ServersDescription& servers() { return CustomBuildSettings::Instance()->releaseServers; }

    void load(bool updateFromServer = false) {
        parameters = std::make_shared<GameParameters>(updateFromServer);
        parameters->OnChanged.add([this] { ++changes; });
        parameters->RestartLoading();
        game.frames(10);
    }
    int maxLives() { return parameters->Data().GetInt("maxLives", 3); }

    TestGame game;
    std::shared_ptr<TestGroup> profile = std::make_shared<TestGroup>();
    std::shared_ptr<GameParameters> parameters;
    std::map<std::string, std::string> answers;
    std::vector<std::string> asked;
    int changes = 0;
};

TEST_F(GameParametersTest, theShippedOnesServeWithoutAServer) {
    profile->isInitialized = false;
    load(true);
    EXPECT_EQ(changes, 0);
    EXPECT_EQ(maxLives(), 3);
    profile->isInitialized = true;
    game.frames(10);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(maxLives(), 7);
    EXPECT_EQ(parameters->Data().GetInt("gold"), 1);

    profile->group = "13";
    parameters->RestartLoading();
    game.frames(10);
    EXPECT_EQ(maxLives(), 5);
    EXPECT_TRUE(asked.empty());
}

TEST_F(GameParametersTest, newOnesComeFromTheServer) {
    servers().assetServerUrl = "https://assets.test";
    load(true);
    EXPECT_EQ(asked.size(), 1u);
    game.seconds(59);
    EXPECT_EQ(asked.size(), 1u);
    game.seconds(2);
    EXPECT_EQ(asked.size(), 2u) << "asks again once a minute";
    EXPECT_EQ(maxLives(), 7);

    answers["parameters.json"] = R"({"maxLives": 9})";
    game.seconds(61);
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(maxLives(), 9);
    load();
    EXPECT_EQ(maxLives(), 9) << "they are stored";

    answers["parameters.json"] = "<html>";
    load(true);
    EXPECT_EQ(maxLives(), 9);
}

TEST_F(GameParametersTest, whatCantBeStoredChangesNothing) {
    servers().assetServerUrl = "https://assets.test";
    profile->group = "31";
    answers = {{"parameters.json", R"({"maxLives": 9, "overrides": {"31": "group31.json"}})"},
               {"group31.json", "{}"}};
    std::filesystem::create_directories(FileUtils::GetSandBoxPathToFile("parameters") / "group31.json" / "x");
    load(true);
    EXPECT_EQ(asked.size(), 2u);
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
    Files::replace(FileUtils::GetSandBoxPathToFile("ud.json"), "the player's progress");
    load(true);
    EXPECT_EQ(maxLives(), 8);
    EXPECT_EQ(Files::read(FileUtils::GetSandBoxPathToFile("ud.json")), "the player's progress");

    asked.clear();
    for (const char* name : {"../ud.json", "..", "/ud.json"}) {
        answers["parameters.json"] = R"({"maxLives": 1, "overrides": {"31": ")" + std::string(name) + "\"}}";
        load(true);
    }
    EXPECT_EQ(asked, (std::vector<std::string>(3, "parameters.json")));
    EXPECT_EQ(maxLives(), 8);
}

TEST(GameParametersCollection, givesDefaultsForWhatCantBeRead) {
    Device::facts().platform = Platform::Android;
    GameParametersCollection data(JSONNode::Parse(
        R"({"five": "five", "seven": "7", "half": "2,5", "on": "true", "empty": "", "list": ["a", "b"], "price": 1,
            "price_android": 2, "deep": {"down": 4}, "day": "tomorrow"})"));
    EXPECT_EQ(data.GetInt("five", 5), 5);
    EXPECT_EQ(data.GetInt("seven", 5), 7);
    EXPECT_EQ(data.GetInt("half", 5), 5);
    EXPECT_EQ(data.GetFloat("half"), 2.5f);
    EXPECT_TRUE(data.GetBool("on"));
    EXPECT_TRUE(data.GetBool("missing", true));
    EXPECT_EQ(data.GetString("empty", "x"), "x");
    EXPECT_EQ(data.GetString("deep", "x"), "x");
    EXPECT_EQ(data.GetInt("price"), 2);
    EXPECT_EQ(data["deep"]["down"].AsInt(), 4);
    EXPECT_EQ(data["list"].GetString(1), "b");
    EXPECT_EQ(data["list"].GetString(-1, "x"), "x");
    EXPECT_EQ(data["missing"]["too"].Count(), 0);
    EXPECT_FALSE(data.HasKey("missing"));
    EXPECT_EQ(data.GetDateTime("day", "2020-01-01 00:00:00"), *parseDateTime("2020-01-01"));

    JSONNode copy = data["deep"].ToJson();
    copy["down"] = 5;
    EXPECT_EQ(data["deep"].GetInt("down"), 4);
    Device::facts().platform = Platform::Other;
    EXPECT_EQ(data.GetInt("price"), 1);
}

}

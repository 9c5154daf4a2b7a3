/*
 * Checks how the editor's client classes turn calls into web requests and answers into callbacks.
 * Most tests replace the network with a function that records each request and returns a canned
 * answer. They start a call, run a few game frames so that the callback can arrive, then compare
 * the recorded request and the text or error. The last test instead runs a real server process and
 * polls until a board arrives or the tries run out.
 */
#include "engine/assets/Bundle.h"
#include "engine/base/Text.h"
#include "engine/libs/Web.h"
#include "models/catalogue/InGameSelectorModel.h"
#include "tests/support/TestGame.h"
#include "tools/editor/server/BaseServerApi.h"
#include "tools/editor/server/EditorServer.h"
#include "tools/editor/server/EditorServers.h"
#include "tools/spare/EditorAdminServerApi.h"
#include "tools/spare/InGameModel_Server_StorageDriver.h"

#include <gtest/gtest.h>
#include <thread>

namespace game::editor {

namespace {

// Holds one fake network and the client under test. The installed function keeps a pointer to this
// object, so a Server must stay where it was built, and the destructor removes the function before
// the members it uses are gone.
struct Server {
    TestGame game;
    std::vector<WebRequest> asked;
    WebAnswer answer{200, "{\"id\": 5}"};
    // Starts with a text no success leaves behind: a good answer sets error to "", so "none yet"
    // means that no callback has run.
    std::string text, error = "none yet";

    Server() {
        Web::answer([this](const WebRequest& request) {
            asked.push_back(request);
            return answer;
        });
    }
    ~Server() { Web::answer({}); }

    BaseServerApi api{{.name = "x",
                       .url = "http://127.0.0.1:5161",
                       .newUrl = "https://admin.example",
                       .login = "ann",
                       .password = "a&b c",
                       .newApiKey = "reef"},
                      {"Ann", {}}};
    // The callback writes into this Server, so it must not outlive it. A null error pointer stands
    // for success and becomes "".
    ServerResponce::Callback take() {
        return [this](const std::string& answered, const std::shared_ptr<IServerError>& wrong) {
            text = answered;
            error = wrong ? wrong->msg() : "";
        };
    }
};

}

TEST(EditorServerApi, asksByTheRoutesOfTheServer) {
    Server server;
    auto& api = server.api;
    const std::string rest = "http://127.0.0.1:5161/editor-api",
                      admin = "https://admin.example/index.php?r=level_editor/";
    auto cb = server.take();
    // Never given a function, so the two calls that take it also show that a request goes out
    // without one.
    ServerJSONResponse::Callback json;
    // Each row holds a call, the address up to where the login parameters are appended, and the
    // form body. The address therefore ends in "?" or "&": "/season/7?" becomes
    // "/season/7?login=ann&password=...".
    const std::tuple<std::function<void()>, std::string, std::string> calls[]{
        {[&] { api.createSeason("S", cb); }, rest + "/season?", "_method=post&data=S"},
        {[&] { api.saveSeason("S", 7, cb); }, rest + "/season/7?", "_method=put&data=S"},
        {[&] { api.deleteSeason(7, cb); }, rest + "/season/7?", "_method=delete"},
        {[&] { api.createEpisode("E", 7, cb); }, rest + "/season/7/episode?", "_method=post&data=E"},
        {[&] { api.saveEpisode("E", 7, 8, cb); }, rest + "/season/7/episode/8?", "_method=put&data=E"},
        {[&] { api.deleteEpisode(7, 8, cb); }, rest + "/season/7/episode/8?", "_method=delete"},
        {[&] { api.createLvl("L", 7, 8, cb); }, rest + "/season/7/episode/8/level?", "_method=post&data=L"},
        {[&] { api.deleteLvl(7, 8, 9, cb); }, rest + "/season/7/episode/8/level/9?", "_method=delete"},
        {[&] { api.deleteInGameSelector(7, 8, 9, 10, cb); },
         rest + "/season/7/episode/8/level/9/level-adaptation/10?", "_method=delete"},
        {[&] { api.cloneModels("host", {}, cb); }, rest + "/level/load?",
         "_method=put&data=" + Web::escape(R"({"server":"host", "levels":[  ]})")},
        {[&] { api.loadAllModels(cb); }, admin + "models&", "_method=get"},
        {[&] { api.loadLvl(15, json); }, admin + "level/view&id=15&", "_method=get"},
        {[&] { api.loadLvlBySelector(15, json); }, admin + "level/view-adaptation&id=15&", "_method=get"},
        {[&] { api.saveLvl("L", 7, 8, 9, cb); }, admin + "level/save&id=9&", "_method=put&data=L"},
        {[&] { api.saveSelector("L", 7, 8, 9, 10, cb); }, admin + "level/save-adaptation&id=10&",
         "_method=put&data=L"},
        {[&] { api.createInGameSelector("L", 7, 8, 9, cb); }, admin + "level/create-adaptation&",
         "_method=put&data=L"},
    };
    for (auto& [call, address, form] : calls) {
        // Emptied for each row, so that the size check proves one call makes exactly one request
        // and asked[0] belongs to this row.
        server.asked.clear();
        call();
        server.game.frames(3);
        ASSERT_EQ(server.asked.size(), 1u) << address;
        auto& request = server.asked[0];
        // The password "a&b c" holds two characters that need escaping; a bare "&" would end the
        // parameter after "a".
        EXPECT_EQ(request.url(), address + "login=ann&password=a%26b%20c");
        // Every route is sent as POST, and the intended verb travels in the form's _method field.
        EXPECT_EQ(request.method() + " " + request.sentText(), "POST " + form);
        bool isAdmin = address.starts_with(admin);
        // The key and user headers go with the admin address only; for the other routes both must
        // be absent or empty.
        EXPECT_EQ(request.sentHeader("M3EditorAPIKey"), isAdmin ? "reef" : "") << address;
        EXPECT_EQ(request.sentHeader("M3EditorUser"), isAdmin ? "Ann" : "") << address;
    }
    EXPECT_EQ(server.text, "{\"id\": 5}");
    EXPECT_EQ(server.error, "");
}

TEST(EditorServerApi, saysWhyThereIsNoAnswer) {
    Server server;
    // Pairs an answer with a fragment its error must contain. A 200 with cut-off or empty JSON
    // counts as a failure too. The last fragment, "", is found in any string, so for status 0 only
    // the check for a non-empty error matters.
    const std::pair<WebAnswer, const char*> answers[]{
        {{404, "{}"}, "404"}, {{200, "{\"id\": "}, "half"}, {{200, ""}, "half"}, {{0, ""}, ""}};
    for (auto& [answer, error] : answers) {
        server.answer = answer;
        server.error = "";
        server.api.createSeason("{}", server.take());
        server.game.frames(3);
        EXPECT_EQ(server.text, "");
        EXPECT_NE(server.error, "");
        EXPECT_NE(server.error.find(error), std::string::npos) << server.error;
    }
    // The second address merely begins like the local one, and in the third everything before "@"
    // is user info, so the host is a.example. Comparing only the start of the address would let
    // both through.
    for (const char* address :
         {"http://editor.example", "http://127.0.0.1.example", "http://127.0.0.1:5@a.example", ""}) {
        server.asked.clear();
        // The client is a temporary, gone before the frames run, so delivering the error must not
        // depend on it being alive.
        BaseServerApi({.name = "far", .url = address, .newUrl = address}).createSeason("{}", server.take());
        server.game.frames(3);
        EXPECT_TRUE(server.asked.empty()) << address << ": others would read the password";
        EXPECT_NE(server.error.find("far"), std::string::npos);
    }
}

TEST(EditorServerApi, knowsTheServersOfItsBuild) {
    TestGame game(TestGame::withContent());
    auto tools = Bundle::open(TestGame::withContent().content + "/bundles/tools");
    auto release = [] { return ServerApiSettings::getServerApiSettingsByName("zq_release"); };
    EXPECT_EQ(release()->url, "") << "there is none so far";
    // Changes the loaded object in memory; the next lookup sees it, so settings have to be looked
    // up again rather than remembered from before.
    tools->load<EditorServers>("EditorServers")->release.url = "https://editor.example";
    EXPECT_EQ(release()->url, "https://editor.example");
    // Names are matched with case, and an unknown one gives a null result.
    EXPECT_FALSE(ServerApiSettings::getServerApiSettingsByName("ZQ_release"));
}

TEST(EditorServerApi, logsIn) {
    Server server;
    std::string said;
    auto take = [&](bool isIn, const std::vector<std::string>& servers) {
        said += std::string(isIn ? "in " : "out ") + Text::join(servers, " ") + ";";
    };
    // Only status 200 together with a JSON array logs in: "{}" fails despite its 200, and "[]"
    // fails because of its 403. As said is appended to, the final string also proves one callback
    // per answer, in order.
    for (WebAnswer answer :
         {WebAnswer{200, R"(["zq_debug", "zq_release"])"}, {200, "{}"}, {403, "[]"}, {0, ""}}) {
        server.answer = answer;
        EditorAdminServerApi("http://127.0.0.1:80").getAllowedServerList("ann", "reef", take);
        server.game.frames(3);
    }
    EXPECT_EQ(said, "in zq_debug zq_release;out ;out ;out ;");
    EXPECT_EQ(server.asked[0].method() + " " + server.asked[0].sentText(),
              R"(PUT {"login":"ann", "password":"reef"})");
}

// The whole way: the game starts the server, asks for a board, and gets it; with the game the server is gone.
TEST(EditorServerApi, getsBoardsFromItsOwnServer) {
    Options options = Options::test();
    options.network = true;
    TestGame game(options);
    auto root = std::filesystem::current_path();
    // Reads the running executable's own path, which ties this test to Linux. Content and
    // leveltext are taken from beside the executable, but levels and the script from the working
    // directory, so the test must start in the folder that holds both.
    std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    // Optional, so that the server can be ended below while the game and its settings live on.
    std::optional<EditorServer> server(std::in_place, root / "content/levels",
                                       std::filesystem::temp_directory_path(), (program / "content").string(),
                                       (root / "scripts/server.py").string(),
                                       (program / "leveltext").string());
    // Looked up once the server exists, and kept as a reference so that the last check sees the
    // same object after the server has gone.
    auto& settings = *ServerApiSettings::getServerApiSettingsByName("zq_debug");
    EXPECT_EQ(settings.password.size(), 24u);
    auto provider = InGameModel_Server_StorageDriver::createServerSelectorModelProvider(
        std::make_shared<BaseServerApi>(settings));
    std::string board = "none";
    auto level = std::make_shared<LvlModel>(60, "60");
    // Board has three states: "none" while waiting, "" after a failed or empty answer, otherwise
    // the name received.
    auto ask = [&] {
        board = "none";
        provider->beginLoadModels(
            {{&Type::of<InGameModel>(), std::shared_ptr<GEModel>(level)}},
            [&](const std::optional<ModelMap>& models) {
                // The order matters: the optional is tested before the map is read, and the list
                // before its first element is used.
                bool isThere = models && !models->begin()->second.empty();
                board = isThere ? static_cast<InGameModel&>(*models->begin()->second[0]).name : "";
            });
    };
    ask();
    // Waits at least 60 seconds in the worst case, 6000 rounds of 10 ms. A new request is made
    // only after "" came back, so a slow answer is waited for and requests don't pile up.
    for (int i = 0; i < 6000 && board != "The Squid"; ++i) {
        game.frames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        if (board.empty()) ask(); // other programs may keep the machine busy
    }
    EXPECT_EQ(board, "The Squid");
    server.reset();
    // Ending the server must clear the address, so that later lookups don't point at a process
    // that is gone.
    EXPECT_EQ(settings.url, "");
}

}

// The island with all its things, for a new player whose progress is kept until the test ends.
#pragma once

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/resources/BaseResourcesController.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/ports/IIdleManager.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Log.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Scenes.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoStaticObject.h"
#include "lobby/save/IsoModelUserData.h"
#include "tests/support/TestGame.h"

#include <unistd.h>

namespace game {

class IslandTest : public testing::Test {
protected:
    const std::string folder = "/tmp/island-" + std::to_string(getpid());
    bool isQuiet = true; // the first conversation was heard
    int clock = 0;       // seconds that have passed from the first start to the next one
    std::optional<TestGame> game;
    std::vector<std::string> errors;
    Lock life; // people do only what the test says
    Action<std::string, std::string, Log::Level> listener = [this](const std::string& text,
                                                                   const std::string&, Log::Level level) {
        if (level != Log::Level::Warning && level != Log::Level::Log) errors.push_back(text);
    };

    void SetUp() override {
        Log::received.add(listener);
        DebugConsole::logMessageReceivedThreaded.add(listener);
        start();
    }
    void TearDown() override {
        game.reset();
        Log::received.remove(listener);
        DebugConsole::logMessageReceivedThreaded.remove(listener);
        std::filesystem::remove_all(folder);
    }

    // The same player as before.
    void start() {
        game.reset();
        Options options = TestGame::withContent();
        options.data = folder;
        game.emplace(options);
        Prefs::setInt(DateTimeProvider::prefsName, clock);
        Scenes::load("Preloader");
        auto prefs = [] { return D::i<PersistentPrefsManager>(); };
        while (!prefs() || !prefs()->isReady()) game->frames(1);
        auto first = D::i<AbstractGEManager>()->getModelManager()->getModel<QuestModel>("pier_plank");
        if (isQuiet && first->questUserData()->state.value() < QuestModelUserData::CAN_BE_DONE_STATE_IND)
            Player::data()->applyUDModifications(
                first->questUserData()->createQuestStateModifications(QuestState::CanBeDone));
        game->seconds(1.5);
        enter();
    }
    void enter() {
        DialogueManager::instance()->abortConversation();
        Scenes::load("Lobby");
        game->frames(20);
        ASSERT_TRUE(field()->isInitialized());
        life = S::di<IIdleManager>()->stopIdleManager();
    }

    static Ref<IsoFieldController> field() { return S::di<IsoFieldController>(); }
    static Ref<IsoStaticObject> thing(const std::string& name) {
        return field()->getIsoFieldObjectByName(name).as<IsoStaticObject>();
    }
    static std::string stateOf(const std::string& name) { return thing(name)->currentStateSilent()->name; }
    static int gold() { return D::i<BaseResourcesController>()->getResourceUserData("gold")->value(); }
    static int balance() { return D::i<BaseResourcesController>()->getResourceUserData("gold")->balance(); }
    static void store(const std::string& name, const std::string& data) {
        Player::data()->applyUDModifications(
            {UDModification::createStringUDModification<IsoModel>(name, "data", "'" + data + "'")},
            {.mayWait = false});
    }
    static std::string stored(const std::string& name) { return thing(name)->model()->isoUserData()->data(); }

    // Each tile is taken exactly when some thing stands on it now, beside that of the leagues' mast, which is no thing of the
    // island.
    static void expectTilesAreRight() {
        for (int x = 0; x < 20; x++)
            for (int y = 0; y < 20; y++) {
                if (x == 4 && y == 9) continue;
                bool isTaken = std::ranges::any_of(field()->objects(), [&](auto& entry) {
                    auto iso = entry.second->isoObject();
                    if (!iso) return false;
                    Vec3 low = iso->position(), high = low + iso->size;
                    return entry.second->occupyTiles() && float(x) >= low.x && float(x) < high.x &&
                           float(y) >= low.y && float(y) < high.y;
                });
                FieldTiles& tiles = field()->tiles();
                bool isGround = tiles.has({x, y}) && !tiles.isThicket({x, y});
                EXPECT_EQ(tiles.isFree(TileLight{x, y}), isGround && !isTaken) << x << " " << y;
            }
    }
};

}

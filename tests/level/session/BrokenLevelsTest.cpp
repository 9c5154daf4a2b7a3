// Levels come from servers and packs, too: whatever stands in one, it can be played or is refused with an error.
//
//   BROKEN_LEVELS=100000 build/test_level_session --gtest_filter='BrokenLevels.*'      looks for more
#include "engine/base/Random.h"
#include "engine/libs/Database.h"
#include "level/session/FMInGameCycleController.h"
#include "models/elements/InGameModelsCollection.h"
#include "models/ingame/InGameModelFixes.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/InGameModelValidator.h"
#include "models/ingame/LevelMender.h"
#include "models/ingame/LobbyData.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// The content directory is looked for beside the test binary, so the working directory does not
// matter. Sorting by id keeps an index tied to the same level, which a repeated round relies on.
std::vector<std::string> shippedLevels() {
    auto content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
    std::vector<std::string> texts;
    for (const Row& row : Database::open(content / "shipped/adaptivity_lvls.sqlite")
                              .query("select data from inGameModels order by id"))
        texts.push_back(row["data"].to<std::string>());
    return texts;
}

// The level, the damage and the swaps of a round are all drawn from this one generator, seeded
// with the round's number. Adding or moving a draw changes what every later draw of that round
// yields.
class Breaker {
public:
    explicit Breaker(uint64_t seed) : random_(seed) {}

    // Any built-in element at any place, and a generator with a queue.
    void enrich(const JSONNode& level) {
        // The counter runs on when an element is skipped, so ids from 2000 to 2007 may have gaps
        // but are not given twice.
        for (int i = 0; i < 8; ++i) {
            auto element = InGameModelsCollection::instance().getModel(below(319));
            if (!std::dynamic_pointer_cast<GridObjectModel>(element)) continue;
            bool isBlock = std::dynamic_pointer_cast<BlockModel>(element) != nullptr;
            element->id = 2000 + i;
            level[isBlock ? "blockBank" : "cellBank"].add(element->toJson());
            // This copy still refers to the level's own tree. The bank holds the element and the
            // stack names it by id, so both need the entry.
            JSONNode positions = level["cellPositions"];
            positions[below(positions.count())][isBlock ? "blockStack" : "cellStack"].add(element->id);
        }
        JSONClass queue;
        queue["c"] = below(8);
        queue["r"] = below(8);
        queue["repeat"] = value();
        JSONArray views, queues;
        views.add("redBlock");
        views.add(value());
        queue["views"] = views;
        queues.add(queue);
        level["generationQueues"] = queues;
    }

    // Changes a few values somewhere in the tree.
    void damage(const JSONNode& level) {
        // The upper end is left out: 1 to 5 changes, fewer in effect when one runs into an empty
        // node.
        for (int changes = random_.range(1, 6); changes > 0; --changes) change(level);
    }
    int below(int count) { return random_.range(0, count); }

private:
    // Walks down at random and changes one child of the node where it stops. An empty node ends
    // the walk with nothing changed.
    void change(const JSONNode& node) {
        auto keys = node.isObject() ? node.getKeys() : std::vector<std::string>();
        int count = node.count();
        if (count == 0) return;
        int place = below(count);
        JSONNode child = node.isObject() ? JSONNode(node[keys[size_t(place)]]) : JSONNode(node[place]);
        // Four times in five a container is entered; otherwise it is removed, doubled or replaced
        // as a whole.
        if (!child.isData() && below(5)) return change(child);
        int chance = below(10);
        if (chance == 0) {
            node.isObject() ? node.remove(keys[size_t(place)]) : node.remove(place);
        } else if (chance == 1 && node.isArray()) {
            // Printing and parsing makes a separate copy, so later damage to one twin leaves the
            // other alone. The brackets let a bare value be parsed like a container.
            node.add(JSONNode::parse("[" + child.toString() + "]")[0]); // twice the same
        } else if (node.isObject()) {
            node.add(keys[size_t(place)], value());
        } else {
            node[place] = value();
        }
    }
    JSONNode value() {
        static constexpr const char* values[] = {
            "-1",   "0",    "1",    "2",          "3",           "7",         "100",      "1000",
            "1001", "1002", "1003", "2147483647", "-2147483648", "999999999", "0.5",      "1e300",
            "nan",  "true", "",     "text",       "[]",          "{}",        "redBlock", "bv_box1"};
        // Only the two bracket texts become real containers. Numbers stay text, so readers must
        // also cope with what does not fit their type.
        std::string text = values[below(int(std::size(values)))];
        return text == "[]" ? JSONNode(JSONArray()) : text == "{}" ? JSONNode(JSONClass()) : JSONNode(text);
    }

    Random random_;
};

// A few moves, by any swaps that the board offers.
void play(const std::shared_ptr<InGameModel>& board, Breaker& chance) {
    TestEngine engine;
    auto level = std::make_shared<LvlModel>(1, "1");
    level->setInGame(board);
    auto session = SceneNode::create("Session")->add<FMInGameCycleController>();
    engine.frames(1);
    try {
        // An Error here counts as a refusal. Other exceptions are not caught and fail the test.
        session->loadBoard(level);
    } catch (const Error&) {
        return;
    }
    session->startGame();
    session->resume();
    for (int i = 0; i < 12; ++i) {
        engine.frames(20);
        auto& swaps = session->availableShuffles();
        // A board without swaps may still be moving, so the next turn looks again after another 20
        // frames.
        if (swaps.empty()) continue;
        auto& swap = swaps[size_t(chance.below(int(swaps.size())))];
        session->swap(swap.sourceCellPosition, swap.targetCellPosition);
    }
}

}

TEST(BrokenLevels, canBePlayedOrAreRefused) {
    auto levels = shippedLevels();
    ASSERT_FALSE(levels.empty());
    const char* more = std::getenv("BROKEN_LEVELS");
    int rounds = more ? std::atoi(more) : 60;
    for (int round = 0; round < rounds; ++round) {
        if (more && round % 100 == 0) std::printf("%d\n", round), std::fflush(stdout);
        Breaker breaker{uint64_t(round)};
        JSONNode json = JSONNode::parse(levels[size_t(breaker.below(int(levels.size())))]);
        // Odd rounds are enriched first, so the damage can strike the added elements too.
        if (round % 2) breaker.enrich(json);
        breaker.damage(json);
        SCOPED_TRACE(round);
        auto board = InGameModelJsonStrategy::read(json);
        if (!board) continue;
        InGameModelFixController::fix(InGameModelFixController::loadTimeFixes(), *board);
        InGameModelValidator::validateModel(*board);
        // Every third round goes through the mender: round 3 is enriched and mended, round 4
        // neither.
        if (round % 3 == 0 && !LevelMender::mend(*board)) continue;
        LobbyData().update(*board);
        EXPECT_TRUE(InGameModelJsonStrategy::read(InGameModelJsonStrategy::write(*board->deepClone())));
        play(board, breaker);
    }
}

}

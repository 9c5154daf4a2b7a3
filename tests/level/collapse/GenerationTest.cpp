/*
 * Checks how a generator chooses what to drop: by chances, layers and masks, limits, goals and
 * queues. setRules writes new rules into the level and gives the generator a model that names them
 * by id; the drop methods then ask the strategy for stacks and spell them by first letters. Asking
 * puts nothing on the board, so the numbers there stay those of the picture: two red, one green,
 * one blue.
 */
#include "engine/base/Random.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// One generator with rules of its own over a board of four blocks.
class GenerationTest : public testing::Test {
protected:
    struct Rule {
        std::vector<std::string> blocks; // views
        float chance = 1;
        int layer = 0, mask = 0, min = 0, max = 0;
        std::string goal = "";
    };
    void setRules(const std::vector<Rule>& rules) {
        // A new strategy for each set of rules, so that nothing set on the earlier one, such as
        // isEnough, lives on.
        strategy = std::make_unique<BlockGeneratorCellStrategy>(*board.grid);
        auto model = std::make_shared<BlockGeneratorCellModel>(generator->model());
        board.level->generationRulesModels.clear();
        model->generationRules.clear();
        for (auto& [blocks, chance, layer, mask, min, max, goal] : rules) {
            auto rule = std::make_shared<GenerationRulesModel>();
            rule->id = int(board.level->generationRulesModels.size());
            for (auto& view : blocks) rule->blocks.push_back(idOf(view));
            rule->chance = chance;
            rule->layerId = layer;
            rule->blockCompatibilityMask = mask;
            rule->minOnGrid = min;
            rule->maxOnGrid = max;
            rule->stopGenerationCondition = goal.empty() ? -1 : idOf(goal);
            board.level->generationRulesModels.push_back(rule);
            model->generationRules.push_back(rule->id);
        }
        generator->setCellModel(model);
    }
    int idOf(const std::string& view) { return board.grid->blockBank().getModelByView(view)->id; }
    // The first letters of what it drops, from the inside out; "-" for nothing.
    std::string drop() {
        std::string text;
        // First letters can clash: blueBlock and bv_chain1 both give b, redBlock and randomBlock
        // both give r.
        for (int id : strategy->compositeBlockModelStack(*generator))
            text += board.grid->blockBank().getModelById(id)->view[0];
        return text.empty() ? "-" : text;
    }
    std::string dropFour() {
        std::string text;
        for (int i = 0; i < 4; ++i) text += drop();
        return text;
    }
    // How often each stack came in a thousand.
    std::map<std::string, int> drops() {
        std::map<std::string, int> counts;
        for (int i = 0; i < 1000; ++i) ++counts[drop()];
        return counts;
    }

    TestBoard board{"  R G\n  R B\n", "generators: 1,2\n"};
    LifeRef<BlockGeneratorCell> generator = board.at(0, 1).generator;
    std::unique_ptr<BlockGeneratorCellStrategy> strategy;
};

}

TEST_F(GenerationTest, goesByTheChancesOfTheRules) {
    // 0.5 + 0.2 leaves 0.3 for nothing, so about 300 in a thousand. Further down 0.9 + 0.9 is more
    // than 1, so nothing is left over and each rule gets 0.9 / 1.8 = 0.5.
    setRules({{{"redBlock"}, 0.5}, {{"blueBlock"}, 0.2}});
    auto counts = drops();
    EXPECT_NEAR(counts["-"], 300, 60);
    EXPECT_NEAR(counts["r"], 500, 60);
    setRules({{{"redBlock"}, 0.9}, {{"blueBlock"}, 0.9}});
    counts = drops();
    EXPECT_EQ(counts["-"], 0);
    EXPECT_NEAR(counts["r"], 500, 60);
}

TEST_F(GenerationTest, stacksLayersThatFitEachOther) {
    // The chances in each layer add up to 1, so two blocks come every time. Masks pair 1 with 1
    // and 2 with 2: red goes under the chain, blue under the statue, and the other two mixtures
    // must not appear.
    setRules({{{"redBlock"}, 0.5, 1, 1},
              {{"blueBlock"}, 0.5, 1, 2},
              {{"bv_chain1"}, 0.5, 2, 1},
              {{"statueBlockView1"}, 0.5, 2, 2}});
    auto counts = drops();
    EXPECT_EQ(counts.size(), 2);
    EXPECT_EQ(counts["rb"] + counts["bs"], 1000);
}

TEST_F(GenerationTest, keepsNumbersWithinLimits) {
    // Below its minimum a rule comes every time, however small its chance.
    setRules({{{"redBlock"}, 0.01f, 0, 0, 3, 5}, {{"blueBlock"}, 0.99f}});
    EXPECT_EQ(drops()["r"], 1000) << "there are two, and should be three";
    setRules({{{"redBlock"}, 0.99f, 0, 0, 1, 2}, {{"blueBlock"}, 0.01f}});
    EXPECT_EQ(drops()["b"], 1000) << "two are enough";
    setRules({{{"redBlock"}, 0.99f, 0, 0, 1, 3}, {{"blueBlock"}, 0.01f}});
    board.grid->addFlyingBlock(*board.block(0, 1)->blockModel);
    EXPECT_EQ(drops()["b"], 1000) << "one more flies to its goal";
    // A maximum of 0 also switches off the minimum. Otherwise two reds under a minimum of 3 would
    // bring red a thousand times.
    setRules({{{"redBlock"}, 0.5f, 0, 0, 3, 0}, {{"blueBlock"}, 0.5f}});
    EXPECT_NEAR(drops()["r"], 500, 60) << "no limit, no minimum";

    setRules({{.blocks = {"redBlock"}, .chance = 0.5f, .goal = "greenBlock"}, {{"blueBlock"}, 0.5f}});
    int needed = 2;
    // needed is captured by reference, so lowering it to 1, the number of greens on the board,
    // stops red without new rules.
    strategy->isEnough = [&](int id, int onGrid) { return id == idOf("greenBlock") && onGrid >= needed; };
    EXPECT_NEAR(drops()["r"], 500, 60);
    needed = 1;
    EXPECT_EQ(drops()["r"], 0);
}

TEST_F(GenerationTest, putsAColourUnderWhatOnlyCovers) {
    // Chance 0 keeps red from coming by itself, but it still serves as the colour beneath the ice.
    setRules({{{"iceBlock1"}, 1, 1}, {{"redBlock"}, 0, 2}});
    EXPECT_EQ(drop(), "ri");
    setRules({{{"greenBlock"}, 1, 1, 1}, {{"iceBlock1"}, 1, 2, 1}, {{"redBlock"}, 0, 3}});
    EXPECT_EQ(drop(), "gi") << "there is one already";
    // The letter alone could also mean randomBlock itself. The next set rules that out: with no
    // colour beside it, nothing is dropped.
    setRules({{{"randomBlock"}, 1, 1}, {{"redBlock"}, 0, 2}});
    EXPECT_EQ(drop(), "r");
    setRules({{{"randomBlock"}}});
    EXPECT_EQ(drop(), "-");
}

TEST_F(GenerationTest, takesWhatIsPrescribedFirst) {
    setRules({{{"redBlock"}}});
    // Each inner list is one stack. The forced queue goes first, then the ordinary one, then the
    // rules, which gives g and b, p, and r.
    generator->forcedGenerationBlockQueue = {{idOf("greenBlock")}, {idOf("blueBlock")}};
    generator->generationBlockQueue = {{idOf("purpleBlock")}};
    EXPECT_EQ(dropFour(), "gbpr");
    generator->forcedGenerationBlockQueue = {{idOf("greenBlock")}, {idOf("blueBlock")}};
    generator->infiniteForcedGenerationBlockQueue = true;
    EXPECT_EQ(dropFour(), "gbgb");
}

TEST_F(GenerationTest, givesUpWhenNothingComes) {
    // Two reds already exceed the maximum of 1, so nothing can come. The strategy finds out by
    // trying, which is why the answer changes after the drops.
    setRules({{{"redBlock"}, 1, 0, 0, 0, 1}});
    EXPECT_TRUE(strategy->willGenerate(*generator));
    drops();
    EXPECT_FALSE(strategy->willGenerate(*generator));
}

TEST_F(GenerationTest, bringsAllColoursOnceTheLevelIsWon) {
    setRules({{{"redBlock"}, 0.5}, {{"greenBlock"}, 0.3f}, {{"bv_box1"}, 0.2f}});
    strategy->tweakRulesToGenerateAllColors();
    auto& layers = strategy->getBlockGenerationRules(*generator);
    ASSERT_EQ(layers.size(), 2);
    EXPECT_EQ(layers.at(0).size(), 1);
    EXPECT_EQ(layers.at(1).size(), 6);
    // Red and green pool 0.5 + 0.3 = 0.8, shared out evenly among six colours, while the box stays
    // alone in the other layer.
    EXPECT_NEAR(layers.at(1)[0]->chance, 0.8 / 6, 1e-5);
}

TEST_F(GenerationTest, knowsWhatMayCome) {
    setRules({{{"redBlock"}, 0.5}, {{"bv_box1"}, 0.5}});
    auto& bank = board.grid->blockBank();
    EXPECT_TRUE(strategy->canBlockBeGenerated(*bank.getModelByView("bv_box1")));
    EXPECT_FALSE(strategy->canBlockBeGenerated(*bank.getModelByView("blueBlock")));
    strategy->fillRelevantGenerators();
    // This place is diagonally below the generator at 0,1. The one asked about next stands beside
    // the generator, where no fall leads.
    EXPECT_EQ(strategy->getPossibleBlockModels(board.at(1, 0)).size(), 2) << "with one slide";
    EXPECT_TRUE(strategy->getPossibleBlockModels(board.at(1, 1)).empty()) << "nothing gets there";
}

}

/*
 * Builds small levels by hand and checks what is done to them on loading, how they are summed up
 * for the lobby and what the validator finds in them. The fixture's helpers add blocks, rules,
 * generators and goals to one level, tied together by ids, and fix() then changes that level in
 * place. Since the helpers return shared pointers, a test can see the changes through those it
 * kept.
 */
#include "core/registry/ComponentProvider.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"
#include "models/ingame/InGameModelFixes.h"
#include "models/ingame/InGameModelValidator.h"
#include "models/ingame/LevelText.h"
#include "models/ingame/LobbyData.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class Levels : public testing::Test {
protected:
    // The registry gives a copy, so the id can be replaced by one of this level's bank. The view
    // must be that of a block.
    std::shared_ptr<BlockModel> add(const char* view, int id) {
        auto block = std::dynamic_pointer_cast<BlockModel>(InGameModelsCollection::instance().getModel(view));
        block->id = id;
        level.blockBank.push_back(block);
        return block;
    }
    std::shared_ptr<GenerationRulesModel> rule(int id, float chance, int block) {
        auto rule = std::make_shared<GenerationRulesModel>();
        rule->id = id;
        rule->chance = chance;
        rule->blocks = {block};
        level.generationRulesModels.push_back(rule);
        return rule;
    }
    std::shared_ptr<BlockGeneratorCellModel> generator(int id, std::vector<int> rules) {
        auto cell = std::make_shared<BlockGeneratorCellModel>();
        cell->id = id;
        cell->generationRules = std::move(rules);
        level.cellBank.push_back(cell);
        return cell;
    }
    std::shared_ptr<BlockWinConditionModel> collect(std::vector<int> blocks, int count) {
        auto goal = std::make_shared<BlockWinConditionModel>();
        goal->type = "get some block";
        // Has to be read before the next line moves the list away, and needs at least one block in
        // it.
        goal->targetBlock = blocks.front();
        goal->targetBlocks = std::move(blocks);
        goal->targetBlockCount = count;
        level.winConditionModels.push_back(goal);
        return goal;
    }
    void fix() { InGameModelFixController::fix(InGameModelFixController::loadTimeFixes(), level); }

    // Declared before the level, so it is built first and destroyed last.
    TestGame engine;
    InGameModel level;
};

TEST_F(Levels, getWhatOlderOnesLack) {
    add("redBlock", 1000);
    add("blue_box_2", 1001);
    add("redTnt", 1002);
    collect({1002}, 5);
    // The chances of a and b add up to 0.75 and are scaled to 1: 0.5 / 0.75 is 2/3 and 0.25 / 0.75
    // is 1/3. The bomb is put on layer 1 and stays out of that sum.
    auto a = rule(1, 0.5f, 1000), b = rule(2, 0.25f, 1000), bomb = rule(3, 0.01f, 1002),
         none = rule(4, 0, 1000);
    bomb->layerId = 1;
    generator(2000, {1, 2, 3});
    generator(2001, {2, 1});
    generator(2002, {4});
    // A generator without rules makes nothing, so the fix takes it out of the cell stack below.
    generator(2003, {});
    level.cellPositionModels.push_back(std::make_shared<CellPositionModel>());
    level.cellPositionModels[0]->cellStack = {2003, 2000};
    level.limitTargetGeneration = true;
    fix();
    EXPECT_NEAR(a->chance, 2 / 3.f, 1e-5);
    EXPECT_NEAR(b->chance, 1 / 3.f, 1e-5) << "shared rules are scaled once";
    // A sum of 0 cannot be scaled to 1, so the chance stays as it is.
    EXPECT_EQ(none->chance, 0);
    // The goal collects block 1002. Its rule is raised from 0.01 to 0.15 and gets that block as
    // its condition to stop.
    EXPECT_EQ(bomb->chance, 0.15f);
    EXPECT_EQ(bomb->stopGenerationCondition, 1002);
    EXPECT_EQ(level.cellPositionModels[0]->cellStack, std::vector{2000});
    EXPECT_EQ(level.cellBank[0]->view, "blockGeneratorCell");
    // Blocks added by the fix get ids that go on after the highest in the bank, here 1002.
    EXPECT_EQ(level.getBlockModel("multicolorBlock")->id, 1003);
    EXPECT_EQ(level.getBlockModel("rockBlockView3")->id, 1008);
    EXPECT_EQ(std::dynamic_pointer_cast<DamageOnNearBurstBlockModel>(level.getBlockModel("blue_box_2"))
                  ->isDamageOnNearBurstLinkBit,
              32);
}

TEST_F(Levels, makeRoomForATournament) {
    struct Tournament : ICollectTournament {
        std::string targetBlockView() const override { return "cyanBlock"; }
    };
    ComponentProvider::registerComponent<ICollectTournament>(std::make_shared<Tournament>());
    add("redBlock", 1), add("greenBlock", 2), add("blueBlock", 3);
    auto box = add("green_box_1", 4);
    auto firework = std::dynamic_pointer_cast<BigFireworkBlockModel>(add("bigFireworkBlockView_5", 5));
    firework->peaceCollors = {LinkBit::red, LinkBit::green};
    auto bucket = add("trv_bucket2", 6);
    bucket->makes = {"greenBlock"};
    collect({3}, 9);
    // Green and blue are equally rare with 0.3, but blue is a goal, so green gives way to cyan.
    // Whatever refers to green has to follow: queue, box, firework and bucket. The green box
    // becomes an orange one.
    rule(1, 0.4f, 1), rule(2, 0.3f, 2), rule(3, 0.3f, 3);
    level.queues.elements = {{{"greenBlock", "green_box_1", "redBlock"}, 2, 8, 1, false}};
    fix();
    EXPECT_EQ(level.getBlockModelByID(2)->view, "cyanBlock") << "the rarest one that is no goal";
    EXPECT_EQ(level.queues.elements[0].views,
              (std::vector<std::string>{"cyanBlock", "orange_box_1", "redBlock"}));
    EXPECT_EQ(box->view, "orange_box_1");
    EXPECT_EQ(firework->peaceCollors, (std::vector<int>{LinkBit::red, LinkBit::cyan}));
    EXPECT_EQ(bucket->makes, std::vector<std::string>{"cyanBlock"});
    // A second run over a fixed level must not add the blocks again.
    size_t count = level.blockBank.size();
    fix();
    EXPECT_EQ(level.blockBank.size(), count);
}

TEST_F(Levels, leaveToEventsWhatTheyCollect) {
    struct Tournament : ICollectTournament {
        std::string targetBlockView() const override { return "cyanBlock"; }
        // All but red count as collected. As the three chances below are equal, this alone decides
        // that red is the one replaced.
        bool isCollected(const std::string& view) const override { return view != "redBlock"; }
    };
    ComponentProvider::registerComponent<ICollectTournament>(std::make_shared<Tournament>());
    add("redBlock", 1), add("greenBlock", 2), add("blueBlock", 3);
    rule(1, 0.3f, 1), rule(2, 0.3f, 2), rule(3, 0.3f, 3);
    fix();
    EXPECT_EQ(level.getBlockModelByID(1)->view, "cyanBlock");
}

TEST_F(Levels, areSummedUpForTheLobby) {
    add("redBlock", 5), add("blueBlock", 6);
    // A goal of several blocks is shown by its first one, with the count for them all.
    collect({5, 6}, 20);
    collect({77}, 3); // not in the bank
    auto moves = std::make_shared<StepsInGameResourceModel>();
    moves->stepCount = 25;
    level.gameResourceModels = {moves};
    level.attempts = 3;
    LobbyData data, read;
    data.update(level);
    EXPECT_EQ(data.targets, (std::vector<LobbyData::Target>{{"redBlock", 20}}));
    read.parseJson(data.toJson().toString());
    EXPECT_EQ(read.targets, data.targets);
    EXPECT_EQ(read.fullTargets, data.fullTargets);
    EXPECT_EQ(read.resources, (std::vector<LobbyData::Resource>{{"moves", 25}}));
    EXPECT_EQ(read.attempts, 3);
    // Without the key, attempts goes to 5 and does not keep the 3 read before.
    read.parseJson(R"({"targets":{},"stars":[],"resources":[],"difficultLevel":6})");
    EXPECT_EQ(read.attempts, 5);
}

TEST_F(Levels, areCheckedForWhatLeadsNowhere) {
    std::vector<LevelText::Problem> errors;
    // A sound level to begin with, so that what is found later comes from the changes made below.
    level = *LevelText::read("name: Bay\nmoves: 9\ngoals: redBlock 5\ncolours: red green\nboard:\n  o o\n",
                             errors);
    EXPECT_TRUE(InGameModelValidator::validateModel(level).isValid());
    level.cellPositionModels.push_back(std::make_shared<CellPositionModel>());
    level.cellPositionModels.back()->row = 9;
    level.cellPositionModels[0]->blockStack = {5};
    level.gridWidth = 56;
    level.attempts = 31;
    // The four changes give three errors and one warning, with the grid width in front.
    auto findings = InGameModelValidator::validateModel(level);
    EXPECT_EQ(findings.errors.size(), 3u);
    EXPECT_EQ(findings.errors[0].text, "Bad grid width: 56, min: 1 max: 55");
    EXPECT_EQ(findings.warnings.size(), 1u);
    EXPECT_FALSE(findings.canBePlayed);
}

}

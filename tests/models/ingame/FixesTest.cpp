#include "core/registry/ComponentProvider.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"
#include "models/ingame/InGameModelFixes.h"
#include "models/ingame/InGameModelValidator.h"
#include "models/ingame/LobbyData.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class Levels : public testing::Test {
protected:
    std::shared_ptr<BlockModel> add(const char* view, int id) {
        auto block = std::dynamic_pointer_cast<BlockModel>(InGameModelsCollection::Instance().GetModel(view));
        block->Id = id;
        level.BlockBank.push_back(block);
        return block;
    }
    std::shared_ptr<GenerationRulesModel> rule(int id, float chance, int block) {
        auto rule = std::make_shared<GenerationRulesModel>();
        rule->Id = id;
        rule->Chance = chance;
        rule->Blocks = {block};
        level.GenerationRulesModels.push_back(rule);
        return rule;
    }
    std::shared_ptr<BlockGeneratorCellModel> generator(int id, std::vector<int> rules) {
        auto cell = std::make_shared<BlockGeneratorCellModel>();
        cell->Id = id;
        cell->GenerationRules = std::move(rules);
        level.CellBank.push_back(cell);
        return cell;
    }
    std::shared_ptr<BlockWinConditionModel> collect(std::vector<int> blocks, int count) {
        auto goal = std::make_shared<BlockWinConditionModel>();
        goal->Type = "get some block";
        goal->TargetBlock = blocks.front();
        goal->TargetBlocks = std::move(blocks);
        goal->TargetBlockCount = count;
        level.WinConditionModels.push_back(goal);
        return goal;
    }
    void fix() { InGameModelFixController::Fix(InGameModelFixController::LoadTimeFixes(), level); }

    TestGame engine;
    InGameModel level;
};

TEST_F(Levels, getWhatOlderOnesLack) {
    add("redBlock", 1000);
    add("blue_box_2", 1001);
    add("redTnt", 1002);
    collect({1002}, 5);
    auto a = rule(1, 0.5f, 1000), b = rule(2, 0.25f, 1000), bomb = rule(3, 0.01f, 1002),
         none = rule(4, 0, 1000);
    bomb->LayerId = 1;
    generator(2000, {1, 2, 3});
    generator(2001, {2, 1});
    generator(2002, {4});
    generator(2003, {});
    level.CellPositionModels.push_back(std::make_shared<CellPositionModel>());
    level.CellPositionModels[0]->CellStack = {2003, 2000};
    level.LimitTargetGeneration = true;
    fix();
    EXPECT_NEAR(a->Chance, 2 / 3.f, 1e-5);
    EXPECT_NEAR(b->Chance, 1 / 3.f, 1e-5) << "shared rules are scaled once";
    EXPECT_EQ(none->Chance, 0);
    EXPECT_EQ(bomb->Chance, 0.15f);
    EXPECT_EQ(bomb->StopGenerationCondition, 1002);
    EXPECT_EQ(level.CellPositionModels[0]->CellStack, std::vector{2000});
    EXPECT_EQ(level.CellBank[0]->View, "blockGeneratorCell");
    EXPECT_EQ(level.GetBlockModel("multicolorBlock")->Id, 1003);
    EXPECT_EQ(level.GetBlockModel("rockBlockView3")->Id, 1008);
    EXPECT_EQ(std::dynamic_pointer_cast<DamageOnNearBurstBlockModel>(level.GetBlockModel("blue_box_2"))
                  ->IsDamageOnNearBurstLinkBit,
              32);
}

TEST_F(Levels, makeRoomForATournament) {
    struct Tournament : ICollectTournament {
        std::string TargetBlockView() const override { return "cyanBlock"; }
    };
    ComponentProvider::RegisterComponent<ICollectTournament>(std::make_shared<Tournament>());
    add("redBlock", 1), add("greenBlock", 2), add("blueBlock", 3);
    auto box = add("green_box_1", 4);
    collect({3}, 9);
    rule(1, 0.4f, 1), rule(2, 0.3f, 2), rule(3, 0.3f, 3);
    fix();
    EXPECT_EQ(level.GetBlockModelByID(2)->View, "cyanBlock") << "the rarest one that is no goal";
    EXPECT_EQ(box->View, "orange_box_1");
    size_t count = level.BlockBank.size();
    fix();
    EXPECT_EQ(level.BlockBank.size(), count);
}

TEST_F(Levels, areSummedUpForTheLobby) {
    add("redBlock", 5), add("blueBlock", 6);
    collect({5, 6}, 20);
    collect({77}, 3); // not in the bank
    auto moves = std::make_shared<StepsInGameResourceModel>();
    moves->StepCount = 25;
    level.GameResourceModels = {moves};
    level.Attempts = 3;
    LobbyData data, read;
    data.Update(level);
    EXPECT_EQ(data.Targets, (std::vector<LobbyData::Target>{{"redBlock", 20}}));
    read.ParseJson(data.ToJson().ToString());
    EXPECT_EQ(read.Targets, data.Targets);
    EXPECT_EQ(read.FullTargets, data.FullTargets);
    EXPECT_EQ(read.Resources, (std::vector<LobbyData::Resource>{{"moves", 25}}));
    EXPECT_EQ(read.Attempts, 3);
    read.ParseJson(R"({"targets":{},"stars":[],"resources":[],"difficultLevel":6})");
    EXPECT_EQ(read.Attempts, 5);
}

TEST_F(Levels, areCheckedForWhatLeadsNowhere) {
    level.Name = "Bay";
    level.GridWidth = level.GridHeight = 9;
    EXPECT_TRUE(InGameModelValidator::ValidateModel(level).IsValid());
    level.CellPositionModels.push_back(std::make_shared<CellPositionModel>());
    level.CellPositionModels[0]->Row = 9;
    level.CellPositionModels[0]->BlockStack = {5};
    level.GridWidth = 56;
    level.Attempts = 31;
    auto findings = InGameModelValidator::ValidateModel(level);
    EXPECT_EQ(findings.errors.size(), 3u);
    EXPECT_EQ(findings.errors[0], "Bad grid width: 56, min: 1 max: 55");
    EXPECT_EQ(findings.warnings.size(), 1u);
}

}

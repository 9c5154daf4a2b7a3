/*
 * Checks how a level stored as JSON becomes an `InGameModel` and goes back to JSON, and how the
 * blocks of a level join the built-in ones in a bank. One sample, with numbers written as text,
 * unknown ids and entries of the wrong shape, is parsed by `read` and then inspected, written
 * again, cloned or damaged at random. The later tests look at how a bank hands out ids and at the
 * curve stored with a goal.
 */
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/LevelBanks.h"
#include "models/ingame/ModelBank.h"

#include <gtest/gtest.h>

namespace game {

// A small level with something of everything.
const char* const level = R"({
    "name": "Bay", "gridWidth": 3, "gridHeight": "2", "attempts": 5, "id": 7, "difficultLevel": 99,
    "cellPositions": [
        {"id": 1, "column": 0, "row": 0, "cellStack": [1000, "1001"], "blockStack": [1000], "sectorIDs": [2]},
        {"id": 2, "column": 1, "row": 0, "cellStack": [1000], "blockStack": [1002], "gravityDir": 3},
        {"id": 3, "column": 1, "row": 1, "cellStack": [1002]}],
    "cellBank": [
        {"id": 1000, "type": "simpleCell", "view": "simple cell", "lifeCount": -1},
        {"id": 1002, "type": "block generator cell", "view": "", "lifeCount": -1, "blockDescExampleList": ["4", 9]},
        {"id": 1001, "type": "simpleCell", "view": "other", "lifeCount": -1}],
    "blockBank": [
        {"id": 1000, "type": "colorBlock", "view": "redBlock", "lifeCount": 1, "linkBit": 256, "dynamic": true, "damageBypass": true, "minBlockInBlockChain": 3},
        {"id": 1001, "type": "tntBombBlock", "view": "tntBombBlockView", "lifeCount": 1, "radius": 3},
        {"id": 1002, "type": "colorBlock", "view": "randomBlock"}],
    "inGameResources": [{"id": 1, "type": "inGameResourceStepType", "stepCount": 25}],
    "winConditions": [{"id": 1, "type": "get some block", "required": true, "targetBlock": 1000, "targetBlockCount": 20}],
    "blockGenerationRulesBank": [{"id": 4, "chance": 0.5, "block": [1000]}],
    "newHints": [{"Moves": 1, "Message": "hi", "VisibleCellPos": [[1, 2], 5, [3, 4]]}],
    "events": [{"move": 3, "r": 1, "c": 2, "type": "redBlock"}],
    "tunnel": {"startCol": 0, "startRow": 0, "finishCol": 2, "finishRow": 0, "pathCols": [1], "pathRows": [0]},
    "generationQueues": [["redBlock"], {"views": ["redBlock"], "c": 2, "r": 0, "repeat": "2", "show": "True"}, 3],
    "conveyers": [{"conveyerName": "a", "conveyerNodes": [{"nodeCol": 1, "nodeRow": 0}]}, {"conveyerName": "a"}],
    "spawnCellPos": [[1, 0]], "voidPos": [[2, 1]], "MB": [[2, 3], 5, [4, 4]], "AV": 3,
    "randGroups": [[["1", 2, 77], []], [[1000, "1001"], [1000]]]
})";

// Bad input can end in two ways: as a `JSONError`, or, when the JSON is well formed but makes no
// level, as a null pointer. A caller that feeds it damaged text has to be ready for both.
std::shared_ptr<InGameModel> read(const std::string& text) {
    return InGameModelJsonStrategy::read(JSONNode::parse(text));
}

TEST(LevelJson, isReadWhole) {
    auto model = read(level);
    ASSERT_TRUE(model);
    EXPECT_EQ(model->gridHeight, 2);
    // The 99 of the sample isn't taken over: the model answers with 5, which is also what gets
    // written back.
    EXPECT_EQ(model->difficultLevel(), 5);
    EXPECT_EQ(model->cellPositionModels[0]->cellStack, (std::vector{1000, 1001}));
    EXPECT_EQ(model->cellPositionModels[1]->gravityDir, GravityDir::Right);
    EXPECT_EQ(model->cellBank[1]->id, 1001) << "grouped by kind";
    EXPECT_EQ(model->getBlockModel("tntBombBlockView")->type, "tntBombBlock");
    EXPECT_EQ(std::dynamic_pointer_cast<BlockWinConditionModel>(model->winConditionModels[0])->targetBlocks,
              std::vector{1000});
    EXPECT_EQ(model->winConditionModels[0]->f2(0.3f), 1);
    EXPECT_EQ(model->gameResourceModels[0]->startAmount(), 25);
    // The 5 between the two positions is skipped and reading goes on, unlike in `MB` below, where
    // the first entry of the wrong shape ends the list.
    EXPECT_EQ(model->newHints[0].visibleCellPos.size(), 2u);
    EXPECT_TRUE(model->tunnel.isValid());
    EXPECT_EQ(model->queues.elements.size(), 2u);
    EXPECT_EQ(model->queues.elements[0].row, 1) << "that of the generator";
    EXPECT_TRUE(model->queues.elements[1].show);
    EXPECT_EQ(model->conveyers.size(), 1u);
    EXPECT_EQ(model->matchBlockingPositions, (std::vector<IntVector2>{{2, 3}})) << "up to the broken entry";
    // `randGroups` names positions by id and the model keeps their column and row: "1" and 2
    // become {0, 0} and {1, 0}, while 77 belongs to no position and drops out.
    EXPECT_EQ(model->randomBlockPositions[0], (std::vector<IntVector2>{{0, 0}, {1, 0}}));
    EXPECT_EQ(model->randomBlockSettings[0], (std::vector{1000, 1001}));
}

TEST(LevelJson, staysTheSameWhenWrittenAndReadAgain) {
    // The comparison starts from the first output and not from `level`, since reading already
    // evens things out, such as the height given as "2". From then on another round must change
    // nothing.
    std::string once = InGameModelJsonStrategy::write(*read(level)).toString();
    EXPECT_EQ(InGameModelJsonStrategy::write(*read(once)).toString(), once);
    EXPECT_EQ(InGameModelJsonStrategy::write(*read(level)->deepClone()).toString(), once);
    EXPECT_NE(once.find(R"("difficultLevel":5)"), once.npos) << once;
}

TEST(LevelJson, writesTheMostCrabsAsTextAndReadsNumbersToo) {
    const std::string written = R"({"id":0, "Intervals":[ "2" ], "MaxOnGrid":"4"})";
    for (std::string most : {"4", "\"4\""}) {
        InGameArisingModel crabs;
        crabs.fromJson(JSONNode::parse(R"({"Intervals":[2],"MaxOnGrid":)" + most + "}"));
        EXPECT_EQ(crabs.maxOnGrid, 4);
        EXPECT_EQ(crabs.toJson().toString(), written);
    }
}

TEST(LevelJson, needsItsBanks) {
    const std::string banks = R"("cellBank":[],"blockBank":[],"inGameResources":[],"winConditions":[])";
    auto model = read("{" + banks + "}");
    ASSERT_TRUE(model);
    EXPECT_EQ(model->attempts, 1);
    EXPECT_EQ(model->apiVersion, "2.0");
    EXPECT_EQ(model->generationRulesModels.size(), 1u);
    EXPECT_FALSE(model->tunnel.isInited());
    // Well-formed JSON that is no level: banks left out, a type unknown or absent, a number
    // instead of a list, a list instead of the whole. The answer is null, not an exception.
    for (const char* broken : {R"({"cellBank":[]})", R"({"cellBank":[{"type":"no such kind"}]})",
                               R"({"cellBank":[{}]})", R"({"cellBank":5})", "[]"})
        EXPECT_FALSE(read(broken)) << broken;
}

// Any value at any place of a level is answered with a level or an error.
TEST(LevelJson, survivesBrokenValues) {
    Random random(5);
    std::string good = level;
    for (int round = 0; round < 3000; ++round) {
        std::string text = good;
        for (int changes = random.range(1, 4); changes > 0; --changes) {
            static const std::vector<std::string> values{
                "null", "[]", "{}", "-1", "99999999999", "\"x\"", "true", "[[[1]]]", "", ":", ","};
            // `range` leaves out its upper end, as the index into `values` needs. So the start
            // stays inside the text, where `replace` can't throw; a length of 0 only inserts, and
            // one that reaches past the end is cut off there.
            size_t from = random.range(0, int(text.size())), length = random.range(0, 12);
            text.replace(from, length, values[random.range(0, int(values.size()))]);
        }
        try {
            if (auto model = read(text)) InGameModelJsonStrategy::write(*model);
        } catch (const JSONError&) {
        }
    }
}

TEST(LevelJson, leavesRoomForMoreIds) {
    std::string text = level;
    // This ends because the new number doesn't contain "1002". It is the largest `int`, so a bank
    // that simply counted on from the highest id would overflow.
    for (size_t at; (at = text.find("1002")) != text.npos;) text.replace(at, 4, "2147483647");
    auto bank = makeBlockModelBank(*read(text))->getModelsList();
    std::set<int> ids;
    for (auto& model : bank) EXPECT_TRUE(model->id > 0 && ids.insert(model->id).second) << model->id;
}

TEST(ModelBank, sharesIdsAmongEqualModels) {
    BlockModelBank bank(InGameModelsCollection::instance().getTypeModelCollection<BlockModel>());
    auto red = std::static_pointer_cast<BlockModel>(bank.getModelById(67)->clone());
    red->id = 5;
    // `red` differs from the built-in block in its id alone, so the bank answers with the id it
    // already has and leaves the one in `red` as it is.
    EXPECT_EQ(bank.addModel(red), 67);
    EXPECT_EQ(red->id, 5);
    red->lifeCount = 4;
    // One changed field makes it another model with a number of its own, and the view now leads to
    // the very object passed in, not to a copy.
    EXPECT_EQ(bank.addModel(red), 319);
    EXPECT_EQ(bank.getModelByView("redBlock"), red);
    EXPECT_FALSE(bank.getModelById(-5));
    BlockModelComparisonMask colour(BlockModelComparisonMask::LinkBit);
    for (auto& model : bank.getBlockModelsFromBank(*red, colour)) EXPECT_EQ(model->linkBit, 256);
}

// The built-in elements fill up what the level doesn't name; they never stand in for what it does.
TEST(ModelBank, ofALevelKeepsItsIdsAndSettings) {
    auto board = read(level);
    auto tnt = std::make_shared<TntBlockModel>();
    tnt->id = 67; // also that of a built-in one
    tnt->view = "redTnt";
    tnt->stepCount = 9;
    board->blockBank.push_back(tnt);
    auto bank = makeBlockModelBank(*board);
    EXPECT_EQ(std::dynamic_pointer_cast<TntBlockModel>(bank->getModelById(67))->stepCount, 9);
    EXPECT_EQ(bank->getModelById(1000)->view, "redBlock");
    EXPECT_TRUE(bank->getModelById(1000)->isLinkbitComboDamage);
    std::set<int> ids;
    for (auto& model : bank->getModelsList()) EXPECT_TRUE(ids.insert(model->id).second) << model->view;
    // The highest id of the sample is 1002; a built-in block that it doesn't name is numbered
    // after it.
    EXPECT_GT(bank->getModelByView("blueBlock")->id, 1002);
}

TEST(WinConditionModel, aCurveRunsBetweenItsPoints) {
    WinConditionModel goal;
    goal.maxTargetProgress = {0.2f, 0.8f};
    // The two points lie at 0 and 1 with a straight line between them: 0.2 + 0.25 * (0.8 - 0.2) =
    // 0.35. Beyond 1 the last value stays.
    EXPECT_FLOAT_EQ(goal.f2(0.25f), 0.35f);
    EXPECT_FLOAT_EQ(goal.f2(7), 0.8f);
    goal.maxTargetProgress = {};
    EXPECT_EQ(goal.f2(0.5f), 0);
}

}

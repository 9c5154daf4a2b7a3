/*
 * Pins down the table of ready-made cells and blocks that levels refer to by id. The tests look
 * rows up by id and by view, compare blocks with each other and send the models through JSON and
 * back. They share the one registry and do not change it, since it hands out copies.
 */
#include "models/elements/BlockKinds.h"
#include "models/elements/BlockModelComparisonMask.h"
#include "models/elements/CellModel.h"
#include "models/elements/InGameModelsCollection.h"

#include <gtest/gtest.h>

namespace game {

const InGameModelsCollection& registry() { return InGameModelsCollection::instance(); }

// Null both for an id that is not there and for a model of another kind.
template<class T> std::shared_ptr<T> get(int id) {
    return std::dynamic_pointer_cast<T>(registry().getModel(id));
}

// Ids stand in level files, so a row out of place would change every level.
TEST(InGameModelsCollection, keepsItsIds) {
    struct {
        int id;
        const char* view;
        int lives;
    } rows[] = {{0, "bv_blackLabel", 1},
                {9, "vStripBlock", 1},
                {18, "blackHlineBlock", 1},
                {39, "blackBombBlock", 1},
                {47, "fireworkBlockView", 1},
                {50, "bigTntBombBlockView", 1},
                {66, "iceGeneratorBottomRight", -1},
                {69, "blueBlock", 1},
                {73, "cyanBlock", 1},
                {90, "blackTnt", 1},
                {100, "movesChangeBlockView", 1},
                {119, "bv_shark", -1},
                {137, "fireflyJar", -1},
                {151, "lanternBlockView", 2},
                {173, "randomBlock", 1},
                {204, "blue_box_3", 3},
                {210, "rockBlockView3", 2},
                {216, "teleport_in", -1},
                {221, "", 0},
                {229, "simple cell", -1},
                {263, "green_shield", 1},
                {276, "blockGeneratorCell", -1},
                {301, "surpriseHelperBlockView", 1},
                {318, "damageableIceGeneratorBottomRight", 100}};
    for (auto& row : rows) {
        auto model = get<GridObjectModel>(row.id);
        ASSERT_TRUE(model) << row.id;
        EXPECT_EQ(model->view, row.view) << row.id;
        EXPECT_EQ(model->lifeCount, row.lives) << row.id;
        EXPECT_EQ(model->id, row.id);
    }
    // 318 is the last id, so these are the first numbers beyond either end.
    EXPECT_FALSE(registry().getModel(319));
    EXPECT_FALSE(registry().getModel(-1));
    // A new cell or block changes one of these counts, which then has to be changed here too.
    EXPECT_EQ(registry().getTypeModelCollection<CellModel>().size(), 28u);
    EXPECT_EQ(registry().getTypeModelCollection<BlockModel>().size(), 286u);
    EXPECT_EQ(get<MovesChangeBlockModel>(98)->movesChange, 3);
    EXPECT_EQ(get<GravityCellModel>(219)->gravitydir, GravityDir::Left);
    EXPECT_EQ(get<BigFireworkBlockModel>(304)->peaceCollors, (std::vector{32, 64, 128, 256, 512}));
    EXPECT_EQ(get<BearCellModel>(273)->width, 4);
}

TEST(InGameModelsCollection, findsByViewAndColour) {
    registry().getModel("redBlock")->view = "changed"; // a copy
    EXPECT_EQ(registry().getModel("redBlock")->id, 67);
    // Id 137 has the same view but -1 lives, so this is another row: a view need not be unique,
    // while an id is.
    EXPECT_EQ(registry().getModel("fireflyJar")->lifeCount, 1);
    EXPECT_EQ(registry().getModelsByView("bv_plague").size(), 2u);
    EXPECT_FALSE(registry().getModel("no such view"));
    // Asks for the same block in another colour, given as a bit: 32 is blue, 64 green and 1024
    // cyan. The kind and the strength stay, so 188 in green is green_box_2. A bit without such a
    // view gives an empty text.
    EXPECT_EQ(registry().getFixedBlockModelView(*get<BlockModel>(67), 32), "blueBlock");
    EXPECT_EQ(registry().getFixedBlockModelView(*get<BlockModel>(12), 1024), "cyanHlineBlock");
    EXPECT_EQ(registry().getFixedBlockModelView(*get<BlockModel>(188), 64), "green_box_2");
    EXPECT_EQ(registry().getFixedBlockModelView(*get<BlockModel>(67), 16384), "");
}

// Each pair is compared both ways, because equality here has a direction: the red firework box 107
// accepts the random one 311, but 311 does not accept 107.
TEST(BlockModel, equalsAFamilyButNotTheReverse) {
    struct {
        int a, b;
        bool equal, reverse;
    } cases[] = {
        {115, 117, true, true},   // the stages of a statue
        {107, 311, true, false},  // a red firework box and the random one
        {67, 69, false, false},   // red and blue
        {295, 151, true, true},   // lanterns
        {145, 147, true, true},   // crabs
        {279, 280, false, false}, // compositions with other parts
        {205, 206, false, false}, // boxes of other strength
    };
    for (auto& c : cases) {
        EXPECT_EQ(get<BlockModel>(c.a)->equals(*get<BlockModel>(c.b)), c.equal) << c.a;
        EXPECT_EQ(get<BlockModel>(c.b)->equals(*get<BlockModel>(c.a)), c.reverse) << c.a;
    }
    // A new mask leaves the colour out of the comparison, so red equals blue until LinkBit is set.
    BlockModelComparisonMask mask;
    EXPECT_TRUE(get<BlockModel>(67)->equalsBlockModel(*get<BlockModel>(69), &mask));
    mask.set(BlockModelComparisonMask::LinkBit, true);
    EXPECT_FALSE(get<BlockModel>(67)->equalsBlockModel(*get<BlockModel>(69), &mask));
}

TEST(GridObjectModel, survivesItsJson) {
    for (int id = 0; id < 319; ++id) {
        auto model = get<GridObjectModel>(id);
        if (!model) continue;
        // An empty model of the same concrete type, so that the fields of derived types are read
        // back as well.
        auto read = std::dynamic_pointer_cast<GridObjectModel>(engine::Type::of(*model).create<BaseModel>());
        std::string text = model->toJson().toString();
        read->fromJson(JSONNode::parse(text));
        EXPECT_TRUE(model->isSame(*read)) << text;
        // Equal models are not enough: the keys must also come out in the same order.
        EXPECT_EQ(read->toJson().toString(), text);
    }
    CrabGeneratorBlockModel crabs;
    crabs.startGenerationCounterValue = 2;
    // The key carries the type of its value as a suffix. The id comes first and the derived type's
    // own key last.
    EXPECT_EQ(crabs.toJson()["startGenerationCounterValue:int"].asInt(), 2);
    EXPECT_EQ(crabs.toJson().getKeys().front(), "id");
    EXPECT_EQ(crabs.toJson().getKeys().back(), "startGenerationCounterValue:int");
    // A text where a list belongs is refused and not converted.
    EXPECT_THROW(BlockGeneratorCellModel().fromJson(JSONNode::parse(R"({"sectorList":"4"})")), JSONError);
}

}

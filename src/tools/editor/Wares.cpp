/*
 * Puts the palette's list together: first some fixed wares, then one ware for each view among the
 * element models that has a look, last the brushes for walls, ways and rules. Within a group the
 * order of adding is the order of the list, and it matters, since only the first wares of a group
 * show while it is folded. That is why the elements are sorted by `usual` before groupOf() deals
 * them out.
 */
#include "tools/editor/Wares.h"

#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"
#include "presentation/looks/ElementLooks.h"
#include "tools/editor/LevelDraft.h"

namespace game {

namespace {

// The values index `groups` in allWares(), so both must keep the same order.
enum Group { Colours, Bonuses, Covers, Obstacles, Ground, Ways };

// These come first in their groups.
const std::vector<std::string> usual{
    "redBlock",   "greenBlock",        "blueBlock",        "yellowBlock",      "purpleBlock",
    "cyanBlock",  "fireworkBlockView", "bigBombBlockView", "tntBombBlockView", "multicolorBlock",
    "bv_chain1",  "iceBlock1",         "bv_plague",        "jellyBlockView",   "bv_box1",
    "bv_box3",    "rockBlockView3",    "statueBlockView1", "bv_plagueEmitter", "coral",
    "fireflyJar", "lanternBlockView",  "bv_crabCave",      "bv_ice1",          "carpetCellView"};

// The first test that fits decides: what is no BlockModel is ground, then colour, bonus and cover
// are tried in turn, and a block that fits none is an obstacle. So a basic coloured block with a
// blast stays with the colours.
Group groupOf(const GridObjectModel& element) {
    auto* block = dynamic_cast<const BlockModel*>(&element);
    if (!block) return Ground;
    if (block->isBasicColored() || block->view == "cyanBlock") return Colours;
    bool isBonus = block->isSecondLevelItem() || !block->blast.empty() || block->blastRadius > 0 ||
                   block->type.find("line") != std::string::npos || block->type == "stripBlock" ||
                   block->type == "crossBlock";
    return isBonus ? Bonuses : LevelDraft::isCover(*block) ? Covers : Obstacles;
}

}

std::vector<WareGroup> allWares(const std::map<std::string, Ref<Sprite>>& own) {
    // These numbers fit the order below: 9 for the ways reaches from `wall up` to `noShuffle`, and
    // 7 for the colours has room for randomBlock and the six colours at the start of `usual`. A
    // ware added further up pushes another out of sight.
    std::vector<WareGroup> groups{{"Colours", 7},   {"Bonuses", 4}, {"Covers", 4},
                                  {"Obstacles", 9}, {"Ground", 4},  {"Ways", 9}};
    // The editor's own picture wins over an asset of the same name, which is loaded only when
    // there is none.
    auto picture = [&](const std::string& name) {
        auto found = own.find(name);
        return found == own.end() ? Assets::load<Sprite>(name) : found->second;
    };
    auto add = [&](Group group, const std::string& name, const std::string& sprite, float angle = 0,
                   const std::string& word = "") {
        groups[group].wares.push_back({name, picture(sprite), angle, word});
    };
    add(Colours, "randomBlock", "any_colour");
    add(Ground, ".", "board/cell_a");
    add(Ground, "-", "place_none");

    std::vector<std::shared_ptr<GridObjectModel>> elements;
    // Several models can share a view; the first of them stands for all, with its life count and
    // its group.
    for (auto& one : InGameModelsCollection::instance().getTypeModelCollection<GridObjectModel>())
        if (!std::ranges::count(elements, one->view, &GridObjectModel::view)) elements.push_back(one);
    // redBlock gets 0, carpetCellView 24, and a view that isn't listed 25, the end. The stable
    // sort leaves those with 25 in the order of the collection.
    auto rank = [](auto& one) { return std::ranges::find(usual, one->view) - usual.begin(); };
    std::ranges::stable_sort(elements, {}, rank);
    // Lines of the text make these, with places.
    const std::set<std::string> made{"simple cell", "blockGeneratorCell", "teleport_in",       "teleport_out",
                                     "bear_cell",   "blockCatchCellView", "characterBlockView"};
    for (auto& element : elements) {
        auto* look = made.contains(element->view) || element->view.starts_with("randomBlock")
                         ? nullptr
                         : ElementLooks::instance()->find(element->view);
        // A life count of 0 or less asks for the icon of 1. Without a look or an icon there is no
        // ware.
        if (auto sprite = look ? look->icon(std::max(1, element->lifeCount)) : nullptr)
            groups[groupOf(*element)].wares.push_back({element->view, sprite});
    }

    auto addWay = [&](const std::string& name, const std::string& help, const std::string& sprite,
                      float angle = 0, const std::string& word = "") {
        groups[Ways].wares.push_back({name, picture(sprite), angle, word, help});
    };
    addWay("wall up", "a wall above the place", "board/wall_horizontal");
    addWay("wall right", "a wall to its right", "board/wall_vertical");
    addWay("teleport", "drag from its entrance to its exit", "board/teleport_in");
    // Changes the ware added last, so it has to stay right behind the teleport.
    groups[Ways].wares.back().lift = 0.34f;
    addWay("belt", "drag from corner to corner: it goes round", "board/way");
    // Unturned the picture stands for falling down, as `gravity down` uses it; -90 makes it left,
    // 90 right and 180 up.
    addWay("gravity left", "here blocks fall to the left", "place_falls", -90);
    addWay("gravity right", "here blocks fall to the right", "place_falls", 90);
    addWay("spawn", "boosts place blocks here first", "place_spawn");
    addWay("noSpawn", "boosts that are taken along place none here", "place_no_spawn");
    addWay("noShuffle", "stays when the board is mixed", "place_no_mix");
    addWay("generators", "here blocks come in, not on top of each column", "board/generator");
    addWay("gravity up", "here blocks fall up", "place_falls", 180);
    addWay("gravity down", "here they fall as usual", "place_falls");
    addWay("wall down", "a wall below the place", "board/wall_horizontal");
    addWay("wall left", "a wall to its left", "board/wall_vertical");
    addWay("tunnel", "drag from Panda's start to his home", "board/path");
    addWay("net bv_thing1", "catches these things; the text can name others", "board/landing_net");
    addWay("crabs", "they come from here; the text says how often", "blocks/crab_red");
    addWay("queue redBlock", "what comes in here first; the text says more", "board/next");
    addWay("event 3 redButterfly", "comes here after the 3rd move; the text says what and when",
           "blocks/butterfly_red");
    addWay("tnt 8", "this keg explodes after 8 moves", "blocks/tnt_red", 0, "8");
    addWay("hint", "drag from block to block: players are shown this swap", "ui/hand");
    // A bear model of 2 by 1 gives the brush `bears 2x1`, with `2x1` over its picture. Models of
    // another type under this view are passed over.
    for (auto& model : InGameModelsCollection::instance().getModelsByView("bear_cell"))
        if (auto bear = std::dynamic_pointer_cast<BearCellModel>(model)) {
            std::string size = Text::format("{0}x{1}", bear->width, bear->height);
            addWay("bears " + size, "one more turtle below the ice; the other button takes one off",
                   "blocks/turtle_icon", 0, size);
        }
    for (int sector = 1; sector <= 3; ++sector)
        addWay("sectors " + std::to_string(sector), "parts of the board are played one after the other",
               "board/cell_a", 0, std::to_string(sector));
    return groups;
}

}

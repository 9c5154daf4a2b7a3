#include "tools/editor/Wares.h"

#include "engine/assets/Assets.h"
#include "models/elements/InGameModelsCollection.h"
#include "presentation/looks/ElementLooks.h"
#include "tools/editor/LevelDraft.h"

namespace game {

namespace {

enum Group { Colours, Bonuses, Covers, Obstacles, Ground, Ways };

// These come first in their groups.
const std::vector<std::string> usual{
    "redBlock",   "greenBlock",        "blueBlock",        "yellowBlock",      "purpleBlock",
    "cyanBlock",  "fireworkBlockView", "bigBombBlockView", "tntBombBlockView", "multicolorBlock",
    "bv_chain1",  "iceBlock1",         "bv_plague",        "jellyBlockView",   "bv_box1",
    "bv_box3",    "rockBlockView3",    "statueBlockView1", "bv_plagueEmitter", "coral",
    "fireflyJar", "lanternBlockView",  "bv_crabCave",      "bv_ice1",          "carpetCellView"};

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
    std::vector<WareGroup> groups{{"Colours", 7},   {"Bonuses", 4}, {"Covers", 4},
                                  {"Obstacles", 9}, {"Ground", 4},  {"Ways", 9}};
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
    for (auto& one : InGameModelsCollection::instance().getTypeModelCollection<GridObjectModel>())
        if (!std::ranges::count(elements, one->view, &GridObjectModel::view)) elements.push_back(one);
    auto rank = [](auto& one) { return std::ranges::find(usual, one->view) - usual.begin(); };
    std::ranges::stable_sort(elements, {}, rank);
    // Lines of the text make these, with places.
    const std::set<std::string> made{"simple cell", "blockGeneratorCell", "teleport_in",       "teleport_out",
                                     "bear_cell",   "blockCatchCellView", "characterBlockView"};
    for (auto& element : elements) {
        auto* look = made.contains(element->view) || element->view.starts_with("randomBlock")
                         ? nullptr
                         : ElementLooks::instance()->find(element->view);
        if (auto sprite = look ? look->icon(std::max(1, element->lifeCount)) : nullptr)
            groups[groupOf(*element)].wares.push_back({element->view, sprite});
    }

    add(Ways, "wall up", "board/wall_horizontal");
    add(Ways, "wall right", "board/wall_vertical");
    add(Ways, "teleport", "board/teleport_in");
    add(Ways, "belt", "board/way");
    add(Ways, "gravity left", "place_falls", -90);
    add(Ways, "gravity right", "place_falls", 90);
    add(Ways, "spawn", "place_spawn");
    add(Ways, "noSpawn", "place_no_spawn");
    add(Ways, "noShuffle", "place_no_mix");
    add(Ways, "gravity up", "place_falls", 180);
    add(Ways, "gravity down", "place_falls");
    add(Ways, "wall down", "board/wall_horizontal");
    add(Ways, "wall left", "board/wall_vertical");
    add(Ways, "tunnel", "board/path");
    add(Ways, "generators", "board/generator");
    add(Ways, "net bv_thing1", "board/landing_net");
    add(Ways, "crabs", "blocks/crab_red");
    add(Ways, "queue redBlock", "board/next");
    add(Ways, "event 3 redButterfly", "blocks/butterfly_red");
    add(Ways, "tnt 8", "blocks/tnt_red", 0, "8");
    for (int sector = 1; sector <= 3; ++sector)
        add(Ways, "sectors " + std::to_string(sector), "board/cell_a", 0, std::to_string(sector));
    return groups;
}

}

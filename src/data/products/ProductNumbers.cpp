#include "data/products/ProductNumbers.h"

namespace game {

const ProductNumbers* ProductNumbers::find(const std::string& product) {
    static const std::vector<ProductNumbers> all{
        {"episodeUnlockingProduct", 1, {}},
        {"advertising_moves", 2, {{"additionalMovesForAds", 1, 1, "advertisedMoves"}}},
        {"add_moves_5", 3, {{"additionalMoves", 30, 3, "add_moves_5"}, {"price", 31, 3}}},
        {"add_moves_8",
         4,
         {{"additionalMoves", 40, 4, "add_moves_8"},
          {"amuletBomb", 42, 12, "add_moves_8_bomb"},
          {"price", 41, 4}}},
        {"add_moves_12", 5, {{"additionalMoves", 50, 5, "add_moves_12"}, {"horn", 52, 13}, {"price", 51, 5}}},
        {"add_seconds_15", 6, {{"additionalSeconds", 60, 6, "add_seconds_15"}, {"price", 61, 6}}},
        {"add_seconds_25", 7, {{"additionalSeconds", 70, 7, "add_seconds_25"}, {"price", 71, 7}}},
        {"amulet_moves_3", 9, {{"amuletMoves", 90, 9, "amulet_moves_3"}, {"price", 91, 9}}},
        {"horn_3", 10, {{"horn", 100, 10, "horn_3"}, {"price", 101, 10}}},
        {"amulet_bomb_3", 11, {{"amuletBomb", 110, 11, "amulet_bomb_3"}, {"price", 111, 11}}},
        {"skip_level", 12, {{"price", 121, 12}}},
        {"life_unlim_24h", 13, {{"life", 130, 14, "life_unlim_24h"}}},
        {"kit_pack_2", 14, {{"gold", 140, 15}, {"boostHammer", 141, 16}}},
        {"kit_pack_4", 15, {{"gold", 150, 17}, {"boostHammer", 151, 18}}},
        {"kit_pack_5", 16, {{"gold", 160, 19}, {"boostHammer", 161, 20}, {"boostCross", 162, 21}}},
        {"kit_pack_6", 17, {{"gold", 170, 22}, {"boostHammer", 171, 23}, {"boostCross", 172, 24}}},
        {"add_fuse_5", 18, {{"additionalBombs", 32, 26, "add_fuse_5"}, {"price", 0, 16}}},
        {"add_fuse_8", 19, {{"additionalBombs", 43, 27, "add_fuse_8"}, {"price", 0, 17}}},
        {"add_fuse_12", 20, {{"additionalBombs", 53, 28, "add_fuse_12"}, {"price", 0, 18}}},
        {"chest_season_award1", 40, {{"gold", 400, 40}, {"horn", 401, 41}}},
        {"chest_season_award2", 41, {{"gold", 410, 42}, {"amuletMoves", 411, 43}}},
        {"chest_season_award3", 42, {{"gold", 420, 44}, {"amuletBomb", 421, 45}, {"horn", 422, 46}}},
        {"reward_update", 43, {{"gold", 430, 47}, {"horn", 431, 48}}},
        {"boostHammer", 50, {{"boostHammer", 500, 50, "boostHammer_3"}, {"price", 501, 13}}},
        {"boostSwapElements",
         51,
         {{"boostSwapElements", 502, 51, "boostSwapElements_3"}, {"price", 503, 14}}},
        {"boostCross", 52, {{"boostCross", 504, 52, "boostCross_1"}, {"price", 505, 15}}},
        {"reward_day", 61, {{"gold", 610, 61}}},
        {"reward_day_hammer",
         62,
         {{"gold", 610, 62, "reward_day_gold"}, {"boostHammer", 620, 63, "reward_day_boostHammer"}}},
        {"reward_day_cross",
         63,
         {{"gold", 610, 64, "reward_day_gold"}, {"boostCross", 630, 65, "reward_day_boostCross"}}},
        {"reward_day_glove",
         64,
         {{"gold", 610, 66, "reward_day_gold"},
          {"boostSwapElements", 640, 67, "reward_day_boostSwapElements"}}},
    };
    auto found = std::ranges::find(all, product, &ProductNumbers::product);
    return found == all.end() ? nullptr : &*found;
}

const ProductNumbers::Part* ProductNumbers::part(const std::string& what) const {
    auto found = std::ranges::find(parts, what, &Part::what);
    return found == parts.end() ? nullptr : &*found;
}

}

/*
 * Lays one tile on each place of the tunnel's way, choosing piece and turn from where the places
 * before and after it lie. The first place gets the end piece, the last one the home piece.
 */
#include "presentation/board/PathTiles.h"

#include "engine/assets/Assets.h"
#include "engine/draw/SpriteRenderer.h"
#include "level/mechanics/TunnelController.h"

namespace game {

namespace {

// Quarter turns clockwise from above.
int quarters(IntVector2 way) { return way.y > 0 ? 0 : way.x > 0 ? 1 : way.y < 0 ? 2 : 3; }

}

// Each piece is drawn as if it led upwards; the corner turns from there to the left.
void PathTiles::build(const InGameGrid& grid, const Ref<SceneNode>& parent) {
    auto& way = grid.node()->get<TunnelController>()->way();
    for (size_t i = 0; i < way.size(); ++i) {
        auto tile = SceneNode::create("Path", parent)->add<SpriteRenderer>();
        auto to = [&](size_t other) { return quarters(IntVector2(*way[other]) - IntVector2(*way[i])); };
        // Every piece turns towards the place before it; the first has none and looks to the
        // second.
        int turn = i ? to(i - 1) : to(1);
        const char* piece = i == 0 ? "path_end" : "path_home";
        if (i && i + 1 < way.size()) {
            // From above (0) to the right (1) the bend is 1: the corner turns to 1, and what lies
            // above is then on its left. From above to the left (3) the bend is 3, which fits as
            // drawn.
            int next = to(i + 1), bend = (next - turn + 4) % 4;
            piece = bend == 2 ? "path" : "path_corner";
            if (bend == 1) turn = next;
        }
        tile->sprite = Assets::load<Sprite>(std::string("board/") + piece);
        tile->sortingOrder = 2;
        tile->node()->setPosition(way[i]->node()->position());
        // Quarters count clockwise, angles the other way, hence the minus.
        tile->node()->setLocalEuler({0, 0, -90.f * float(turn)});
    }
}

}

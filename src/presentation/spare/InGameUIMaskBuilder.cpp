/*
 * Turns board cells into a screen-sized texture filled with one colour and pierced by rectangles
 * of another. buildTexture() first gets the rectangles in screen pixels, corrected for the rest of
 * the camera's way, then paints them. The painting is static and needs neither grid nor camera,
 * only rectangles and a size.
 */
#include "presentation/spare/InGameUIMaskBuilder.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Maths.h"
#include "engine/base/Text.h"
#include "engine/device/Screen.h"

namespace game {

namespace {

Pixel pixelOf(Colour colour) {
    // Clamping keeps the cast within a byte, and the added half rounds to the nearest: 0.5 gives
    // 127.5 + 0.5 = 128, and 1 gives 255.
    auto byte = [](float share) { return uint8_t(std::clamp(share, 0.f, 1.f) * 255 + 0.5f); };
    return {byte(colour.r), byte(colour.g), byte(colour.b), byte(colour.a)};
}

}

Ref<Texture> InGameUIMaskBuilder::buildTexture(const InGameUIMaskModel& model, Colour cover,
                                               Colour hole) const {
    Vec2 screen = Screen::size();
    return createTextureWithHoles(getAllScreenCordinates(model), int(screen.x), int(screen.y), cover, hole);
}

std::vector<InGameUIMaskBuilder::Hole> InGameUIMaskBuilder::getAllScreenCordinates(
    const InGameUIMaskModel& model) const {
    constexpr float half = 0.44f; // of a hole, in cells of 0.88
    // Cells are moved back by this much instead of moving the camera. With the camera at x = 2 and
    // its target at 5, a cell at 10 is measured at 7, the same 5 units away as it will be on
    // arrival.
    Vec3 stillToGo = cameraTarget_ - camera_->node()->position();
    std::vector<Hole> holes;
    for (IntVector2 place : model.cellPos) {
        auto position = grid_->globalGetCellPositionForced(place);
        if (!position) {
            DebugConsole::log(Text::format("cellPos is null! c: {0} r:{1}", place.x, place.y),
                              LogType::Warning);
            continue;
        }
        Vec3 middle = position->node()->position() - Vec3(stillToGo.x, stillToGo.y, 0);
        // Half the cell's real size: a width of 0.88 gives 0.44, a width of 1.76 gives 0.88. Holes
        // of neighbouring cells therefore meet.
        Vec3 corner{half * grid_->cellWidth / 0.88f, half * grid_->cellHeight / 0.88f, 0};
        Vec3 low = camera_->worldToScreen(middle - corner), high = camera_->worldToScreen(middle + corner);
        // The screen's y grows upwards here, so the high corner gives the top.
        holes.push_back({low.x, high.y, high.x, low.y});
    }
    return holes;
}

Ref<Texture> InGameUIMaskBuilder::createTextureWithHoles(const std::vector<Hole>& holes, int width,
                                                         int height, Colour cover, Colour hole) {
    auto texture = Texture::create(width, height);
    auto& pixels = texture->pixels();
    std::ranges::fill(pixels, pixelOf(cover));
    for (auto& [left, top, right, bottom] : holes) {
        int wide = int(roundEven(right - left)), high = int(roundEven(top - bottom));
        int x = int(roundEven(left)), y = int(roundEven(bottom));
        // Must come before the fill, which has no bounds of its own. With a width of 100, a hole
        // at x = 90 may be 9 pixels wide but not 10; one that rounds to less than a pixel is
        // dropped too.
        if (wide < 1 || high < 1 || x < 0 || y < 0 || x + wide >= width || y + high >= height) continue;
        for (int row = y; row < y + high; ++row)
            std::fill_n(pixels.begin() + row * width + x, wide, pixelOf(hole));
    }
    // Called once, after all the holes have been written to the pixels.
    texture->apply();
    return texture;
}

}

// Makes a picture as large as the screen that covers everything but some positions of the board, where these will be seen
// once the camera has arrived.
#pragma once

#include "engine/assets/Texture.h"
#include "engine/draw/Camera.h"
#include "level/board/InGameGrid.h"
#include "models/ingame/InGameUIMaskModel.h"

namespace game {

class InGameUIMaskBuilder {
public:
    struct Hole { // on the screen, in pixels
        float left = 0, top = 0, right = 0, bottom = 0;
    };

    // `camera` shows the grid and is on its way to `cameraTarget`.
    InGameUIMaskBuilder(Ref<InGameGrid> grid, Ref<Camera> camera, Vec3 cameraTarget)
        : grid_(std::move(grid)), camera_(std::move(camera)), cameraTarget_(cameraTarget) {}

    Ref<Texture> buildTexture(const InGameUIMaskModel& model, Colour cover, Colour hole) const;
    std::vector<Hole> getAllScreenCordinates(const InGameUIMaskModel& model) const;

    // Holes that reach the upper or right edge, or beyond any, are left out.
    static Ref<Texture> createTextureWithHoles(const std::vector<Hole>& holes, int width, int height,
                                               Colour cover, Colour hole);

private:
    Ref<InGameGrid> grid_;
    Ref<Camera> camera_;
    Vec3 cameraTarget_;
};

}

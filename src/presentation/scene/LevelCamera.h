// The camera of a level. In a window of any shape it shows the played sector as large as fits beside the HUD, and near the
// middle of the window.
#pragma once

#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"
#include "level/board/InGameGrid.h"
#include "level/views/ILevelCamera.h"

namespace game {

class LevelCamera : public Scriptlet, public virtual ILevelCamera {
public:
    // In units of the design size. The margins keep free what the HUD covers: left, bottom, right, top. On tablets it
    // lies above the board.
    std::array<float, 4> margins{290, 12, 150, 36}, tabletMargins{24, 12, 24, 172};
    float frameWidth = 16;
    float maxZoom = 1.25f;      // of small boards
    float focusDuration = 0.8f; // seconds

    void focusOn(Rect sector);
    void focusSmoothly(Rect sector, Action<> arrived) override;
    // From the last sector to the first, one after the other.
    Steplet flyOver(Ref<InGameGrid> grid);

    void onCreate() override;
    static void describe(Describe<LevelCamera>&);

private:
    struct Place {
        Vec2 middle;
        float size;
    };
    const std::array<float, 4>& currentMargins() const;
    Place placeFor(Rect sector) const;
    void take(const Place& place);

    Ref<Camera> camera_;
    Rect sector_;
    Tween motion_;
};

}

// What is to be drawn, kept until all of it is known. Then it is painted: if that takes long, in strips that lie one above the
// other, so that several threads do it at once. The picture is the same as if each thing had been drawn when it came.
#pragma once

#include "engine/draw/Raster.h"

namespace engine {

class Strokes {
public:
    // Forgets what wasn't painted.
    void begin(Ink background);

    // The bitmaps must stay as they are until all is painted.
    void copy(const Box& clip, const Bitmap& from, int x, int y, Ink ink);
    void fill(const Box& clip, std::span<const Vec2> corners, const Filling& filling); // see fillShape()

    void paint(Bitmap& to);

private:
    struct Stroke {
        Box area;
        Filling filling;
        int x = 0, y = 0;      // of a copy
        size_t numCorners = 0; // none: it is a copy
        std::array<Vec2, 4> corners{};
        std::optional<std::array<Slope, 4>> shades{}; // the filling points to them while it is painted
    };
    void add(const Stroke& stroke);
    void paintRows(Bitmap& to, int bottom, int top) const;

    std::vector<Stroke> strokes_;
    std::optional<Ink> background_; // until it is painted
    int64_t stretchedPixels_ = 0;   // which cost several times as much as copied ones
};

}

// Draws with the processor alone into memory: where there is no graphics card, for pictures of a run without a
// window, and the same picture on each run.
#pragma once

#include "engine/draw/PreparedPictures.h"

namespace engine {

class SoftPainter : public Painter {
public:
    SoftPainter(int width, int height);

    int width() const override { return screen_.width; }
    int height() const override { return screen_.height; }
    void resize(int width, int height);

    void begin(const Colour& background) override;
    void end() override;
    void clip(const Rect& area) override;
    void draw(const Picture&, const Rect& part, const Placement&, Ink) override;
    void draw(const Picture*, std::span<const MeshCorner>, std::span<const int> triangles) override;
    Picture capture() override;
    Picture captureSmall(int shrink) override;

    const Bitmap& screen() const { return screen_; } // as it was at the last end() or capture

private:
    Bitmap screen_{0, 0};
    Box clip_;
    PreparedPictures pictures_;
    Strokes strokes_;
};

}

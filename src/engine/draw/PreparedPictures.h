// Keeps pictures in the form in which the software painter draws them fast.
//
// Stretching and turning cost several times as much as copying. So what is drawn a second time in the same shape is
// drawn once into a bitmap of its own and from then on only copied. A shape is known by its corners in quarters of a
// pixel: finer steps can't be seen, and a thing that only moves soon finds each of its few shapes here. What also keeps its
// ink, as the whole island does by night, is kept in that ink, too.
#pragma once

#include "engine/assets/Picture.h"
#include "engine/draw/FrameCache.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Strokes.h"

namespace engine {

class PreparedPictures {
public:
    // Bytes for the pictures themselves, and as many for their shapes.
    explicit PreparedPictures(size_t budget) : sources_(budget), shapes_(budget) {}

    // Draws a part of the picture.
    void draw(Strokes& to, const Box& clip, const Picture&, const Box& part, const Placement&, Ink);

    // A part of the picture, halved as often as its pixels outnumber `shrink` to one, and by how much.
    struct Source {
        const Bitmap* pixels;
        float scale;
    };
    Source source(const Picture&, const Box& part, double shrink);

    void endFrame() {
        sources_.endFrame();
        shapes_.endFrame();
        preparedPixels_ = 0;
        frame_++;
    }

private:
    struct Key {
        uint64_t stamp;
        std::array<int, 4> part;
        std::array<int, 8> shape; // quarters of a pixel; all zero for the source itself
        size_t hash() const;
        bool operator==(const Key&) const = default;
    };
    struct Shape {
        Bitmap pixels, inked;
        Ink ink = whiteInk;
        int uses = 0;           // with this ink
        uint64_t lastInked = 0; // the frame that last drew `inked`, which must stay until it is painted
    };
    bool wasSeen(size_t shape); // lately, by its hash
    bool keepsForm(const Key& picture, const Placement& placement);
    void copyInked(Strokes& to, const Box& clip, const Key& key, Shape& shape, int x, int y, Ink ink);

    FrameCache<Key, std::vector<std::unique_ptr<Bitmap>>> sources_; // each with its halves
    FrameCache<Key, Shape> shapes_;
    // A pinch or a turn makes many shapes that never come again: only one that does is worth a place above.
    std::array<size_t, 8192> seen_{};
    // What is large and sways or grows takes a shape again only after hundreds of others, each of which would need fresh
    // memory by the megabyte. So it must have kept its size and turn for a while.
    struct Form {
        size_t hash = 0;
        uint64_t since = 0, last = 0; // frames
    };
    std::array<Form, 1024> forms_{};
    uint64_t frame_ = 1;
    int preparedPixels_ = 0; // in this frame
};

}

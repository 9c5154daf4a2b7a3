// Keeps pictures in the form in which the software painter draws them fast.
//
// Stretching and turning cost several times as much as copying. So what is drawn a second time in the same shape is
// drawn once into a bitmap of its own and from then on only copied. A shape is known by its corners in quarters of a
// pixel: finer steps can't be seen, and a thing that only moves soon finds each of its few shapes here.
#pragma once

#include "engine/assets/Picture.h"
#include "engine/draw/FrameCache.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Raster.h"

namespace engine {

class PreparedPictures {
public:
    explicit PreparedPictures(size_t budget) : entries_(budget) {}

    // Draws a part of the picture.
    void draw(Bitmap& to, const Box& clip, const Picture&, const Box& part, const Placement&, Ink);

    // A part of the picture, halved as often as its pixels outnumber `shrink` to one, and by how much.
    struct Source {
        const Bitmap* pixels;
        float scale;
    };
    Source source(const Picture&, const Box& part, double shrink);

    void endFrame() { entries_.endFrame(); }

private:
    struct Key {
        uint64_t stamp;
        std::array<int, 4> part;
        std::array<int, 8> shape; // quarters of a pixel; all zero for the source itself
        size_t hash() const;
        bool operator==(const Key&) const = default;
    };
    struct Entry {
        std::vector<Bitmap> bitmaps; // a source and its halves, or one shape, once it is prepared
        bool seen = false;
    };

    void add(const Key& key, Entry& entry, Bitmap bitmap);

    FrameCache<Key, Entry> entries_;
};

}

// The tiles on which people can walk, and who takes them.
//
// x and y count from 0. Each thing holds one footprint at most: placing it anew gives back the old one, so a tile is free
// exactly when nothing stands or grows on it.
#pragma once

#include "core/game.h"
#include "engine/draw/IsoObject.h"

namespace game {

struct TileLight {
    int x = 0, y = 0;
    bool operator==(const TileLight&) const = default;
};

class FieldTiles {
public:
    // A row for each y from 0, a letter for each x: "w" is water, where there is no tile, and "t" thicket, which people
    // go round. At a capital letter a route neither cuts the corner nor leaves the tile out.
    explicit FieldTiles(const std::string& rows = {});

    int width() const { return width_; }
    int height() const { return height_; }

    bool has(TileLight tile) const;    // inside the field, and not water
    bool isFree(TileLight tile) const; // for people: nothing stands or grows there
    char groundAt(TileLight tile) const { return has(tile) ? ground_[index(tile)] : 'w'; } // its small letter
    bool mustBeInRoute(TileLight tile) const { return has(tile) && narrow_[index(tile)]; }
    bool isThicket(TileLight tile) const { return groundAt(tile) == 't'; }
    // Whether a thing of this size fits there, thicket or not. What it holds itself doesn't matter.
    bool isFree(TileLight tile, const IsoObject& object) const;
    // Whether it would close a way that is the only one.
    bool closesWay(TileLight tile, const IsoObject& object) const;

    void place(const IsoObject& object); // where it stands now
    void free(const IsoObject& object);

    // The existing tile that is nearest to a point; nothing when there is none.
    std::optional<TileLight> findNearest(Vec2 point) const;
    // The same among those that will do.
    std::optional<TileLight> findNearest(Vec2 point, const std::function<bool(TileLight)>& willDo) const;
    // One that can be reached from there, with so many steps along x and y between them; by chance.
    std::optional<TileLight> randomInRadius(TileLight from, int least, int most) const;

    static TileLight tileAt(Vec2 point); // rounded

private:
    struct Footprint {
        int left, low, right, high; // right and high don't belong to it
    };
    static Footprint footprintOf(TileLight tile, const IsoObject& object);
    void count(const Footprint& footprint, int by);
    size_t index(TileLight tile) const { return size_t(tile.y) * size_t(width_) + size_t(tile.x); }

    int width_ = 0, height_ = 0;
    std::vector<bool> exists_, narrow_;
    std::string ground_;
    std::vector<int> takers_;
    std::map<const IsoObject*, Footprint> held_;
};

}
